#pragma once

#include "engine/Task.h"
#include "engine/ui/RectTransform.h"

#include <string>

namespace game {

using namespace engine;

// What a live event has got: its picture pops up, floats away and fades.
class GameplayProgressNotification : public RectComponent {
public:
    // Done when nothing of it is seen any more.
    Task<> Show(const Sprite* icon, std::string amount);

private:
    CanvasGroup& _group = field("group");
    Transform& _pivot = field("pivot");
    Image& _icon = field("icon");
    Label& _amount = field("amount");
    Ease _popping = field("popping", Ease::OutBack());
};

} // namespace game
