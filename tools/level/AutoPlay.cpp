/*
 * Spreads a list of levels over several processes, has a bot play each level many times and
 * gathers the outcomes as JSON. Parse turns the arguments into an AutoPlay, and Run deals its
 * levels out to child processes. In each child, PlayPart starts the engine with an
 * AutoPlayManager, which fills a Report that returns to the parent as JSON text. The parent merges
 * the reports, sorts them, writes them and derives the exit code.
 */
#include "level/AutoPlay.h"

#include "board/data/LevelStatusData.h"
#include "board/effects/EffectsManager.h"
#include "devtools/AutoLevelPlayer.h"
#include "devtools/AutoPlayLevelsResult.h"
#include "engine/Random.h"
#include "engine/container/Container.h"
#include "engine/data/Json.h"
#include "engine/device/Lifecycle.h"
#include "engine/runtime/Application.h"
#include "engine/storage/Files.h"
#include "processes/Processes.h"
#include "testing/PlayedLevel.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <thread>

namespace tools {

using namespace game;

namespace {

int ToNumber(std::string_view text)
{
    // The end pointer is compared too, because from_chars stops quietly at the first character
    // that doesn't fit: "12x" would otherwise pass as 12. Empty text is an error for from_chars
    // and throws as well.
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < 1 || number > 99999)
        throw std::invalid_argument(fmt::format("'{}' is no number from 1 on.", text));
    return number;
}

// The 12 of level_00012.tmj, so that its plays are those of the game's level.
int NumberIn(const std::string& file)
{
    int number = 0;
    return std::sscanf(std::filesystem::path(file).filename().c_str(), "level_%5d.", &number) == 1 ? number
                                                                                                   : 0;
}

void AddLevels(std::vector<AutoPlay::Level>& levels, std::string_view range)
{
    // Tested before the dash is looked for, since a file name may contain one.
    if (range.ends_with(".tmj")) {
        const std::string file(range);
        levels.push_back({.Number = NumberIn(file), .File = file});
        return;
    }
    const std::size_t dash = range.find('-');
    const int first = ToNumber(range.substr(0, dash));
    const int last = dash == std::string_view::npos ? first : ToNumber(range.substr(dash + 1));
    // Both ends are included: "1-30" gives 30 levels, "42" has no dash and gives one, and "30-1"
    // gives none.
    for (int level = first; level <= last; ++level)
        levels.push_back({.Number = level});
}

// What a process tells of its part of the levels.
struct Report {
    bool IsSound = column("sound");
    std::vector<AutoPlayLevelsResult> Results = column("results");
};

// Plays all levels of its process.
class AutoPlayManager : public Initializable {
public:
    void Initialize() override { Launch(PlayAll()); }

private:
    Task<> PlayAll();
    Task<AutoPlayLevelsResult> PlayLevel(AutoPlay::Level level);
    Task<> PlayOnce(const AutoPlay::Level& level, int play, AutoPlayLevelsResult& result);

