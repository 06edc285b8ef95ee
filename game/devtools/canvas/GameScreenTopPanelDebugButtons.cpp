/*
 * Connects the buttons of the debug canvas with the tools behind them. Awake does all the wiring:
 * two toggles switch the god mode, one button wins the level, another asks for a refresh by a
 * signal, and each panel's content follows its toggle. The class keeps no state about open panels;
 * the toggles hold it.
 */
#include "devtools/DeveloperTools.h"
#include "devtools/edits/GodMode.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/ui/Toggle.h"
#include "level_scene/LevelSceneSignals.h"

#include <vector>

namespace game {

// The tools of the debug canvas. Each of its panels is open while its button is on.
class GameScreenTopPanelDebugButtons : public RectComponent {
    void Awake() override
    {
        _godModeSwipeButton.Changed.Add(&_godMode, &GodMode::SetSwipeActive);
        _godModeTapButton.Changed.Add(&_godMode, &GodMode::SetTapActive);
        _levelWinButton.Clicked.Add(&_keys, &DeveloperKeys::Win);
        _refreshLevelButton.Clicked.Add(this, &GameScreenTopPanelDebugButtons::RefreshLevel);
        for (const Panel& panel : _panels) {
            panel.Content->SetActive(false);
            // Copies the pointer, as the loop's `panel` is gone by the time the toggle changes.
            panel.ToggleButton->Changed.Add(
                [content = panel.Content](bool isOn) { content->SetActive(isOn); });
            // Closing goes through the toggle, which then hides the content by the handler above.
            // Hiding the content directly would leave the toggle on. A panel without a close
            // button is closed by its toggle alone.
            if (panel.CloseButton != nullptr)
                panel.CloseButton->Clicked.Add([toggle = panel.ToggleButton] { toggle->SetOn(false); });
        }
    }
    void RefreshLevel() { _bus.Fire(RefreshLevelSignal{}); }

    struct Panel {
        Toggle* ToggleButton = field("button");
        Object* Content = field("content");
        Button* CloseButton = field("close");
    };

    DeveloperKeys& _keys = inject;
    GodMode& _godMode = inject;
    SignalBus& _bus = inject;

    Toggle& _godModeSwipeButton = field("godModeSwipe");
    Toggle& _godModeTapButton = field("godModeTap");
    Button& _levelWinButton = field("levelWin");
    Button& _refreshLevelButton = field("refreshLevel");
    std::vector<Panel> _panels = field("panels");
};

REGISTER_COMPONENT(GameScreenTopPanelDebugButtons);

} // namespace game
