#include "app/time/BuildData.h"
#include "board/data/LevelStatusData.h"
#include "board/transactions/LevelSettleData.h"
#include "engine/Frame.h"
#include "engine/runtime/Application.h"
#include "level/AutoPlay.h"
#include "level/RandomPlay.h"

#include <cstdlib>
#include <fmt/format.h>
#include <string_view>

namespace {

using namespace game;

int firstLevel = 1;

// Goes from level to level.
class Player : public Initializable {
public:
    void Initialize() override { Launch(Play()); }

private:
    Task<> Play()
    {
        for (int levelNo = firstLevel; co_await _level.Start(levelNo);) {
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

int PlayByChance(int moves, int seed)
{
    tools::RandomPlay play(seed);
    for (int levelNo = 1; levelNo <= play.LevelCount(); ++levelNo)
        play.Play(levelNo, moves);
    fmt::print("{} moves on each of {} levels\n", moves, play.LevelCount());
    return 0;
}

} // namespace

// Plays a level without the rest of the game:
//     level 3 ...              what follows is as for the game
//     level -levels 1-30 -playCount 100 -export results.json
//                              plays them so often by itself and tells how it went
//     level --random 500 7     looks for faults: so many moves by chance on every level, with a seed
int main(int count, char** arguments)
try {
    if (count > 2 && std::string_view(arguments[1]) == "--random")
        return PlayByChance(std::atoi(arguments[2]), count > 3 ? std::atoi(arguments[3]) : 1);
    if (count > 1 && std::string_view(arguments[1]) == "-levels")
        return tools::AutoPlay::Parse({arguments + 1, arguments + count}).Run();
    if (count > 1 && std::atoi(arguments[1]) > 0) {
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
