/*
 * Collects the active transactions and each cell of the board in one text, and logs it as a single
 * entry when WillSendLogsSignal fires.
 */
#include "level_scene/LevelStateLogger.h"

#include "app/Signals.h"
#include "board/data/LevelData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Enumerators.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"

namespace game {

void LevelStateLogger::Initialize()
{
    // WriteState() takes no parameter from which the signal could be deduced, so its type is named
    // here.
    _bus.Subscribe<WillSendLogsSignal>(this, &LevelStateLogger::WriteState);
}

void LevelStateLogger::WriteState()
{
    std::string state = "-------------\n--- Active Transactions ---\n";
    for (const Transaction* const transaction : _tm.ActiveTransactions())
        state += transaction->GetLogInfo() + "\n";
    state += "\n-------------\n--- Game State ---\n";
    // Rows are the outer loop: a board 9 wide and 2 high gives two blocks of nine lines.
    for (int y = 0; y < _levelData.Height(); ++y) {
        state += fmt::format("[[ Row: {} ]]\n", y);
        for (int x = 0; x < _levelData.Width(); ++x) {
            const ItemData& item = _levelData[GridIndex{x, y}];
            state += fmt::format("({}, {}) Id: {}, Index: {}, State: {}, Pos: ({}, {})\n", x, y, item.Id,
                                 item.Index, NameOf(item.State), item.Pos.x, item.Pos.y);
        }
        state += "\n";
    }
    Log::I("<color=yellow>Level</color>", state);
}

} // namespace game
