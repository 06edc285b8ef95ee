#pragma once

#include "engine/Log.h"
#include "engine/testing/CaughtLog.h"
#include "meta/map/episodes/MapData.h"
#include "online/ServerManager.h"
#include "online/ServerPlayerModel.h"
#include "online/commands/SaveCommand.h"
#include "testing/GameServer.h"
#include "testing/HastyPlayer.h"

#include <gtest/gtest.h>
#include <set>

namespace game {

// The whole game with the server for developers. No test may let a secret of the player into the log.
struct ServerTest : ::testing::Test {
    ServerTest() { server.Order("clock 2026-06-01T10:00"); }
    ~ServerTest() override
    {
        for (const std::string& secret : secrets)
            EXPECT_EQ(lines.find(secret), std::string::npos) << "A secret is in the log.";
        EXPECT_FALSE(HasFailure()) << lines;
    }

    void PlayOn(int level)
    {
        game.BeginAtLevel(level);
        ASSERT_TRUE(game.RunUntilIn(SceneType::Meta));
        WaitUntilSaved();
    }
    template <class T> T& Get() { return game.Scene().Get<T>(); }
    // Until the headquarters has landed on a new map.
    void WaitForHeadquarters()
    {
        ASSERT_TRUE(game.RunUntil([&] { return Get<MapData>().IsUnlocked(Get<MapData>().HQ().tileIndex); }));
    }
    // Waits until all scenes have been reloaded with another progress.
    static void WaitForRefresh(TestGame& game, SceneType scene)
    {
        const auto waitUntil = [&](SceneLoadingState state) {
            return game.WaitUntil([&] { return game.Scenes().LoadingState() == state; });
        };
        ASSERT_TRUE(waitUntil(SceneLoadingState::RefreshingProgress));
        // The map may wait for a slow server, too.
        ASSERT_TRUE(
            waitUntil(scene == SceneType::Game ? SceneLoadingState::InGame : SceneLoadingState::InMeta));
    }
    // Waits until the server has the whole progress. Also notes the player's secrets.
    void WaitUntilSaved()
    {
        ASSERT_TRUE(game.WaitUntil(
            [&] { return Get<ServerManager>().SaveStatus() == SessionServerSaveStatus::Saved; }));
        const auto& player = Get<ServerPlayerModel>();
        secrets.insert({player.AccessToken(), player.DeviceId(), player.HashDeviceId()});
    }
    bool Save()
    {
        const Task<bool> save = Get<ServerManager>().Execute<SaveCommand>();
        return game.WaitUntil([&] { return save.IsFinished(); }) && save.Result();
    }
    // How the server's record differs from the device's progress. Empty if it doesn't.
    std::string FindDifference() { return HastyPlayer(game, 1).FindDifference(server); }

    engine::testing::CaughtLog quiet;
    std::string lines;
    std::string errors;
    std::set<std::string> secrets;
    LogCopy copy{[this](const LogEntry& entry) {
        lines.append(entry.Message).append("\n");
        if (entry.Level >= LogLevel::Error)
            errors.append(entry.Message).append("\n");
    }};
    GameServer server;
    TestGame game{server.Content()};
};

} // namespace game
