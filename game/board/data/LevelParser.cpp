/*
 * Turns a LevelMap into a LevelParseData and refuses it at the first fault with a message that
 * names the place. LevelParser sorts the layers by their role, finds where the board begins below
 * the queues, and then fills the grids, queues, groups and settings, with checks in between. The
 * steps rely on what earlier ones left in the level and in the parser's fields, so their order in
 * Read matters. The constructor of LevelParseData runs the parser and then completes the goals;
 * the registration at the end ties it to files with the ending ".tmj".
 */
#include "board/data/ItemKind.h"
#include "board/data/LevelMap.h"
#include "board/data/LevelParseData.h"
#include "obstacles/popsicle/PopsicleStick.h"

#include <algorithm>
#include <charconv>

namespace game {

namespace {

using Layer = LevelMap::Layer;

// The tile that marks the row between the board and the spawn queues, which are drawn above it.
constexpr int queueSeparator = 16;

constexpr std::size_t maxItemLayers = 8;
constexpr int maxQueueRows = 64;
constexpr std::size_t maxGroupItems = 64;
// Bounds the whole numbers in properties, from moves and goals to target columns.
constexpr int maxAmount = 9999;

// What a tile of the map editor stands for. Health 0 is full health.
struct Tile {
    int Id;
    // Layered kinds count it from 1, beginning with their first id.
    int Health = 0;
};

Tile ReadTile(std::uint32_t value)
{
    // The upper bits rotate the tile. Only the popsicle's stick is rotated: it points to where it goes on.
    constexpr std::uint32_t proxy = ItemId::PopsicleProxy;
    // The whole value is compared, so these bits are accepted on the proxy alone. An unrotated
    // proxy takes the default branch and keeps its id.
    switch (value) {
    case proxy | 0xA0000000:
        return {ItemId::PopsicleProxyRight};
    case proxy | 0xC0000000:
        return {ItemId::PopsicleProxyDown};
    case proxy | 0x60000000:
        return {ItemId::PopsicleProxyLeft};
    default:
        break;
    }
    const int id = static_cast<int>(value);
    const ItemKind* const layered = ItemKind::FindLayered(id);
    // The ids of a layered kind follow each other, one for each health. If a kind begins at 51,
    // tile 53 becomes id 51 with health 53 - 51 + 1 = 3.
    return layered != nullptr ? Tile{layered->Id, id - layered->Id + 1} : Tile{id};
}

bool IsKnown(int id)
{
    // Ids from Hammer on are refused even if they have a name. ReadTile passes other rotated tiles
    // on with their upper bits, and they are refused here because no item has such a number.
    return ItemId::IsWallEmptyOrSeparator(id) || ItemId::IsMultiGridBlock(id) ||
           ItemId::IsPopsicleProxy(id) || (id < ItemId::Hammer && !ItemId::GetName(id).empty());
}

// Large items can't be spawned: they stay where the level puts them.
bool IsLarge(int id)
{
    // The popsicle is asked for by its id, because its further cells come from the stick on the
    // board and not from a width or height.
    const ItemKind* const kind = ItemKind::Find(id);
    return (kind != nullptr && (kind->Width > 1 || kind->Height > 1)) || id == ItemId::Popsicle ||
           ItemId::IsMultiGridBlock(id) || ItemId::IsPopsicleProxy(id);
}

int ToNumber(std::string_view text, std::string_view place)
{
    // std::from_chars doesn't skip blanks, and lists such as "1, 3:1" have them.
    while (!text.empty() && text.front() == ' ')
        text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ')
        text.remove_suffix(1);
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The end has to be reached, so "12a" is refused. Empty text and numbers too large for an int
    // come back as errors.
    if (error != std::errc() || end != text.data() + text.size() || number < 0 || number > maxAmount)
        RefuseLevel("{}: '{}' is no number from 0 to {}", place, text, maxAmount);
    return number;
}

std::vector<std::string_view> Split(std::string_view text, char separator)
{
    // There is at least one part, even if the text is empty, so callers may use the first without
    // asking. The parts are views into the text and need it to stay alive.
    std::vector<std::string_view> parts;
    for (;;) {
        const std::size_t end = text.find(separator);
        parts.push_back(text.substr(0, end));
        if (end == std::string_view::npos)
            return parts;
        text.remove_prefix(end + 1);
    }
}

class LevelParser {
public:
    LevelParser(const LevelMap& map, LevelParseData& level) : _map(map), _level(level) {}

