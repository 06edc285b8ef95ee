/*
 * Keeps a text with its format and look, and lays it out and paints it when asked. Changes of text
 * or format only mark the layout as old; Paint() and other users get a current one from Layout().
 * The text is either set directly or found through a term, which is looked up again when the
 * language changes, and both ways end in Show().
 */
#include "engine/text/TextBlock.h"

#include "engine/Log.h"
#include "engine/animation/Property.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Screen.h"
#include "engine/text/Font.h"

#include <cmath>

namespace engine {

static const Property fontSize = property<&TextBlock::FontSize, &TextBlock::SetFontSize>("size");
static const Property visibleCharacters =
    property<&TextBlock::VisibleCharacters, &TextBlock::SetVisibleCharacters>("visibleCharacters");

void TextBlock::Begin()
{
    if (_localization != nullptr)
        _bus.Subscribe(this, &TextBlock::OnLanguageChanged);
    ShowTerm();
}

void TextBlock::SetText(std::string_view text)
{
    // Otherwise the next change of language would replace this text with the term's.
    _term.clear();
    Show(text);
}

void TextBlock::SetTerm(std::string_view term)
{
    _term = term;
    ShowTerm();
}

void TextBlock::OnLanguageChanged(const LanguageChangedSignal&)
{
    ShowTerm();
}

void TextBlock::ShowTerm()
{
    // An empty term changes nothing, so a text that was set directly survives a change of
    // language. Without a localization the term itself is shown.
    if (!_term.empty())
        Show(_localization != nullptr ? _localization->Find(_term) : _term);
}

void TextBlock::Show(std::string_view text)
{
    if (text == _text)
        return;
    _text = text;
    NoteChange();
}

void TextBlock::SetLook(const TextLook& look)
{
    _look = look;
    _painter.Forget();
}

void TextBlock::NoteChange()
{
    _isLayoutOld = true;
    OnPreferredSizeChanged();
}

const Font* TextBlock::UsedFont() const
{
    return _font != nullptr ? _font : Font::Default();
}

TextFormat TextBlock::Format() const
{
    TextFormat format = _format;
    format.SmallestSize = _smallestFontSize > 0 ? _smallestFontSize : format.Size;
    format.Pictures = _sprites;
    return format;
}

Vec2 TextBlock::Measure(std::string_view text, float width) const
{
    // Shared by all blocks to reuse its memory, so only one thread may measure at a time.
    static TextLayout layout;
    const Font* font = UsedFont();
    if (font == nullptr)
        return Vec2(0);
    TextFormat format = Format();
    format.SmallestSize = format.Size;
    layout.Arrange(text, *font, format,
                   {
                       {0,     0},
                       {width, 0}
    });
    return layout.PreferredSize();
}

TextLayout& TextBlock::Layout()
{
    return _isLayoutOld || _area != TextArea() ? LayOutAnew() : _layout;
}

TextLayout& TextBlock::LayOutAnew()
{
    // Both are set before OnLaidOut(), so that a call of Layout() from there returns this layout
    // instead of recursing.
    _isLayoutOld = false;
    _area = TextArea();
    if (const Font* font = UsedFont())
        _layout.Arrange(_text, *font, Format(), _area);
    else if (!_text.empty())
        Log::W("Label", "'{}' has no font.", _text);
    _painter.Forget();
    OnLaidOut(_layout);
    return _layout;
}

Tween TextBlock::Count(int from, int to, Seconds duration, CounterFormat format)
{
    const auto show = [this, from, to, format = std::move(format), text = std::string()](float part) mutable {
        // Subtracting as int could overflow. From 0 to 10, a part of 0.25 gives 2.5, which is
        // shown as 3.
        const double number = from + (static_cast<double>(to) - from) * part;
        text = format.Prefix;
        text += GroupDigits(std::llround(number), format.Separator);
        text += format.Suffix;
        SetText(text);
    };
    // The cast gives the address of the whole component, not of this base. The tween calls back
    // into the block and must not outlive it.
    return Tween::To([] { return 0.0f; }, show, 1, duration).SetTarget(dynamic_cast<void*>(this));
}

void TextBlock::Paint(DrawList& list, const DrawList::State& state, TextPainter::Pose pose)
{
    const glm::mat4* view = list.FindView(state.Order.View);
    // The view maps heights to a range of 2, hence the half: an orthographic view 10 units high
    // has 0.2 here, so 1000 pixels make 100 per unit.
    pose.PixelsPerUnit = view != nullptr ? (*view)[1][1] * Screen::Size().y / 2 : 1;
    pose.VisibleCharacters = _visibleCharacters;
    if (!_painter.HasDrawn())
        pose.ExpectedScale = RestingScale();
    const TextLayout& layout = Layout();
    _painter.Draw(list, state, layout, _look, pose);
}

} // namespace engine
