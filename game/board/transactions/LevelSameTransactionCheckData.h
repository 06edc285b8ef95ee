#pragma once

#include <cstdint>
#include <unordered_set>

namespace game {

class Item;
struct PopSource;

// Remembers which transactions have hit an item, for items that take only one hit from each.
class LevelSameTransactionCheckData {
public:
    void OnHit(const Item& item, const PopSource& popSource);
    bool IsHitBefore(const Item& item, const PopSource& popSource) const;

private:
    static std::uint64_t Key(const Item& item, const PopSource& popSource);

    // In one number: the PoolInstanceIds of an item and of the transaction that has hit it, and
    // PopSource::IsCountedApart.
    std::unordered_set<std::uint64_t> _hits;
};

} // namespace game
