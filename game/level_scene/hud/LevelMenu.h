#pragma once

#include "engine/container/Hooks.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class GameplayTutorialManager;
class LevelStatusData;
class PopupManager;

// The button that opens the small menu of a level, with switches for music and sound and the exit. It works
// while the player has moves and no lesson is running.
class LevelMenu : public RectComponent, public Tickable {
public:
    void Tick() override;

private:
    void Awake() override;
    void HideExit();

    void Toggle();
    void Open();
    void Close();
    void Leave();

    GameplayTutorialManager& _tutorials = inject;
    LevelStatusData& _levelStatus = inject;
    PopupManager& _popupManager = inject;
    SignalBus& _bus = inject;

    Button& _button = field("button");
    CanvasGroup& _shade = field("shade");
    Button& _shadeButton = field("shadeButton");
    RectTransform& _menu = field("menu");
    // Bottom to top.
    std::vector<RectTransform*> _entries = field("entries");
    Button& _exitButton = field("exitButton");
    Seconds _duration = field("duration", 0.25s);

    Vec2 _size{0};
};

} // namespace game
