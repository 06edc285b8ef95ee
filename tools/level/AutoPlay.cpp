#include "level/AutoPlay.h"

#include "board/data/LevelStatusData.h"
#include "devtools/AutoLevelPlayer.h"
#include "devtools/AutoPlayLevelsResult.h"
#include "engine/Random.h"
#include "engine/container/Container.h"
#include "engine/data/Json.h"
#include "engine/device/Lifecycle.h"
#include "engine/runtime/Application.h"
#include "engine/storage/Files.h"
#include "obstacles/effects/EffectsManager.h"
#include "testing/PlayedLevel.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <fmt/format.h>

namespace tools {

using namespace game;

namespace {

int ToNumber(std::string_view text)
{
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < 1 || number > 99999)
        throw std::invalid_argument(fmt::format("'{}' is no number from 1 on.", text));
    return number;
}

void AddLevels(std::vector<AutoPlay::Level>& levels, std::string_view range)
{
    if (range.ends_with(".tmj")) {
        const std::size_t digits = range.find_last_not_of("0123456789", range.size() - 5) + 1;
        int number = 0;
        std::from_chars(range.data() + digits, range.data() + range.size(), number);
        levels.push_back({number, std::string(range)});
        return;
    }
    const std::size_t dash = range.find('-');
    const int first = ToNumber(range.substr(0, dash));
    const int last = dash == std::string_view::npos ? first : ToNumber(range.substr(dash + 1));
    for (int level = first; level <= last; ++level)
        levels.push_back({level, {}});
}

const AutoPlay* task = nullptr;
bool isSound = false;

class AutoPlayManager : public Initializable {
public:
    void Initialize() override { Launch(PlayAll()); }

private:
    Task<> PlayAll();
    Task<> PlayLevels();
    Task<AutoPlayLevelsResult> PlayLevel(AutoPlay::Level level);
    Task<> PlayOnce(AutoPlay::Level level, int play, AutoPlayLevelsResult& result);

    Lifecycle& _lifecycle = inject;
    PlayedLevel& _playedLevel = inject;
};

Task<> AutoPlayManager::PlayAll()
{
    try {
        co_await PlayLevels();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        isSound = false;
    }
    _lifecycle.Quit();
}

Task<> AutoPlayManager::PlayLevels()
{
    std::vector<AutoPlayLevelsResult> results;
    for (const AutoPlay::Level& level : task->Levels)
        results.push_back(co_await PlayLevel(level));
    isSound = std::ranges::all_of(results, [](const auto& result) { return result.StuckPlays.empty(); });

    const std::string text = ToJson(results);
    if (task->ExportPath.empty())
        std::puts(text.c_str());
    else if (!WriteFile(task->ExportPath, text))
        throw std::runtime_error("The results can't be written.");
}

Task<AutoPlayLevelsResult> AutoPlayManager::PlayLevel(AutoPlay::Level level)
{
    AutoPlayLevelsResult result{.LevelNo = level.Number};
    for (int play = 1; play <= task->PlayCount; ++play)
        co_await PlayOnce(level, play, result);
    const std::string name = level.File.empty() ? fmt::format("Level {}", level.Number) : level.File;
    std::fprintf(stderr, "%s: %.0f %% won, %d moves left\n", name.c_str(), 100 * result.WinRate,
                 result.MedianMovesLeft);
    co_return result;
}

Task<> AutoPlayManager::PlayOnce(AutoPlay::Level level, int play, AutoPlayLevelsResult& result)
{
    const int seed = level.Number * 1000 + play;
    Random::Seed(seed);
    if (!co_await (level.File.empty() ? _playedLevel.Start(level.Number) : _playedLevel.Start(level.File)))
        throw std::runtime_error(level.File.empty() ? fmt::format("There is no level {}.", level.Number)
                                                    : level.File + " can't be played.");
    Container& bot = _playedLevel.Get<Container>().AddChild("bot");
    auto& player = bot.Add<AutoLevelPlayer>();
    bot.Open();

    // The others tell how hard the level is.
    using Gifts = AutoLevelPlayer::Gifts;
    const bool isDecided = co_await player.PlayCurrentLevel(play == 1 ? Gifts::Pairs : Gifts::None);
    result.AddEffects(_playedLevel.Get<EffectsManager>().GetMostAtOnce());
    const auto& status = _playedLevel.Get<LevelStatusData>();
    if (status.State() == LevelState::Won)
        result.AddWin(status.MoveCount());
    else if (isDecided && status.MoveCount() == 0)
        result.AddLoss();
    else
        result.AddStuck(seed, player.Describe());
}

} // namespace

AutoPlay AutoPlay::Parse(std::span<const char* const> arguments)
{
    AutoPlay options;
    std::string_view key;
    for (const std::string_view argument : arguments) {
        if (argument.starts_with('-'))
            key = argument;
        else if (key == "-levels")
            AddLevels(options.Levels, argument);
        else if (key == "-playCount")
            options.PlayCount = ToNumber(argument);
        else if (key == "-export")
            options.ExportPath = argument;
        else
            throw std::invalid_argument(fmt::format("'{}' is not understood.", argument));
    }
    return options;
}

int AutoPlay::Run() const
{
    task = this;
    const auto fill = [](Container& process) {
        PlayedLevel::Fill(process);
        process.Add<AutoPlayManager>();
    };
    std::string name = "level", headless = "--headless";
    char* arguments[] = {name.data(), headless.data()};
    const int failure = engine::Run({.Title = "Level", .Fill = fill}, 2, arguments);
    return failure != 0 ? failure : !isSound;
}

} // namespace tools
