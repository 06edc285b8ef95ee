#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

#include <string>

namespace game {

using namespace engine;

// New tokens of a live event: the picture pops up, floats away and fades.
class GameplayProgressNotification : public RectComponent {
public:
    // Ends when it can't be seen any more.
    Task<> Show(const Sprite* icon, std::string amount);

private:
    CanvasGroup& _group = field("group");
    Transform& _pivot = field("pivot");
    Image& _icon = field("icon");
    Label& _amount = field("amount");
    Ease _popping = field("popping", Ease::OutBack());
};

} // namespace game
