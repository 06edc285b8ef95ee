#pragma once

#include "engine/Forward.h"
#include "engine/Task.h"

#include <vector>

namespace game {

using namespace engine;

// Where the pool gets the templates of a level's items.
class IItemTemplates {
public:
    virtual Task<> Load(std::vector<int> itemIds) = 0;
    // One that was loaded.
    virtual const Template& Get(int itemId) const = 0;

protected:
    ~IItemTemplates() = default;
};

} // namespace game
