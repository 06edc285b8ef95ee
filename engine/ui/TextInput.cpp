/*
 * Edits one line of UTF-8 text for whichever input holds the focus, which is a single handle
 * shared by all of them. Tick first drops the focus on a touch outside, then hands the keystrokes
 * to Take, and at last places the caret. _cursor counts bytes and has to stand at the start of a
 * letter or at the end of the text, while the label's layout is asked by letter. Before, After and
 * LetterCount bridge the two.
 */
#include "engine/ui/TextInput.h"

#include "engine/Time.h"
#include "engine/input/Input.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>

namespace engine {

REGISTER_COMPONENT(TextInput);

namespace {

constexpr Seconds BlinkTime = 500ms;

Handle<TextInput>& FocusedOne()
{
    static Handle<TextInput> focused;
    return focused;
}

// In UTF-8 the second and later bytes of a letter have the form 10xxxxxx. "é" is C3 A9, and only
// A9 matches.
bool IsInsideLetter(char byte)
{
    return (byte & 0xC0) == 0x80;
}

std::size_t LetterCount(std::string_view text)
{
    return static_cast<std::size_t>(std::ranges::count_if(text, std::not_fn(IsInsideLetter)));
}

// In "né", 3 leads to 1, past both bytes of the "é". 0 stays 0.
std::size_t Before(std::string_view text, std::size_t letterStart)
{
    while (letterStart > 0 && IsInsideLetter(text[--letterStart]))
        ;
    return letterStart;
}

// In "né", 1 leads to 3. The end of the text stays where it is.
std::size_t After(std::string_view text, std::size_t letterStart)
{
    while (letterStart < text.size() && ++letterStart < text.size() && IsInsideLetter(text[letterStart]))
        ;
    return letterStart;
}

} // namespace

TextInput* TextInput::Focused()
{
    return FocusedOne().Get();
}

void TextInput::Awake()
{
    // The caret is placed by the label's characters, which have to match the letters of the text
    // one by one, on a single line that starts at the left.
    _label.SetMarkup(Markup::Off);
    _label.SetWrapping(Wrapping::Off);
    _label.SetTextAlignment(Alignment::Left);
    // Has to be read before ShowCaret first shifts the label.
    _restingX = _label.Rectangle().AnchoredPosition().x;
    _caret.object().SetActive(false);
    ShowText(_text);
}

void TextInput::ShowText(std::string_view text)
{
    _text = text;
    _cursor = _text.size();
    Show();
}

void TextInput::Show()
{
    _label.SetText(_text);
    if (_hint != nullptr)
        _hint->SetActive(_text.empty());
}

void TextInput::Focus()
{
    if (IsFocused())
        return;
    // The other one goes first, because its Unfocus clears the shared handle and stops the typing,
    // which would undo the steps below.
    if (TextInput* other = Focused())
        other->Unfocus();
    FocusedOne() = this;
    _lastStroke = Time::UnscaledNow();
    Input::StartTyping(Rectangle().WorldRect());
}

void TextInput::Unfocus()
{
    // OnDisable comes here for inputs without the focus too, and they mustn't end the typing of
    // another.
    if (!IsFocused())
        return;
    FocusedOne() = {};
    _caret.object().SetActive(false);
    Input::StopTyping();
}

void TextInput::OnPointerDown(PointerEvent& event)
{
    Focus();
    // Moves the caret in an input that already has the focus as well. The label's own space is
    // used, so a shifted text needs no correction.
    _cursor = CursorNear(_label.Rectangle().FromScreen(event.Position).x);
    _lastStroke = Time::UnscaledNow();
}

void TextInput::Tick()
{
    if (!IsFocused())
        return;
    for (const Touch& touch : Input::Touches())
        if (touch.Phase == TouchPhase::Began &&
            !Rectangle().LocalRect().Contains(Rectangle().FromScreen(touch.Position)))
            Unfocus();
    for (const Keystroke& stroke : Input::Typed())
        if (IsFocused())
            Take(stroke);
    if (IsFocused())
        ShowCaret();
}

void TextInput::Take(const Keystroke& stroke)
{
    _lastStroke = Time::UnscaledNow();
    switch (stroke.key) {
    case Key::None:
        Insert(stroke.Text);
        break;
    case Key::Backspace:
        Erase(Before(_text, _cursor), _cursor);
        break;
    case Key::Delete:
        Erase(_cursor, After(_text, _cursor));
        break;
    case Key::Left:
        _cursor = Before(_text, _cursor);
        break;
    case Key::Right:
        _cursor = After(_text, _cursor);
        break;
    case Key::Home:
        _cursor = 0;
        break;
    case Key::End:
        _cursor = _text.size();
        break;
    case Key::Enter:
        // Comes before the listeners, so that one of them can give the focus to this or another
        // input without losing it again.
        Unfocus();
        Submitted.Tell(_text);
        break;
    case Key::Escape:
        Unfocus();
        break;
    default:
        break;
    }
}

void TextInput::Insert(std::string_view text)
{
    std::string taken;
    // Counted in letters, not bytes. With a limit of 5 and "abc" in place, "xyz" adds only "xy". A
    // text that is already too long leaves no room but isn't cut.
    auto room =
        _longest > 0 ? _longest - static_cast<int>(LetterCount(_text)) : std::numeric_limits<int>::max();
    while (!text.empty() && room > 0) {
        const char32_t letter = TakeLetter(text);
        const bool isDigit = letter >= U'0' && letter <= U'9';
        // Line breaks, tabs and other control characters are left out, and what is left out takes
        // up no room.
        if (letter < U' ' || (_isNumber && !isDigit && letter != U'-' && letter != U'.'))
            continue;
        AppendLetter(taken, letter);
        --room;
    }
    if (taken.empty())
        return;
    _text.insert(_cursor, taken);
    _cursor += taken.size();
    Show();
    Changed.Tell(_text);
}

void TextInput::Erase(std::size_t from, std::size_t to)
{
    // Backspace at the start and Delete at the end arrive here with an empty range and tell no
    // one.
    if (from == to)
        return;
    _text.erase(from, to - from);
    // Fits both keys: Backspace moves the caret back to the erased letter's start, Delete leaves
    // it in place.
    _cursor = from;
    Show();
    Changed.Tell(_text);
}

// The caret's x in the label when it stands before that letter.
float TextInput::CaretAt(std::size_t letter) const
{
    const std::vector<TextLayout::Character>& letters = _label.Layout().Characters();
    if (letter < letters.size())
        return letters[letter].Left;
    return letters.empty() ? _label.Rectangle().LocalRect().Min.x
                           : letters.back().Left + letters.back().Advance;
}

std::size_t TextInput::CursorNear(float x) const
{
    std::size_t letterStart = 0;
    for (std::size_t letter = 0; letterStart < _text.size(); ++letter) {
        // The middle of a letter decides. For one from 10 to 20, an x of 14 puts the caret before
        // it and 16 after it. An x beyond the last letter ends up at the end of the text.
        if (x < (CaretAt(letter) + CaretAt(letter + 1)) / 2)
            break;
        letterStart = After(_text, letterStart);
    }
    return letterStart;
}

void TextInput::ShowCaret()
{
    const float x = CaretAt(LetterCount(std::string_view(_text).substr(0, _cursor)));
    _caret.SetLocalPosition({x, _caret.LocalPosition().y, 0});
    const Seconds sinceStroke = Time::UnscaledNow() - _lastStroke;
    // Visible in the first half second after a stroke, hidden in the next, and so on. After 1.2
    // seconds the remainder is 0.4, so it shows.
    _caret.object().SetActive(std::fmod(sinceStroke / BlinkTime, 2.0f) < 1);

    // A text that is too long moves along with the caret, and leaves no gap at its end.
    const Rect room = _label.Rectangle().LocalRect();
    const float end = CaretAt(LetterCount(_text));
    const Vec2 position = _label.Rectangle().AnchoredPosition();
    // Keeps the present shift unless the caret would leave the room. With a room from 0 to 100 and
    // the caret at 130, the shift becomes -30.
    const float shift = std::clamp(position.x - _restingX, room.Min.x - x, room.Max.x - x);
    // If erasing then brings the end of the text to 110, the shift goes back to -10, so that the
    // text still reaches the right edge. It is never above 0, so a text that fits lies at rest.
    const float filled = std::min(std::max(shift, room.Max.x - end), 0.0f);
    if (position.x != _restingX + filled)
        _label.Rectangle().SetAnchoredPosition({_restingX + filled, position.y});
}

} // namespace engine
