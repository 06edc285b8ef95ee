/*
 * Keeps one list of claims in the order in which they were added. Both the latest claim to an item
 * and the order of the targets are read from that order, so removing claims must preserve it.
 * Items are held by handles, and a claim whose item is gone matches no item but stays until its
 * helibomb's claims are removed.
 */
#include "specials/helibomb/HelibombClaims.h"

#include <algorithm>
#include <ranges>

namespace game {

void HelibombClaims::Add(Item& item, int helibombId, Kind kind)
{
    _claims.push_back({ItemHandle(item), helibombId, kind});
}

void HelibombClaims::RemoveAll(int helibombId)
{
    std::erase_if(_claims, [=](const Claim& claim) { return claim.HelibombId == helibombId; });
}

int HelibombClaims::CountWithout(const Item& item, int helibombId) const
{
    // Counts flights and blasts alike. For claims to one item by 1, 2 and 3, leaving out 2 gives
    // 2.
    return static_cast<int>(std::ranges::count_if(
        _claims, [&](const Claim& claim) { return claim.IsFor(item) && claim.HelibombId != helibombId; }));
}

int HelibombClaims::GetLast(const Item& item, Kind kind) const
{
    for (const Claim& claim : _claims | std::views::reverse)
        if (claim.IsFor(item) && claim.kind == kind)
            return claim.HelibombId;
    return Nobody;
}

Item* HelibombClaims::GetTarget(int helibombId) const
{
    // Finds the oldest claim of this helibomb, whatever its kind.
    const auto found = std::ranges::find(_claims, helibombId, &Claim::HelibombId);
    return found != _claims.end() ? found->item.Get() : nullptr;
}

std::vector<Item*> HelibombClaims::GetTargets() const
{
    std::vector<Item*> items;
    for (const Claim& claim : _claims)
        if (claim.item && claim.kind == Kind::Flight)
            items.push_back(claim.item.Get());
    return items;
}

} // namespace game
