/*
 * Starts the program in one of three ways, chosen by the first argument: random play in search of
 * faults, automatic play for statistics, or the engine with a level to play or watch. For the
 * last, Show prepares the arguments and engine::Run calls Fill, which adds either Player or
 * Explosion to the process. These launch coroutines that wait on the running level. Exceptions
 * that reach main are printed and become exit code 1.
 */
#include "app/BuildData.h"
#include "board/data/ItemId.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/transactions/InteractTransaction.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/device/Lifecycle.h"
#include "engine/runtime/Application.h"
#include "engine/runtime/ErrorCounter.h"
#include "level/AutoPlay.h"
#include "level/RandomPlay.h"
#include "specials/SpecialItem.h"

#include <cstdlib>
#include <fmt/format.h>
#include <span>
#include <string_view>

namespace {

using namespace game;

// Ends the program, because there is no such level. The log says why.
void GiveUp(Lifecycle& lifecycle)
{
    lifecycle.SetExitCode(1);
    lifecycle.Quit();
}

// Goes from level to level, or plays the level of a file again and again.
class Player : public Initializable {
public:
    // Without --level the play begins at level 1.
    void Initialize() override { Launch(Play(_options.FindNumber("--level").value_or(1))); }

private:
    Task<> Play(int levelNo)
    {
        const std::string* const file = _options.Find("--file");
        // Ends when a level can't be started, for instance when levelNo has passed the last one.
        // With a file levelNo has no effect, so the same file starts again after a win.
        while (co_await (file != nullptr ? _level.Start(*file) : _level.Start(levelNo))) {
            co_await Until([this] { return IsOver(); });
            co_await Delay(2s);
            // A level that wasn't won keeps its number and is played again.
            if (_level.Get<LevelStatusData>().State() == LevelState::Won)
                ++levelNo;
        }
        GiveUp(_lifecycle);
    }
    bool IsOver()
    {
        const auto& status = _level.Get<LevelStatusData>();
        // Waits for the board to settle first, because the last move can still win the level while
        // its effects are running.
        return _level.Get<LevelSettleData>().IsSettled &&
               (status.State() == LevelState::Won || status.LastMove());
    }

    Lifecycle& _lifecycle = inject;
    Options& _options = inject;
    PlayedLevel& _level = inject;
};

// Puts an item into the middle of a large board and lets it pop after a second, or wears down the first
// obstacle of a level, hit by hit.
class Explosion : public Initializable {
public:
    void Initialize() override
    {
        const std::string* const twice = _options.Find("--pop-twice");
        // Reading --pop without a check relies on Fill, which adds this class only if one of the
        // two options is given. If both are, --pop-twice wins.
        const std::string& name = twice != nullptr ? *twice : *_options.Find("--pop");
        if (name.ends_with(".tmj"))
            Launch(WearDown(name));
        else if (const std::optional<int> itemId = ItemId::FindByName(name))
            Launch(Show(*itemId, twice != nullptr));
        else
            throw std::invalid_argument(fmt::format("there is no item '{}'", name));
    }

private:
    // Takes the name by value: the coroutine goes on after Initialize has returned.
    Task<> WearDown(std::string file)
    {
        if (!co_await _level.Start(file))
            co_return GiveUp(_lifecycle);
        auto& transactions = _level.Get<TransactionManager>();
        // A copy, although FindObstacle returns a reference, because the board's data may change
        // during the waits below. The cell and the item pointer must stay those of the first
        // obstacle.
        const ItemData obstacle = FindObstacle(file);
        const int use = obstacle.item->PoolInstanceId();
        // Items are pooled, so the pointer can still be read after the obstacle is gone. What
        // changes then is the instance id, and that ends the loop however many hits it takes.
        while (obstacle.item->PoolInstanceId() == use) {
            co_await Delay(1s);
            // Every hit gets a transaction of its own.
            _level.Get<Level>().PopFirstAvailable(
                obstacle.gridIndex, PopSource(transactions.CreateTransaction<PopTransaction>()));
        }
    }

    const ItemData& FindObstacle(const std::string& file)
    {
        const auto& levelData = _level.Get<LevelData>();
        // Searches from the bottom layer up and takes the first item that isn't a match item and
        // belongs to a goal of the level. A level whose goals are match items alone therefore ends
        // in the exception.
        for (int layer = levelData.BottomLayer(); layer <= levelData.TopLayer(); ++layer)
            for (const GridIndex& cell : levelData.Cells())
                if (const ItemData& itemData = levelData[cell.OnLayer(layer)];
                    itemData.IsItem() && !ItemId::IsMatchItem(itemData.Id) &&
                    _level.Get<LevelGoalManager>().HasGoal(itemData.GoalId))
                    return itemData;
        throw std::runtime_error(file + " has no obstacle");
    }

