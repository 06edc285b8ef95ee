#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// Encrypts texts like login tokens, so that they can be stored anywhere. The key lies in a file that only the
// player's own programs can read.
class Secrets {
public:
    // Hide() makes the key file if there is none.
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
