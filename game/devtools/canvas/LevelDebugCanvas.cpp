/*
 * Shows the state of the level and at most one debug layer at a time. The toggles are the way in:
 * a click or a digit key changes a toggle, its handler calls ShowLayer, and that brings toggles,
 * layers, `_shownLayer` and the saved choice into line. Awake restores the last choice, and Tick
 * refreshes the texts and reads the keys.
 */
#include "devtools/canvas/LevelDebugCanvas.h"

#include "app/BuildData.h"
#include "app/persistence/Prefs.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/transactions/LevelSettleData.h"
#include "devtools/layers/LevelDebugLayer.h"
#include "economy/CommonModel.h"
#include "engine/Time.h"
#include "engine/input/Input.h"
#include "engine/runtime/FrameClock.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

REGISTER_COMPONENT(LevelDebugCanvas);

static constexpr std::string_view lastShownLayerKey = "LevelDebugCanvas_LastShownLayerIndex";

void LevelDebugCanvas::Awake()
{
    const int count = static_cast<int>(_layerPacks.size());
    // Entry i belongs to `_layerPacks[i]`. ShowLayer indexes both, so the size must be set before
    // the first call.
    _layers.resize(_layerPacks.size());
    for (int i = 0; i < count; ++i)
        _layerPacks[static_cast<std::size_t>(i)].ToggleButton->Changed.Add(
            [this, i](bool isOn) { ShowLayer(isOn ? i : None); });
    // The saved index may come from a build with more layers: with 3 layers, 7 becomes 2. Without
    // layers the upper bound is -1 too, which is None.
    ShowLayer(std::clamp(_globalPrefs.GetInt(lastShownLayerKey), None, count - 1));
    _levelText.SetText(fmt::format("Build: {} ({})\nLevel: {} ({})", _buildData.Version,
                                   _buildData.BuildNumber, _commonModel.CurrentLevelIndex(),
                                   _lastPlayedLevelData.LevelName));
}

void LevelDebugCanvas::ShowLayer(int index)
{
    for (std::size_t i = 0; i < _layerPacks.size(); ++i) {
        const bool isShown = static_cast<int>(i) == index;
        // ShowOn only changes the look. SetOn would run the toggle's handler, which calls
        // ShowLayer again.
        _layerPacks[i].ToggleButton->ShowOn(isShown);
        // A layer is made when it is first shown and afterwards only switched on and off.
        if (isShown && _layers[i] == nullptr)
            _layers[i] = &_layerPacks[i].Layer->Make<LevelDebugLayer>(object().container(), &_layerRoom);
        if (_layers[i] != nullptr)
            _layers[i]->object().SetActive(isShown);
    }
    _shownLayer = index;
    _globalPrefs.SetInt(lastShownLayerKey, index);
}

void LevelDebugCanvas::Tick()
{
    _settleStatusIndicator.SetTint(_levelSettleData.IsSettled ? Color{1, 0, 0} : Color{0, 1, 0});
    _performanceText.SetText(fmt::format("Frame: {}  Time: {:.1f}\nFPS: {}  TimeScale: {:.2f}",
                                         Time::FrameCount(), Time::Now().count(), _frameClock.Rate(),
                                         Time::Scale()));
    // While a text is being written, the number keys belong to that.
    if (TextInput::Focused() != nullptr)
        return;
    // The first layer has key 1, the second key 2. The digits reach as far as nine layers.
    for (std::size_t i = 0; i < _layerPacks.size(); ++i)
        if (Input::IsPressed(Key('1' + static_cast<int>(i))))
            _layerPacks[i].ToggleButton->SetOn(!_layerPacks[i].ToggleButton->IsOn());
    // A shown layer has been made already, because ShowLayer fills its entry before it sets
    // `_shownLayer`.
    if (Input::IsPressed(Key('e')) && _shownLayer != None)
        _layers[static_cast<std::size_t>(_shownLayer)]->ToggleClickable();
}

} // namespace game
