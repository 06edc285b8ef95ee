#pragma once

#include "board/data/GridIndex.h"
#include "board/data/LevelStatusData.h"
#include "board/data/SpawnAttributes.h"
#include "engine/Types.h"

#include <span>

namespace game {

using namespace engine;

class Item;

// Declared by each level's container.

// The board has come to rest.
struct BoardSettledSignal {};

// By spawner, the items that have entered their first cell in this step; null for the others.
struct ItemEnteredGridSignal {
    std::span<Item* const> EnteredItems;
};

struct SpecialItemPoppedSignal {
    GridIndex gridIndex;
};

struct ItemSpawnedSignal {
    Item& SpawnedItem;
    // Null for one that is still above the board.
    GridIndex SpawnedIndex;
    SpawnSource spawnSource;
};

// An item was made for the pool.
struct ItemPopulatedSignal {
    Item& PopulatedItem;
};

struct ItemDespawnedSignal {
    Item& DespawnedItem;
};

// What hid the board in a cell is gone.
struct BoardRevealedSignal {
    GridIndex Cell;
};

// All moves of a settled board are known now. Without any, and where shuffling can't help, the level is lost
// unless something else can still be done.
struct PossibleMovesFoundSignal {
    bool HasPossibleMove;
};

// Declared by the game scene's container, so that they outlive a level.

// There are more moves left, or fewer. LevelStatusData keeps them.
struct MoveCountChangedSignal {
    int MoveCount;
};

// The player has made a move, counted or not.
struct MoveSpentSignal {};

struct LastMoveSpentSignal {};

// Whether something flew to the goal's place on the screen, which then shows the hit.
enum class GoalHit { Silent, Played };

struct ItemCollectedSignal {
    int GoalId;
    bool IsCompleted;
    GoalHit goalHit;
};

// The last item that the goal asks for has just left the board, from there.
struct GoalCompletedSignal {
    int GoalId;
    Vec2 Position;
};

struct LevelStateChangedSignal {
    LevelState State;
};

struct LevelWonSignal {};

enum class LoseReason { Quit, OutOfMoves, NoPossibleMoves };

struct LevelLostSignal {
    LoseReason Reason;
};

// By what shakes the camera, each in its own way.
enum class CameraShake {
    DiscoDiscoPop,
    HelibombHit,
    RocketRocketPop,
    TntRocketPop,
    DiscoballPop,
    RocketPop,
    TntPop,
    TntTntPop,
    HelibombIgnition,
    PreLevelCreation,
    Hammer,
    Cutter,
    ChilibombPop,
};

struct RequestCameraShakeSignal {
    CameraShake Shake;
};

// Fired by whoever covers the board for a while, and when he is gone: popups, boosters, settings.
struct SetHintStateSignal {
    bool IsEnabled;
};

// What the live events may count. A special item counts for as many as made it.
enum class GameplayLiveopsProgress { ItemPopped, ItemSpawned, ElectrifyActivated };

struct GameplayLiveopsEventSignal {
    GameplayLiveopsProgress Progress;
    int ItemId;
    // What is shown beside it; nothing for 0.
    int Count;
    Vec3 Position;
    float Scale = 1;
    // What flies from there waits a moment before.
    bool HasMoveDelay = true;
};

// The money meter.
struct MeritocracyStateChangedSignal {
    int Depth;
    float Value;
    float CurrentDepthValue;
};

} // namespace game
