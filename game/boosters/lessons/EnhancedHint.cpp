/*
 * Counts in the preferences how many charges in a row went unused, and shows a pointing hand once
 * there are enough. The phase signal drives both sides: the end of a charge raises the count, and
 * the start of one may launch Show. Show then runs beside the game and watches the shared charge
 * flag to learn when to stop.
 */
#include "boosters/lessons/EnhancedHint.h"

#include "app/persistence/Prefs.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/Level.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/LevelSettleData.h"
#include "economy/CommonModel.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Object.h"
#include "mechanics/HintSystem.h"
#include "specials/BoardItemInfo.h"
#include "specials/enhanced/EnhancedManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"

#include <utility>

namespace game {

namespace {

constexpr std::string_view WasteCountKey = "EnhancedWasteCount";
constexpr int MostWasted = 2;
constexpr int LastLevel = 29;

} // namespace

void EnhancedHint::Initialize()
{
    _bus.Subscribe(this, &EnhancedHint::OnPhaseChanged);
    _bus.Subscribe<SpecialItemPoppedSignal>(this, &EnhancedHint::OnSpecialItemPopped);
}

bool EnhancedHint::IsDue() const
{
    // The count outlives the level. If it is 1 and a charge ends without a pop, it becomes 2, and
    // the next charge brings the hint, provided the level index is at most 29.
    return _userPrefs.GetInt(WasteCountKey) >= MostWasted && _commonModel.CurrentLevelIndex() <= LastLevel;
}

void EnhancedHint::SetWasteCount(int count)
{
    _userPrefs.SetInt(WasteCountKey, count);
}

void EnhancedHint::OnPhaseChanged(const EnhancedPhaseChangedSignal& signal)
{
    const bool isCharged = signal.Phase == EnhancedPhase::Zapped;
    // Only a change between charged and not charged matters. Other phase changes leave the flag as
    // it was and end here, so no charge is counted twice.
    if (std::exchange(_wasCharged, isCharged) == isCharged)
        return;
    if (!isCharged) {
        // The charge counts as wasted until a special item pops in the same move: see OnSpecialItemPopped.
        SetWasteCount(_userPrefs.GetInt(WasteCountKey) + 1);
    } else if (std::exchange(_isAsked, false) || IsDue()) {
        // Starts the count anew, so after this hint it again takes two wasted charges to bring
        // another.
        SetWasteCount(0);
        Launch(Show());
    }
}

void EnhancedHint::OnSpecialItemPopped()
{
    if (_enhancedManager.IsActive())
        SetWasteCount(0);
}

Task<> EnhancedHint::Show()
{
    PointingHand& hand = _popupManager.MakeTutorialHand(_container);
    // Takes the place of the usual hints.
    _hintSystem.Stop(this);
    // Each round waits for the player to think, points, and hides the hand when he acts. Both
    // waits also end with the charge, so the loop can't hang on a board that never rests.
    while (_wasCharged) {
        co_await Until([this] { return !_wasCharged || IsPlayerThinking(); });
        // The wait may have ended because the charge did, and then there is nothing to point at.
        if (_wasCharged)
            PointAtSpecialItem(hand);
        co_await Until([this] { return !_wasCharged || !IsPlayerThinking(); });
        hand.Hide(0s);
    }
    hand.object().Destroy();
    _hintSystem.Start(this);
}

bool EnhancedHint::IsPlayerThinking() const
{
    // Show has stopped the hints itself, so only stops by others count here.
    return !_hintSystem.IsStoppedByOthers(this) && _levelSettleData.IsSettled && _level.IsValidInputState();
}

void EnhancedHint::PointAtSpecialItem(PointingHand& hand) const
{
    const std::vector<GridIndex> items = _boardItemInfo.FindStrongestSpecialItems();
    if (items.empty())
        return;
    // Chosen anew in each round, so the hand may change between equally strong items.
    const auto chosen = static_cast<std::size_t>(SideRandom::Range(0, static_cast<int>(items.size())));
    const Vec3 place(_levelPlacementData.GetGridIndexPosition(items[chosen]), 0);
    hand.TapAt(Vec3(Camera::Main()->ToScreen(place), 0));
}

} // namespace game
