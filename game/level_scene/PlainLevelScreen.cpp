/*
 * Shows a level's moves and goals as plain numbers, with no animation but a fade at the end.
 * SetLevel() and the two signals that Awake() subscribes to all lead to ShowNumbers(), which reads
 * everything from the level anew, so no counts are kept here that could go stale. Questions about
 * visual progress are answered straight from the level's goals.
 */
#include "board/level/IGoalPanel.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelSignals.h"
#include "engine/Object.h"
#include "engine/SignalBus.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/ILevelScreen.h"
#include "ui/kit/GoalIcons.h"
#include "ui/kit/UIScreen.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>

namespace game {

// The moves, the goals and the way out.
class PlainLevelScreen : public UIScreen, public ILevelScreen, public IGoalPanel {
public:
    void OnExitClicked() { _popupManager.Show("level_quit"); }

    void SetLevel(const LevelParseData&) override
    {
        // PlayExitAnimations() leaves the canvas at alpha 0, so the next level has to make it
        // visible again.
        _canvasGroup.SetAlpha(1);
        ShowNumbers();
    }
    Task<> PlayEnterAnimations() override { return {}; }
    void PlayExitAnimations() override { _canvasGroup.FadeTo(0, 0.2s); }
    bool IsAllGoalsVisuallyCompleted() const override { return Goals().HasWon(); }
    bool IsMoneyInTransition() const override { return false; }
    Task<> ConvertRemainingMoves(int, int) override { return {}; }

    // Of its icon, in the world.
    Vec3 GetCollectPosition(int) const override { return {0, 7, 0}; }
    bool IsGoalVisuallyCompleted(int goalId) const override { return Goals().IsCompleted(goalId); }

private:
    void Awake() override
    {
        _bus.Subscribe<MoveSpentSignal>(this, &PlainLevelScreen::ShowNumbers);
        _bus.Subscribe<ItemCollectedSignal>(this, &PlainLevelScreen::ShowNumbers);
    }

    // Looked up on each call and dereferenced at once, so a level with a goal manager has to be
    // there before anything asks for goals.
    const LevelGoalManager& Goals() const { return *_scene.FindInLevel<LevelGoalManager>(); }

    void ShowNumbers()
    {
        _moves.SetText(std::to_string(_scene.FindInLevel<LevelStatusData>()->MoveCount()));
        const std::vector<Goal>& goals = Goals().Goals();
        // Slots without a goal are switched off: with three slots and two goals, the third one is
        // hidden.
        for (std::size_t i = 0; i < _goals.size(); ++i) {
            _goals[i]->object().SetActive(i < goals.size());
            if (i >= goals.size())
                continue;
            _goals[i]->SetSprite(_goalIcons.Find(goals[i].ItemGoalId));
            // 12 collected of 10 would give -2, so the number stops at 0.
            _goals[i]->object().FindBelow<Label>()->SetText(
                std::to_string(std::max(goals[i].Amount - goals[i].CollectedAmount, 0)));
        }
    }

    GameSceneController& _scene = inject;
    PopupManager& _popupManager = inject;
    SignalBus& _bus = inject;

    CanvasGroup& _canvasGroup = field("canvasGroup");
    GoalIcons& _goalIcons = field("goalIcons");
    std::vector<Image*> _goals = field("goals");
    Label& _moves = field("moves");
};

REGISTER_COMPONENT(PlainLevelScreen, UIScreen, ILevelScreen, IGoalPanel)
    .With("OnExitClicked", &PlainLevelScreen::OnExitClicked);

} // namespace game
