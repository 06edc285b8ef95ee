#pragma once

#include "board/transactions/TransactionPool.h"

#include <algorithm>
#include <vector>

namespace game {

class LevelPhantomWallData;

// Starts and finishes the board's transactions and knows which ones run.
class TransactionManager {
public:
    // The id under which EnhancedManager locks the input. No transaction has it.
    static constexpr int ReservedLockInputTransactionId = -1000;

    void Initialize() { _pool.Initialize(); }

    // The text is for the log and has to outlive the transaction: a literal.
    template <class T> T& CreateTransaction(std::string_view createdBy = "NoSourceProvided")
    {
        return _pool.Get<T>(createdBy);
    }

    // Starts the transaction at once. If it needs no time, it has finished when this returns.
    void AddAndStart(Transaction& transaction);
    // Starts the transaction in the next frame. It counts as active from now on.
    void AddAndStartNextFrame(Transaction& transaction);
    // Starts the transaction after this frame's game loop.
    void AddPostGameLoopTransaction(Transaction& transaction) { _postGameLoopQueue.push_back(&transaction); }
    // Starts the transaction when the other one has finished. If it was added to several, it waits for all
    // of them. In between the board never counts as idle.
    void AddAfter(Transaction& transaction, const Transaction& other);
    // Starts the transaction when all that are active now have finished; at once if none is.
    void AddAfterEach(Transaction& transaction);
    // Starts the transaction when no other is active. Those in the queue start one after the other.
    void AddToEndQueue(Transaction& transaction);
    // The same, unless the queue already holds a transaction of this class; then this one goes back to the
    // pool.
    void AddToEndQueueIfNone(Transaction& transaction);

    // Runs a transaction as a step of another one. It doesn't count as active: only the caller waits for it.
    Task<> StartTransaction(Transaction& transaction) { return RunUnlisted(&transaction); }
    template <class T> Task<> StartTransaction(std::string_view createdBy = "NoSourceProvided")
    {
        return StartTransaction(CreateTransaction<T>(createdBy));
    }

    // Starts what AddPostGameLoopTransaction has queued. Only GameLoop calls it, at the end of each run.
    void RunPostGameLoopTransactions();

    // In the order in which they started.
    const std::vector<Transaction*>& ActiveTransactions() const { return _active; }
    bool HasActiveTransactions() const { return !_active.empty(); }
    // Whether a transaction, such as a swap that has just begun, waits for the end of the game loop.
    bool HasPostGameLoopTransactions() const { return !_postGameLoopQueue.empty(); }
    enum class Among {
        // Active or about to start after the game loop.
        Running,
        // Includes waiting transactions.
        All,
    };
    // Null where there is none.
    Transaction* GetTransaction(int id, Among among = Among::Running) const;
    // Active or about to start after the game loop.
    bool HasAnyLevelSettleBreakerTransaction() const;

    // Includes derived classes.
    template <class T> int ActiveTransactionCountOf() const
    {
        return static_cast<int>(std::ranges::count_if(
            _active, [](Transaction* transaction) { return dynamic_cast<T*>(transaction) != nullptr; }));
    }
    template <class T> bool AnyActiveTransactionOf() const { return ActiveTransactionCountOf<T>() > 0; }

private:
    struct Dependant {
        const Transaction* After;
        Transaction* Next;
    };

    Task<> Run(Transaction* transaction);
    Task<> RunNextFrame(Transaction* transaction);
    Task<> RunUnlisted(Transaction* transaction);
    void OnFinish(Transaction& transaction);
    void StartDependants(const Transaction& finished);
    void CheckForEndQueue();

    TransactionPool& _pool = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;

    std::vector<Transaction*> _active;
    std::vector<Transaction*> _postGameLoopQueue;
    std::vector<Transaction*> _endQueue;
    std::vector<Dependant> _dependants;
};

} // namespace game