    // Queues and target columns ask for spawner cells, so the grids have to be filled first.
    // CheckItems waits until all grids are there, because a candy stick is compared with the other
    // layers. CheckGroups comes after the last group, because which groups feed a spawner depends
    // on the target cells and weights of them all.
    void Read()
    {
        ReadLayers();
        ReadShape();
        for (const Layer* layer : _itemLayers)
            ReadBoard(*layer);
        for (std::size_t i = 0; i < _itemLayers.size(); ++i)
            CheckItems(i);
        CheckSpawners();
        ReadQueues();
        for (const Layer* layer : _groups)
            ReadGroup(*layer);
        CheckGroups();
        ReadSettings();
    }

private:
    void ReadLayers()
    {
        // The name is asked first: a layer whose name begins with "group" is a group even if it
        // has the property "data". The pointers lead into the map's layers, which must not change
        // while the parser works.
        for (const Layer& layer : _map.Layers)
            (layer.Name.starts_with("group") ? _groups
             : layer.Find("data")            ? _dataLayers
                                             : _itemLayers)
                .push_back(&layer);
        if (_itemLayers.size() > maxItemLayers)
            RefuseLevel("there are more than {} layers of items", maxItemLayers);
        // ReadContents looks a data layer up by its item's name, so a second one of that name
        // would be ignored without a word.
        for (const Layer* layer : _dataLayers)
            if (!ItemId::FindByName(layer->Name) ||
                std::ranges::count(_dataLayers, layer->Name, &Layer::Name) > 1)
                RefuseLevel(
                    "{}: a layer with the property 'data' is called like the item that it describes, and "
                    "there is one for each item",
                    layer->Name);

        // If several layers have the property, the first is the main layer.
        const auto main =
            std::ranges::find_if(_itemLayers, [](const Layer* layer) { return layer->Find("move"); });
        if (main == _itemLayers.end())
            RefuseLevel("no layer has the property 'move'");
        _main = *main;
        // If the main layer is the third item layer, BottomLayer is -2 and the main layer is
        // Ids[2].
        _level.BottomLayer = static_cast<int>(_itemLayers.begin() - main);
    }

    void ReadShape()
    {
        _level.Width = _map.Width;
        const int height = _map.Height;
        if (_level.Width < 1 || _level.Width > LevelConstants::MaxWidth)
            RefuseLevel("the map is {} wide: boards have 1 to {} columns", _level.Width,
                        LevelConstants::MaxWidth);
        // TileAt reads without a check of its own, so the size of the layers that it reads has to
        // be proved here. Groups are left out, because they list objects instead of tiles.
        for (const auto* layers : {&_itemLayers, &_dataLayers})
            for (const Layer* layer : *layers)
                if (height < 0 || layer->Tiles.size() != static_cast<std::size_t>(_level.Width) *
                                                             static_cast<std::size_t>(height))
                    RefuseLevel("{}: it has {} tiles instead of {} x {}", layer->Name, layer->Tiles.size(),
                                _level.Width, height);

        // The first marker in the main layer decides for all layers. Index 6 in a map 3 wide lies
        // in row 2, so there are 2 rows of queue and the board begins at row 3, counted from 0.
        // Without a marker the whole map is board.
        const auto separator = std::ranges::find(_main->Tiles, static_cast<std::uint32_t>(queueSeparator));
        if (separator != _main->Tiles.end()) {
            _queueRows = static_cast<int>(separator - _main->Tiles.begin()) / _level.Width;
            _firstRow = _queueRows + 1;
        }
        _level.Height = height - _firstRow;
        // A marker in the last row leaves a height of 0, which is refused here.
        if (_level.Height < 1 || _level.Height > LevelConstants::MaxHeight || _queueRows > maxQueueRows)
            RefuseLevel(
                "the board is {} high with {} rows of queue: boards have 1 to {} rows, queues at most {}",
                _level.Height, _queueRows, LevelConstants::MaxHeight, maxQueueRows);
    }

