/*
 * Starts the game on damaged copies of a rich save and compares what it then knows with what it
 * knew from the undamaged one. The constructor of SaveTrials makes the saves, learns what each
 * holds and only then lists the trials, since the values to replace are picked from that
 * knowledge. Run() works in a process of its own and hands back a text, which Judge() reads in
 * this program and weighs as a loss. TrySaves() sums up many trials, TrySave() shows one.
 */
#include "damage/SaveTrials.h"

#include "app/persistence/Prefs.h"
#include "damage/Choice.h"
#include "damage/SaveDamage.h"
#include "damage/SavedGame.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/TemporaryFolder.h"
#include "processes/Processes.h"

#include <algorithm>
#include <fmt/ranges.h>
#include <map>
#include <sstream>

namespace tools {

namespace {

namespace fs = std::filesystem;
using engine::testing::CaughtLog;

constexpr std::chrono::seconds LongestTrial(60);
// Run() puts this text into its report and Judge() looks for it there, so it must not occur in
// anything that the game knows.
constexpr std::string_view Stuck = "The player can't go on.";

struct Nonsense {
    const char* Name;
    void (*Set)(NamedValues& values, const std::string& key);
};

constexpr Nonsense allNonsense[] = {
    {"a text",              [](auto& values, const auto& key) { values.SetString(key, "../many"); }},
    {"true",                [](auto& values, const auto& key) { values.SetBool(key, true); }       },
    {"a float",             [](auto& values, const auto& key) { values.SetFloat(key, 1e38f); }     },
    {"the least number",    [](auto& values, const auto& key) { values.SetLong(key, INT64_MIN); }  },
    {"the greatest number", [](auto& values, const auto& key) { values.SetInt(key, INT32_MAX); }   },
    {"less than nothing",   [](auto& values, const auto& key) { values.SetInt(key, -7); }          },
    {"the first date",      [](auto& values, const auto& key) { values.SetDate(key, Date::min()); }},
    {"the last date",       [](auto& values, const auto& key) { values.SetDate(key, Date::max()); }},
};

struct Trial {
    std::string Kind;
    std::string Name;
    // "earlier", "closed" or "killed": see SavedGame::MakeSaves().
    std::string Save;
    SaveDamage Damage;
    // Set if the trial replaces the stored value `Value` instead of damaging files.
    const Nonsense* nonsense = nullptr;
    // "player: Coin" or "device: MusicSettings", as in SavedGame::Knowledge().
    std::string Value;
};

// Ordered from harmless to worst, as Judge() and TrySaves() compare losses with >.
enum class Loss { None, LastSession, More, Stuck };

struct Verdict {
    Loss loss = Loss::None;
    std::string Text;
};

class SaveTrials {
public:
    SaveTrials();

    std::vector<Trial> All;
    std::string Run(const Trial& trial) const;
    Verdict Judge(const Trial& trial, const Ending& ending) const;

private:
    void AddNonsense();

