#pragma once

#include "board/items/ItemHandle.h"

#include <vector>

namespace game {

// Which helibombs are on their way to which items, so that no more of them go to an item than it can take.
// They are known by numbers that no two have: the PoolInstanceId of an item, or one that ItemPool reserves.
class HelibombClaims {
public:
    enum class Kind {
        // A helibomb flies to the item, and may be sent to another one.
        Flight,
        // An explosion will hit the item together with others.
        Blast,
    };
    void Add(Item& item, int helibombId, Kind kind);
    void RemoveAll(int helibombId);

    int Count(const Item& item) const { return CountWithout(item, Nobody); }
    // How many claims to the item belong to other helibombs.
    int CountWithout(const Item& item, int helibombId) const;
    // The helibomb whose claim of this kind came last; Nobody where there is none.
    int GetLast(const Item& item, Kind kind) const;

    // The item to which this helibomb flies. Null when the item is gone.
    Item* GetTarget(int helibombId) const;
    // All items to which flights go, in the order of their claims, perhaps more than once.
    std::vector<Item*> GetTargets() const;

    static constexpr int Nobody = -1;

private:
    struct Claim {
        ItemHandle item;
        int HelibombId;
        Kind kind;

        bool IsFor(const Item& other) const { return item.Get() == &other; }
    };

    std::vector<Claim> _claims;
};

} // namespace game
