#pragma once

#include "board/data/GridIndex.h"
#include "board/items/ItemColor.h"
#include "board/items/ItemFeatures.h"
#include "engine/Types.h"

#include <string>

namespace game {

using namespace engine;

class Item;

// What an item is doing. The order matters: from Dropping on an item can't be swiped, from Swapping on it
// neither falls nor takes taps.
enum class ItemState : std::uint8_t { Idle, GoingToDrop, Dropping, Swapping, Popping, Merging };

// The content of one layer of a cell: an item, or the reason why there is none. The board's grid (LevelData)
// holds these records, and the rules read and copy them freely.
struct ItemData {
    // The item's own number in the level, or one of these where there is none.
    static constexpr int NullIndex = -1;
    static constexpr int WallIndex = -2;
    static constexpr int SpawnSeparatorIndex = -3;

    int Index = NullIndex;
    // The item's kind: see ItemId.
    int Id = -1;
    Item* item = nullptr;
    // The kind whose goal the item counts for.
    int GoalId = 0;
    ItemColor Color = ItemColor::None;
    ItemState State = ItemState::Idle;
    ItemFeatures Features = ItemFeatures::None;
    Vec2 Pos{0, 0};
    GridIndex gridIndex = GridIndex::Null;

    static const ItemData Null;
    // A cell that is not part of the board.
    static const ItemData Wall;
    // Ends the section of a column; below it items are spawned anew.
    static const ItemData SpawnSeparator;

    // A record of an item, without a place yet.
    static ItemData Of(Item& item);

    static constexpr bool IsNonItemIndex(int index)
    {
        return index <= NullIndex && index >= SpawnSeparatorIndex;
    }

    bool IsNull() const { return Index == NullIndex; }
    bool IsWall() const { return Index == WallIndex; }
    bool IsSpawnSeparator() const { return Index == SpawnSeparatorIndex; }
    bool IsItem() const { return !IsNonItemIndex(Index); }
    bool IsPopped() const { return State == ItemState::Popping || State == ItemState::Merging; }
    bool Has(ItemFeatures features) const { return game::Has(Features, features); }
    bool IsBreakableByMatchItem() const { return Has(ItemFeatures::BreakableByMatchItem); }
    bool IsBreakableBySpecialItem() const { return Has(ItemFeatures::BreakableBySpecialItem); }
    bool IsBreakable() const { return IsBreakableByMatchItem() || IsBreakableBySpecialItem(); }

    // Records of the same item are equal, whatever they say of it.
    bool operator==(const ItemData& other) const { return Index == other.Index; }

    // "(22|(2,3)#0)"
    std::string ToString() const;
};

static_assert(sizeof(ItemData) <= 64);

inline const ItemData ItemData::Null{};
inline const ItemData ItemData::Wall{.Index = WallIndex, .Id = 0};
inline const ItemData ItemData::SpawnSeparator{.Index = SpawnSeparatorIndex, .Id = 26};

} // namespace game
