#pragma once

#include "liveops/ILiveopsBackup.h"
#include "testing/TestPlayer.h"

namespace game {

class LiveopsManager;

// A player who has live events, without a map or a level, over several starts of the game:
//     struct CakeTest : ::testing::Test, TestLiveops {};
class TestLiveops {
public:
    // The jigsaws are written as in content.
    explicit TestLiveops(std::string_view jigsaws = R"({"puzzles": [{"name": "toast", "w": 1, "h": 1,
        "rewards": [{"count": 1, "rewards": [{"reward_type": "coin", "amount": 1}]}]}]})");

    // Kills the program and starts it again after this time.
    void Restart(Ticks closed = {});
    LiveopsManager& Manager();
    // Includes unclaimed grants.
    int Coins();
    void BeginLevel();
    // Replaces the jigsaws of the content. The game reads them at its next start.
    void ShipJigsaws(std::string_view jigsaws);

    // The server's records.
    struct Backup : ILiveopsBackup {
        Task<bool> Save(std::string liveopsId, std::string record) override;
        Task<std::optional<std::map<std::string, std::string>>> Load() override;

        bool IsReachable = true;
        int Saves = 0;
        std::map<std::string, std::string> Records;
    };

    TestPlayer player;
    Backup server;
    Container* scene = nullptr;

private:
    void Open();
};

} // namespace game
