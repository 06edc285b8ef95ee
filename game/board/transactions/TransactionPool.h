#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

#include <unordered_map>

namespace game {

// Makes the level's transactions when it loads and hands them out again and again.
class TransactionPool {
public:
    // How to make the transactions of one class.
    struct Class {
        TypeTag Tag;
        std::string_view Name;
        Transaction& (*Create)(Container& container);
    };

    template <class T> static Class ClassOf()
    {
        return {TagOf<T>(), NameOf<T>(),
                [](Container& container) -> Transaction& { return container.Create<T>(); }};
    }
    // Called before main.
    static bool Register(const Class& type, int count);

    // Makes all registered transactions. This calls their Reset(), so whatever Reset() uses has to be ready.
    void Initialize();

    // The transaction that has been free for the longest time. If none is free, more are made.
    template <class T> T& Get(std::string_view createdBy)
    {
        return static_cast<T&>(Get(ClassOf<T>(), createdBy));
    }
    void Release(Transaction& transaction);

private:
    static constexpr int GrowthCount = 8;

    Transaction& Get(const Class& type, std::string_view createdBy);
    void Populate(const Class& type, int count);

    Container& _container = inject;

    std::unordered_map<TypeTag, List<Transaction>> _free;
    int _nextId = 0;
    int _nextPoolInstanceId = 0;
};

#define POOLED_TRANSACTION(Type, count)                                                                      \
    [[maybe_unused]] static const bool pooled##Type =                                                        \
        ::game::TransactionPool::Register(::game::TransactionPool::ClassOf<Type>(), count)

} // namespace game