    const AutoPlay& _part = inject;
    Lifecycle& _lifecycle = inject;
    PlayedLevel& _playedLevel = inject;
    Report& _report = inject;
};

Task<> AutoPlayManager::PlayAll()
{
    // A failing level ends the loop, but the results gathered so far stay in the report.
    // AutoPlay::Run notices the gap because fewer results than levels come back.
    try {
        for (const AutoPlay::Level& level : _part.Levels)
            _report.Results.push_back(co_await PlayLevel(level));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    _lifecycle.Quit();
}

std::string NameOf(const AutoPlay::Level& level)
{
    return level.File.empty() ? fmt::format("level {}", level.Number) : level.File;
}

Task<AutoPlayLevelsResult> AutoPlayManager::PlayLevel(AutoPlay::Level level)
{
    // The level is a by-value parameter, so it lives in this coroutine's frame, and PlayOnce can
    // hold a reference to it across its waits.
    AutoPlayLevelsResult result{.LevelNo = level.Number};
    if (!level.File.empty())
        result.File = level.File;
    for (int play = 1; play <= _part.PlayCount; ++play)
        co_await PlayOnce(level, play, result);
    // Progress goes to stderr because the JSON may go to stdout. WinRate is a fraction: 0.5 is
    // printed as 50 %.
    fmt::print(stderr, "{}: {:.0f} % won, {} moves left\n", NameOf(level), 100 * result.WinRate,
               result.MedianMovesLeft);
    co_return result;
}

Task<> AutoPlayManager::PlayOnce(const AutoPlay::Level& level, int play, AutoPlayLevelsResult& result)
{
    // Play 3 of level 12 gets seed 12003, whichever process plays it. Seeding comes before Start,
    // so that chance during the start of the level follows the seed too.
    const int seed = level.Number * 1000 + play;
    Random::Seed(seed);
    if (!(level.File.empty() ? co_await _playedLevel.Start(level.Number)
                             : co_await _playedLevel.Start(level.File)))
        throw std::runtime_error(fmt::format("There is no {}.", NameOf(level)));
    Container& bot = _playedLevel.Get<Container>().AddChild("bot");
    auto& player = bot.Add<AutoLevelPlayer>();
    bot.Open();

    // Only the first play gets gifts: the others tell how hard the level is.
    using Gifts = AutoLevelPlayer::Gifts;
    const bool isDecided = co_await player.PlayCurrentLevel(play == 1 ? Gifts::Pairs : Gifts::None);
    result.AddEffects(_playedLevel.Get<EffectsManager>().GetMostAtOnce());
    const auto& status = _playedLevel.Get<LevelStatusData>();
    // Without a win, a play is a loss only if the bot calls it decided and no moves are left.
    // Anything else counts as stuck and is kept with its seed, which also makes Run return 1.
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
    // A key holds until the next argument with a dash, so "-levels 1-30 42" adds to the list
    // twice. For -playCount and -export the last value wins. A value before the first key throws.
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

namespace {

// Returns the Report as JSON.
std::string PlayPart(AutoPlay part)
{
    // Declared ahead of the engine's run and outliving it, because the manager fills it while the
    // engine runs.
    Report report;
    const auto fill = [&](Container& process) {
        PlayedLevel::Fill(process);
        process.AddExisting(part);
        process.AddExisting(report);
        process.Add<AutoPlayManager>();
    };
    std::string name = "level", headless = "--headless";
    char* arguments[] = {name.data(), headless.data()};
    report.IsSound = engine::Run({.Title = "Level", .Fill = fill}, 2, arguments) == 0;
    return ToJson(report);
}

} // namespace

// No more processes are started than there are levels, so none is without work.
// hardware_concurrency may return 0 where it can't tell, hence the lower bound of 1.
int AutoPlay::Run() const
{
    // Neighbours are about equally hard, so each process gets every n-th level.
    const std::size_t count =
        std::min<std::size_t>(std::max(std::thread::hardware_concurrency(), 1u), Levels.size());
    const std::vector<Ending> endings = RunInProcesses(count, std::chrono::days(1), [&](std::size_t first) {
        AutoPlay part{.PlayCount = PlayCount};
        // With 8 processes and 30 levels, the first process gets the indices 0, 8, 16 and 24.
        for (std::size_t i = first; i < Levels.size(); i += count)
            part.Levels.push_back(Levels[i]);
        return PlayPart(std::move(part));
    });

    std::vector<AutoPlayLevelsResult> all;
    bool isSound = true;
    for (const Ending& ending : endings) {
        const auto report = FromJson<Report>(ending.Report);
        // A report that can't be read makes the whole run unsound, yet the results of the other
        // processes are still used.
        isSound = isSound && report && report->IsSound;
        if (report)
            all.insert(all.end(), report->Results.begin(), report->Results.end());
    }
    // The results arrive process by process: levels 1-4 on two processes come as 1, 3, 2, 4.
    std::ranges::stable_sort(all, {}, &AutoPlayLevelsResult::LevelNo);
    const std::string text = ToJson(all);
    if (ExportPath.empty())
        std::puts(text.c_str());
    else if (!WriteFile(ExportPath, text))
        throw std::runtime_error("The results can't be written.");
    // Judged after the writing, so an unsound run still leaves its results behind.
    isSound = isSound && all.size() == Levels.size() &&
              std::ranges::all_of(all, [](const auto& result) { return result.StuckPlays.empty(); });
    return isSound ? 0 : 1;
}

} // namespace tools
