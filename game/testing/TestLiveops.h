#pragma once

#include "liveops/ILiveopsBackup.h"
#include "testing/TestPlayer.h"

namespace game {

class LiveopsManager;

// A player who has live events, without a map or a level, over several starts of the game:
//     struct CakeTest : ::testing::Test, TestLiveops {};
class TestLiveops {
public:
    TestLiveops();

    // The program ends where it is, and starts so much later.
    void Restart(Ticks closed = {});
    LiveopsManager& Manager();
    // With the unclaimed.
    int Coins();
    void BeginLevel();

    // What the server keeps.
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
