/*
 * Keeps the table of how the kinds of TNT explode and ties the item to it. KindOf finds the row
 * for an item id; the item reads its effects there, and the pop transaction that it creates reads
 * the rest.
 */
#include "specials/tnt/TNT.h"

#include "board/data/ItemId.h"
#include "board/transactions/TransactionManager.h"
#include "specials/tnt/TNTPopTransaction.h"

namespace game {

REGISTER_COMPONENT(TNT, Item, SpecialItem);

namespace {

// What a row leaves out keeps its default from TNTKind. The radius counts the centre, so the plain
// TNT with 3 clears 5 by 5 cells, two together with 5 clear 9 by 9, and the chilibomb with 2
// clears 3 by 3.
constexpr TNTKind tntKinds[]{
    {.ItemId = ItemId::TNT, .Rest = 200ms},
    {.ItemId = ItemId::SmallTNT,
     .Method = DistanceMethod::Manhattan,
     .Effect = "small_tnt_explosion_effect",
     .BlueEffect = "small_tnt_enhanced_explosion_effect"},
    {.ItemId = ItemId::TNTTNT,
     .Radius = 5,
     .DelayPerDistance = 0.015f,
     .Shake = CameraShake::TntTntPop,
     .Count = 2,
     .Sound = "sfx_tnt_tnt_pop",
     .IsHeardBefore = true,
     .Effect = "tnt_tnt_explosion_effect",
     .BlueEffect = "tnt_tnt_enhanced_explosion_effect"},
    // A TNT that a helibomb has carried.
    {.ItemId = ItemId::TNTHelibomb, .DelayPerDistance = 0.025f},
    {.ItemId = ItemId::Chilibomb,
     .Radius = 2,
     .Shake = CameraShake::ChilibombPop,
     .Count = 0,
     .Sound = "sfx_chilibomb_pop",
     .Effect = "chilibomb_pop_effect"},
};

} // namespace

const TNTKind& TNT::KindOf(int itemId)
{
    return FindKind(tntKinds, itemId);
}

std::vector<std::string_view> TNT::RequiredEffects() const
{
    // Both effects are named, because only the explosion itself tells whether it is blue.
    const TNTKind& kind = KindOf(Id());
    std::vector<std::string_view> effects = SpecialItem::RequiredEffects();
    effects.insert(effects.end(), {kind.Effect, kind.BlueEffect});
    return effects;
}

Transaction* TNT::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    return &_tm.CreateTransaction<TNTPopTransaction>("TNT").SetData(*this, itemData, popSource);
}

} // namespace game
