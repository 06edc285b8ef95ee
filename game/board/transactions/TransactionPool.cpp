/*
 * Keeps the transactions of each class in a list of free ones, fills it in blocks, hands out the
 * first and takes used ones back, so an object goes round between Get and Release with the same id
 * but a new PoolInstanceId for each use.
 */
#include "board/transactions/TransactionPool.h"

#include "engine/Time.h"

#include <vector>

namespace game {

namespace {

struct Registration {
    TransactionPool::Class Type;
    int Count;
};

// Local to the function, so that it exists when the first Register comes: that happens before
// main, where the order across source files isn't fixed.
std::vector<Registration>& Registrations()
{
    static std::vector<Registration> registrations;
    return registrations;
}

} // namespace

bool TransactionPool::Register(const Class& type, int count)
{
    Registrations().push_back({type, count});
    return true;
}

void TransactionPool::Initialize()
{
    for (const Registration& registration : Registrations())
        Populate(registration.Type, registration.Count);
}

void TransactionPool::Populate(const Class& type, int count)
{
    for (int i = 0; i < count; ++i) {
        Transaction& transaction = type.Create(_container);
        transaction._class = type.Tag;
        transaction._className = type.Name;
        transaction._id = _nextId++;
        // Needs _class, which picks the list, and resets the new object as it does a used one.
        Release(transaction);
    }
}

Transaction& TransactionPool::Get(const Class& type, std::string_view createdBy)
{
    List<Transaction>& free = _free[type.Tag];
    if (free.IsEmpty())
        Populate(type, GrowthCount);
    Transaction& transaction = free.First();
    transaction.Leave();
    transaction._poolInstanceId = _nextPoolInstanceId++;
    transaction._createdBy = createdBy;
    transaction._createdOnFrame = Time::FrameCount();
    return transaction;
}

void TransactionPool::Release(Transaction& transaction)
{
    transaction.Reset();
    _free[transaction._class].Add(transaction);
}

} // namespace game