    // The row counts from the top of the map, queue included. For a row of the board, _firstRow
    // has to be added.
    std::uint32_t TileAt(const Layer& layer, int x, int mapRow) const
    {
        return layer.Tiles[static_cast<std::size_t>(mapRow * _level.Width + x)];
    }

    SpawnItem ReadItem(const Layer& layer, int x, int mapRow) const
    {
        const std::uint32_t value = TileAt(layer, x, mapRow);
        const Tile tile = ReadTile(value);
        // The message shows the tile as the map has it, rotation bits included, so that it can be
        // searched for in the file.
        if (!IsKnown(tile.Id))
            RefuseLevel("{}, column {}, row {}: there is no item for tile {}", layer.Name, x + 1, mapRow + 1,
                        value);
        return {
            tile.Id, {.InitialHealth = tile.Health, .Contents = ReadContents(tile.Id, x, mapRow)}
        };
    }

    // The colours of the cans in an ice box, from the data layer that has the item's name. An empty tile
    // repeats the colour before it.
    std::array<ItemColor, 4> ReadContents(int id, int x, int mapRow) const
    {
        std::array<ItemColor, 4> contents{};
        const auto layer = std::ranges::find(_dataLayers, ItemId::GetName(id), &Layer::Name);
        // A 0 in the item's own cell means that its contents aren't described, and the rest of the
        // four cells isn't looked at.
        if (ItemId::GetName(id).empty() || layer == _dataLayers.end() || TileAt(**layer, x, mapRow) == 0)
            return contents;

        ItemColor color = ItemColor::None;
        // The cells go top left, top right, bottom left, bottom right. The tiles 1, 0, 4, 0 give
        // red, red, blue, blue.
        for (int i = 0; i < 4; ++i) {
            const int column = x + i % 2, row = mapRow + i / 2;
            // CheckItems hasn't run yet, so an item in the last column or row may still reach out
            // of the board. Cells out there count as empty.
            const bool isInside = column < _level.Width && row < _firstRow + _level.Height;
            const int tile = isInside ? static_cast<int>(TileAt(**layer, column, row)) : 0;
            // Green is a match item but no colour of a can, so it needs its own test.
            if (tile != 0 && (!ItemId::IsMatchItem(tile) || tile == ItemId::Green))
                RefuseLevel("{}, column {}, row {}: tile {} is no colour of a can", (*layer)->Name,
                            column + 1, row + 1, tile);
            if (tile != 0)
                color = ItemId::GetItemColor(tile);
            contents[static_cast<std::size_t>(i)] = color;
        }
        return contents;
    }

    void ReadBoard(const Layer& layer)
    {
        // Each item layer adds one grid to Ids and one to Attributes, so an index means the same
        // layer in both and in _itemLayers. CheckItems relies on that.
        Grid<int>& ids = _level.Ids.emplace_back();
        Grid<SpawnAttributes>& attributes = _level.Attributes.emplace_back();
        for (int y = 0; y < _level.Height; ++y)
            for (int x = 0; x < _level.Width; ++x) {
                const SpawnItem item = ReadItem(layer, x, _firstRow + y);
                ids[{x, y}] = item.ItemId;
                attributes[{x, y}] = item.Attributes;
            }
    }

