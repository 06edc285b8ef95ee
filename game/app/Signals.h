#pragma once

#include "engine/Types.h"
#include "engine/data/Date.h"

#include <string>
#include <vector>

namespace game {

class BaseSceneController;
struct GameStateModel;
struct ServerAdminCommand;

// Of the process: fired and heard everywhere.

enum class SceneType { SceneLoader, Common, Meta, Game };

// The new scene is complete and shown.
struct SceneChangedSignal {
    SceneType Prev = SceneType::SceneLoader;
    SceneType Next = SceneType::SceneLoader;
};

// A scene has come on top of the others and is about to load what it shows.
struct TopSceneChangedSignal {
    BaseSceneController* CurrentTopScene = nullptr;
};

// All scenes are to be loaded anew, with another progress or with the same.
struct RefreshProgressSignal {
    // From the server.
    const GameStateModel* GameState = nullptr;
    // What is changed in it, or in the player's own, before he sees it.
    const std::vector<ServerAdminCommand>* AdminCommands = nullptr;
    // The progress on this device goes, whatever takes its place.
    bool DeleteAllSaves = false;
};

// All scenes are to be loaded anew.
struct RestartGameSignal {
    // Once, the server isn't told the progress at the start.
    bool ShouldPreventSendSaveGameOnStart = false;
};

struct ApplicationFocusChangedSignal {
    bool IsFocused = false;
};

// A second has passed on the trusted clock.
struct TimeTickedSignal {};

// The disk doesn't take what the player wins, or takes it again. It is tried each second.
struct SavingFailedSignal {
    bool IsFailing = true;
};

// An answer of the server told its time.
struct ServerTimeReceivedSignal {
    engine::Date ServerTime;
    // How long the answer took, in seconds.
    float ResponseLatency = 0;
};

// The server takes over the player's progress: from now on its time counts.
struct ForceUpdateServerTimeSignal {
    engine::Date ServerTime;
};

// A short message at a place of the world, mostly about something that can't be done. The text is a term.
struct ShowSlidingTextSignal {
    std::string TextId;
    engine::Vec3 WorldPos{0};
};

// The log is about to be sent. Who hears it writes down what helps to find a fault.
struct WillSendLogsSignal {};

} // namespace game
