/*
 * Keeps the texts of each term in a map and looks them up for the current language. Tables are
 * checked as they are read, then merged by Add(), and every merge or change of language fires a
 * signal so that listeners look up their texts again. Find() falls back on another language or the
 * term itself, while the rules for capitals and digits fall back on a common one. The free
 * functions below do the writing and know nothing of the current language.
 */
#include "engine/text/Localization.h"

#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Json.h"
#include "engine/text/Utf8.h"

#include <algorithm>
#include <cwctype>
#include <locale.h>
#include <nlohmann/json.hpp>

namespace engine {

REGISTER_ASSET(TextTable, ".texts.json");

TextTable::TextTable(const AssetFile& file)
{
    const auto content = ParseJson(file.Content);
    if (!content.is_object())
        throw std::runtime_error("texts are written as {...}");
    Terms.reserve(content.size());
    for (const auto& [term, texts] : content.items()) {
        if (!texts.is_object() || texts.empty())
            throw std::runtime_error("'" + term + "' has no texts");
        for (const auto& [language, text] : texts.items()) {
            if (!text.is_string())
                throw std::runtime_error("'" + term + "' has no text for '" + language + "'");
            // A term gets its entry together with its first text, so no list is empty and Find()
            // can rely on front().
            Terms[term].push_back({language, text.template get<std::string>()});
        }
    }
}

namespace {

// Chooses from "|move|moves": the first word for 1, else the second.
std::string_view ChooseWord(std::string_view words, std::string_view number)
{
    // The number is compared as text, so "1.0" takes the last word. With a single word, as in
    // "|hour", both ways lead to it.
    if (number != "1")
        return words.substr(words.rfind('|') + 1);
    words.remove_prefix(1);
    return words.substr(0, words.find('|'));
}

} // namespace

// Labels subscribe when they awake, which is before any service is initialized.
Localization::Localization()
{
    _bus.Declare<LanguageChangedSignal>();
}

void Localization::Add(const TextTable& table)
{
    // Replaces a term's whole list: languages that the new table lacks are gone. It also replaces
    // the entries that Find() made for missing terms.
    for (const auto& [term, texts] : table.Terms)
        _terms.insert_or_assign(term, texts);
    // Fired after the loop, so that listeners find the complete table.
    _bus.Fire(LanguageChangedSignal());
}

void Localization::SetLanguage(std::string_view language)
{
    if (_language == language)
        return;
    _language = language;
    _bus.Fire(LanguageChangedSignal());
}

const std::string& Localization::Find(std::string_view term)
{
    auto found = _terms.find(term);
    if (found == _terms.end()) {
        Log::W("Localization", "There is no text for '{}'.", term);
        // The term is stored as its own text. This gives the returned reference something to refer
        // to, and the warning is not repeated at the next call.
        found = _terms
                    .emplace(term,
                             std::vector<TextTable::Text>{
                                 {{}, std::string(term)}
        })
                    .first;
    }
    const auto text = std::ranges::find(found->second, _language, &TextTable::Text::Language);
    return (text != found->second.end() ? *text : found->second.front()).Content;
}

std::string Localization::ToUpper(std::string_view text)
{
    return engine::ToUpper(text, FindRule("language_capitals", ""));
}

std::string Localization::ToText(std::int64_t number)
{
    return GroupDigits(number, FindRule("language_separator", ","));
}

// The rule of the player's language, else `common`. Unlike Find(), it never falls back on another language,
// whose rule would be wrong.
std::string_view Localization::FindRule(std::string_view term, std::string_view common) const
{
    const auto found = _terms.find(term);
    if (found == _terms.end())
        return common;
    const auto text = std::ranges::find(found->second, _language, &TextTable::Text::Language);
    return text != found->second.end() ? std::string_view(text->Content) : common;
}

// Copies up to the next brace, then either fills in a value or takes the brace as a letter and
// goes on right behind it. So "{x {0}" with 5 becomes "{x 5". Values are not searched for braces
// themselves.
std::string FillIn(std::string_view text, std::span<const TextParameter> parameters)
{
    std::string filled;
    while (!text.empty()) {
        const std::size_t open = std::min(text.find('{'), text.size());
        filled += text.substr(0, open);
        text.remove_prefix(open);
        // In "{0|move|moves}" the name ends at 2 and the brace closes at 13, which leaves
        // "|move|moves" for ChooseWord(). A '|' behind the closing brace doesn't count, thanks to
        // the minimum.
        const std::size_t close = text.find('}');
        const std::size_t endOfName = std::min(text.find('|'), close);
        const auto parameter = std::ranges::find_if(parameters, [&](const TextParameter& it) {
            // Without a closing brace nothing may match: "{HOURS" would yield its name, and
            // removing npos + 1 = 0 letters would repeat it forever.
            return close != std::string_view::npos && it.Name == text.substr(1, endOfName - 1);
        });
        if (parameter != parameters.end()) {
            filled += endOfName == close
                          ? parameter->Value
                          : ChooseWord(text.substr(endOfName, close - endOfName), parameter->Value);
            text.remove_prefix(close + 1);
        } else if (!text.empty()) {
            filled += '{';
            text.remove_prefix(1);
        }
    }
    return filled;
}

std::string GroupDigits(std::int64_t number, std::string_view separator)
{
    const std::string digits = std::to_string(number);
    std::string grouped;
    for (std::size_t i = 0; i < digits.size(); ++i) {
        // Counts from the end: in "1900" three digits are left at index 1, so a separator goes
        // there. In "-100" it is the same, but there the sign stands before it.
        if (i > 0 && digits[i - 1] != '-' && (digits.size() - i) % 3 == 0)
            grouped += separator;
        grouped += digits[i];
    }
    return grouped;
}

std::string ToUpper(std::string_view text, std::string_view exceptions)
{
    // Made once and kept. Where the system lacks this locale, the process' own one decides.
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string upper;
    while (!text.empty()) {
        const char32_t letter = TakeLetter(text);
        char32_t capital = unicode != nullptr ? towupper_l(static_cast<wint_t>(letter), unicode)
                                              : std::towupper(static_cast<wint_t>(letter));
        // The exceptions are read in pairs and override the usual capital: with "iİıI" an "i"
        // first becomes "I", then "İ". A last letter without a partner is ignored.
        for (std::string_view rest = exceptions; !rest.empty();) {
            const char32_t small = TakeLetter(rest);
            if (rest.empty())
                break;
            const char32_t large = TakeLetter(rest);
            if (small == letter)
                capital = large;
        }
        AppendLetter(upper, capital);
    }
    return upper;
}

} // namespace engine