    // Checks that all cells of large items are marked, and no others.
    void CheckItems(std::size_t layer) const
    {
        const Grid<int>& ids = _level.Ids[layer];
        Grid<bool> isCovered;
        // Messages count columns and rows of the map from 1, as a reader of the map would: row 0
        // of a board that begins at map row 3 is reported as row 4.
        const auto refuse = [&](const GridIndex& cell, std::string_view fault) {
            RefuseLevel("{}, column {}, row {}: {}", _itemLayers[layer]->Name, cell.X + 1,
                        cell.Y + _firstRow + 1, fault);
        };
        const auto visit = [&](auto check) {
            for (int y = 0; y < _level.Height; ++y)
                for (int x = 0; x < _level.Width; ++x)
                    check(GridIndex{x, y, _level.BottomLayer + static_cast<int>(layer)}, ids[{x, y}]);
        };
        // The first pass starts from the items and notes the cells that they cover. An id without
        // a kind counts as one cell.
        visit([&](const GridIndex& cell, int id) {
            const ItemKind* const kind = ItemKind::Find(id);
            const int width = kind != nullptr ? kind->Width : 1, height = kind != nullptr ? kind->Height : 1;
            for (int x = cell.X; x < cell.X + width; ++x)
                for (int y = cell.Y; y < cell.Y + height; ++y) {
                    const GridIndex covered{x, y, cell.Layer};
                    if (covered == cell)
                        continue;
                    // IdAt gives a wall outside the board, so an item that reaches over the edge
                    // is refused here, before isCovered is asked for a cell that doesn't exist.
                    if (!ItemId::IsMultiGridBlock(_level.IdAt(covered)))
                        refuse(cell, "the item's other cells have to be marked with tile 28");
                    isCovered[covered] = true;
                }
            if (id != ItemId::Popsicle)
                return;
            // A stick has no fixed size, so its cells are looked up on the board instead of
            // counted from a width and height.
            const PopsicleStick stick = PopsicleStick::Find(_level, cell);
            if (stick.Cells.empty())
                refuse(cell, "the popsicle has no stick");
            for (const GridIndex& covered : stick.Cells)
                isCovered[covered] = true;
        });
        // This has to be a second pass, because a stick may run to the left, where its cells come
        // before the popsicle.
        visit([&](const GridIndex& cell, int id) {
            if ((ItemId::IsMultiGridBlock(id) || ItemId::IsPopsicleProxy(id)) && !isCovered[cell])
                refuse(cell, "this tile belongs to no item");
            if (id != ItemId::CandyStick)
                return;
            // The layers run from the back to the front, so the last one is the topmost.
            if (layer + 1 < _level.Ids.size())
                refuse(cell, "a candy stick lies on the topmost layer");
            // A candy stick hides the whole item below it, not only the one cell.
            for (std::size_t below = 0; below < layer; ++below)
                if (IsLarge(_level.Ids[below][cell]))
                    refuse(cell, "a candy stick can't lie on an item of several cells");
        });
    }

    // The cell below a column's first, second ... spawner. Null if there is no such spawner.
    GridIndex FindSpawnerCell(int x, int spawner) const
    {
        // Counts the column's spawners down from the top: 1 stops at the first, 2 passes one and
        // stops at the second. A number beyond the last, or a column of walls, ends in Null.
        for (const GridIndex& cell : _level.FindSpawnerCells())
            if (cell.X == x && --spawner == 0)
                return cell;
        return GridIndex::Null;
    }

    void CheckSpawners() const
    {
        for (int x = 0; x < _level.Width; ++x)
            for (int y = 0; y < _level.Height; ++y) {
                // Below the last row a wall is assumed, so a separator there is refused like one
                // above a wall. After this loop the cells from FindSpawnerCells lie inside the
                // board.
                const int below = y + 1 < _level.Height ? _level.MainId(x, y + 1) : ItemId::Wall;
                if (_level.MainId(x, y) == ItemId::SpawnSeparator &&
                    (below == ItemId::Wall || below == ItemId::SpawnSeparator))
                    RefuseLevel("{}, column {}: a spawn separator has no cell below it", _main->Name, x + 1);
            }
        if (_level.FindSpawnerCells().empty())
            RefuseLevel("{}: the board has no cell", _main->Name);
    }

