#pragma once

#include "engine/container/Listeners.h"
#include "engine/ui/RectTransform.h"

#include <string_view>

namespace game {

using namespace engine;

// A debug layer's note on one cell.
class ItemDebugView : public RectComponent {
public:
    void Show(std::string_view text, const Color& tint);
    // If false, touches go through to the board.
    void SetInteractable(bool isInteractable);
    Listeners<>& Clicked() const;

private:
    Button& _button = field("button");
    Image& _area = field("area");
    Label& _text = field("text");
};

} // namespace game
