/*
 * Plays levels with random moves, boosters and untimely swipes, and checks the board whenever it
 * comes to rest. The public Play methods store how to start their level in _start and hand over to
 * the private one, which loops over the moves. Actions only set things going; Run advances the
 * frames and Rest waits for the board to settle, then calls Check. A broken rule ends in Fail,
 * which throws with the level, the move and a drawing of the board. The methods share the level
 * and the random sequence, so a run depends on the seed and on everything played before.
 */
#include "level/RandomPlay.h"

#include "app/BuildData.h"
#include "app/util/CollectionExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelSpawnData.h"
#include "board/data/LevelStatusData.h"
#include "board/items/IBoardHiderItem.h"
#include "board/items/Item.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/ChilibombTransaction.h"
#include "boosters/CutterTransaction.h"
#include "boosters/HammerTransaction.h"
#include "boosters/LadleTransaction.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "mechanics/ItemHiderManager.h"
#include "mechanics/PossibleMatchData.h"
#include "specials/BoardItemInfo.h"
#include "specials/enhanced/EnhancedManager.h"
#include "testing/DrawnLevel.h"
#include "ui/settings/SettingsModel.h"

#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <stdexcept>

namespace tools {

// _process is declared before _level, so it is fully built when the level is fetched from it.
// Swapping the two members would break this.
RandomPlay::RandomPlay(int seed) : _level(&_process.Get<PlayedLevel>())
{
    Random::Seed(seed);
    _process.Get<SettingsModel>().Toggle(Setting::Sound);
}

int RandomPlay::LevelCount()
{
    return _process.Get<BuildData>().MaxLevelInBuild;
}

void RandomPlay::Play(int levelNo, int moves)
{
    _name = fmt::format("level {}", levelNo);
    // The number is captured by value, because _start outlives this call's parameters and is used
    // again whenever the level has to be restarted.
    _start = [this, levelNo] { return _level->Start(levelNo); };
    Play(moves);
}

void RandomPlay::Play(const std::string& file, int moves)
{
    _name = file;
    // Copies the file name into the function, as the reference may not last as long as _start.
    _start = [this, file] { return _level->Start(file); };
    Play(moves);
}

void RandomPlay::Play(int moves)
{
    // Fail names this count, so trouble during the first Start is reported as move 0.
    _moves = 0;
    Start();
    for (; _moves < moves; ++_moves) {
        // Frames are equally long in the game, but the rules don't rely on it.
        _frameTime = Seconds(1.0f / PickRandom(std::array<float, 3>{30, 60, 144}));
        // A level that is over or has no move left is started anew within the same round, so it
        // still gets its full number of rounds. HasMove can be relied on here, since Start and the
        // end of the previous round both rest the board.
        if (_level->Get<LevelStatusData>().State() != LevelState::Playing || !HasMove())
            Start();
        // Gives a move back in each round to make up for the one MakeMove may spend, so that a
        // long play isn't cut into many short ones.
        _level->Get<LevelStatusData>().AddMove(1);
        if (Random::Chance(0.2f))
            PutSpecialItems();
        // Filling in one go all the points that are required brings on the charging, which play
        // alone would reach less often.
        if (Random::Chance(0.1f))
            _level->Get<EnhancedManager>().Fill(_level->Get<EnhancedManager>().RequiredPoints());
        // Waits out what the new items and the charge set off, so that the possible moves are
        // known again before one is chosen.
        Rest();
        if (Random::Chance(0.1f)) {
            UseBooster();
            // Rest looks at the board before it runs a frame. This frame gives the booster the
            // chance to begin, or Rest could find the board still untouched.
            Run();
            Rest();
        }
        // Asked again, because the items and the booster may have changed the board since the
        // start of the round. MakeMove needs at least one move to pick from.
        if (HasMove())
            MakeMove();
        // Most players wait, but not all.
        for (int i = Random::Chance(0.3f) ? Random::Range(1, 5) : 0; i > 0; --i) {
            // The random pause lets the swipes land at different moments of the previous move,
            // also while items are still moving.
            Run(Random::Range(1, 30));
            SwipeAnywhere();
        }
        Run();
        Rest();
    }
}

void RandomPlay::Start()
{
    // The task is kept in a local variable so that it lives while WaitUntil runs the process. Its
    // result is read only once it has finished.
    const Task<bool> start = _start();
    if (!_process.WaitUntil([&] { return start.IsFinished(); }) || !start.Result())
        throw std::runtime_error(_name + " doesn't start");
    // Checks the fresh board as well, before the first move is made.
    Rest();
}

void RandomPlay::Run(int frames)
{
    for (int i = 0; i < frames; ++i)
        Frame::Run(_frameTime);
}

void RandomPlay::Rest()
{
    // All of these must hold in the same frame. The last one makes PossibleMatches current, which
    // HasMove and MakeMove depend on.
    const auto isAtRest = [this] {
        // The player has to wait while the special items are being charged, though nothing moves. What the
        // charge sets off at its end begins before the board counts as unsettled.
        return !_level->Get<EnhancedManager>().IsCharging() && _level->Get<LevelSettleData>().IsSettled &&
               !_level->Get<LevelPhantomWallData>().IsThereAnyPhantomWalls() &&
               !_level->Get<TransactionManager>().HasAnyLevelSettleBreakerTransaction() &&
               _level->Get<PossibleMatchData>().State == PossibleMatchData::SearchState::Ready;
    };
    // Measured in game time, not real time: at 60 frames per second it is about 3600 frames, at
    // 144 about 8640.
    constexpr Seconds longest = 60s;
    for (Seconds time = 0s; !isAtRest(); time += _frameTime) {
        if (time > longest)
            Fail("the board doesn't come to rest");
        Run();
    }
    Check();
}

bool RandomPlay::HasMove() const
{
    // The list is up to date only while the search is ready, so call this after Rest and before
    // anything changes the board.
    return !_level->Get<PossibleMatchData>().PossibleMatches.empty();
}

// More happens with them than chance alone would bring.
void RandomPlay::PutSpecialItems()
{
    std::vector<GridIndex> cells = _level->Get<BoardItemInfo>().FindMatchItems();
    if (cells.empty())
        return;
    // Copied out of the vector, because erase_if below moves its elements around while it compares
    // them with this cell.
    const GridIndex first = PickRandom(cells);
    // Keeps the chosen cell and its direct neighbours, so that the special items lie next to each
    // other. From (4, 4), the cell (4, 5) stays and (5, 5), at distance 2, goes.
    std::erase_if(cells,
                  [&](const GridIndex& cell) { return GridIndex::ManhattanDistance(cell, first) > 1; });
    auto& level = _level->Get<Level>();
    level.DeactivateGame();
    // Each cell draws its own kind. The ids from Helibomb to Discoball have to be consecutive, and
    // the + 1 lets Discoball be drawn too.
    for (const GridIndex& cell : cells)
        level.ReplaceItem(_level->Get<LevelData>()[cell],
                          Random::Range(ItemId::Helibomb, ItemId::Discoball + 1),
                          SpawnSource::PreLevelBooster);
    level.ActivateGame();
    // Players use them later.
    Run(20);
}

// Uses a random booster on a random cell, even where it has no effect.
void RandomPlay::UseBooster()
{
    auto& transactions = _level->Get<TransactionManager>();
    const GridIndex cell = _level->Get<LevelPlacementData>().GetRandomPlayableGridIndex();
    // Relies on the four booster ids being consecutive. Ladle falls to the default case. Only the
    // hammer and the cutter are given the cell.
    switch (Random::Range(ItemId::Hammer, ItemId::Ladle + 1)) {
    case ItemId::Hammer:
        transactions.AddAndStart(transactions.CreateTransaction<HammerTransaction>().SetData(cell));
        break;
    case ItemId::Cutter:
        transactions.AddAndStart(transactions.CreateTransaction<CutterTransaction>().SetData(cell));
        break;
    case ItemId::Chilibomb:
        transactions.AddAndStart(transactions.CreateTransaction<ChilibombTransaction>());
        break;
    default:
        transactions.AddAndStart(transactions.CreateTransaction<LadleTransaction>());
    }
}

void RandomPlay::MakeMove()
{
    // A copy, since the plain moves may be erased from it and the game's own list must stay whole.
    std::vector<PossibleMatch> moves = _level->Get<PossibleMatchData>().PossibleMatches;
    const auto isPlain = [](const PossibleMatch& move) { return move.Result == SwapResult::DefaultMatch; };
    // Half the time the moves that do more than a default match are preferred. If there are none,
    // the plain ones stay, or there would be nothing to pick from.
    if (Random::Chance(0.5f) && !std::ranges::all_of(moves, isPlain))
        std::erase_if(moves, isPlain);
    const PossibleMatch move = PickRandom(moves);
    // A move without a target is a tap on one cell.
    if (move.To.IsNull())
        _level->Get<LevelInputSystem>().Tap(move.From);
    else
        _level->Get<LevelInputSystem>().Swipe(move.From, move.GetDirection());
}

void RandomPlay::SwipeAnywhere()
{
    const GridIndex from = _level->Get<LevelPlacementData>().GetRandomPlayableGridIndex();
    // One direction per axis is enough: a swipe to the left swaps the same two cells as one to the
    // right from the neighbour.
    _level->Get<LevelInputSystem>().Swipe(from, Random::Chance(0.5f) ? Vec2(1, 0) : Vec2(0, -1));
}

void RandomPlay::Check()
{
    if (_level->Get<LevelInputSystem>().IsLocked())
        Fail("the input is still locked");
    if (_level->Get<LevelPhantomWallData>().IsThereAnyPhantomWalls())
        Fail("there are phantom walls left");
    if (_level->Get<TransactionManager>().HasAnyLevelSettleBreakerTransaction())
        Fail("something still runs");
    // With no moves left the second question would be answered with no as well, though nothing is
    // unresolved.
    if (_level->Get<LevelStatusData>().MoveCount() > 0 &&
        !_level->Get<LevelStatusData>().HasMoveExcludingUnresolved())
        Fail("a move is still unresolved");

    const auto& levelData = _level->Get<LevelData>();
    // Shared by all layers, so an item that turns up on two layers is found as well as one in two
    // cells.
    std::map<int, GridIndex> places;
    std::map<int, int> counts;
    for (int layer = levelData.BottomLayer(); layer <= levelData.TopLayer(); ++layer)
        for (const GridIndex& cell : levelData.Cells()) {
            const ItemData& itemData = levelData[cell.OnLayer(layer)];
            if (itemData.IsItem()) {
                Check(itemData, places);
                ++counts[itemData.Id];
            }
            if (_level->Get<LevelHardLockData>().IsLocked(cell))
                Fail(fmt::format("{} is still locked", itemData.ToString()));
        }
    CheckCounts(std::move(counts));
}

// The counts must be right because levels that limit an item rely on them.
void RandomPlay::CheckCounts(std::map<int, int> counts)
{
    // Items about to spawn are in the game's count but in no cell yet: 3 counted may be 2 on the
    // board and 1 waiting.
    for (const ItemData& waiting : _level->Get<LevelSpawnData>().NewlySpawnedItems)
        if (waiting.IsItem())
            ++counts[waiting.Id];
    // An id that wasn't found on the board is added to the map with 0 here, so a count left over
    // for it fails too.
    for (const auto& [id, count] : _level->Get<LastPlayedLevelData>().TotalInBoardCounts)
        if (count != counts[id])
            Fail(fmt::format("{} of {} are counted, but there are {}", count, ItemId::GetName(id),
                             counts[id]));
}

void RandomPlay::Check(const ItemData& itemData, std::map<int, GridIndex>& places)
{
    const Item& item = *itemData.item;
    const Vec2 center = _level->Get<LevelPlacementData>().GetGridIndexPosition(itemData.gridIndex);
    if (item.PoolInstanceId() < 0)
        Fail(fmt::format("{} lies in the pool", itemData.ToString()));
    // The further cells of a large item have a kind of their own.
    if (itemData.Id != item.Id())
        return;
    // emplace leaves an existing entry alone and returns it, so the message can name the cell
    // where the item was found first. The further cells of large items have returned above and
    // don't count as duplicates.
    if (const auto [other, isNew] = places.emplace(itemData.Index, itemData.gridIndex); !isNew)
        Fail(fmt::format("{} is in {}, too", itemData.ToString(), other->second.ToString()));
    for (const Renderer* const renderer : item.object().AllBelow<Renderer>())
        if (renderer->Mask() != MaskInteraction::None)
            Fail(fmt::format("{} is cut off at the edge of the board", itemData.ToString()));
    // An item under a hider has to be inactive, unless it is itself a hider.
    const bool isHidden = _level->Get<ItemHiderManager>().FindHider(itemData.gridIndex) != nullptr &&
                          dynamic_cast<const IBoardHiderItem*>(&item) == nullptr;
    // Being active and being hidden must be opposites, so equal values are the fault. The small
    // distance allows for rounding.
    if (item.object().IsActiveInTree() == isHidden ||
        glm::distance(Vec2(item.transform().Position()), center) > 0.001f)
        Fail(fmt::format("{} isn't where it should be seen", itemData.ToString()));
    if (itemData.Has(ItemFeatures::Matchable) &&
        (item.visualParent().Layer() != SortingLayer::Ground ||
         item.visualParent().Order() != SortingSystem::GetOrder(itemData.gridIndex)))
        Fail(fmt::format("{} isn't drawn in its order", itemData.ToString()));
}

void RandomPlay::Fail(const std::string& what) const
{
    std::string board;
    const auto& levelData = _level->Get<LevelData>();
    for (int y = 0; y < levelData.Height(); ++y) {
        for (int x = 0; x < levelData.Width(); ++x) {
            // Draws what is visible in each cell, with row 0 on top and a dot where there is
            // nothing.
            const ItemData& itemData = levelData[levelData.GetVisibleGridIndex({x, y})];
            board += itemData.IsNull() ? '.' : ToLetter(itemData.Id);
        }
        board += '\n';
    }
    throw std::runtime_error(fmt::format("{}, move {}: {}\n{}", _name, _moves, what, board));
}

} // namespace tools
