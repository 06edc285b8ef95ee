#pragma once

#include "engine/container/Inject.h"
#include "engine/text/Localization.h"
#include "engine/text/TextPainter.h"
#include "engine/tweens/Tween.h"

#include <limits>

namespace engine {

// How a number that counts is written.
struct CounterFormat {
    std::string Prefix;
    std::string Suffix;
    // Between groups of three digits.
    std::string Separator = ",";
};

// The text of a label, under a canvas or in the world. Tags may colour and size parts of it and put pictures
// into it, see RichTextReader. A change costs nothing until the text is drawn or asked for its layout.
class TextBlock {
public:
    const std::string& Text() const { return _text; }
    // Setting the same text again costs nothing.
    void SetText(std::string_view text);
    // Shows the term's text in the player's language, also after the language has changed.
    void SetTerm(std::string_view term);

    void SetFont(const Font* font) { Change(_font, font); }
    float FontSize() const { return _format.Size; }
    void SetFontSize(float size) { Change(_format.Size, size); }
    void SetTextAlignment(Alignment alignment) { Change(_format.alignment, alignment); }
    void SetWrapping(Wrapping wrapping) { Change(_format.wrapping, wrapping); }
    void SetMarkup(Markup markup) { Change(_format.markup, markup); }

    const TextLook& Look() const { return _look; }
    void SetLook(const TextLook& look);

    // The size that `text` would need here, wrapped at `width` if there is one.
    Vec2 Measure(std::string_view text, float width = 0) const;

    // The current layout. Effects may move its vertices until the text is laid out again.
    TextLayout& Layout();
    // Lays out the text again, which puts moved vertices back.
    TextLayout& LayOutAnew();

    // Further characters are invisible, but keep their place.
    int VisibleCharacters() const { return _visibleCharacters; }
    void SetVisibleCharacters(int count) { _visibleCharacters = count; }
    static constexpr int AllCharacters = std::numeric_limits<int>::max();
    // Sets the text to each whole number on the way.
    Tween Count(int from, int to, Seconds duration, CounterFormat format = {});

protected:
    TextBlock() = default;
    ~TextBlock() = default;

    // Derived components call this in Awake().
    void Begin();
    virtual Rect TextArea() const = 0;
    // The text's world scale after all animations. Its first glyphs are drawn for this scale.
    virtual float RestingScale() const { return 1; }
    // Called after each layout, for texts that always move their letters, like curved ones.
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
    const Font* _font = field("font");
    TextFormat _format{.Size = field("size", 36.0f),
                       .LineSpacing = field("lineSpacing", 1.0f),
                       .alignment = field("alignment", Alignment::Center),
                       .wrapping = field("wrapping", Wrapping::On),
                       .markup = field("markup", Markup::On)};
    // A text that is too large for its area shrinks down to this size. 0 switches that off.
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
    // The area of the current layout.
    Rect _area;
    bool _isLayoutOld = true;
    int _visibleCharacters = AllCharacters;
};

} // namespace engine
