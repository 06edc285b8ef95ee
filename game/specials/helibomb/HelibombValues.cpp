/*
 * Scores what a helibomb would gain by hitting one item or by exploding in a cell. A blast is
 * scored in stages: the cells it reaches are listed, each is searched from the top layer down for
 * items with unclaimed health, and the values of these hits are added up with the bonuses. The
 * claims run through all of this, as hits already on their way lower what is left to gain. A
 * request therefore has to carry the id of its own helibomb, or that helibomb's claim would count
 * against its own target.
 */
#include "specials/helibomb/HelibombValues.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/IBoardHiderItem.h"
#include "board/items/IMultiGrid.h"
#include "board/items/Item.h"
#include "board/level/LevelGoalManager.h"
#include "mechanics/ItemHiderManager.h"
#include "mechanics/SpreadingItemController.h"

#include <algorithm>
#include <map>

namespace game {

namespace {

constexpr int goalInTheMiddle = 30;

// Bonuses for mushrooms above.
constexpr int mushroomLands = 150;
constexpr int mushroomFalls = 80;
constexpr int mushroomStays = 10;

// Whether a blast goes through the item to what lies below it.
bool IsPiece(const ItemData& itemData)
{
    return ItemId::IsMatchItem(itemData.Id) || ItemId::IsSpecialItem(itemData.Id);
}

} // namespace

bool HelibombValues::IsFreeFor(const ItemData& itemData, int helibombId) const
{
    // IsItem comes first because the later tests read the item itself. The claims of others must
    // stay below the health: with health 2 and one other claim, 1 < 2 leaves room for a hit, while
    // a second claim makes it 2 < 2 and the item is taken. The helibomb's own claim is left out,
    // so it can test its present target again without ruling it out.
    return itemData.IsItem() && !itemData.IsPopped() &&
           (itemData.IsBreakableBySpecialItem() || itemData.Has(ItemFeatures::Targetable)) &&
           _claims.CountWithout(*itemData.item, helibombId) < itemData.item->CurrentHealth() &&
           !IsHidden(itemData.gridIndex);
}

// Whether an obstacle that helibombs can't target hides the cell.
bool HelibombValues::IsHidden(const GridIndex& cell) const
{
    const IBoardHiderItem* const hider = _itemHiderManager.FindHider(cell);
    return hider != nullptr && !hider->CanHelibombTarget();
}

int HelibombValues::GetItemValue(const ItemData& itemData, const HelibombRequest& request) const
{
    // This item is worth something only to a blast that spreads.
    if (itemData.Id == ItemId::EmptySpreadingItem && !request.IsSpreading)
        return 0;
    return itemData.item->GetHelibombValue(_claims.CountWithout(*itemData.item, request.HelibombId));
}

int HelibombValues::GetBlastValue(const GridIndex& cell, const HelibombRequest& request) const
{
    std::vector<GridIndex> hits;
    // A special item in the middle explodes by itself, so only its own cell counts.
    if (ItemId::IsSpecialItem(GetTopItem(cell).Id)) {
        AddHits(cell, request.HelibombId, hits);
        return Sum(hits, request);
    }
    hits = FindBlastHits(cell, request);
    // Sum has to run before the call of unique below, which moves elements and leaves the end of
    // the list unspecified.
    int value = Sum(hits, request) + (HasGoalAt(cell) ? goalInTheMiddle : 0);
    if (request.Type != HelibombType::RocketCombo) {
        const auto isSameGrid = [](const GridIndex& a, const GridIndex& b) { return a.IsSameGrid(b); };
        // Adds one point for each cell with a hit. AddHits appends the layers of a cell one after
        // the other, so hits of the same cell are neighbours and unique keeps one of them: hits in
        // the cells A, A, B and C add 3, not 4.
        value += static_cast<int>(std::ranges::unique(hits, isSameGrid).begin() - hits.begin());
    }
    // An explosion on jam spreads it.
    if (!request.IsSpreading && _spreadingItemController.CanSpreadFrom(cell))
        for (const GridIndex& reached : GetBlastCells(cell, request.Type))
            if (_spreadingItemController.CanSpreadTo(reached))
                value += _spreadingItemController.HelibombSpreadValue();
    return value;
}

std::vector<GridIndex> HelibombValues::FindBlastHits(const GridIndex& cell,
                                                     const HelibombRequest& request) const
{
    std::vector<GridIndex> hits;
    // For each item that covers several cells: how many of its cells are counted already.
    std::map<const Item*, int> counted;
    for (const GridIndex& reached : GetBlastCells(cell, request.Type)) {
        if (Item* const top = GetTopItem(reached).item; auto* multiGrid = dynamic_cast<IMultiGrid*>(top)) {
            const int most =
                multiGrid->GetHelibombComboHitCount(_claims.CountWithout(*top, request.HelibombId));
            // The first cell gets through even where the limit is 0. An item over four cells with
            // health 2 and a hit count of 3 has the limit 2, so two of its cells count and the
            // other two are skipped, with all that lies below it there.
            if (counted[top] > 0 && counted[top] >= std::min(most, top->CurrentHealth()))
                continue;
            ++counted[top];
        }
        AddHits(reached, request.HelibombId, hits);
    }
    return hits;
}

std::vector<GridIndex> HelibombValues::GetBlastCells(const GridIndex& cell, HelibombType type) const
{
    std::vector<GridIndex> cells;
    const int radius = type == HelibombType::Chilibomb ? 1 : 2;
    // Going through the board's own cells cuts the blast off at the edges. Away from them a
    // Chilibomb reaches 3 by 3 cells and other square blasts 5 by 5. A RocketCombo ignores the
    // radius: on a full board of 9 by 9 it reaches 9 + 9 - 1 = 17 cells.
    for (const GridIndex& reached : _levelData.Cells()) {
        const bool isReached = type == HelibombType::RocketCombo ? reached.X == cell.X || reached.Y == cell.Y
                                                                 : std::abs(reached.X - cell.X) <= radius &&
                                                                       std::abs(reached.Y - cell.Y) <= radius;
        if (isReached)
            cells.push_back(reached);
    }
    return cells;
}

void HelibombValues::AddHits(const GridIndex& cell, int helibombId, std::vector<GridIndex>& hits) const
{
    for (int layer = _levelData.TopLayer(); layer >= _levelData.BottomLayer(); --layer) {
        const ItemData& itemData = _levelData[cell.OnLayer(layer)];
        // An item that isn't free doesn't stop the blast. Where others have claimed the last
        // health of an obstacle, the layer below it is counted instead.
        if (!IsFreeFor(itemData, helibombId))
            continue;
        hits.push_back(cell.OnLayer(layer));
        // A free piece is hit and lets the blast through; the first free obstacle is hit and ends
        // it.
        if (!IsPiece(itemData))
            return;
    }
}

int HelibombValues::Sum(const std::vector<GridIndex>& hits, const HelibombRequest& request) const
{
    int sum = 0;
    for (const GridIndex& hit : hits) {
        // The number for special items comes from the order of the ids: one that is 3 below
        // Helibomb adds 2, the one just below adds 0. Reordering the ids changes these values.
        const ItemData& itemData = _levelData[hit];
        // The stronger a special item is, the more its loss counts against the blast.
        sum += ItemId::IsSpecialItem(itemData.Id) ? ItemId::Helibomb - 1 - itemData.Id
                                                  : GetItemValue(itemData, request);
        sum += GetMushroomBonus(hit, request.Type);
    }
    return sum;
}

HelibombValues::Cover HelibombValues::GetCover(const GridIndex& cell) const
{
    // The nearest layer above that matters decides. A piece adds its value but doesn't block,
    // since a hit goes through it, while a free obstacle blocks. Obstacles that aren't free are
    // passed over, such as those whose last health is claimed.
    for (int layer = cell.Layer + 1; layer <= _levelData.TopLayer(); ++layer) {
        const ItemData& itemData = _levelData[cell.OnLayer(layer)];
        if (!itemData.IsItem() || itemData.IsPopped())
            continue;
        if (IsPiece(itemData))
            return {.Value = GetItemValue(itemData, {.HelibombId = HelibombClaims::Nobody})};
        if (IsFree(itemData))
            return {.IsBlocking = true};
    }
    return {};
}

int HelibombValues::GetMushroomBonus(const GridIndex& cell, HelibombType type) const
{
    const auto isMushroom = [this](const GridIndex& place) {
        return _levelData[place].Id == ItemId::Mushroom;
    };
    int bonus = 0;
    if (!_levelGoalManager.HasGoal(ItemId::Mushroom) || isMushroom({cell.X, cell.Y}))
        return bonus;
    // Row 0 is at the top, so this climbs until the board ends or a spawn separator cuts the
    // column. The bonuses add up: a mushroom that lands in the next cell and one that stays give
    // 150 + 10 = 160.
    for (GridIndex above{cell.X, cell.Y - 1}; above.Y >= 0 && !_levelData[above].IsSpawnSeparator();
         above = above.Top()) {
        if (!isMushroom(above))
            continue;
        const GridIndex ground = _levelPlacementData.GetNextGround(above);
        // For the other types each mushroom counts as falling, whatever lies in its way.
        if (type != HelibombType::Default)
            bonus += mushroomFalls;
        else if (!CanMushroomFall(above, ground))
            bonus += mushroomStays;
        else
            bonus += ground == above.Bottom() ? mushroomLands : mushroomFalls;
    }
    return bonus;
}

// Whether at most one more hit lets the mushroom fall to the ground.
bool HelibombValues::CanMushroomFall(const GridIndex& mushroom, const GridIndex& ground) const
{
    int hits = 0;
    const ItemData* last = &_levelData[mushroom];
    for (GridIndex below = mushroom.Bottom(); below.Y <= ground.Y; below = below.Bottom()) {
        const ItemData& itemData = _levelData[below];
        // Other mushrooms don't count as obstacles, and data equal to that of the cell above isn't
        // counted twice. One item with health 2 and one claim leaves 1 hit, so the mushroom can
        // fall; two unclaimed items with health 1 leave 2, so it can't.
        if (itemData.IsItem() && itemData.Id != ItemId::Mushroom && itemData != *last)
            hits += itemData.item->CurrentHealth() - _claims.Count(*itemData.item);
        last = &itemData;
    }
    return !ground.IsNull() && hits < 2;
}

const ItemData& HelibombValues::GetTopItem(const GridIndex& cell) const
{
    for (int layer = _levelData.TopLayer(); layer >= _levelData.BottomLayer(); --layer)
        if (const ItemData& itemData = _levelData[cell.OnLayer(layer)];
            itemData.IsItem() && !itemData.IsPopped())
            return itemData;
    // GetBlastValue reads the id of the result without a test, so an empty cell has to give an
    // object too.
    return ItemData::Null;
}

bool HelibombValues::HasGoalAt(const GridIndex& cell) const
{
    // Only the topmost obstacle decides. If it has no open goal, one further down doesn't count.
    for (int layer = _levelData.TopLayer(); layer >= _levelData.BottomLayer(); --layer)
        if (const ItemData& itemData = _levelData[cell.OnLayer(layer)];
            itemData.IsItem() && !itemData.IsPopped() && !IsPiece(itemData) &&
            itemData.Id != ItemId::Mushroom)
            return IsOpenGoal(itemData.GoalId);
    return false;
}

bool HelibombValues::IsOpenGoal(int goalId) const
{
    return _levelGoalManager.HasGoal(goalId) && !_levelGoalManager.IsCompleted(goalId);
}

} // namespace game