    Task<> Show(int itemId, bool isEnhanced)
    {
        co_await _level.Start(8);
        const GridIndex cell{4, 4};
        auto& level = _level.Get<Level>();
        const ItemData itemData =
            level.ReplaceItem(_level.Get<LevelData>()[cell], itemId, SpawnSource::Combo);
        // Null for an item that isn't special. Such an item is shown popping in the plain way,
        // even with --pop-twice.
        auto* const specialItem = dynamic_cast<SpecialItem*>(itemData.item);
        if (isEnhanced && specialItem != nullptr) {
            _level.Get<LastPlayedLevelData>().EnhancedActivated(0);
            specialItem->ActivateEnhanced();
        }
        // Leaves time to see the item before it goes off.
        co_await Delay(1s);
        auto& transactions = _level.Get<TransactionManager>();
        transactions.AddAndStart(transactions.CreateTransaction<InteractTransaction>().SetData(cell));
    }

    Lifecycle& _lifecycle = inject;
    Options& _options = inject;
    PlayedLevel& _level = inject;
};

int PlayByChance(int moves, int seed, std::span<char* const> files)
{
    // Created before the play, so that errors logged while its process is being set up are counted
    // too.
    const ErrorCounter errors;
    // One instance plays everything, and its random sequence runs on from level to level. To
    // repeat a fault, the seed, the number of moves and the list of files must be the same.
    tools::RandomPlay play(seed);
    for (const char* const file : files)
        play.Play(std::string(file), moves);
    // With files given, the condition is false at once and the game's own levels are left out. A
    // fault throws out of either loop, so the levels after it aren't played.
    for (int levelNo = 1; files.empty() && levelNo <= play.LevelCount(); ++levelNo)
        play.Play(levelNo, moves);
    fmt::print("{} moves on each of {} levels, {} errors in the log\n", moves,
               files.empty() ? play.LevelCount() : static_cast<int>(files.size()), errors.Count());
    // Errors in the log make the run fail even if the board kept to its rules.
    return errors.Count() == 0 ? 0 : 1;
}

void Fill(Container& process)
{
    // Comes first, as the classes added below have a PlayedLevel injected.
    PlayedLevel::Fill(process);
    const auto& options = process.Get<Options>();
    if (options.Find("--pop") != nullptr || options.Find("--pop-twice") != nullptr)
        process.Add<Explosion>();
    else
        process.Add<Player>();
}

// Opens a window or none, as the arguments say.
int Show(std::vector<std::string> arguments)
{
    // "level 3" is short for "level --level 3", and so with a file.
    if (arguments.size() > 1 && arguments[1].ends_with(".tmj"))
        arguments[1].insert(0, "--file=");
    else if (arguments.size() > 1 && std::atoi(arguments[1].c_str()) > 0)
        arguments[1].insert(0, "--level=");
    // The pointers are taken after the inserts above, because an insert can move a string's text.
    // The strings belong to this function and last until the engine returns.
    std::vector<char*> pointers;
    for (std::string& argument : arguments)
        pointers.push_back(argument.data());
    const std::vector<Option> options = {
        {"--level",     "N",    "Play this level"                                                       },
        {"--file",      "FILE", "Play the level in this file"                                           },
        {"--pop",       "ITEM", "Show how special_tnt pops, or the first obstacle in the level FILE.tmj"},
        {"--pop-twice", "ITEM", "Show how a special item pops in the enhanced mode"                     }
    };
    return engine::Run({.Title = "Level", .Fill = &Fill, .Options = options},
                       static_cast<int>(pointers.size()), pointers.data());
}

constexpr const char* otherWays = R"(Plays a level without the rest of the game around it, or many of them:

  level 3 ...           Play a level, also 'level FILE.tmj'; the options below follow
  level -levels 1-30 -playCount 100 -export results.json
                        Play levels so often by themselves, on all cores, and tell how it went;
                        files are played, too
  level --random 500 7  Look for faults: so many moves by chance on every level, with a seed, or on the
                        files that follow

)";

} // namespace

int main(int count, char** arguments)
try {
    const std::string_view first = count > 1 ? arguments[1] : "";
    // The files begin at index 4, after the seed. For "level --random 500" count is 3, so the min
    // keeps the start of the range from passing its end: there are no files, and the seed is 1.
    if (first == "--random" && count > 2)
        return PlayByChance(std::atoi(arguments[2]), count > 3 ? std::atoi(arguments[3]) : 1,
                            {arguments + std::min(count, 4), arguments + count});
    // Leaves out just the program's name, since Parse needs to see "-levels" itself as its first
    // key.
    if (first == "-levels")
        return tools::AutoPlay::Parse({arguments + 1, arguments + count}).Run();
    // Doesn't return: --help goes on to Show, so the engine gets it together with the list of
    // options.
    if (first == "--help")
        fmt::print("{}", otherWays);
    return Show({arguments, arguments + count});
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
