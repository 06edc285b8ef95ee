#pragma once

#include "engine/testing/CaughtLog.h"
#include "testing/TestProcess.h"

#include <string_view>

namespace game {

// A player, with what belongs to the economy, over several starts of the game:
//     TestPlayer player;
//     player.Get<PlayerInventoryModel>().Coin.Decrement(100);
//     player.Restart(TestPlayer::End::Killed);
class TestPlayer : public TestProcess {
public:
    // The journey is written as in content.
    explicit TestPlayer(std::string_view journey = R"([{"XP": 1}])");

    template <class T> T& Get() { return _scene->Get<T>(); }
    SignalBus& Bus() { return _scene->Signals(); }
    // Adds a child to the player's own scene.
    Container& AddScene() { return _scene->AddChild("scene"); }

    // Ends the game and starts it again after the time `closed`.
    void Restart(End end = End::Quit, Ticks closed = {});
    // The game does the same when the player's progress is replaced.
    void LoadSceneAnew();

    engine::testing::CaughtLog log;

private:
    void LoadScene();

    Container* _scene = nullptr;
};

} // namespace game
