#pragma once

#include "engine/Forward.h"
#include "engine/assets/AssetType.h"

#include <map>

namespace game {

using namespace engine;

// The pictures that stand for items in goals, from a file "NAME.goals.json":
//     {"match_red": "tomato", "box": "goal_box"}
// Components take them from their template: `GoalIcons& _goalIcons = field("goalIcons");`
class GoalIcons {
public:
    // Throws where there is no such item or picture.
    GoalIcons(const AssetFile& file, AssetSource& assets);

    // Null for items that are never goals.
    const Sprite* Find(int itemId) const;

private:
    std::map<int, const Sprite*> _icons;
};

} // namespace game
