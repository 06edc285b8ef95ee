#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class AudioManager;
class EffectsManager;
class LastPlayedLevelData;
class Level;
class LevelData;
class LevelHardLockData;
class LevelInputSystem;
class LevelMatchData;
class LevelPhantomWallData;
class LevelPlacementData;
class LevelStatusData;
class MatchController;
class MeritocracyData;
class SpreadingItemController;
class TransactionManager;

// An item that the player has swiped changes places with its neighbour. If nothing comes of that they change
// back, and it costs no move.
class ItemSwapTransaction : public Transaction {
public:
    // The second cell may be empty. The caller has set the State of the items to Swapping.
    ItemSwapTransaction& SetData(const GridIndex& from, const GridIndex& to);

    Task<> Start() override;

private:
    enum class Way { There, Back };

    Task<> Exchange(Way way);
    void Animate(const ItemData& itemData, const GridIndex& to, Seconds duration) const;
    // Exchanges the two records on the board, unless one of the items is gone.
    void ExchangeData();

    // Starts the match or the explosion to which the swap leads. False if it leads to nothing.
    bool Resolve();
    void PopSpecialItem(const ItemData& special, const ItemData& other);
    bool StartMatchAt(const GridIndex& cell);
    void SpendMove();
    void SetIdle(const GridIndex& cell);
    void PopOnGround(const GridIndex& cell);

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelHardLockData& _levelHardLockData = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelMatchData& _levelMatchData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelStatusData& _levelStatus = inject;
    MatchController& _matchController = inject;
    MeritocracyData& _meritocracyData = inject;
    SpreadingItemController& _spreadingItemController = inject;
    TransactionManager& _tm = inject;

    // The records of both cells, kept up to date during the swap.
    ItemData _swiped;
    ItemData _other;
    bool _isExchanged = false;
    bool _isMoveSpent = false;
};

} // namespace game
