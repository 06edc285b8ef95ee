/*
 * Declares one screen that serves the level through three interfaces: the level's course, the
 * goals and the enhanced meter. The screen itself stays while its panels are exchanged by
 * SetLevel, so what belongs to a single level has its place in LevelPanels.
 */
#pragma once

#include "board/level/IGoalPanel.h"
#include "level_scene/ILevelScreen.h"
#include "specials/enhanced/EnhancedSignals.h"
#include "ui/kit/UIScreen.h"

namespace game {

class LevelPanels;
struct HideGameScreenSignal;
struct ShowGameScreenSignal;

// The screen around the board. Each level gets new panels in its own container, which end with it.
class GameScreen : public UIScreen, public ILevelScreen, public IGoalPanel, public IEnhancedMeter {
public:
    void SetLevel(Container& level) override;
    Task<> PlayEnterAnimations() override;
    void PlayExitAnimations() override;

    bool IsGoalTickPlaying() const override;
    // True once the goal panel holds no widgets. That is later than the last goal being met, since
    // a widget stays for its tick and its disappearance.
    bool IsAllGoalsVisuallyCompleted() const override;
    bool IsMoneyInTransition() const override;
    Vec3 GetChefPosition() const override;
    Task<> ConvertRemainingMoves(int moveCount, int money) override;
    Task<> AddMoves(int moveCount) override;
    Task<> PlayWinStreak(int streak) override;

    Vec3 GetCollectPosition(int goalId) const override;
    Task<> PlayGoalCompletedTickAnimation(int goalId, Vec2 from) override;
    Vec3 GetMeterPosition() const override;

private:
    void Awake() override;
    void OnHide(const HideGameScreenSignal& signal);
    void OnShow(const ShowGameScreenSignal& signal);
    void FadeTo(float alpha, Seconds duration);

    SignalBus& _bus = inject;

    CanvasGroup& _group = field("group");
    RectTransform& _panelRoom = field("panelRoom");
    const Template& _panelsTemplate = field("panels");

    // Empty until the first SetLevel. The methods that pass calls on may run only while the panels
    // of a level exist.
    Handle<LevelPanels> _panels;
};

} // namespace game
