#pragma once

#include "engine/Types.h"
#include "engine/data/Date.h"

#include <string>
#include <vector>

namespace game {

class BaseSceneController;
struct GameStateModel;
struct ServerAdminCommand;

// These signals belong to the process container, so every scene can fire and hear them.

enum class SceneType { SceneLoader, Common, Meta, Game };

// The new scene is complete and shown.
struct SceneChangedSignal {
    SceneType Prev = SceneType::SceneLoader;
    SceneType Next = SceneType::SceneLoader;
};

// Fired when a scene's container is open, before its controller's BeforeLoad().
struct TopSceneChangedSignal {
    BaseSceneController* CurrentTopScene = nullptr;
};

// Fire this to reload all scenes, after the player's progress is replaced or changed as the fields say.
struct RefreshProgressSignal {
    // The server's progress, which replaces the player's. Null if there is none.
    const GameStateModel* GameState = nullptr;
    // Commands of the server that change the progress before the scenes load. May be null.
    const std::vector<ServerAdminCommand>* AdminCommands = nullptr;
    // Whether the player's progress is deleted even if GameState doesn't replace it.
    bool DeleteAllSaves = false;
};

// Fire this to reload all scenes with the same progress.
struct RestartGameSignal {
    // Whether the common scene skips the login and the save with which it otherwise begins.
    bool ShouldPreventSendSaveGameOnStart = false;
};

struct ApplicationFocusChangedSignal {
    bool IsFocused = false;
};

// Fired every second of DateProvider's clock.
struct TimeTickedSignal {};

// Fired when saving to the disk begins to fail, and when it works again.
struct SavingFailedSignal {
    bool IsFailing = true;
};

// Fired for each answer of the server that tells its time.
struct ServerTimeReceivedSignal {
    engine::Date ServerTime;
    // How long the answer took, in seconds.
    float ResponseLatency = 0;
};

// Fire this to set DateProvider's clock to the server's time, however small the difference is.
struct ForceUpdateServerTimeSignal {
    engine::Date ServerTime;
};

// Fire this to show a short message at a place of the world, mostly about something that can't be done.
// TextId is a term.
struct ShowSlidingTextSignal {
    std::string TextId;
    engine::Vec3 WorldPos{0};
};

// Fired before the log files are packed, so that listeners can log what helps to find a fault.
struct WillSendLogsSignal {};

} // namespace game
