#pragma once

#include "specials/SpecialItem.h"

namespace game {

// Two discoballs together: they clear the whole board.
class DiscoballDiscoball : public SpecialItem {
public:
    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
};

} // namespace game
