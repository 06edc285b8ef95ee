#pragma once

#include "engine/Forward.h"
#include "engine/tasks/Task.h"

#include <string_view>
#include <vector>

namespace game {

using namespace engine;

// Provides the pools with the templates of a level's items and of their effects.
class IItemTemplates {
public:
    virtual Task<> Load(std::vector<int> itemIds) = 0;
    // The item has to be loaded.
    virtual const Template& Get(int itemId) const = 0;
    // Null, with a line in the log, where there is none.
    virtual const Template* FindEffect(std::string_view name) const = 0;

protected:
    ~IItemTemplates() = default;
};

} // namespace game
