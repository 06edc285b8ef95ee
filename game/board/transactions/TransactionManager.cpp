#include "board/transactions/TransactionManager.h"

#include "board/transactions/LevelPhantomWallData.h"
#include "engine/Frame.h"
#include "engine/Log.h"

#include <utility>

namespace game {

void TransactionManager::AddAndStart(Transaction& transaction)
{
    _active.push_back(&transaction);
    Launch(Run(&transaction));
}

void TransactionManager::AddAndStartNextFrame(Transaction& transaction)
{
    _active.push_back(&transaction);
    Launch(RunNextFrame(&transaction));
}

Task<> TransactionManager::RunNextFrame(Transaction* transaction)
{
    co_await NextFrame();
    co_await Run(transaction);
}

// One that fails is finished too: the board would wait for it for ever.
Task<> TransactionManager::Run(Transaction* transaction)
{
    try {
        co_await transaction->Start();
    } catch (const std::exception& error) {
        Log::Ex(transaction->GetLogInfo(), error);
    }
    OnFinish(*transaction);
}

void TransactionManager::OnFinish(Transaction& transaction)
{
    _levelPhantomWallData.RemoveAllPhantomWalls(transaction.Id());
    StartDependants(transaction);
    std::erase(_active, &transaction);
    _pool.Release(transaction);
    CheckForEndQueue();
}

void TransactionManager::AddAfter(Transaction& transaction, const Transaction& other)
{
    _dependants.push_back({.After = &other, .Next = &transaction});
}

void TransactionManager::StartDependants(const Transaction& finished)
{
    for (;;) {
        const auto found = std::ranges::find(_dependants, &finished, &Dependant::After);
        if (found == _dependants.end())
            return;
        Transaction& next = *found->Next;
        _dependants.erase(found);
        AddAndStart(next);
    }
}

void TransactionManager::AddToEndQueue(Transaction& transaction)
{
    _endQueue.push_back(&transaction);
    CheckForEndQueue();
}

void TransactionManager::AddToEndQueueIfNone(Transaction& transaction)
{
    const auto isSame = [&](const Transaction* other) { return other->_class == transaction._class; };
    if (std::ranges::any_of(_endQueue, isSame))
        _pool.Release(transaction);
    else
        AddToEndQueue(transaction);
}

void TransactionManager::CheckForEndQueue()
{
    if (!_active.empty() || _endQueue.empty() || !_postGameLoopQueue.empty())
        return;
    Transaction& transaction = *_endQueue.front();
    _endQueue.erase(_endQueue.begin());
    AddAndStart(transaction);
}

void TransactionManager::RunPostGameLoopTransactions()
{
    // Those that finish at once may queue others, which still belong to this frame.
    while (!_postGameLoopQueue.empty()) {
        Transaction& transaction = *_postGameLoopQueue.front();
        _postGameLoopQueue.erase(_postGameLoopQueue.begin());
        AddAndStart(transaction);
    }
}

bool TransactionManager::HasAnyLevelSettleBreakerTransaction() const
{
    const auto isBreaker = [](const Transaction* transaction) { return transaction->IsLevelSettleBreaker(); };
    return std::ranges::any_of(_active, isBreaker) || std::ranges::any_of(_postGameLoopQueue, isBreaker);
}

bool TransactionManager::AnyActiveOfClass(TypeTag type) const
{
    return std::ranges::any_of(_active,
                               [&](const Transaction* transaction) { return transaction->_class == type; });
}

} // namespace game
