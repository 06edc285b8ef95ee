#pragma once

#include "engine/container/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

#include <string>

namespace engine {

struct Keystroke;

// A line of text that the player writes. A touch on it gives it the focus, a touch elsewhere takes the focus
// away.
class TextInput : public RectComponent, public Tickable, public IPointerDown {
public:
    Listeners<const std::string&> Changed;
    // Called when the player presses the return key.
    Listeners<const std::string&> Submitted;

    const std::string& Text() const { return _text; }
    // Sets the text without calling listeners.
    void ShowText(std::string_view text);

    // The focused input gets the keys. At most one is focused.
    bool IsFocused() const { return Focused() == this; }
    void Focus();
    void Unfocus();
    static TextInput* Focused();

    void OnPointerDown(PointerEvent& event) override;
    void Tick() override;

private:
    void Awake() override;
    void OnDisable() override { Unfocus(); }

    void Take(const Keystroke& stroke);
    void Insert(std::string_view text);
    void Erase(std::size_t from, std::size_t to);
    void Show();

    float CaretAt(std::size_t letter) const;
    std::size_t CursorNear(float x) const;
    void ShowCaret();

    Label& _label = field("label");
    // Visible while the text is empty.
    Object* _hint = field("hint");
    // A child of the label.
    RectTransform& _caret = field("caret");
    // In letters. 0 is no limit.
    int _longest = field("longest", 0);
    bool _isNumber = field("number", false);

    std::string _text = field("text", std::string());
    // The position of the caret in the text, in bytes.
    std::size_t _cursor = 0;
    Seconds _lastStroke{0};
    // The label's x position while the text fits.
    float _restingX = 0;
};

} // namespace engine
