/*
 * Turns a text of timed actions into events sorted by frame, and feeds them to InputQueue as the
 * frames come. Parse hands line after line to one Reader, which keeps the end of the last line and
 * the current finger between them and adds events to the script. The helpers refuse a bad word by
 * throwing std::invalid_argument; Parse catches it, logs the line and gives up the whole script.
 * Play then takes the events out of the map as it reports them.
 */
#include "engine/input/TouchScript.h"

#include "engine/Log.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <cmath>
#include <stdexcept>
#include <vector>

namespace engine {

namespace {

constexpr int FramesPerSecond = 60;
// How long a tap or key is held without "for".
constexpr int TapFrames = 4;
constexpr int SwipeFrames = 10;
// An hour of play. A misplaced digit shall not fill the memory.
constexpr float LongestSeconds = 3600;

// The names are matched with their case, before single characters and function keys are tried.
constexpr std::array<std::pair<std::string_view, Key>, 13> keyNames{
    {
     {"Backspace", Key::Backspace},
     {"Tab", Key::Tab},
     {"Enter", Key::Enter},
     {"Escape", Key::Escape},
     {"Space", Key::Space},
     {"Delete", Key::Delete},
     {"Left", Key::Left},
     {"Right", Key::Right},
     {"Up", Key::Up},
     {"Down", Key::Down},
     {"Shift", Key::LeftShift},
     {"Control", Key::LeftControl},
     {"Alt", Key::LeftAlt},
     }
};

// Cuts the next word off the front of the line and returns it, or an empty word if nothing is
// left. A '\r' counts as a blank, so lines may end in "\r\n". The word points into the text of the
// line and is valid as long as that text.
std::string_view TakeWord(std::string_view& line)
{
    // Without the minimum, a line of blanks would give npos, and remove_prefix must not go past
    // the end.
    const std::size_t start = std::min(line.find_first_not_of(" \t\r"), line.size());
    line.remove_prefix(start);
    const std::string_view word = line.substr(0, line.find_first_of(" \t\r"));
    line.remove_prefix(word.size());
    return word;
}

// The number has to fill the word, so "1x" and an empty word are refused. The whole word is only
// there for the message, as the caller may have cut off a '%' or an 's'.
float ToNumber(std::string_view word, std::string_view whole)
{
    float number = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // from_chars also reads "nan" and "inf", which would pass as numbers.
    if (error != std::errc() || end != word.data() + word.size() || !std::isfinite(number))
        throw std::invalid_argument(fmt::format("'{}' is no number", whole));
    return number;
}

// "0.5s" gives 30 frames, and "120" gives 2 seconds and thus 120 frames again. Both forms go
// through seconds so that one limit holds for them, and it is checked before the conversion to
// int.
int ToFrames(std::string_view word)
{
    const bool inSeconds = word.ends_with('s');
    const float number = ToNumber(word.substr(0, word.size() - inSeconds), word);
    const float seconds = inSeconds ? number : number / FramesPerSecond;
    if (seconds < 0 || seconds > LongestSeconds)
        throw std::invalid_argument(fmt::format("'{}' is no time within an hour", word));
    // Rounds, since the way through seconds can leave a float slightly below the whole frame.
    return static_cast<int>(std::lround(seconds * FramesPerSecond));
}

Key ToKey(std::string_view word)
{
    for (const auto& [name, key] : keyNames)
        if (name == word)
            return key;
    // Letters are lowered, so "A" and "a" are the same key. The bounds keep out bytes beyond
    // ASCII, which tolower may not get as negative numbers. A lone "F" ends here, too, as the
    // letter.
    if (word.size() == 1 && word.front() > ' ' && word.front() < 127)
        return Key(std::tolower(word.front()));
    if (word.size() > 1 && word.front() == 'F') {
        const int number = static_cast<int>(ToNumber(word.substr(1), word));
        // Counts on F1 to F12 having consecutive values: "F5" is F1 + 4.
        if (number >= 1 && number <= 12)
            return Key(static_cast<int>(Key::F1) + number - 1);
    }
    throw std::invalid_argument(fmt::format("there is no key '{}'", word));
}

} // namespace

// Reads the lines in their order, as a relative moment depends on the line before. It refers to
// the script and must not outlive it.
class TouchScript::Reader {
public:
    explicit Reader(TouchScript& script) : _script(script) {}

