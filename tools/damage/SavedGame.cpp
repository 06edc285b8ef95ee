/*
 * Runs the game on a copied save and turns what it has loaded into lines of text that can be
 * compared. Files are exchanged only while the game is stopped, and then it starts on them.
 * MakeSaves() produces the saves by playing two sessions that leave partly different values, so
 * that a missing line can tell whether old or new progress was lost.
 */
#include "damage/SavedGame.h"

#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "engine/data/Digest.h"
#include "engine/testing/CaughtLog.h"

#include <sstream>

namespace tools {

namespace {

namespace fs = std::filesystem;

// Stands for all records that aren't single values.
struct Story {
    int Chapter = key("chapter");
    std::string Text = column("text");
};

constexpr int Chapters = 30;

void Replace(const fs::path& folder, const fs::path& content)
{
    // Removed first, as a file left from another save, such as a log, would be mixed with the new
    // ones.
    fs::remove_all(folder);
    fs::copy(content, folder, fs::copy_options::recursive);
}

} // namespace

SavedGame::SavedGame(const fs::path& save, const std::function<void(const fs::path&)>& damage)
{
    Stop();
    Replace(folders.Data, save);
    if (damage)
        damage(folders.Data);
    Start();
}

std::set<std::string> SavedGame::Knowledge()
{
    std::set<std::string> known;
    LogOutput::SetMinimumLevel(LogLevel::Debug);
    for (const bool isPlayer : {true, false}) {
        engine::testing::CaughtLog lines(LogLevel::Debug);
        isPlayer ? Get<UserPrefs>().PrintAll() : Get<GlobalPrefs>().PrintAll();
        std::istringstream all(lines.Take());
        for (std::string line; std::getline(all, line);)
            known.insert((isPlayer ? "player: " : "device: ") + line);
    }
    LogOutput::SetMinimumLevel(LogLevel::Info);
    // The first nine characters, such as "session 2", say which session wrote the text, and the
    // checksum covers all 509.
    for (const Stored<Story>& story : Get<DatabaseManager>().User().All<Story>())
        known.insert(fmt::format("chapter {}: {:.9}, {}", story->Chapter, story->Text, Crc32(story->Text)));
    return known;
}

bool SavedGame::CanBePlayed()
{
    if (!RunUntilIn(SceneType::Meta) && !RunUntilIn(SceneType::Game))
        return false;
    RunFrames(30);
    return true;
}

void SavedGame::MakeSaves(const fs::path& folder)
{
    SavedGame game;
    game.BeginAtLevel(20);
    game.PlaySession(1);
    game.Stop();
    fs::copy(game.folders.Data, folder / "earlier");
    game.Start();
    game.PlaySession(2);
    game.Stop();
    fs::copy(game.folders.Data, folder / "closed");
    // Back to the state after the first session, so that both later saves come from the same
    // progress and differ in how the game ended: this one is copied while the game still runs.
    Replace(game.folders.Data, folder / "earlier");
    game.Start();
    game.PlaySession(2);
    fs::copy(game.folders.Data, folder / "killed");
}

void SavedGame::PlaySession(int number)
{
    if (!CanBePlayed())
        throw std::runtime_error("The game can't be played at all.");
    auto& prefs = Get<UserPrefs>();
    // Session 1 sets levels 1 to 50. Session 2 sets 1 to 100, with the same numbers for the first
    // 50, so those stay alike in both.
    for (int level = 1; level <= 50 * number; ++level)
        prefs.SetInt("try_count_level_" + std::to_string(level), level % 7 + 1);
    for (const char* item : {"Coin", "Money", "Hammer", "Cutter", "Ladle", "Rocket"})
        prefs.SetInt(item, 1000 * number);
    Database& database = Get<DatabaseManager>().User();
    for (int chapter = 1; chapter <= Chapters; ++chapter)
        database.Replace(
            Story{.Chapter = chapter, .Text = fmt::format("session {}{}", number, std::string(500, '.'))});
    Get<GlobalPrefs>().SetInt("MusicSettings", 0);
    Get<GlobalPrefs>().ForceFlush();
    prefs.ForceFlush();
}

} // namespace tools
