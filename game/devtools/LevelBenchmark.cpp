/*
 * Measures with Google Benchmark what the game costs in a level: a quiet frame, the slowest frame
 * after the whole board pops, and minutes of automatic play. Each benchmark builds its own
 * MeasuredGame before its timed loop, so that starting the game and opening the level aren't
 * measured. The labels only print the goals beside the results; missing one fails nothing.
 */
#include "app/BuildData.h"
#include "app/startup/SceneManager.h"
#include "board/data/LevelStatusData.h"
#include "board/level/Level.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "devtools/AllocationCount.h"
#include "devtools/AutoLevelPlayer.h"
#include "economy/GameDemoModel.h"
#include "engine/Random.h"
#include "engine/graphics/Screen.h"
#include "level_scene/GameSceneController.h"
#include "testing/TestGame.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>

namespace game {
namespace {

// The whole game in a level with a large board.
class MeasuredGame {
public:
    static constexpr int LevelNo = 17;

    MeasuredGame()
    {
        // Seeded before the game begins, so that every run draws from the same sequence of random
        // numbers.
        Random::Seed(1);
        _game.BeginAtLevel(LevelNo);
        // Twice a minute a frame reports that the player is here, so it isn't quiet.
        _game.Get<BuildData>().HasEventLog = false;
        // A map that doesn't open is reported further down, with the same error as a level that
        // doesn't.
        const bool isOpen = _game.RunUntilIn(SceneType::Meta);
        _game.RunFrames(20);
        _game.Scenes().TryLoadScene(SceneType::Game);
        if (!isOpen || !_game.RunUntilIn(SceneType::Game))
            throw std::runtime_error("The level doesn't open.");
        RunUntilSettled();
    }

    GameSceneController& Scene() { return _game.Scene().Get<GameSceneController>(); }
    template <class T> T& Get() { return *Scene().FindInLevel<T>(); }

    void RunFrame() { _game.RunFrames(1); }
    void RunUntilSettled()
    {
        // A frame runs before the state is read. Right after a new level is launched, the old one
        // may still count as settled, and the loop would end too early. There is no limit on
        // frames, so the level must reach the state Playing at some time.
        do
            RunFrame();
        while (Get<LevelStatusData>().State() != LevelState::Playing || !Get<LevelSettleData>().IsSettled);
        // The search for moves takes more frames.
        _game.RunFrames(30);
    }
    // Excludes the graphics card's work.
    void ListPictures()
    {
        Screen::Fill(_list);
        // Using the size keeps the compiler from leaving out the arranging, whose result nobody
        // needs.
        benchmark::DoNotOptimize(_list.Arrange().size());
    }

    void PlayByItself() { _game.Scene().Get<GameDemoModel>().IsAutoPlay = true; }
    AutoLevelPlayer& AddPlayer()
    {
        // The player lives in a child of the level's container. It therefore has to be added again
        // for each level, once that level is there.
        Container& bot = Get<Container>().AddChild("bot");
        auto& player = bot.Add<AutoLevelPlayer>();
        bot.Open();
        return player;
    }

    void PopEverything()
    {
        // One source serves all cells, so that all pops belong to the same transaction.
        const PopSource source(Get<TransactionManager>().CreateTransaction<PopTransaction>());
        for (int x = 0; x < LevelConstants::MaxWidth; ++x)
            for (int y = 0; y < LevelConstants::MaxHeight; ++y)
                Get<Level>().PopFirstAvailable({x, y}, source);
    }

private:
    TestGame _game;
    DrawList _list;
};

// Only hints and the chef's actions allocate memory.
void QuietLevelFrame(benchmark::State& state)
{
    state.SetLabel("at most 0.1 ms, 0 allocations, 200 MB");
    MeasuredGame game;
    // Fills the list once before counting, so that memory which only the first filling needs isn't
    // averaged in.
    game.ListPictures();
    const std::size_t before = AllocationCount();
    for (auto _ : state) {
        game.RunFrame();
        game.ListPictures();
    }
    // The library divides by the number of iterations: 50 allocations in 1000 frames show as 0.05.
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(AllocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
    state.counters["MB"] = ReadMegabytes();
}
BENCHMARK(QuietLevelFrame)->Unit(benchmark::kMillisecond);

// The slowest frame while a whole board pops and fills again.
void BusiestLevelFrame(benchmark::State& state)
{
    state.SetLabel("at most 1 ms");
    MeasuredGame game;
    for (auto _ : state) {
        game.PopEverything();
        // Processor time, without other programs.
        std::clock_t slowest = 0;
        for (int i = 0; i < 120; ++i) {
            const std::clock_t start = std::clock();
            game.RunFrame();
            game.ListPictures();
            slowest = std::max(slowest, std::clock() - start);
        }
        // The slowest of the 120 frames stands for the whole iteration, which works only together
        // with UseManualTime below. Popping the board and opening the level again are left out.
        state.SetIterationTime(static_cast<double>(slowest) / CLOCKS_PER_SEC);
        // Starts the level afresh, so that the next iteration pops a full board at rest again.
        Launch(game.Scene().PlayInDemoMode(MeasuredGame::LevelNo));
        game.RunUntilSettled();
    }
}
// The number of iterations is fixed because the library would otherwise go on until the short
// manual times add up to its minimum, while each iteration really takes much longer.
BENCHMARK(BusiestLevelFrame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

// Plays levels for six minutes. As without a window, it fills no draw list.
void TenthOfAnHour(benchmark::State& state)
{
    state.SetLabel("at most 1 s");
    MeasuredGame game;
    game.PlayByItself();
    for (auto _ : state) {
        // 21600 frames, at 60 a second. The frames that RunUntilSettled takes run in addition and
        // aren't counted.
        constexpr int end = 6 * 60 * 60;
        // After level 30 comes level 1 again: 29 % 30 + 1 is 30, and 30 % 30 + 1 is 1.
        for (int levelNo = 1, frame = 0; frame < end; levelNo = levelNo % 30 + 1) {
            Launch(game.Scene().PlayInDemoMode(levelNo));
            game.RunUntilSettled();
            const Task<bool> play = game.AddPlayer().PlayCurrentLevel();
            for (; !play.IsFinished() && frame < end; ++frame)
                game.RunFrame();
        }
    }
}
BENCHMARK(TenthOfAnHour)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
} // namespace game
