/*
 * Connects the helibomb items, single or combined, with the transactions that carry out their
 * pops. The item's id decides which transaction is created and which flight pictures have to be
 * ready. How the item was spawned is remembered for later.
 */
#include "specials/helibomb/Helibomb.h"

#include "board/data/ItemId.h"
#include "board/transactions/TransactionManager.h"
#include "specials/helibomb/HelibombFlyTransaction.h"
#include "specials/helibomb/HelibombHelibombPopTransaction.h"

namespace game {

REGISTER_COMPONENT(Helibomb, Item, SpecialItem);

std::vector<std::string_view> Helibomb::RequiredEffects() const
{
    std::vector<std::string_view> effects = SpecialItem::RequiredEffects();
    const auto add = [&](auto&& others) { effects.insert(effects.end(), others.begin(), others.end()); };
    add(HelibombPopTransaction::Effects);
    // Depends on the id, because a combination with a rocket or a TNT has flight pictures of its
    // own.
    add(HelibombFlyTransaction::GetEffects(Id()));
    return effects;
}

Transaction* Helibomb::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    // Combinations with a rocket or a TNT take the second branch too. Both branches yield a
    // reference to the base class HelibombPopTransaction, so one SetData call serves them.
    auto& pop = Id() == ItemId::HelibombHelibomb
                    ? _tm.CreateTransaction<HelibombHelibombPopTransaction>("Helibomb")
                    : _tm.CreateTransaction<HelibombPopTransaction>("Helibomb");
    return &pop.SetData(*this, itemData, popSource);
}

void Helibomb::OnSpawn(SpawnSource spawnSource)
{
    SpecialItem::OnSpawn(spawnSource);
    // Assigned on each spawn, so that no earlier value lingers.
    _isMadeByDiscoball = spawnSource == SpawnSource::Discoball;
}

} // namespace game
