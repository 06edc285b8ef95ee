#pragma once

#include "testing/Finger.h"
#include "weeks/Ledger.h"

#include <deque>
#include <fmt/format.h>
#include <memory>
#include <random>
#include <vector>

namespace game {
class GameServer;
class IconicTastesTileLiveopsController;
class Popup;
} // namespace game

namespace tools {

// Settings of a Player.
struct Life {
    unsigned Seed = 1;
    // The life ends after this level, by default at the end of the last city.
    int LastLevel = 1'000'000;
    // Where the life begins. Without a city it begins in the first level.
    std::string City;
    // Plays with a server that has troubles now and then.
    bool HasServer = false;
    // Often goes on to the next level before he has seen what the last one brought.
    bool IsImpatient = false;
    // Prints each step while it happens.
    bool IsLoud = false;
};

// Plays the whole game by random touches and lets the Ledger check after each step what the player owns.
// Levels are played by the developers' key F8, so they are won as often, and pay as much, as in the game.
class Player {
public:
    explicit Player(Life life);
    ~Player();

    // Throws faults together with the last steps. Returns how far the player has come.
    std::string Live();

private:
    template <class T> T& Get() { return _game.Scene().Get<T>(); }
    bool Chance(int percent) { return static_cast<int>(_random() % 100) < percent; }
    template <class T> const T& Pick(const std::vector<T>& choices)
    {
        return choices[_random() % choices.size()];
    }
    template <class... Args> void Tell(fmt::format_string<Args...> format, Args&&... args)
    {
        Note(fmt::format(format, std::forward<Args>(args)...));
    }
    void Note(std::string act);
    [[noreturn]] void Fail(const std::string& fault);

    // On the map.
    void Begin();
    void Act();
    bool TryToBuild();
    void GoShopping();
    void LookAround();
    bool TryToRoll();
    bool TryToPuzzle();
    void LayPiece(const Popup& popup, const IconicTastesTileLiveopsController& jigsaws);
    // The game is closed, or killed, and starts again some time later.
    void Rest(TestGame::End end, std::chrono::minutes time);
    void Interrupt();
    void FollowClock();
    void CompareWithServer();

    // Answers popups and lessons until nothing moves any more, then lets the Ledger check what the player
    // owns.
    void ComeToRest(Ticks closed = {});
    // Presses what leads into the next level, as soon as it can be pressed.
    void Hurry();
    bool IsAtRest();
    void Answer(const Popup& popup);
    bool IsInLesson();
    std::optional<Vec2> FindHand();
    Popup* TopPopup();
    std::string DescribeScreen();
    void CompareCounters();

    // In a level.
    struct Try {
        int Bet = 1;
        int Energy = 10;
        std::size_t BoosterCount = 0;
        std::vector<RewardTypes> OwnedBoosters;
    };
    void PlayLevel();
    // Starts and plays the level from the popup before it. Returns false if the player lacks the energy.
    bool GoOnFromPreLevel();
    void Prepare();
    void ChooseBooster();
    Try PlanTry();
    void BuyEnergy();
    void PlayTry(const Try& plan);
    void AwaitBoard(std::size_t gifts);
    void UseBooster();
    enum class Ending { Played, Quit, OutOfMoves, Killed };
    void FinishTry(const Try& plan, Ending ending);
    void Quit();
    void SpendAllMoves();
    void TakeWin(const Try& plan);
    void AnswerOffer(const Popup& popup);
    template <class T> T* InLevel();
    const Object& LevelScreen();
    bool IsPlaying();

    Life _life;
    std::mt19937 _random;
    std::unique_ptr<GameServer> _server;
    TestGame _game;
    Finger _finger{_game};
    Ledger _ledger{_game};

    std::deque<std::string> _story;
    int _answers = 0;
    int _levels = 0;
    // The levels that the player had reached when his cities were finished.
    std::vector<int> _cityEnds;
    bool _isOutOfLevels = false;
};

// The last number that a player reads in a text, 0 where there is none.
int NumberIn(std::string_view text);

} // namespace tools