    void Read(std::string_view line)
    {
        std::string_view when = TakeWord(line);
        // Blank lines and comments leave the moment and the finger as they are, so a plus after
        // them still counts from the last action.
        if (when.empty() || when.front() == '#')
            return;
        const bool isRelative = when.front() == '+';
        when.remove_prefix(isRelative);
        // The first frame is number 1.
        _start = isRelative ? _end + ToFrames(when) : std::max(ToFrames(when), 1);
        // Holds for actions that take no time, such as type. The others move the end further in
        // ReadAction.
        _end = _start;
        --_finger;
        ReadAction(TakeWord(line), line);
        // Also catches a wrong word before a duration: in "5 tap 1,1 in 5" the "in 5" is left
        // over. The events of the line are in the script by then, but Parse drops it.
        if (!line.empty() && !TakeWord(line).empty())
            throw std::invalid_argument("there is more than expected");
    }

private:
    void ReadAction(std::string_view action, std::string_view& line)
    {
        if (action == "tap") {
            // A single place makes a touch without moves.
            const std::vector<Place> places{ReadPlace(TakeWord(line))};
            AddTouch(places, ReadDuration(line, "for", TapFrames));
        } else if (action == "swipe") {
            std::vector<Place> places;
            // Places are the words with a comma, a duration has none. So the loop stops before "in
            // 0.4s" or at the end of the line.
            while (line.find(',') != std::string_view::npos)
                places.push_back(ReadPlace(TakeWord(line)));
            if (places.size() < 2)
                throw std::invalid_argument("a swipe goes through two places or more");
            AddTouch(places, ReadDuration(line, "in", SwipeFrames));
        } else if (action == "key") {
            const Key key = ToKey(TakeWord(line));
            _end = _start + ReadDuration(line, "for", TapFrames);
            Add(_start, {.What = Event::Kind::PressKey, .key = key});
            Add(_end, {.What = Event::Kind::ReleaseKey, .key = key});
        } else if (action == "type") {
            // Takes the rest of the line as it stands, with inner and trailing blanks. For "
            // Ratatouille\r" start is 1 and end is 11, which makes 11 characters. If nothing is
            // there, end is npos, end + 1 wraps to 0 and the text is empty.
            const std::size_t start = std::min(line.find_first_not_of(" \t"), line.size());
            const std::size_t end = line.find_last_not_of("\r");
            Add(_start,
                {.What = Event::Kind::Type, .Text = std::string(line.substr(start, end + 1 - start))});
            // The text may have several words, which Read would otherwise refuse as left over.
            line = {};
        } else {
            throw std::invalid_argument(fmt::format("'{}' is none of tap, swipe, key and type", action));
        }
    }

    // Each coordinate fills either Pixels or Parts and leaves the other at 0, so that Play can
    // simply add the two. In "50%,20" x is a part of 0.5 and y is 20 pixels.
    static Place ReadPlace(std::string_view word)
    {
        const std::size_t comma = word.find(',');
        if (comma == std::string_view::npos)
            throw std::invalid_argument(fmt::format("'{}' is no place like 270,480 or 50%,50%", word));
        Place place;
        ReadCoordinate(word.substr(0, comma), word, place.Pixels.x, place.Parts.x);
        ReadCoordinate(word.substr(comma + 1), word, place.Pixels.y, place.Parts.y);
        return place;
    }

    static void ReadCoordinate(std::string_view number, std::string_view whole, float& pixels, float& part)
    {
        if (number.ends_with('%'))
            part = ToNumber(number.substr(0, number.size() - 1), whole) / 100;
        else
            pixels = ToNumber(number, whole);
    }