    void ReadQueues()
    {
        // Columns without a queue get an empty one, so that the vector can be indexed by column.
        _level.SpawnQueues.resize(static_cast<std::size_t>(_level.Width));
        for (int x = 0; x < _level.Width; ++x)
            // The row next to the board comes first.
            for (int row = _queueRows - 1; row >= 0; --row) {
                const SpawnItem item = ReadItem(*_main, x, row);
                if (ItemId::IsWallEmptyOrSeparator(item.ItemId))
                    continue;
                // A column of walls has no first spawner, so nothing could bring these items to
                // the board.
                if (FindSpawnerCell(x, 1).IsNull())
                    RefuseLevel("{}, column {}: the queue has no cell below it", _main->Name, x + 1);
                // A tile that stands for a group may be in a queue too. The items of that group
                // are looked at in CheckGroups, when the groups have been read.
                if (IsLarge(item.ItemId) || !ItemKind::Of(item.ItemId).CanFall())
                    RefuseLevel("{}, column {}, row {}: tile {} can't be spawned", _main->Name, x + 1,
                                row + 1, item.ItemId);
                _level.SpawnQueues[static_cast<std::size_t>(x)].push_back(item);
            }
    }

    void ReadGroup(const Layer& layer)
    {
        const std::optional<int> id = ItemId::FindByName(layer.Name);
        // FindGroup sees the groups added so far, so the second layer of a name is the one
        // refused.
        if (!id || _level.FindGroup(*id) != nullptr)
            RefuseLevel("{}: spawn groups are called group1 to group5, each once", layer.Name);
        if (layer.Objects.empty() || layer.Objects.size() > maxGroupItems)
            RefuseLevel("{}: a spawn group has 1 to {} items", layer.Name, maxGroupItems);

        SpawnGroup group{.GroupId = *id};
        for (const std::uint32_t value : layer.Objects) {
            const Tile tile = ReadTile(value);
            // Items that can't fall are let through here, because a group may serve the first
            // board alone. CheckGroups decides about them.
            if (!IsKnown(tile.Id) || ItemId::IsWallEmptyOrSeparator(tile.Id) || ItemId::IsGroup(tile.Id) ||
                IsLarge(tile.Id))
                RefuseLevel("{}: tile {} can't be spawned", layer.Name, value);
            group.Items.push_back({tile.Id, {.InitialHealth = tile.Health}});
        }
        if (const std::string* weight = layer.Find("weight")) {
            const char* const end = weight->data() + weight->size();
            // Written as "not at least 0" so that NaN is refused along with negative numbers.
            // Without the property the weight stays 0.
            if (std::from_chars(weight->data(), end, group.Weight).ptr != end || !(group.Weight >= 0))
                RefuseLevel("{}: '{}' is no weight", layer.Place("weight"), *weight);
        }
        if (const std::string* columns = layer.Find("target_columns"))
            for (const std::string_view entry : Split(*columns, ','))
                group.TargetCells.push_back(ReadTargetColumn(entry, layer.Place("target_columns")));
        _level.SpawnGroups.push_back(std::move(group));
    }

    // "3" is the top of the third column, "3:2" the cell under its first separator.
    GridIndex ReadTargetColumn(std::string_view entry, const std::string& place) const
    {
        const std::vector<std::string_view> numbers = Split(entry, ':');
        // "3:2" gives x = 2 and spawner 2, "3" gives x = 2 and spawner 1. Column 0 becomes -1 and
        // is refused below, as are spawner 0 and an entry with a second colon.
        const int x = ToNumber(numbers[0], place) - 1;
        const int spawner = numbers.size() > 1 ? ToNumber(numbers[1], place) : 1;
        const bool isColumn = x >= 0 && x < _level.Width && spawner > 0 && numbers.size() <= 2;
        const GridIndex cell = isColumn ? FindSpawnerCell(x, spawner) : GridIndex::Null;
        if (cell.IsNull())
            RefuseLevel("{}: there is no spawner '{}'", place, entry);
        return cell;
    }

