/*
 * Carries each transaction from its start to its return to the pool. AddAndStart lists it in
 * _active and launches Run, which awaits Start() and ends in OnFinish: that starts the dependants,
 * takes the transaction off the list, hands it back and lets the end queue move on. A transaction
 * may finish inside the call that starts it, so the lists are brought up to date before each
 * start.
 */
#include "board/transactions/TransactionManager.h"

#include "board/transactions/LevelPhantomWallData.h"
#include "engine/Frame.h"
#include "engine/Log.h"

namespace game {

void TransactionManager::AddAndStart(Transaction& transaction)
{
    // Has to come before Launch: a transaction that needs no time reaches OnFinish, which takes it
    // off the list, before Launch returns.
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

Task<> TransactionManager::RunUnlisted(Transaction* transaction)
{
    try {
        co_await transaction->Start();
    } catch (const std::exception& error) {
        Log::Ex(transaction->GetLogInfo(), error);
    }
    // An object keeps its id from one use to the next, so walls left behind here would pass to its
    // next use.
    _levelPhantomWallData.RemoveAllPhantomWalls(transaction->Id());
    _pool.Release(*transaction);
}

// A transaction that throws is finished, too: otherwise the board would wait for it for ever.
Task<> TransactionManager::Run(Transaction* transaction)
{
    try {
        co_await transaction->Start();
    } catch (const std::exception& error) {
        Log::Ex(transaction->GetLogInfo(), error);
    }
    OnFinish(*transaction);
}

// The dependants start while the finished transaction is still in _active, so a CheckForEndQueue
// in between finds the board busy. It goes back to the pool only after that, because the
// dependants are found by its address.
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
    // Only the OnFinish of the other one looks for this entry, so the other one must neither have
    // finished nor run through StartTransaction.
    _dependants.push_back({.After = &other, .Next = &transaction});
}

void TransactionManager::AddAfterEach(Transaction& transaction)
{
    if (_active.empty())
        AddAndStart(transaction);
    else
        for (const Transaction* const other : _active)
            AddAfter(transaction, *other);
}

void TransactionManager::StartDependants(const Transaction& finished)
{
    // Searches anew each time, because AddAndStart can change _dependants. A transaction that
    // waits for two has two entries: after the first finish the count is 1, after the second it is
    // 0 and the transaction starts.
    for (;;) {
        const auto found = std::ranges::find(_dependants, &finished, &Dependant::After);
        if (found == _dependants.end())
            return;
        Transaction& next = *found->Next;
        _dependants.erase(found);
        if (std::ranges::count(_dependants, &next, &Dependant::Next) == 0)
            AddAndStart(next);
    }
}

void TransactionManager::AddToEndQueue(Transaction& transaction)
{
    _endQueue.push_back(&transaction);
    CheckForEndQueue();
}

// The classes have to match exactly: a derived one counts as another. The caller can't use the
// transaction afterwards, as it may be back in the pool.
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
    // Leaves the queue first: if it finishes at once, OnFinish comes back here and would start it
    // a second time.
    _endQueue.erase(_endQueue.begin());
    AddAndStart(transaction);
}

void TransactionManager::RunPostGameLoopTransactions()
{
    // Transactions that finish at once may queue others for the same frame.
    while (!_postGameLoopQueue.empty()) {
        Transaction& transaction = *_postGameLoopQueue.front();
        _postGameLoopQueue.erase(_postGameLoopQueue.begin());
        AddAndStart(transaction);
    }
}

Transaction* TransactionManager::GetTransaction(int id, Among among) const
{
    const auto findIn = [id](const std::vector<Transaction*>& transactions) -> Transaction* {
        const auto found = std::ranges::find(transactions, id, &Transaction::Id);
        return found != transactions.end() ? *found : nullptr;
    };
    for (const auto* const transactions : {&_active, &_postGameLoopQueue})
        if (Transaction* const found = findIn(*transactions))
            return found;
    if (among == Among::Running)
        return nullptr;
    if (Transaction* const found = findIn(_endQueue))
        return found;
    // A transaction that waits for several has several entries; the first is enough.
    const auto waiting =
        std::ranges::find(_dependants, id, [](const Dependant& it) { return it.Next->Id(); });
    return waiting != _dependants.end() ? waiting->Next : nullptr;
}

bool TransactionManager::HasAnyLevelSettleBreakerTransaction() const
{
    const auto isBreaker = [](const Transaction* transaction) { return transaction->IsLevelSettleBreaker(); };
    return std::ranges::any_of(_active, isBreaker) || std::ranges::any_of(_postGameLoopQueue, isBreaker);
}

} // namespace game