    static int ReadDuration(std::string_view& line, std::string_view word, int usual)
    {
        // Looks ahead in a copy. If the word isn't there, the line stays untouched for the check
        // in Read.
        std::string_view rest = line;
        if (TakeWord(rest) != word)
            return usual;
        const int frames = ToFrames(TakeWord(rest));
        line = rest;
        // At least one frame, so that the release always comes in a later frame than the press.
        return std::max(frames, 1);
    }

    // Goes through all places at an even pace, whatever their distance.
    void AddTouch(const std::vector<Place>& places, int frames)
    {
        _end = _start + frames;
        Add(_start, {.What = Event::Kind::Press, .place = places.front()});
        const auto legs = static_cast<float>(places.size() - 1);
        for (int i = 1; i <= frames && legs > 0; ++i) {
            // The way counts in legs. For "0,0 10,0 10,20 in 4" the third frame has gone 2 * 3 / 4
            // = 1.5 legs: half of the second leg, which is 10,10.
            const float way = legs * static_cast<float>(i) / static_cast<float>(frames);
            // In the last frame the way equals the number of legs. The minimum then keeps the last
            // leg, with a part of 1, instead of reaching behind the last place.
            const auto leg = std::min(static_cast<std::size_t>(way), places.size() - 2);
            const float part = way - static_cast<float>(leg);
            const Place &from = places[leg], &to = places[leg + 1];
            // Pixels and parts are blended separately, as the size of the screen isn't known
            // before Play.
            const Place place{.Pixels = from.Pixels + (to.Pixels - from.Pixels) * part,
                              .Parts = from.Parts + (to.Parts - from.Parts) * part};
            Add(_start + i, {.What = Event::Kind::Move, .place = place});
        }
        // Added after the last move of the same frame, so that the finger is at its last place
        // when it lifts.
        Add(_end, {.What = Event::Kind::Release});
    }

    void Add(int frame, Event event)
    {
        event.finger = _finger;
        // A multimap puts an equal key behind those that are there. That keeps press, moves and
        // release in order within a frame.
        _script._events.emplace(frame, std::move(event));
    }

    TouchScript& _script;
    int _start = 0;
    // The frame in which the last action ended, from which a plus counts. 0 before the first line,
    // so "+10" there is frame 10.
    int _end = 0;
    // Counted down from -1: touch screens number their fingers from 0 up.
    InputQueue::Finger _finger = 0;
};

std::optional<TouchScript> TouchScript::Parse(std::string_view text, std::string_view name)
{
    TouchScript script;
    Reader reader(script);
    // Blank lines and comments are counted, too, so that the number in the log fits the text.
    for (int number = 1; !text.empty(); ++number) {
        const std::size_t length = std::min(text.find('\n'), text.size());
        try {
            reader.Read(text.substr(0, length));
        } catch (const std::invalid_argument& error) {
            Log::E("TouchScript", "{}:{}: {}.", name, number, error.what());
            return {};
        }
        // Skips the line break as well. The last line may have none, and the minimum then stops at
        // the end of the text.
        text.remove_prefix(std::min(length + 1, text.size()));
    }
    return script;
}

// Played events are erased: a second call for the same frame does nothing, and a skipped frame is
// caught up with by the next call. LastFrame() falls to 0 once all are played, so ask for it
// beforehand.
void TouchScript::Play(int frame, Vec2 screenSize)
{
    // The event is erased only after the body has run, as the body still refers to it.
    for (; !_events.empty() && _events.begin()->first <= frame; _events.erase(_events.begin())) {
        const Event& event = _events.begin()->second;
        const Vec2 position = event.place.Pixels + event.place.Parts * screenSize;
        switch (event.What) {
        case Event::Kind::Press:
            InputQueue::Press(event.finger, position);
            break;
        case Event::Kind::Move:
            InputQueue::Move(event.finger, position);
            break;
        case Event::Kind::Release:
            InputQueue::Release(event.finger);
            break;
        case Event::Kind::PressKey:
            InputQueue::PressKey(event.key);
            break;
        case Event::Kind::ReleaseKey:
            InputQueue::ReleaseKey(event.key);
            break;
        case Event::Kind::Type:
            InputQueue::Type(event.Text);
            break;
        }
    }
}

} // namespace engine
