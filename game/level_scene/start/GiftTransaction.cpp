/*
 * Waits for a moment when gifts can be put on the board, and unlocks the input while the player
 * has to make room.
 */
#include "level_scene/start/GiftTransaction.h"

#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "mechanics/PossibleMatchData.h"
#include "specials/BoardItemInfo.h"

#include <optional>

namespace game {

bool GiftTransaction::IsAtRest() const
{
    // A transaction that was started in this frame shows in the settle data only in the next frame.
    return _levelSettleData.IsSettled && !_tm.HasAnyLevelSettleBreakerTransaction() &&
           _possibleMatchData.State == PossibleMatchData::SearchState::Ready;
}

Task<GiftTransaction::Room> GiftTransaction::WaitForRoom(std::size_t count)
{
    const auto hasRoom = [this, count] { return _boardItemInfo.FindMatchItems().size() >= count; };
    Room room = Room::WasThere;
    std::optional<InputLock> lock;
    while (true) {
        lock.emplace(_levelInputSystem, *this);
        co_await Until([this] { return IsAtRest(); });
        // The lock ends with this return, so the caller needs its own from here on.
        if (hasRoom())
            co_return room;
        // Otherwise the player couldn't make the room that is awaited next. The loop then locks
        // and checks again, because pieces may vanish before the board rests.
        lock.reset();
        co_await Until(hasRoom);
        room = Room::WasMade;
    }
}

} // namespace game
