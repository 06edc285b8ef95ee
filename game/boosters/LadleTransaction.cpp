/*
 * Carries out a stir in which the data moves first and the picture follows. Start plays the effect
 * while the planner works, then writes the finished plan into the level data, so the board holds
 * its final layout before a piece moves on screen. The glow and the flight both read that new
 * layout and therefore have to come after Place. Input stays locked and the game inactive until
 * the pieces have landed and a short rest is over.
 */
#include "boosters/LadleTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/items/MatchItem.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionPool.h"
#include "boosters/BoosterManager.h"
#include "boosters/BoosterTool.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "mechanics/ItemFlight.h"
#include "mechanics/LevelMatchData.h"
#include "mechanics/MatchController.h"
#include "ui/audio/AudioManager.h"

namespace game {

POOLED_TRANSACTION(LadleTransaction, 1);

Task<> LadleTransaction::Start()
{
    // Checked before the screen, the lock or the game state is touched, so this early return has
    // nothing to undo.
    if (!_planner.CanStir()) {
        _bus.Fire(BoosterUseResponseSignal{.BoosterId = ItemId::Ladle});
        co_return;
    }
    if (_boosterManager != nullptr)
        _boosterManager->ShowBoosterScreen(ItemId::Ladle);
    const InputLock inputLock(_levelInputSystem, *this);
    _level.DeactivateGame();
    // Held without awaiting it, so that the planning frames run during the effect. The await after
    // Plan makes the slower of the two decide when the items are placed.
    const Task<> stirring = Stir();
    const LadlePlanner::Plan plan = co_await Plan();
    co_await stirring;
    Place(plan);

    // The player sees what comes of it before the rest of the screen returns.
    const Seconds rest = plan.MatchCount > 0 ? 1s : 500ms;
    // Sent before the flight, with a delay that covers what follows: 1s + 1s = 2s if the plan has
    // matches, 1s + 500ms = 1.5s if it has none.
    _bus.Fire(BoosterUseResponseSignal{
        .BoosterId = ItemId::Ladle, .IsSuccessful = true, .BoosterScreenDelay = 1s + rest});
    GlowMerges();
    co_await Fly();
    co_await Delay(rest);
    _level.ActivateGame();
}

Task<> LadleTransaction::Stir()
{
    _audioManager.PlayOnce("sfx_ladle_entrance");
    _audioManager.PlayOnce("sfx_ladle_mixing");
    _audioManager.PlayOnce("sfx_ladle_exit", 2s);
    const Vec3 center(_levelPlacementData.BoardCenter(), 0);
    // Without an effect Stir ends at once, and Start waits for the plan alone.
    if (auto* const ladle = _effectsManager.PlayAt<BoosterTool>("ladle_stirring", center))
        co_await ladle->Works();
}

// A little in each frame, while the ladle stirs.
Task<LadlePlanner::Plan> LadleTransaction::Plan()
{
    _planner.Begin();
    for (int i = 0; i < LadlePlanner::TryCount; ++i) {
        co_await NextFrame();
        _planner.Try();
    }
    co_return _planner.Finish();
}

void LadleTransaction::Place(const LadlePlanner::Plan& plan)
{
    // Each placement is a copy, because the plan is const and Pos has to change before the item is
    // stored. Fly later reads this Pos.
    for (ShufflePlanner::Placement placement : plan.Placements) {
        placement.itemData.Pos = _levelPlacementData.GetGridIndexPosition(placement.To);
        _levelData.SetItem(placement.To, placement.itemData);
    }
}

void LadleTransaction::GlowMerges()
{
    // Matches are looked up afresh, as Place has just changed the cells. Those that merely pop
    // don't glow, and the cast skips cells without a MatchItem.
    _levelMatchData.Initialize();
    for (const MatchInfo& match : _matchController.FindAll(MatchController::Growing::Ignored))
        if (!match.IsPop())
            for (const GridIndex& cell : match.MatchedGrids())
                if (auto* const piece = dynamic_cast<MatchItem*>(_levelData[cell].item))
                    piece->StartMergingAnimation();
}

Task<> LadleTransaction::Fly()
{
    _audioManager.PlayOnce("sfx_ladle_shuffle");
    // The list is kept over the delay, so that each flight begun is ended for the same cell.
    const std::vector<GridIndex> cells = FindPieces();
    for (const GridIndex& cell : cells)
        ItemFlight::Begin(*_levelData[cell].item, _levelData[cell].Pos);
    co_await Delay(ItemFlight::Duration);
    for (const GridIndex& cell : cells)
        ItemFlight::End(_levelData[cell]);
}

std::vector<GridIndex> LadleTransaction::FindPieces() const
{
    std::vector<GridIndex> cells;
    // The plan isn't consulted here, so a piece that kept its cell goes through the flight as
    // well.
    for (const GridIndex& cell : _levelData.Cells())
        if (_levelData[cell].Has(ItemFeatures::MatchItem) || _levelData[cell].Has(ItemFeatures::SpecialItem))
            cells.push_back(cell);
    return cells;
}

} // namespace game
