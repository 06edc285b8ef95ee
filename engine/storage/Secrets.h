#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// Turns texts that nobody else may read, like the token of a login, into ones that can be stored anywhere.
// Only the key in the file turns them back, and only the player's own programs can read that.
class Secrets {
public:
    // Where there is no key yet, the first text makes one.
    explicit Secrets(std::filesystem::path keyFile) : _keyFile(std::move(keyFile)) {}

    std::string Hide(std::string_view text);
    // Empty where the text was hidden with another key.
    std::string Reveal(std::string_view hidden) const;

private:
    std::string ReadKey() const;
    std::string MakeKey() const;

    std::filesystem::path _keyFile;
};

} // namespace engine
