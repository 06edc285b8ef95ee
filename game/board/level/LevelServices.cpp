/*
 * Fills the container of one try of a level with its data, board, systems and special item
 * services, and divides the signals between two buses. AddLevelServices declares those that stay
 * within a level on the level's own bus, and DeclareLevelSignals declares those that are also
 * heard outside on the scene's bus. Services of the level fire the latter, too: MeritocracyData
 * lives in the level's container, but its MeritocracyStateChangedSignal is declared by the scene.
 */
#include "board/level/LevelServices.h"

#include "board/data/AutoMatchDisableData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelSpawnData.h"
#include "board/data/LevelStatusData.h"
#include "board/data/LevelTargetData.h"
#include "board/effects/EffectsManager.h"
#include "board/level/BoardMask.h"
#include "board/level/BoardShape.h"
#include "board/level/GameplayBackgroundDarkener.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/MeritocracyData.h"
#include "board/sorting/SortingSnapController.h"
#include "board/transactions/GameLoop.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/LevelSameTransactionCheckData.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/LevelSettleInfoSystem.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/BoosterSignals.h"
#include "boosters/LadlePlanner.h"
#include "engine/container/Container.h"
#include "engine/container/SignalBus.h"
#include "mechanics/AutoMatchSystem.h"
#include "mechanics/DropEntrance.h"
#include "mechanics/DropMover.h"
#include "mechanics/DropPlanner.h"
#include "mechanics/HintSystem.h"
#include "mechanics/InitialBoard.h"
#include "mechanics/ItemDropLookSystem.h"
#include "mechanics/ItemHiderManager.h"
#include "mechanics/ItemMoveSystem.h"
#include "mechanics/ItemPool.h"
#include "mechanics/ItemSpawnerSystem.h"
#include "mechanics/LevelMoveData.h"
#include "mechanics/MatchController.h"
#include "mechanics/PossibleMatchController.h"
#include "mechanics/PossibleMatchData.h"
#include "mechanics/PossibleMatchFinderSystem.h"
#include "mechanics/ShuffleController.h"
#include "mechanics/SpawnLottery.h"
#include "mechanics/SpreadingItemController.h"
#include "obstacles/tileable/TileableItemVisualManager.h"
#include "specials/BoardItemInfo.h"
#include "specials/SpecialItem.h"
#include "specials/discoball/ZappedColorData.h"
#include "specials/enhanced/EnhancedManager.h"
#include "specials/enhanced/EnhancedSignals.h"
#include "specials/helibomb/HelibombTargetManager.h"
#include "specials/helibomb/HelibombValues.h"

namespace game {

namespace {

// The fold over the comma operator calls Add once for each type, from left to right, so a new
// service only needs its name in one of the lists below. The container's type is deduced; just the
// services are spelled out.
template <class... Services> void Add(Container& container)
{
    (container.Add<Services>(), ...);
}

} // namespace

void AddLevelServices(Container& level)
{
    // What one try counts and remembers. MeritocracyData must be made anew with each try, or a
    // chain and its money would carry over. It also injects LastPlayedLevelData and
    // RemainingMoveMeritocracyData, which are in none of these lists, so a container above has to
    // supply them.
    Add<AutoMatchDisableData, LevelData, LevelGoalManager, LevelHardLockData, LevelMatchData, LevelMoveData,
        LevelPhantomWallData, LevelPlacementData, LevelSameTransactionCheckData, LevelSettleData,
        LevelSpawnData, LevelStatusData, LevelTargetData, MeritocracyData, PossibleMatchData>(level);
    Add<Level, BoardMask, BoardShape, GameLoop, TransactionManager, TransactionPool>(level);
    Add<AutoMatchSystem, HintSystem, ItemDropLookSystem, ItemMoveSystem, ItemSpawnerSystem, LevelInputSystem,
        LevelSettleInfoSystem, PossibleMatchFinderSystem>(level);
    // SortingSnapController has to live as long as the board it sorts: its counters start again at
    // BoardSettledSignal, which is declared for this level below.
    Add<DropEntrance, DropMover, DropPlanner, InitialBoard, ItemHiderManager, ItemPool, LadlePlanner,
        MatchController, PossibleMatchController, ShuffleController, ShufflePlanner, SortingSnapController,
        SpawnLottery, SpreadingItemController>(level);
    Add<BoardItemInfo, EffectsManager, EnhancedManager, GameplayBackgroundDarkener, HelibombClaims,
        HelibombTargetManager, HelibombValues, TileableItemVisualManager, ZappedColorData>(level);
    // Only for signals whose listeners end with the level; others belong in DeclareLevelSignals.
    // EnhancedChargeGivenSignal here and EnhancedChargeSignal there are two different signals.
    SignalBus& bus = level.Signals();
    bus.Declare<BoardRevealedSignal, BoardSettledSignal, EnhancedChargeGivenSignal, ItemDespawnedSignal,
                ItemEnteredGridSignal, ItemGainedHelibombValueSignal, ItemPopulatedSignal, ItemSpawnedSignal,
                PossibleMovesFoundSignal, SpecialItemPoppedSignal>();
}

void DeclareLevelSignals(Container& scene)
{
    // This bus isn't replaced with the level, so a listener can stay subscribed from one try to
    // the next.
    SignalBus& bus = scene.Signals();
    bus.Declare<BoosterSelectedSignal, BoosterSelectionCancelledSignal, BoosterUseRequestSignal,
                BoosterUseResponseSignal, EnhancedChargeSignal, EnhancedPhaseChangedSignal,
                GameplayLiveopsEventSignal, ItemCollectedSignal, LastMoveSpentSignal, LevelLostSignal,
                LevelStateChangedSignal, LevelWonSignal, MeritocracyStateChangedSignal,
                MoveCountChangedSignal, MoveSpentSignal, RequestCameraShakeSignal, SetHintStateSignal>();
}

} // namespace game