    engine::testing::TemporaryFolder _folder;
    // What the game knows with each undamaged save, by the save's name.
    std::map<std::string, std::set<std::string>> _known;
};

std::set<std::string> Split(const std::string& text)
{
    std::set<std::string> lines;
    std::istringstream all(text);
    for (std::string line; std::getline(all, line);)
        lines.insert(line);
    return lines;
}

SaveTrials::SaveTrials()
{
    // The game never runs in this program, so that each trial begins alike.
    RunInProcesses(1, LongestTrial, [this](std::size_t) {
        const CaughtLog quiet;
        // How this run ends isn't looked at here: a save that is missing makes its undamaged run
        // below report that the player can't go on.
        SavedGame::MakeSaves(_folder.Path());
        return "";
    });
    const std::array<Trial, 3> whole{
        {{.Save = "earlier"}, {.Save = "closed"}, {.Save = "killed"}}
    };
    const std::vector<Ending> endings =
        RunInProcesses(whole.size(), LongestTrial, [&](std::size_t i) { return Run(whole[i]); });
    for (std::size_t i = 0; i < whole.size(); ++i) {
        _known[whole[i].Save] = Split(endings[i].Report);
        if (endings[i].kind != Ending::Kind::Done || endings[i].Report.find(Stuck) != std::string::npos)
            throw std::runtime_error("The game can't even be played without damage.\n" + endings[i].Report);
    }
    // The save "earlier" gets no damage. It tells Judge() what was known before the last session.
    for (const char* save : {"closed", "killed"})
        for (const SaveDamage& damage : ListDamages(_folder / save))
            All.push_back({.Kind = damage.Kind,
                           .Name = fmt::format("{}: {}", save, damage.Name),
                           .Save = save,
                           .Damage = damage});
    AddNonsense();
}

void SaveTrials::AddNonsense()
{
    std::set<std::string> kinds;
    for (const std::string& line : _known["closed"]) {
        // "player: try_count_level_17 => 4" gives the value "player: try_count_level_17" and the
        // kind "player: try_count_level_", which is taken once. Lines without an arrow, such as
        // those of chapters, are no single values and are passed over.
        const std::string value = line.substr(0, line.find(" => "));
        // Of values whose names only differ by a number, one is enough.
        if (value == line || !kinds.insert(value.substr(0, value.find_last_not_of("0123456789") + 1)).second)
            continue;
        for (const Nonsense& nonsense : allNonsense)
            All.push_back({.Kind = nonsense.Name,
                           .Name = fmt::format("{} is {}", value, nonsense.Name),
                           .Save = "closed",
                           .nonsense = &nonsense,
                           .Value = value});
    }
}

// Gives a line for each thing known, and Stuck after them if the game can't be played. An
// exception gives a text that begins with Stuck, so Judge() treats it the same way.
std::string SaveTrials::Run(const Trial& trial) const
try {
    SavedGame game(_folder / trial.Save, trial.Damage.Do);
    if (trial.nonsense != nullptr) {
        // "player: Coin" is split at the blank: the front names the store, the rest is the key.
        const std::string key = trial.Value.substr(trial.Value.find(' ') + 1);
        if (trial.Value.starts_with("player"))
            trial.nonsense->Set(game.Get<UserPrefs>(), key);
        else
            trial.nonsense->Set(game.Get<GlobalPrefs>(), key);
        // The game has to meet the nonsense as it starts, as it would with a damaged file.
        game.Restart();
    }
    // Taken before the game is played, so that playing can't change what is compared.
    const std::set<std::string> known = game.Knowledge();
    return fmt::format("{}\n{}", fmt::join(known, "\n"), game.CanBePlayed() ? "" : Stuck);
} catch (const std::exception& error) {
    return fmt::format("{} {}", Stuck, error.what());
}

// Gives the worst loss and the first line that showed it. If "player: Coin => 2000" is missing and
// "earlier" had 1000 there, something of the last session is lost. If a line is missing that
// "earlier" had as well, such as "player: try_count_level_5 => 6", the game has lost something
// older.
Verdict SaveTrials::Judge(const Trial& trial, const Ending& ending) const
{
    if (ending.kind == Ending::Kind::Hung)
        return {Loss::Stuck, "the game hangs"};
    if (ending.kind == Ending::Kind::Crashed)
        return {Loss::Stuck, "the game crashes"};
    if (const std::size_t place = ending.Report.find(Stuck); place != std::string::npos)
        return {Loss::Stuck, ending.Report.substr(place)};

    const std::set<std::string> known = Split(ending.Report), &earlier = _known.at("earlier");
    Verdict verdict;
    for (const std::string& line : _known.at(trial.Save)) {
        // A value that the trial itself replaced is no loss.
        if (known.contains(line) || (!trial.Value.empty() && line.starts_with(trial.Value + " => ")))
            continue;
        const Loss loss = earlier.contains(line) ? Loss::More : Loss::LastSession;
        if (loss > verdict.loss)
            verdict = {loss, fmt::format("lost is \"{}\"", line)};
    }
    return verdict;
}

// Prints the losses. Returns false if more than the last session was lost or a player couldn't go on.
bool Tell(const char* what, std::map<Loss, int>& losses)
{
    fmt::print(
        "{} {}: nothing lost in {}, something of the last session in {}, more in {}, no way to go on in {}\n",
        losses[Loss::None] + losses[Loss::LastSession] + losses[Loss::More] + losses[Loss::Stuck], what,
        losses[Loss::None], losses[Loss::LastSession], losses[Loss::More], losses[Loss::Stuck]);
    return losses[Loss::More] + losses[Loss::Stuck] == 0;
}

} // namespace

bool TrySaves(std::size_t most)
{
    SaveTrials trials;
    const std::vector<Trial> chosen = Choose(trials.All, most);
    const std::size_t count = chosen.size();
    const std::vector<Ending> endings = RunInProcesses(count, LongestTrial, [&](std::size_t i) {
        const CaughtLog quiet;
        return trials.Run(chosen[i]);
    });

    // The latest changes are only in the log, so damage to a log may lose them.
    std::map<Loss, int> ofFiles, ofLogs;
    for (std::size_t i = 0; i < count; ++i) {
        const Verdict verdict = trials.Judge(chosen[i], endings[i]);
        const bool isInLog = chosen[i].Damage.IsInLog;
        // Trials that replace a value have no damage in a log and so count among the files.
        ++(isInLog ? ofLogs : ofFiles)[verdict.loss];
        if (verdict.loss > (isInLog ? Loss::LastSession : Loss::None))
            fmt::print("{}: {}\n", chosen[i].Name, verdict.Text);
    }
    const bool areFilesSafe = Tell("damaged saves", ofFiles);
    const bool areLogsSafe = Tell("damaged logs of killed games", ofLogs);
    // Damaged files may cost something of the last session in one case for every hundred without a
    // loss: 3 such cases need at least 300 where nothing was lost.
    return areFilesSafe && areLogsSafe && 100 * ofFiles[Loss::LastSession] <= ofFiles[Loss::None];
}

// Stricter than TrySaves(): any loss gives false, even one of the last session in a log. No
// CaughtLog is set up around the trial, so that the game's log can be read.
bool TrySave(std::string_view name)
{
    SaveTrials trials;
    const auto trial = std::ranges::find(trials.All, name, &Trial::Name);
    if (trial == trials.All.end())
        throw std::invalid_argument(fmt::format("There is no trial '{}'.", name));
    const std::vector<Ending> endings =
        RunInProcesses(1, LongestTrial, [&](std::size_t) { return trials.Run(*trial); });
    const Verdict verdict = trials.Judge(*trial, endings.front());
    fmt::print("{}\n", verdict.loss == Loss::None ? "Nothing is lost." : verdict.Text);
    return verdict.loss == Loss::None;
}

} // namespace tools
