#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

#include <cstddef>

namespace game {

class BoardItemInfo;
class LevelInputSystem;
class TransactionManager;
struct LevelSettleData;
struct PossibleMatchData;

// Gives the player special items that he hasn't made. He may have to make room for them first, and the level
// can even end meanwhile, so it mustn't count as active: start it with
// TransactionManager::StartTransaction().
class GiftTransaction : public Transaction {
public:
    bool IsLevelSettleBreaker() const override { return false; }

protected:
    enum class Room { WasThere, WasMade };
    // Waits until the board rests and at least `count` coloured pieces can be replaced. The board is locked
    // meanwhile, except while there are fewer pieces: then the player plays on, and the result is WasMade.
    Task<Room> WaitForRoom(std::size_t count);

    LevelInputSystem& _levelInputSystem = inject;
    TransactionManager& _tm = inject;

private:
    bool IsAtRest() const;

    BoardItemInfo& _boardItemInfo = inject;
    LevelSettleData& _levelSettleData = inject;
    PossibleMatchData& _possibleMatchData = inject;
};

} // namespace game
