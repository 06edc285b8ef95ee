#pragma once

#include "engine/Inject.h"
#include "engine/Tween.h"
#include "engine/text/Localization.h"
#include "engine/text/TextPainter.h"

#include <limits>

namespace engine {

// How a number that counts is written.
struct CounterFormat {
    std::string Prefix;
    std::string Suffix;
    // Between groups of three digits.
    std::string Separator = ",";
};

// The text of a label, under a canvas or on the board. Tags may colour and size parts of it and put pictures
// into it, see RichTextReader. A change costs nothing until the text is drawn or asked for its layout.
class TextBlock {
public:
    const std::string& Text() const { return _text; }
    // What it says already costs nothing.
    void SetText(std::string_view text);
    // The text that the player's language has for it, also when the language changes.
    void SetTerm(std::string_view term);

    const Font* font() const { return _font; }
    void SetFont(const Font* font) { Change(_font, font); }
    float FontSize() const { return _format.Size; }
    void SetFontSize(float size) { Change(_format.Size, size); }
    // Down to this a text shrinks that is too large for its area. With 0 it keeps its size.
    float SmallestFontSize() const { return _smallestFontSize; }
    void SetSmallestFontSize(float size) { Change(_smallestFontSize, size); }
    Alignment TextAlignment() const { return _format.alignment; }
    void SetTextAlignment(Alignment alignment) { Change(_format.alignment, alignment); }
    void SetWrapping(Wrapping wrapping) { Change(_format.wrapping, wrapping); }
    void SetMarkup(Markup markup) { Change(_format.markup, markup); }

    const TextLook& Look() const { return _look; }
    void SetLook(const TextLook& look);

    // What a text would take here: the width in lines as it is written, the height wrapped at that width.
    Vec2 Measure(std::string_view text, float width = 0) const;

    // Where everything is now. For effects its corners may be moved, which lasts until the text changes.
    TextLayout& Layout();
    // With all letters back in their places.
    TextLayout& LayOutAnew();
    // Grows whenever the letters are put in their places.
    unsigned LayoutVersion() const { return _layoutVersion; }

    // The others keep their room, but aren't seen.
    int VisibleCharacters() const { return _visibleCharacters; }
    void SetVisibleCharacters(int count) { _visibleCharacters = count; }
    static constexpr int AllCharacters = std::numeric_limits<int>::max();
    // Shows them one after the other.
    Tween Reveal(Seconds duration, Ease ease = {});
    // Shows the whole numbers on the way.
    Tween Count(int from, int to, Seconds duration, CounterFormat format = {});

protected:
    TextBlock() = default;
    ~TextBlock() = default;

    // When the component awakes.
    void Begin();
    virtual Rect TextArea() const = 0;
    // Of the text in its world, when nothing moves.
    virtual float RestingScale() const { return 1; }
    // The letters are in their places, for texts that bend them always.
    virtual void OnLaidOut(TextLayout&) {}
    virtual void OnPreferredSizeChanged() {}

    void Paint(DrawList& list, const DrawList::State& state, TextPainter::Pose pose);

private:
    template <class Value> void Change(Value& value, const Value& newValue)
    {
        if (std::exchange(value, newValue) != newValue)
            NoteChange();
    }
    void NoteChange();
    void OnLanguageChanged(const LanguageChangedSignal&);
    void ShowTerm();
    void Show(std::string_view text);
    const Font* UsedFont() const;
    TextFormat Format() const;

    Localization* _localization = inject;
    SignalBus& _bus = inject;

    std::string _text = field("text", std::string());
    KeyOf<Term> _term = field("term", "");
    const Font* _font = static_cast<Font*>(field("font"));
    TextFormat _format{.Size = field("size", 36.0f),
                       .LineSpacing = field("lineSpacing", 1.0f),
                       .alignment = field("alignment", Alignment::Center),
                       .wrapping = field("wrapping", Wrapping::On),
                       .overflow = field("overflow", Overflow::Visible),
                       .markup = field("markup", Markup::On)};
    float _smallestFontSize = field("smallestSize", 0.0f);
    std::vector<Sprite*> _sprites = field("sprites");
    TextLook _look{.Top = field("topColor", White),
                   .Bottom = field("bottomColor", White),
                   .OutlineWidth = field("outline", 0.0f),
                   .OutlineColor = field("outlineColor", Black),
                   .ShadowOffset = field("shadow", Vec2(0)),
                   .ShadowColor = field("shadowColor", TextLook().ShadowColor)};

    TextLayout _layout;
    TextPainter _painter;
    // In which it was laid out.
    Rect _area;
    bool _isLayoutOld = true;
    unsigned _layoutVersion = 0;
    int _visibleCharacters = AllCharacters;
};

} // namespace engine