    void CheckGroups() const
    {
        // A tile can name a group that has no layer. This is found here, before the group is
        // looked up and used.
        const auto check = [&](int id, int x) {
            if (ItemId::IsGroup(id) && _level.FindGroup(id) == nullptr)
                RefuseLevel("column {}: there is no layer '{}'", x + 1, ItemId::GetName(id));
        };
        for (int x = 0; x < _level.Width; ++x) {
            for (const Grid<int>& ids : _level.Ids)
                for (int y = 0; y < _level.Height; ++y)
                    check(ids[{x, y}], x);
            for (const SpawnItem& item : _level.SpawnQueues[static_cast<std::size_t>(x)])
                if (ItemId::IsGroup(item.ItemId)) {
                    check(item.ItemId, x);
                    // A queue names its group directly, so the group's weight doesn't matter: even
                    // one of weight 0 has to consist of items that fall.
                    CheckFalling(*_level.FindGroup(item.ItemId),
                                 fmt::format("the queue of column {}", x + 1));
                }
        }
        for (int x = 0; x < _level.Width; ++x)
            for (int spawner = 1;; ++spawner) {
                // The column's spawners are numbered without a gap, so the first Null ends the
                // column.
                const GridIndex cell = FindSpawnerCell(x, spawner);
                if (cell.IsNull())
                    break;
                const std::vector<const SpawnGroup*> groups = _level.FindGroupsOf(cell);
                // Happens if no group names this cell, none is without target cells, and there is
                // no group1 to fall back on.
                if (groups.empty())
                    RefuseLevel("column {}: no spawn group feeds its spawner {}", x + 1, spawner);
                // FindGroupsOf has already left out groups of weight 0 if another has weight, so
                // those may keep items that stand.
                for (const SpawnGroup* const group : groups)
                    CheckFalling(*group, fmt::format("spawner {} of column {}", spawner, x + 1));
                CheckColors(x, spawner, cell);
            }
    }

    // A group that is only drawn for the first board may have items that don't fall.
    static void CheckFalling(const SpawnGroup& group, std::string_view fed)
    {
        for (const SpawnItem& item : group.Items)
            if (!ItemKind::Of(item.ItemId).CanFall())
                RefuseLevel("{}: a {} can't fall, but the group feeds {}", ItemId::GetName(group.GroupId),
                            ItemId::GetName(item.ItemId), fed);
    }

    void CheckColors(int x, int spawner, const GridIndex& cell) const
    {
        const std::vector<int> colors = FindColors(cell);
        // Looking to the right is enough, because each column takes its turn as the leftmost of
        // three. Neighbours are compared by their first spawner, and a column outside the board or
        // without spawners isn't the same.
        const auto hasSame = [&](int column) {
            const GridIndex other = column < _level.Width ? FindSpawnerCell(column, 1) : GridIndex::Null;
            return !other.IsNull() && FindColors(other) == colors;
        };
        // A single colour would match endlessly.
        if (colors.size() == 1 && (HasThreeCells(cell) || (hasSame(x + 1) && hasSame(x + 2))))
            RefuseLevel("column {}: the groups of spawner {} have only one colour", x + 1, spawner);
    }

    // The colours that the spawner of this cell brings, in ascending order.
    std::vector<int> FindColors(const GridIndex& cell) const
    {
        std::vector<int> colors;
        for (const SpawnGroup* const group : _level.FindGroupsOf(cell))
            for (const SpawnItem& item : group->Items)
                if (ItemId::IsMatchItem(item.ItemId))
                    colors.push_back(item.ItemId);
        // Sorted and without duplicates, lists from different groups can be compared with ==: 4,
        // 1, 4 becomes 1, 4.
        std::ranges::sort(colors);
        colors.erase(std::ranges::unique(colors).begin(), colors.end());
        return colors;
    }

    bool HasThreeCells(const GridIndex& top) const
    {
        // Walls and separators end the run, because items don't lie there. Three cells from the
        // spawner downwards are enough for a vertical match.
        const auto isCell = [&](int y) {
            return y < _level.Height && _level.MainId(top.X, y) != ItemId::Wall &&
                   _level.MainId(top.X, y) != ItemId::SpawnSeparator;
        };
        return isCell(top.Y) && isCell(top.Y + 1) && isCell(top.Y + 2);
    }

