/*
 * Plans new cells for the free items by random search. Begin takes stock: it groups the items by
 * colour and lists each place where a shape fits. Try picks figures that don't touch and keeps the
 * best pick so far. Finish fills these figures, then the cells around them, then the rest. Items
 * leave _colors and _specialItems on the way, so each plan needs its own Begin. _best points into
 * _figures, which therefore must not change between the tries and Finish.
 */
#include "boosters/LadlePlanner.h"

#include "app/util/CollectionExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "engine/Random.h"

#include <algorithm>
#include <string_view>
#include <utility>

namespace game {

namespace {

constexpr std::size_t wantedMatches = 3;

// An X is a cell of the figure. A blank only keeps the distance and isn't checked, so it may lie
// on a wall.
struct Shape {
    int ItemId;
    // Its rows.
    std::vector<std::string_view> Drawing;
};

// Without the corners that open to the lower right or the upper left, which the ladle never makes.
const std::vector<Shape> shapes{
    {ItemId::Helibomb,  {"XX", "XX"}             },
    {ItemId::Rocket,    {"XXXX"}                 },
    {ItemId::Rocket,    {"X", "X", "X", "X"}     },
    {ItemId::TNT,       {" X ", "XXX", " X "}    },
    {ItemId::TNT,       {"XXX", " X ", " X "}    },
    {ItemId::TNT,       {" X ", " X ", "XXX"}    },
    {ItemId::TNT,       {"X  ", "XXX", "X  "}    },
    {ItemId::TNT,       {"  X", "XXX", "  X"}    },
    {ItemId::TNT,       {"XXX", "  X", "  X"}    },
    {ItemId::TNT,       {"X  ", "X  ", "XXX"}    },
    {ItemId::Discoball, {"XXXXX"}                },
    {ItemId::Discoball, {"X", "X", "X", "X", "X"}},
};

std::vector<GridIndex> GetCells(const Shape& shape, const GridIndex& topLeft)
{
    std::vector<GridIndex> cells;
    for (std::size_t y = 0; y < shape.Drawing.size(); ++y)
        for (std::size_t x = 0; x < shape.Drawing[y].size(); ++x)
            if (shape.Drawing[y][x] == 'X')
                cells.push_back(topLeft + GridIndex{static_cast<int>(x), static_cast<int>(y)});
    return cells;
}

bool IsMatchOfFive(int itemId)
{
    return itemId == ItemId::TNT || itemId == ItemId::Discoball;
}

// The list must not be empty.
template <class T> T TakeLast(std::vector<T>& list)
{
    T last = std::move(list.back());
    list.pop_back();
    return last;
}

} // namespace

bool LadlePlanner::IsFree(const GridIndex& cell) const
{
    const ItemData& itemData = _levelData[cell];
    return itemData.IsItem() && (ItemId::IsMatchItem(itemData.Id) || ItemId::IsSpecialItem(itemData.Id)) &&
           !_levelData.HasMatchBlocker(cell);
}

bool LadlePlanner::CanStir() const
{
    // 0 means that no free item has been seen. Up to the first difference all ids are equal, so it
    // is enough to compare each item with the one before.
    int firstId = 0;
    for (const GridIndex& cell : _levelData.Cells())
        if (IsFree(cell)) {
            if (firstId != 0 && _levelData[cell].Id != firstId)
                return true;
            firstId = _levelData[cell].Id;
        }
    return false;
}

void LadlePlanner::Begin()
{
    _cells.clear();
    _colors.clear();
    _specialItems.clear();
    for (const GridIndex& cell : _levelData.Cells()) {
        _isFree[cell] = IsFree(cell);
        if (!_isFree[cell])
            continue;
        _cells.push_back(cell);
        const ItemData& itemData = _levelData[cell];
        if (ItemId::IsSpecialItem(itemData.Id)) {
            _specialItems.push_back(itemData);
            continue;
        }
        auto color = std::ranges::find(_colors, itemData.Id, &Color::ItemId);
        if (color == _colors.end())
            color = _colors.insert(color, {.ItemId = itemData.Id, .Items = {}});
        color->Items.push_back(itemData);
    }
    // TakeLast then gives a random special item.
    Shuffle(_specialItems);

    // Each colour counts towards both numbers: 9 pieces give 9 / 4 = 2 fours and 9 / 5 = 1 five,
    // although they can't make all three at once. HasPiecesFor sets one against the other.
    _fours = _fives = 0;
    for (const Color& color : _colors) {
        _fours += static_cast<int>(color.Items.size()) / 4;
        _fives += static_cast<int>(color.Items.size()) / 5;
    }
    // Needs _isFree from above. It also discards the figures that _best still points to from an
    // earlier plan, so _best has to be cleared as well.
    FindFigures();
    _best.clear();
    _bestScore = 0;
}

void LadlePlanner::FindFigures()
{
    // The bounds come first, since a shape that starts near the edge reaches over it.
    const auto isFree = [this](const GridIndex& cell) {
        return _levelData.IsInsideGridBounds(cell) && _isFree[cell];
    };
    for (std::vector<Figure>& figures : _figures)
        figures.clear();
    // The index is the distance of the id from ItemId::Helibomb, so the ids in the shapes must lie
    // within 0 to 3 of it. All shapes of one special item share a list.
    for (const Shape& shape : shapes)
        for (const GridIndex& cell : _levelData.Cells())
            if (std::vector<GridIndex> cells = GetCells(shape, cell); std::ranges::all_of(cells, isFree))
                _figures[static_cast<std::size_t>(shape.ItemId - ItemId::Helibomb)].push_back(
                    {shape.ItemId, std::move(cells)});
}

void LadlePlanner::Try()
{
    Figures figures = ChooseFigures();
    std::array<bool, 4> kinds{};
    for (const Figure* const figure : figures)
        kinds[static_cast<std::size_t>(figure->ItemId - ItemId::Helibomb)] = true;
    // Many matches are good, and different ones are better.
    const int score = static_cast<int>(std::ranges::count(kinds, true) * std::ssize(figures));
    // Two figures of two kinds score 2 * 2 = 4 and beat three of a single kind with 1 * 3 = 3.
    // Among equal scores the earliest try stays, and a try without figures changes nothing.
    if (score > _bestScore) {
        _best = std::move(figures);
        _bestScore = score;
    }
}

LadlePlanner::Figures LadlePlanner::ChooseFigures() const
{
    // Each kind is looked through from a random figure on.
    std::array<std::size_t, 4> starts{}, steps{};
    // The start of a kind without figures is never used, because its loop below ends at once.
    for (std::size_t kind = 0; kind < starts.size(); ++kind)
        starts[kind] = static_cast<std::size_t>(Random::Range(0, static_cast<int>(_figures[kind].size())));
    // One kind sits out each try. Otherwise the kinds with a high index, which are looked through
    // first, would have first claim on the cells every time.
    const auto skipped = static_cast<std::size_t>(Random::Range(0, static_cast<int>(starts.size())));

    Figures chosen;
    // The cells of the chosen figures and those beside them, so that two figures don't become one match.
    Grid<bool> isTaken;
    const auto isOpen = [&](const GridIndex& cell) { return !isTaken[cell]; };
    // A pass takes at most one figure of each kind, so a second one of a kind has to wait until
    // the others have had their turn.
    for (std::size_t pass = 0; pass < wantedMatches; ++pass)
        for (std::size_t kind = starts.size(); kind-- > 0;) {
            const std::vector<Figure>& figures = _figures[kind];
            if (kind == skipped || !HasPiecesFor(ItemId::Helibomb + static_cast<int>(kind), chosen))
                continue;
            // The step is kept from pass to pass. Cells only ever become taken, so a figure once
            // refused needn't be looked at again. With 7 figures and start 5 the order is 5, 6, 0,
            // 1 and so on.
            for (std::size_t& step = steps[kind]; step < figures.size(); ++step) {
                const Figure& figure = figures[(starts[kind] + step) % figures.size()];
                if (!std::ranges::all_of(figure.Cells, isOpen))
                    continue;
                chosen.push_back(&figure);
                if (chosen.size() == wantedMatches)
                    return chosen;
                for (const GridIndex& cell : figure.Cells) {
                    isTaken[cell] = true;
                    for (const GridIndex& neighbor : cell.Neighbors())
                        if (_levelData.IsInsideGridBounds(neighbor))
                            isTaken[neighbor] = true;
                }
                break;
            }
        }
    return chosen;
}

// An estimate over all colours together. Chosen fives also use up fours: two of them take 10
// pieces, so 5 * 2 / 4 = 2 fours are gone, and with one four chosen, _fours must be above 3. A
// figure that passes may still find no single colour with enough pieces in FillFigures.
bool LadlePlanner::HasPiecesFor(int itemId, const Figures& chosen) const
{
    const auto fives = static_cast<int>(
        std::ranges::count_if(chosen, [](const Figure* it) { return IsMatchOfFive(it->ItemId); }));
    const int fours = static_cast<int>(chosen.size()) - fives;
    return IsMatchOfFive(itemId) ? _fives > fives : _fours > fours + 5 * fives / 4;
}

// The order matters. Figures need many pieces of one colour, so they choose first; their
// surroundings need to know the colours in the figures; the others take what is left.
LadlePlanner::Plan LadlePlanner::Finish()
{
    Plan plan;
    _placedIds.Fill(0);
    FillFigures(plan);
    SurroundFigures(plan);
    PlaceOthers(plan);
    return plan;
}

void LadlePlanner::FillFigures(Plan& plan)
{
    for (const Figure* const figure : _best) {
        Color* const color = UseColor({.Count = figure->Cells.size()});
        // No colour has enough pieces left. The figure isn't counted, and its cells stay undecided
        // for PlaceOthers.
        if (color == nullptr)
            continue;
        std::vector<ItemData> items;
        while (items.size() < figure->Cells.size())
            items.push_back(TakeLast(color->Items));
        Place(figure->Cells, items, plan);
        ++plan.MatchCount;
    }
}

LadlePlanner::Color* LadlePlanner::UseColor(const Wish& wish)
{
    // Count is at least 1, so a colour without items never fits and TakeLast always finds
    // something.
    const auto fits = [&](const Color& color) {
        return color.Items.size() >= wish.Count && std::ranges::count(wish.ExcludedIds, color.ItemId) == 0 &&
               !(color.Items.size() == 1 && color.Items.front().gridIndex == wish.Cell);
    };
    // There is at least one colour here: figures are chosen only if _fours or _fives is above 0.
    // The minimum includes colours that are used up, so it may be that none at the minimum fits;
    // then the second search ignores the use count.
    const int least = std::ranges::min(_colors, {}, &Color::UseCount).UseCount;
    auto color =
        std::ranges::find_if(_colors, [&](const Color& it) { return it.UseCount == least && fits(it); });
    if (color == _colors.end())
        color = std::ranges::find_if(_colors, fits);
    if (color == _colors.end())
        return nullptr;
    ++color->UseCount;
    return &*color;
}

void LadlePlanner::SurroundFigures(Plan& plan)
{
    // Collected first and placed together, so that Place can swap targets among them. Meanwhile
    // _placedIds knows only the figures, and two surrounding cells may get the same colour.
    std::vector<GridIndex> cells;
    std::vector<ItemData> items;
    for (const GridIndex& cell : FindSurroundings())
        if (const std::optional<ItemData> itemData = TakeNeighbor(cell)) {
            cells.push_back(cell);
            items.push_back(*itemData);
        }
    Place(std::move(cells), items, plan);
}

std::vector<GridIndex> LadlePlanner::FindSurroundings() const
{
    std::vector<GridIndex> surroundings;
    // Only the figure's own cells need to be left out, since ChooseFigures never takes two figures
    // that touch. A cell beside two figures is listed once.
    for (const Figure* const figure : _best)
        for (const GridIndex& cell : figure->Cells)
            for (const GridIndex& neighbor : cell.Neighbors())
                if (_levelData.IsInsideGridBounds(neighbor) && _isFree[neighbor] &&
                    std::ranges::count(figure->Cells, neighbor) == 0 &&
                    std::ranges::count(surroundings, neighbor) == 0)
                    surroundings.push_back(neighbor);
    Shuffle(surroundings);
    return surroundings;
}

std::optional<ItemData> LadlePlanner::TakeNeighbor(const GridIndex& cell)
{
    std::size_t pieces = 0;
    for (const Color& color : _colors)
        pieces += color.Items.size();
    // Special items are chosen as often as their share of the remaining items.
    const auto specialItems = static_cast<float>(_specialItems.size());
    // The check for an empty list also avoids 0 / 0 when no items are left at all.
    if (!_specialItems.empty() && Random::Chance(specialItems / (specialItems + static_cast<float>(pieces))))
        return TakeLast(_specialItems);

    Wish wish{.Cell = cell};
    // A cell between a red and a blue figure gets neither red nor blue.
    for (const GridIndex& neighbor : cell.Neighbors())
        if (_levelData.IsInsideGridBounds(neighbor) && _placedIds[neighbor] != 0)
            wish.ExcludedIds.push_back(_placedIds[neighbor]);
    Color* const color = UseColor(wish);
    return color != nullptr ? std::optional(TakeLast(color->Items)) : std::nullopt;
}

void LadlePlanner::PlaceOthers(Plan& plan)
{
    std::vector<ItemData> items = std::exchange(_specialItems, {});
    for (const Color& color : _colors)
        items.insert(items.end(), color.Items.begin(), color.Items.end());
    std::vector<GridIndex> cells = _cells;
    // Each placement so far has used up one item and one free cell, so as many cells remain as
    // items.
    std::erase_if(cells, [this](const GridIndex& cell) { return _placedIds[cell] != 0; });
    ShufflePlanner::PlaceInRound(std::move(items), std::move(cells), plan.Placements);
}

// Needs as many items as cells. After a swap the next item is offered the old cell of this one,
// which can't be its own, as no two items come from the same cell. So with two or more cells
// nothing stays where it was, while a single cell is swapped with itself.
void LadlePlanner::Place(std::vector<GridIndex> cells, const std::vector<ItemData>& items, Plan& plan)
{
    // An item that would stay in its cell swaps its target with the next one.
    for (std::size_t i = 0; i < cells.size(); ++i)
        if (cells[i] == items[i].gridIndex)
            std::swap(cells[i], cells[(i + 1) % cells.size()]);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        plan.Placements.push_back({items[i], cells[i]});
        _placedIds[cells[i]] = items[i].Id;
    }
}

} // namespace game
