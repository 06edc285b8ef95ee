#pragma once

#include "board/level/IGoalPanel.h"
#include "level_scene/ILevelScreen.h"
#include "specials/enhanced/EnhancedSignals.h"
#include "ui/kit/UIScreen.h"

namespace game {

class LevelPanels;
struct HideGameScreenSignal;
struct ShowGameScreenSignal;

// All that lies around the board. Its panels are made anew for each level, so that nothing of the last one is
// left on them.
class GameScreen : public UIScreen, public ILevelScreen, public IGoalPanel, public IEnhancedMeter {
public:
    void SetLevel(const LevelParseData& level) override;
    Task<> PlayEnterAnimations() override;
    void PlayExitAnimations() override;

    bool IsAllGoalsVisuallyCompleted() const override;
    bool IsMoneyInTransition() const override;
    Task<> ConvertRemainingMoves(int moveCount, int money) override;

    Vec3 GetCollectPosition(int goalId) const override;
    bool IsGoalVisuallyCompleted(int goalId) const override;
    Vec3 GetMeterPosition() const override;

private:
    void Awake() override;
    void OnHide(const HideGameScreenSignal& signal);
    void OnShow(const ShowGameScreenSignal& signal);
    void FadeTo(float alpha, Seconds duration);

    Container& _container = inject;
    SignalBus& _bus = inject;

    CanvasGroup& _group = field("group");
    RectTransform& _panelRoom = field("panelRoom");
    const Template& _panelsTemplate = field("panels");

    LevelPanels* _panels = nullptr;
};

} // namespace game
