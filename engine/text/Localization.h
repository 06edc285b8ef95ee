#pragma once

#include "engine/Forward.h"
#include "engine/assets/AssetType.h"
#include "engine/container/Inject.h"

#include <array>
#include <fmt/format.h>
#include <span>
#include <unordered_map>

namespace engine {

// A text in all languages, for fields that hold its name: KeyOf<Term>.
struct Term;

// Fired when the language changes or texts are added. Listeners then look up their texts again.
struct LanguageChangedSignal {};

// Terms with their texts in all languages. Content has them so:
//
//     {
//         "play": {"english": "Play", "turkish": "Oyna"},
//         "unlocks_at": {"english": "Unlocks at {0} XP", "turkish": "{0} XP ile açılır"},
//         "moves": {"english": "{0} {0|move|moves}", "turkish": "{0} hamle"}
//     }
//
// {0|move|moves} is the word that fits the number: the first for one, the last for others.
// What a language does in its own way is a term as well: "language_separator" stands between groups of
// digits, and "language_capitals" lists letters, each before its capital ("iİıI").
class TextTable {
public:
    struct Text {
        std::string Language;
        std::string Content;
    };

    // Throws if the file has another form.
    explicit TextTable(const AssetFile& file);

    std::unordered_map<std::string, std::vector<Text>> Terms;
};

// The game's texts in the player's language.
class Localization {
public:
    Localization();

    void Add(const TextTable& table);

    void SetLanguage(std::string_view language);

    // The term's text in the player's language, else in the first language of its table, else the term
    // itself. The reference is valid until texts are added.
    const std::string& Find(std::string_view term);
    // Replaces {0}, {1} and so on by the arguments.
    template <class... Arguments> std::string Format(std::string_view term, const Arguments&... arguments);

    // Follows the language's rules.
    std::string ToUpper(std::string_view text);
    std::string ToText(std::int64_t number);

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    std::string_view FindRule(std::string_view term, std::string_view common) const;

    SignalBus& _bus = inject;

    std::unordered_map<std::string, std::vector<TextTable::Text>, Hash, std::equal_to<>> _terms;
    std::string _language;
};

struct TextParameter {
    std::string_view Name;
    std::string Value;
};
// Puts the values where their names stand in braces, as in "{HOURS} {HOURS|hour|hours}". Other braces are
// text.
std::string FillIn(std::string_view text, std::span<const TextParameter> parameters);
inline std::string FillIn(std::string_view text, std::initializer_list<TextParameter> parameters)
{
    return FillIn(text, std::span(parameters.begin(), parameters.size()));
}

// In groups of three digits: 1,900.
std::string GroupDigits(std::int64_t number, std::string_view separator = ",");

// Independent of the player's language. `exceptions` lists letters with special capitals, each followed by
// its capital: "iİ".
std::string ToUpper(std::string_view text, std::string_view exceptions = {});

template <class... Arguments>
std::string Localization::Format(std::string_view term, const Arguments&... arguments)
{
    constexpr std::string_view digits = "0123456789";
    std::size_t index = 0;
    return FillIn(Find(term), {
                                  TextParameter{digits.substr(index++, 1), fmt::to_string(arguments)}
                                  ...
    });
}

} // namespace engine
