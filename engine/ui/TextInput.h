#pragma once

#include "engine/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

#include <string>

namespace engine {

struct Keystroke;

// A line that the player writes. A touch begins it, one elsewhere ends it.
class TextInput : public RectComponent, public Tickable, public IPointerDown {
public:
    Listeners<const std::string&> Changed;
    // With the return key.
    Listeners<const std::string&> Submitted;

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    // Nobody hears of it.
    void ShowText(std::string_view text);

    // Where the keys go. At most one input has them.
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
    std::size_t PlaceNear(float x) const;
    void ShowCaret();

    Label& _label = field("label");
    // What is seen while nothing is written.
    Object* _hint = field("hint");
    // Below the label.
    RectTransform& _caret = field("caret");
    // In letters. 0 is no limit.
    int _longest = field("longest", 0);
    bool _isNumber = field("number", false);

    std::string _text = field("text", std::string());
    // In bytes, always between two letters.
    std::size_t _place = 0;
    Seconds _lastStroke{0};
    // Of the label, while its text isn't too long.
    float _restingPlace = 0;
};

} // namespace engine
