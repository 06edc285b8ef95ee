#pragma once

#include "mechanics/IItemTemplates.h"

namespace game {

// Items and effects as the game's own content has them. Each bundle is read once, for all tests of a program.
class ShippedTemplates : public IItemTemplates {
public:
    Task<> Load(std::vector<int> itemIds) override;
    const Template& Get(int itemId) const override;
    const Template* FindEffect(std::string_view name) const override;
};

} // namespace game
