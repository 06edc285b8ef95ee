#pragma once

#include "board/data/ItemId.h"
#include "board/items/ItemFeatures.h"

#include <vector>

namespace game {

// The fixed properties of a kind of item, like "box". ItemId.cpp lists all kinds.
struct ItemKind {
    // The name in level files, and of the item's template.
    std::string_view Name;
    // See ItemId.
    int Id;
    ItemFeatures Features = ItemFeatures::None;
    // The cells that an item covers, to the right and down from its main cell. A popsicle counts as one cell:
    // the level draws its length, see PopsicleStick.
    int Width = 1;
    int Height = 1;
    // Levels draw each number of layers as a tile of its own: the id stands for one layer, the next number
    // for two, and so on.
    int Layers = 1;
    // How much one item adds to the amount of its goal.
    int GoalCount = 1;

    // Whether spawners may bring the item. What is static stays where it appears.
    constexpr bool CanFall() const { return !Has(Features, ItemFeatures::Static); }

    // Throws if there is no such kind.
    static const ItemKind& Of(int id);
    // Null if there is no such kind.
    static const ItemKind* Find(int id);
    // The kind of a tile of the level editor that also tells the number of layers: 31 to 34 are boxes. Null
    // for all other tiles.
    static const ItemKind* FindLayered(int tile);
    static std::vector<int> FindObstacles();
};

} // namespace game
