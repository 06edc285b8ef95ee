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

// For each spawner, the item that has entered its first cell in this step, or null.
struct ItemEnteredGridSignal {
    std::span<Item* const> EnteredItems;
};

struct SpecialItemPoppedSignal {
    GridIndex gridIndex;
};

struct ItemSpawnedSignal {
    Item& SpawnedItem;
    // Null while the item is still above the board.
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

// The obstacle that hid this cell of the board is gone.
struct BoardRevealedSignal {
    GridIndex Cell;
};

// The search for moves on the settled board has ended. If there is no move, shuffling couldn't make one
// either.
struct PossibleMovesFoundSignal {
    bool HasPossibleMove;
};

// Declared by the game scene's container, so that they outlive a level.

struct MoveCountChangedSignal {
    int MoveCount;
};

// The player has made a move, counted or not.
struct MoveSpentSignal {};

// The player has spent his last move. What it sets off may still win the level.
struct LastMoveSpentSignal {};

// Whether the goal panel shows a hit, because something has flown into it, or only changes the number.
enum class GoalHit { Silent, Played };

// An item for a goal has arrived at the goal panel.
struct ItemCollectedSignal {
    int GoalId;
    bool IsCompleted;
    GoalHit goalHit;
};

struct LevelStateChangedSignal {
    LevelState State;
};

struct LevelWonSignal {};

enum class LoseReason { Quit, OutOfMoves, NoPossibleMoves };

struct LevelLostSignal {
    LoseReason Reason;
};

// The events that shake the camera, each in its own way.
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

// Turns hints off while something covers the board, and on again afterwards. Hints come again when every
// owner that has turned them off has turned them on.
struct SetHintStateSignal {
    const void* Owner;
    bool IsEnabled;
};

// What live events can count. A combination is reported as the special items that it stands for.
enum class GameplayLiveopsProgress { ItemPopped, ItemSpawned, ElectrifyActivated };

struct GameplayLiveopsEventSignal {
    GameplayLiveopsProgress Progress;
    int ItemId;
    // The number that is shown beside the live event's token ("+2"); 0 for none.
    int Count;
    Vec3 Position;
    float Scale = 1;
    // Whether the flight from there has a delay.
    bool HasMoveDelay = true;
};

// The money meter has changed: see MeritocracyData.
struct MeritocracyStateChangedSignal {
    int Depth;
    float Value;
    float CurrentDepthValue;
};

} // namespace game
