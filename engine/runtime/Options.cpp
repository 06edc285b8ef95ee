/*
 * Turns command-line arguments into Options by means of a table in which each entry has a name, a
 * placeholder for its value, a help text and a function that stores the value. Parse looks each
 * argument up in that table and then among the game's own options, whose values it keeps as text
 * for Find and FindNumber. Small readers take the values apart and check them. Whatever they
 * refuse leaves as std::invalid_argument, with a message meant for the player.
 */
#include "engine/runtime/Options.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <stdexcept>
#include <string_view>

namespace engine {

namespace {

[[noreturn]] void Refuse(std::string_view text, std::string_view wanted)
{
    throw std::invalid_argument(fmt::format("'{}' is no {}.", text, wanted));
}

int ToNumber(std::string_view text, int least, int most, std::string_view wanted)
{
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number within both limits: "12x" stops early, "" and "+5" don't
    // parse, and 99999999999 doesn't fit an int.
    if (error != std::errc() || end != text.data() + text.size() || number < least || number > most)
        Refuse(text, wanted);
    return number;
}

// The text before the mark, which is taken off together with it. All of it where there is no mark.
std::string_view TakeUpTo(char mark, std::string_view& text)
{
    const std::string_view part = text.substr(0, text.find(mark));
    // "540x960" with 'x' gives "540" and leaves "960". Without a mark nothing is left, and the min
    // keeps the step over the mark from going past the end.
    text.remove_prefix(std::min(part.size() + 1, text.size()));
    return part;
}

int ToFrame(std::string_view text)
{
    return ToNumber(text, 1, 100'000'000, "number of a frame, the first of which is 1");
}

void ReadSize(Options& options, std::string_view text)
{
    constexpr std::string_view wanted = "size like 540x960";
    // Also shortens text to what follows the 'x'. For "540" the height is then empty and is
    // refused.
    options.Width = ToNumber(TakeUpTo('x', text), 1, 8192, wanted);
    options.Height = ToNumber(text, 1, 8192, wanted);
}

void ReadPicture(Options& options, std::string_view text)
{
    constexpr int MostParts = 100;
    Options::Picture picture;
    // Splits at the first colon, so the file's name may contain more of them.
    std::string_view frames = TakeUpTo(':', text);
    if (text.empty())
        Refuse(frames, "picture like 120:file.png or 120-180/10:file.png");
    picture.File = text;
    // Has to be asked before the next line takes the '-' away.
    const bool isStrip = frames.find('-') != std::string_view::npos;
    picture.First = picture.Last = ToFrame(TakeUpTo('-', frames));
    if (isStrip) {
        // "120-180/10" gives First 120, Last 180 and Step 10. Without a '/' the step is 1.
        picture.Last = ToFrame(TakeUpTo('/', frames));
        picture.Step = frames.empty() ? 1 : ToFrame(frames);
        // The division counts the steps between pictures, one fewer than the pictures: 60 / 10 is
        // 6, for 7 pictures. So 99 is the largest result allowed.
        if (picture.Last < picture.First || (picture.Last - picture.First) / picture.Step >= MostParts)
            Refuse(text, "strip of 1 to 100 frames");
    }
    options.Pictures.push_back(std::move(picture));
}

// A day, or a moment of it without seconds, is enough.
Date ToDate(std::string_view text)
{
    for (const char* const rest : {"", ":00", "T00:00:00"})
        if (const std::optional<Date> date = ParseDate(fmt::format("{}{}", text, rest)))
            return *date;
    // Reached when the text was no date as it stands, nor with ":00" for missing seconds, nor with
    // midnight added.
    Refuse(text, "date like 2026-12-24 or 2026-12-24T18:30");
}

// An empty second column marks an option without a value, for which Parse doesn't fetch the next
// argument. Given twice, an option's later value replaces the earlier one, except that pictures
// add up. The help lists the entries in this order.
constexpr std::array all{
    Option{"--headless", "", "Run without a window, as fast as it goes, the same each time",
           [](Options& options, std::string_view) { options.IsHeadless = true; }},
    Option{"--frames", "N", "End after so many frames, 60 of which are a second",
           [](Options& options, std::string_view value) { options.Frames = ToFrame(value); }},
    Option{"--rate", "N", "Show so many pictures a second; the game takes the same course at any rate",
           [](Options& options, std::string_view value) {
               options.Rate = ToNumber(value, 1, 240, "number of pictures a second, from 1 to 240");
           }},
    Option{"--seed", "N", "Let chance take the same course again; without a window it does by itself",
           [](Options& options, std::string_view value) {
               options.Seed = ToNumber(value, INT32_MIN, INT32_MAX, "seed, which is a whole number");
           }},
    Option{"--touches", "FILE", "Play touches from a file with lines like '120 tap 50%,20%'",
           [](Options& options, std::string_view value) { options.TouchFile = value; }},
    Option{"--data", "DIR", "Keep the player's progress and settings in this folder",
           [](Options& options, std::string_view value) { options.DataFolder = value; }},
    Option{"--picture", "FILE", "Save the last frame as a PNG file",
           [](Options& options, std::string_view value) {
               options.Pictures.push_back({.File = std::string(value)});
           }},
    Option{"--picture-at", "N:FILE", "Save a frame; '120-180/10:FILE' puts every tenth of them side by side",
           &ReadPicture},
    Option{"--clock", "DATE", "Let the device's clock begin with that moment, like 2026-12-24T18:30",
           [](Options& options, std::string_view value) { options.Start = ToDate(value); }},
    Option{"--size", "WxH", "The size of the screen in pixels, 540x960 unless told", &ReadSize},
    Option{"--mute", "", "Play without sound",
           [](Options& options, std::string_view) { options.IsMuted = true; }},
    Option{"--help", "", "Show this list",
           [](Options& options, std::string_view) { options.WantsHelp = true; }},
};

// The built-in options are searched first, so a game can't redefine one of them. The reference
// points into the table or into the caller's span, which must outlive its use.
const Option& FindOption(std::string_view name, std::span<const Option> own)
{
    for (const std::span<const Option> options : {std::span<const Option>(all), own})
        if (const auto found = std::ranges::find(options, name, &Option::Name); found != options.end())
            return *found;
    throw std::invalid_argument(fmt::format("There is no option '{}'; --help lists them.", name));
}

} // namespace

const std::string* Options::Find(std::string_view name) const
{
    const auto found = Own.find(name);
    // Null means that the option wasn't given; one without a value is found with an empty text.
    // The pointer holds while Own isn't changed.
    return found != Own.end() ? &found->second : nullptr;
}

std::optional<int> Options::FindNumber(std::string_view name) const
{
    const std::string* const text = Find(name);
    if (text == nullptr)
        return std::nullopt;
    // Parse keeps the game's own values unchecked, so a bad number is refused here, when the game
    // asks for it.
    return ToNumber(*text, 1, INT32_MAX, "whole number from 1 on");
}

Options Options::Parse(int count, const char* const* arguments, std::span<const Option> own)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        // Accepts '--seed 7' and '--seed=7'.
        std::string_view value = arguments[i];
        const std::string_view name = TakeUpTo('=', value);
        const Option& option = FindOption(name, own);
        // An empty value means that there was no '=' or nothing behind it, so the next argument is
        // taken as it is, even if it begins with a dash. That lets '--seed -5' work.
        if (!option.Value.empty() && value.empty()) {
            if (++i == count)
                throw std::invalid_argument(fmt::format("{} needs {}.", name, option.Value));
            value = arguments[i];
        }
        // An option without a reader belongs to the game. Its value is stored under its name, and
        // the last one given counts.
        if (option.Read != nullptr)
            option.Read(options, value);
        else
            options.Own.insert_or_assign(std::string(name), value);
    }
    return options;
}

// Lists the game's own options before the built-in ones. Name and placeholder are padded to 22
// characters together, so that the meanings line up.
std::string Options::Help(const std::string& title, std::span<const Option> own)
{
    std::string help = title + "\n\n";
    for (const std::span<const Option> options : {own, std::span<const Option>(all)})
        for (const Option& option : options)
            help +=
                fmt::format("  {:<22}{}\n", fmt::format("{} {}", option.Name, option.Value), option.Meaning);
    return help;
}

} // namespace engine
