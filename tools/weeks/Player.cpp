/*
 * Plays the game through its screens, driven by a seeded random generator, and stops at the first
 * thing that is wrong. Live() lets Act() choose what to do until the last level is passed, the
 * cities are finished or the levels run out. ComeToRest() waits until the map is quiet, then has
 * the Ledger check the possessions and compares the counters on the screen. A fault goes through
 * Fail(), which throws it with the last noted steps. With a server, the end also compares what the
 * server has saved.
 */
#include "weeks/Player.h"

#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/testing/CaughtLog.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventSystem.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "meta/screens/MetaScreen.h"
#include "meta/screens/MetaTutorialManager.h"
#include "online/ServerManager.h"
#include "testing/GameServer.h"
#include "testing/HastyPlayer.h"
#include "ui/attention/AttentionManager.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/PointingHand.h"

#include <array>
#include <cctype>
#include <fmt/ranges.h>

namespace tools {

namespace {

// How many of the last steps a fault's report tells.
constexpr std::size_t ToldActs = 15;

constexpr std::array troubles{"401",  "403",      "500",   "empty",   "html", "cut",
                              "half", "nonsense", "level", "episode", "coins"};

} // namespace

// Returns the last number in the text and skips whatever stands in tags: "<b>1,250</b>" gives
// 1250, and "3 of 10" gives 10. Without digits the result is 0.
int NumberIn(std::string_view text)
{
    int number = 0;
    bool isTag = false, isInNumber = false;
    for (const char letter : text) {
        isTag = isTag ? letter != '>' : letter == '<';
        const bool isDigit = !isTag && std::isdigit(static_cast<unsigned char>(letter)) != 0;
        // A digit that doesn't continue a number starts a new one and drops the previous.
        if (isDigit)
            number = (isInNumber ? number * 10 : 0) + letter - '0';
        // Groups of digits have a comma between them.
        isInNumber = isDigit || (isInNumber && letter == ',');
    }
    return number;
}

// The server must exist before the game, which takes its content from it. `life` has been moved
// from, so the rest reads _life.
Player::Player(Life life)
    : _life(std::move(life)), _random(_life.Seed),
      _server(_life.HasServer ? std::make_unique<GameServer>() : nullptr),
      _game(_server != nullptr ? _server->Content() : std::filesystem::path())
{
}

Player::~Player() = default;

void Player::Note(std::string act)
{
    if (_life.IsLoud)
        fmt::print("{} {}\n", FormatDate(_game.clock.Now()).substr(0, 16), act);
    _story.push_back(std::move(act));
    if (_story.size() > ToldActs)
        _story.pop_front();
}

// Never returns, so callers needn't handle what comes after a fault.
void Player::Fail(const std::string& fault)
{
    throw std::runtime_error(fmt::format("{}\n    {}", fault, fmt::join(_story, "\n    ")));
}

std::string Player::Live()
{
    // Answers of bad servers are logged as errors.
    engine::testing::CaughtLog problems(_server != nullptr ? LogLevel::Exception : LogLevel::Error);
    // Called after each act, so that an error in the log fails beside the steps that led to it.
    const auto check = [&] {
        if (const std::string errors = problems.Take(); !errors.empty())
            Fail(errors);
    };
    Begin();
    check();
    const auto isCityLeft = [this] { return !Get<EpisodeProgress>().IsLastEpisodeAndCompleted(); };
    while (Get<CommonModel>().CurrentLevelIndex() <= _life.LastLevel && isCityLeft() && !_isOutOfLevels) {
        Act();
        check();
    }
    // A last pause sends the player through ComeToRest() once more, which also checks what the
    // final act brought.
    Rest(TestGame::End::Quit, std::chrono::hours(1));
    if (_server != nullptr)
        CompareWithServer();
    const auto& map = Get<MapData>();
    return fmt::format("{} levels played, level {}, {}: {} of {} tiles, cities finished in levels {}",
                       _levels, Get<CommonModel>().CurrentLevelIndex(), map.Id(), map.GetUnlockedTileCount(),
                       map.GetTileCount(), _cityEnds);
}

// An empty City means a new player, who starts in the first level. Otherwise the player starts on
// the map of the given city, with enough progress and money to build there.
void Player::Begin()
{
    Screen::Resize(540, 960);
    FollowClock();
    if (_life.City.empty()) {
        if (!_game.RunUntilIn(SceneType::Game))
            Fail("The first level doesn't come.");
        // Before the level is played, so that its rewards count as received.
        _ledger.Begin();
        PlayTry({});
    } else {
        constexpr int level = 20;
        _game.BeginAtLevel(level);
        // Written before the game runs on to the map. The Ledger begins only after that, so the
        // money belongs to its starting amounts.
        _game.Get<UserPrefs>().SetString("CurrentEpisode", _life.City);
        _game.Get<UserPrefs>().SetInt("XP", level);
        _game.Get<UserPrefs>().SetInt("Money", 12000);
        if (!_game.RunUntilIn(SceneType::Meta))
            Fail("The map doesn't come.");
        _ledger.Begin();
    }
    ComeToRest();
}

void Player::Act()
{
    FollowClock();
    // Each chance is drawn only if those before it failed, so the later acts are rarer than their
    // numbers suggest. A level is played when nothing else takes place, also when rolling,
    // puzzling or building was tried in vain.
    if (Chance(6))
        Rest(Chance(50) ? TestGame::End::Quit : TestGame::End::Killed,
             std::chrono::minutes(_random() % (60 * 40)));
    else if (Chance(4))
        GoShopping();
    else if (Chance(8))
        LookAround();
    else if (!(Chance(40) && (TryToRoll() || TryToPuzzle())) && !(Chance(75) && TryToBuild()))
        PlayLevel();
}

// The server's time counts, and the player's goes faster.
void Player::FollowClock()
{
    if (_server != nullptr)
        _server->Order("clock " + FormatDate(_game.clock.Now()).substr(0, 19));
}

void Player::Rest(TestGame::End end, std::chrono::minutes time)
{
    Tell("closes the game for {} minutes{}", time.count(),
         end == TestGame::End::Killed ? ", by a crash" : "");
    // The clock moves while the game is stopped, so that the game finds the time gone at its next
    // start. The server must have the new time and its trouble before that start.
    _game.Stop(end);
    _game.clock.Advance(time);
    if (_server != nullptr) {
        FollowClock();
        const std::string trouble =
            Chance(40) ? fmt::format("trouble {} all 3", troubles[_random() % troubles.size()]) : "trouble";
        Tell("the server: {}", trouble);
        _server->Order(trouble);
    }
    _game.Start();
    if (!_game.RunUntilIn(SceneType::Meta))
        Fail("The map doesn't come back.");
    // The store tells late what was paid before.
    _game.RunFrames(120);
    // The Ledger demands the energy that refilled in this time, so it must be the time by which
    // the clock was advanced.
    ComeToRest(time);
}

// The phone's battery is empty, or the player is called.
void Player::Interrupt()
{
    Rest(TestGame::End::Killed, std::chrono::minutes(_random() % 10));
}

void Player::CompareWithServer()
{
    // The order without a name, as Rest() sends it when it picks no trouble.
    _server->Order("trouble");
    FollowClock();
    _game.Restart();
    const auto isSaved = [this] {
        return Get<ServerManager>().SaveStatus() == SessionServerSaveStatus::Saved;
    };
    // Comparing makes sense only once the game reports its state as saved; before that the server
    // may lag behind.
    if (!_game.RunUntilIn(SceneType::Meta) || !_game.WaitUntil(isSaved))
        Fail("The server doesn't hear from the player any more.");
    if (const std::string difference = HastyPlayer(_game, 1).FindDifference(*_server); !difference.empty())
        Fail(difference);
}

Popup* Player::TopPopup()
{
    // The last popup found counts as the top one.
    const std::vector<Popup*> open = Get<PopupManager>().object().AllBelow<Popup>();
    return open.empty() ? nullptr : open.back();
}

bool Player::IsInLesson()
{
    return Get<MetaTutorialManager>().IsTutorialActive(MetaTutorial::FirstTileUnlock);
}

std::optional<Vec2> Player::FindHand()
{
    const auto* const hand = Get<PopupManager>().object().FindBelow<PointingHand>();
    return hand != nullptr ? std::optional(Vec2(hand->transform().Position())) : std::nullopt;
}

// Amounts that are won but still on their way to the counters keep the player waiting, because the
// Ledger and the counters can only be compared once everything is claimed.
bool Player::IsAtRest()
{
    const auto& inventory = Get<PlayerInventoryModel>();
    const auto isClaimed = [](const auto& item) { return item.Get() == item.GetClaimedAmount(); };
    return _game.Scenes().LoadingState() == SceneLoadingState::InMeta && TopPopup() == nullptr &&
           _game.IsQuiet() && isClaimed(inventory.Coin) && isClaimed(inventory.Money) &&
           isClaimed(inventory.XP) && inventory.Energy.Get() == inventory.Energy.EnergyCount();
}

// Presses Play after 0 to 239 frames without waiting for rest, so that a level may start while
// rewards are still arriving. It does nothing during the lesson, outside the map or if the button
// can't be pressed.
void Player::Hurry()
{
    _game.RunFrames(static_cast<int>(_random() % 240));
    if (IsInLesson() || _game.Scenes().LoadingState() != SceneLoadingState::InMeta ||
        !_finger.TryPress(Get<MetaScreen>().PlayButton().object().Get<Button>()))
        return;
    // Gives the popup time to open.
    _game.RunFrames(30);
    if (_game.FindPopup("prelevel") == nullptr)
        return;
    Tell("goes on at once");
    GoOnFromPreLevel();
}

void Player::ComeToRest(Ticks closed)
{
    // After a pause the Ledger wants to know first what has changed meanwhile.
    while (_life.IsImpatient && closed == Ticks() && Chance(60))
        Hurry();
    // In frames: looks every 10, needs six quiet looks in a row and gives up after 7200.
    constexpr int step = 10, quiet = 60, longest = 120 * 60;
    _answers = 0;
    int rest = 0;
    for (int frame = 0; rest < quiet; frame += step) {
        _game.RunFrames(step);
        // Any unrest starts the count again, so a short gap between two popups doesn't pass for
        // rest.
        rest = IsAtRest() ? rest + step : 0;
        const Popup* const popup = TopPopup();
        if (frame > longest)
            Fail("The player can't go on: " + DescribeScreen());
        // The lesson of the first tile ends in a level.
        if (IsInLesson() && popup != nullptr && popup->Id() == "prelevel" && GoOnFromPreLevel())
            frame = 0;
        else if (frame % (3 * step) != 0)
            continue;
        else if (popup != nullptr)
            Answer(*popup);
        else if (IsInLesson())
            _finger.Tap(FindHand().value_or(Screen::Size() / 2.0f));
    }
    // Only at rest, since rewards still under way would look like a mismatch.
    if (const std::string faults = _ledger.Check(closed); !faults.empty())
        Fail(faults);
    // Comes second, so that a wrong amount is reported as such before the label that shows it.
    CompareCounters();
}

void Player::Answer(const Popup& popup)
{
    // Offers go first, so that neither the hand nor the Back key decides about them.
    if (popup.Id() == "end_game_offer" || popup.Id() == "end_game_progress_lost") {
        AnswerOffer(popup);
        return;
    }
    if (const std::optional<Vec2> hand = FindHand()) {
        _finger.Tap(*hand);
        return;
    }
    // Back closes a popup in most cases. Each tenth answer presses a button instead, for popups
    // that ignore Back. ComeToRest() answers every 30 frames, so the first such press comes after
    // about 300, long before it gives up.
    if (++_answers % 10 != 0) {
        _finger.GoBack();
        return;
    }
    for (const Button* const button : popup.object().AllBelow<Button>())
        if (_finger.TryPress(*button))
            return;
}

// Shows what may keep IsAtRest() from becoming true, for the report of a player who is stuck.
std::string Player::DescribeScreen()
{
    std::string popups;
    // Names all popups, since one below the top may be the cause.
    for (const Popup* const popup : Get<PopupManager>().object().AllBelow<Popup>())
        popups += popup->Id() + " ";
    const auto& inventory = Get<PlayerInventoryModel>();
    return fmt::format("state {}, popups '{}', attention {}, touches {}, waiting coins {}, money {}, XP {}",
                       static_cast<int>(_game.Scenes().LoadingState()), popups,
                       Get<AttentionManager>().HasAnyActiveAttention(AttentionLayers::Home),
                       _game.Get<EventSystem>().IsEnabled(),
                       inventory.Coin.Get() - inventory.Coin.GetClaimedAmount(),
                       inventory.Money.Get() - inventory.Money.GetClaimedAmount(),
                       inventory.XP.Get() - inventory.XP.GetClaimedAmount());
}

// Needs the map's screen, as the labels are found by their path and used without a check.
void Player::CompareCounters()
{
    const auto& inventory = Get<PlayerInventoryModel>();
    for (const auto& [counter, amount] :
         {std::pair("coins", inventory.Coin.Get()), std::pair("money", inventory.Money.Get()),
          std::pair("xp", inventory.XP.Get())}) {
        const std::string path = fmt::format("safeArea/counters/{}/amount", counter);
        const std::string& shown = Get<MetaScreen>().transform().Find(path)->object().Get<Label>().Text();
        // Compares the text and not the number, so wrong grouping of the digits is a fault too.
        if (shown != GroupDigits(amount))
            Fail(fmt::format("The player reads {} {}, but has {}.", shown, counter, amount));
    }
}

} // namespace tools
