#pragma once

#include "testing/Finger.h"
#include "weeks/Ledger.h"

#include <deque>
#include <fmt/format.h>
#include <memory>
#include <random>

namespace game {
class GameServer;
class IconicTastesTileLiveopsController;
class Popup;
} // namespace game

namespace tools {

// Who plays, and how long.
struct Life {
    unsigned Seed = 1;
    // Whoever has come so far stops. Else it is the end of the last city.
    int LastLevel = 1'000'000;
    // Begins there. Newcomers begin in the first level.
    std::string City;
    // The server comes and goes.
    bool HasServer = false;
    // Says what happens while it does.
    bool IsLoud = false;
};

// Plays the whole game with a finger, as chance will, and compares after each step what he owns with what he
// should. Levels are won and lost by the developers' ways, which take less time.
class Player {
public:
    explicit Player(Life life);
    ~Player();

    // Throws what goes wrong, with what has led to it. The answer says how far he came.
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

    // Whatever comes is answered, until nothing has the player's attention and all has arrived. Then all that
    // he owns is counted.
    void ComeToRest(Ticks closed = {});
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
        // Boosters that lie on the board at first, and those that the player has paid for.
        std::size_t Gifts = 0;
        std::vector<RewardTypes> Boosters;
    };
    void PlayLevel();
    // From the popup before the level on. False where the player lacks the energy.
    bool GoOnFromPreLevel();
    void Prepare();
    void ChooseBooster();
    Try PlanTry();
    void BuyEnergy();
    void PlayTry(const Try& plan);
    void AwaitBoard(std::size_t gifts);
    void UseBooster();
    enum class Ending { Won, Quit, OutOfMoves, Killed };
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
    bool _isOutOfLevels = false;
};

// The last number that a player reads in a text, 0 where there is none.
int NumberIn(std::string_view text);

} // namespace tools