    void ReadSettings()
    {
        // Settings are taken from the main layer alone. An unknown name is refused, so that a
        // misspelt property doesn't go unnoticed. If a name comes twice, the later number counts,
        // but limits are added to their lists.
        for (const auto& [name, value] : _main->Properties) {
            const std::string place = _main->Place(name);
            if (name == "move")
                _level.MoveCount = ToNumber(value, place);
            else if (name == "enhanced_points")
                _level.RequiredPointsForEnhanced = ToNumber(value, place);
            else if (name == "levelName")
                _level.LevelName = value;
            else if (name == "goals")
                ReadGoals(value, place);
            else if (name.starts_with("max_life_"))
                _level.MaxLifetimeCounts.push_back({ToItem(name.substr(9), place), ToNumber(value, place)});
            else if (name.starts_with("max_board_"))
                _level.MaxBoardCounts.push_back({ToItem(name.substr(10), place), ToNumber(value, place)});
            else
                RefuseLevel("{} is unknown", place);
        }
        // The main layer was chosen because it has this property, so 0 is what the map says and
        // not a missing value.
        if (_level.MoveCount == 0)
            RefuseLevel("{}: a level needs a move", _main->Place("move"));

        for (const LevelMap::Effect& effect : _map.Effects)
            _level.Effects.push_back({effect.Name, effect.Count});
    }

    static int ToItem(std::string_view name, std::string_view place)
    {
        const std::optional<int> id = ItemId::FindByName(name);
        if (!id)
            RefuseLevel("{}: there is no item '{}'", place, name);
        return *id;
    }

    // "match_red 20, box 12"
    void ReadGoals(std::string_view text, const std::string& place)
    {
        for (std::string_view entry : Split(text, ',')) {
            // After the split the second entry is " box 12". Without the blank in front the name
            // ends at index 3, "box", and the rest, " 12", goes to ToNumber, which trims it. An
            // entry without a number leaves an empty rest, which ToNumber refuses.
            entry.remove_prefix(std::min(entry.find_first_not_of(' '), entry.size()));
            const std::size_t end = std::min(entry.find(' '), entry.size());
            const int id = ToItem(entry.substr(0, end), place);
            // FindGoal sees the goals added so far, so an item named twice is refused instead of
            // summed up.
            if (!ItemId::IsGoalItem(id) || FindGoal(id) != nullptr)
                RefuseLevel("{}: '{}' can't be a goal, or is one already", place, entry.substr(0, end));
            _level.Goals.push_back({.ItemGoalId = id, .Amount = ToNumber(entry.substr(end), place)});
        }
    }

    // The pointer leads into Goals and is good until a goal is added.
    Goal* FindGoal(int goalId)
    {
        const auto found = std::ranges::find(_level.Goals, goalId, &Goal::ItemGoalId);
        return found != _level.Goals.end() ? &*found : nullptr;
    }

    const LevelMap& _map;
    LevelParseData& _level;

    // From the back to the front, in the order of the level's Ids.
    std::vector<const Layer*> _itemLayers;
    std::vector<const Layer*> _dataLayers;
    std::vector<const Layer*> _groups;
    // Set by ReadLayers, which throws if there is no main layer, so the later steps use it without
    // a check.
    const Layer* _main = nullptr;
    // Stays 0 if the main layer has no marker, and then no queue is read.
    int _queueRows = 0;
    // The map's first row that belongs to the board.
    int _firstRow = 0;
};

} // namespace

// The name from the file comes first, so that it is there if the map has no "levelName";
// ReadSettings replaces it otherwise.
LevelParseData::LevelParseData(const AssetFile& file) : LevelName(file.Key + ".json")
{
    const LevelMap map(file.Content);
    // The parser keeps references to the map and pointers into it, but what it stores in the level
    // are copies, so the map may go when the constructor ends.
    LevelParser(map, *this).Read();
    // Comes after Read, because it needs the goals that the map names as well as the finished
    // board and queues.
    CompleteGoals();
}

namespace {

// Made on demand, so that only the level that is played is read.
const AssetType& registeredAsset =
    AssetType::Register<LevelParseData>({".tmj"}, [](AssetFile file, AssetSource&) -> AssetType::Asset {
        // If the map is refused, the exception leaves the constructor and no half-read level
        // remains.
        return std::make_shared<LevelParseData>(file);
    });

} // namespace

} // namespace game
