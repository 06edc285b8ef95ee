#include "app/time/BuildData.h"
#include "board/data/ItemId.h"
#include "board/data/LevelStatusData.h"
#include "board/items/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/transactions/InteractTransaction.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/runtime/Application.h"
#include "level/AutoPlay.h"
#include "level/RandomPlay.h"
#include "specials/SpecialItem.h"

#include <cstdlib>
#include <fmt/format.h>
#include <span>
#include <string_view>

namespace {

using namespace game;

int firstLevel = 1;
std::string levelFile;

// Goes from level to level.
class Player : public Initializable {
public:
    void Initialize() override { Launch(Play()); }

private:
    Task<> Play()
    {
        for (int levelNo = firstLevel;
             co_await (levelFile.empty() ? _level.Start(levelNo) : _level.Start(levelFile));) {
            co_await Until([this] { return IsOver(); });
            co_await Delay(2s);
            if (_level.Get<LevelStatusData>().State() == LevelState::Won)
                ++levelNo;
        }
    }
    bool IsOver()
    {
        const auto& status = _level.Get<LevelStatusData>();
        return _level.Get<LevelSettleData>().IsSettled &&
               (status.State() == LevelState::Won || status.LastMove());
    }

    PlayedLevel& _level = inject;
};

void Fill(Container& process)
{
    PlayedLevel::Fill(process);
    process.Add<Player>();
}

int shownItem = 0;
bool isShownTwice = false;

// Puts a special item into the middle of a large board and lets it pop after a second, or wears down the
// first obstacle of a level, hit by hit.
class Explosion : public Initializable {
public:
    void Initialize() override { Launch(levelFile.empty() ? Show() : WearDown()); }

private:
    Task<> WearDown()
    {
        co_await _level.Start(levelFile);
        auto& transactions = _level.Get<TransactionManager>();
        const ItemData obstacle = FindObstacle();
        const int use = obstacle.item->PoolInstanceId();
        while (obstacle.item->PoolInstanceId() == use) {
            co_await Delay(1s);
            _level.Get<Level>().PopFirstAvailable(
                obstacle.gridIndex, PopSource(transactions.CreateTransaction<PopTransaction>()));
        }
    }

    const ItemData& FindObstacle()
    {
        const auto& levelData = _level.Get<LevelData>();
        for (int layer = levelData.BottomLayer(); layer <= levelData.TopLayer(); ++layer)
            for (int y = 0; y < levelData.Height(); ++y)
                for (int x = 0; x < levelData.Width(); ++x)
                    if (const ItemData& itemData = levelData[{x, y, layer}];
                        itemData.IsItem() && !ItemId::IsMatchItem(itemData.Id) &&
                        _level.Get<LevelGoalManager>().HasGoal(itemData.GoalId))
                        return itemData;
        throw std::runtime_error(levelFile + " has no obstacle");
    }

    Task<> Show()
    {
        co_await _level.Start(8);
        const GridIndex cell{4, 4};
        auto& level = _level.Get<Level>();
        const ItemData itemData =
            level.ReplaceItem(_level.Get<LevelData>()[cell], shownItem, SpawnSource::Combo);
        if (isShownTwice) {
            _level.Get<LastPlayedLevelData>().EnhancedActivated(0);
            dynamic_cast<SpecialItem&>(*itemData.item).ActivateEnhanced();
        }
        co_await Delay(1s);
        auto& transactions = _level.Get<TransactionManager>();
        transactions.AddAndStart(transactions.CreateTransaction<InteractTransaction>().SetData(cell));
    }

    PlayedLevel& _level = inject;
};

void FillWithExplosion(Container& process)
{
    PlayedLevel::Fill(process);
    process.Add<Explosion>();
}

int PlayByChance(int moves, int seed, std::span<char* const> files)
{
    tools::RandomPlay play(seed);
    for (const char* const file : files)
        play.Play(std::string(file), moves);
    if (!files.empty())
        return 0;
    for (int levelNo = 1; levelNo <= play.LevelCount(); ++levelNo)
        play.Play(levelNo, moves);
    fmt::print("{} moves on each of {} levels\n", moves, play.LevelCount());
    return 0;
}

} // namespace

// Plays a level without the rest of the game:
//     level 3 ...              what follows is as for the game; instead of the number also FILE.tmj
//     level -levels 1-30 -playCount 100 -export results.json
//                              plays them so often by itself and tells how it went
//     level --pop special_tnt ...
//     level --pop-twice special_tnt ...
//                              shows how an item pops after a second, and in the enhanced mode
//     level --pop FILE.tmj ... wears down the first obstacle of that level, hit by hit
//     level --random 500 7     looks for faults: so many moves by chance on every level, with a seed, or on
//                              the files that follow
int main(int count, char** arguments)
try {
    if (count > 2 && std::string_view(arguments[1]) == "--random")
        return PlayByChance(std::atoi(arguments[2]), count > 3 ? std::atoi(arguments[3]) : 1,
                            {arguments + std::min(count, 4), arguments + count});
    if (count > 1 && std::string_view(arguments[1]) == "-levels")
        return tools::AutoPlay::Parse({arguments + 1, arguments + count}).Run();
    if (count > 2 && std::string_view(arguments[1]).starts_with("--pop")) {
        if (std::string_view(arguments[2]).ends_with(".tmj"))
            levelFile = arguments[2];
        else
            shownItem = ItemId::FindByName(arguments[2]).value();
        isShownTwice = arguments[1] == std::string_view("--pop-twice");
        arguments[2] = arguments[0];
        return Run({.Title = "Level", .Fill = &FillWithExplosion}, count - 2, arguments + 2);
    }
    if (count > 1 && std::string_view(arguments[1]).ends_with(".tmj"))
        levelFile = arguments[1];
    if (!levelFile.empty() || (count > 1 && std::atoi(arguments[1]) > 0)) {
        firstLevel = std::atoi(arguments[1]);
        arguments[1] = arguments[0];
        ++arguments;
        --count;
    }
    return Run({.Title = "Level", .Fill = &Fill}, count, arguments);
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
