/*
 * Defines the item for two combined discoballs: it adds the board-wide effects to those of
 * SpecialItem and hands its pop to a DiscoballDiscoballPopTransaction.
 */
#include "specials/discoball/DiscoballDiscoball.h"

#include "board/transactions/TransactionManager.h"
#include "specials/discoball/DiscoballDiscoballPopTransaction.h"

namespace game {

REGISTER_COMPONENT(DiscoballDiscoball, Item, SpecialItem);

std::vector<std::string_view> DiscoballDiscoball::RequiredEffects() const
{
    std::vector<std::string_view> effects = SpecialItem::RequiredEffects();
    // Both variants are listed, because the transaction chooses between plain and enhanced from
    // its explosion while it runs.
    effects.insert(effects.end(),
                   {"discoball_combo_explosion_effect", "discoball_combo_enhanced_explosion_effect",
                    "discoball_board_zap_effect", "discoball_enhanced_board_zap_effect"});
    return effects;
}

Transaction* DiscoballDiscoball::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    return &_tm.CreateTransaction<DiscoballDiscoballPopTransaction>("DiscoballDiscoball")
                .SetData(*this, itemData, popSource);
}

} // namespace game
