#pragma once

#include "board/data/LevelParseData.h"
#include "engine/container/Container.h"
#include "engine/tasks/Task.h"

#include <memory>

namespace game {

// A level with all that is seen and heard on its board, without the rest of the game around it. Tests and
// `tools/level` play it.
class PlayedLevel {
public:
    // Binds what the level needs from its parent containers.
    static void Fill(Container& process);

    // Replaces the level that runs. False, with a line in the log, if there is no such level.
    Task<bool> Start(int levelNo);
    // Reads the level from a file, which needn't be in a bundle.
    Task<bool> Start(std::string file);

    template <class T> T& Get() { return _level->Get<T>(); }

private:
    Task<> LoadBundles();
    Task<> Start(const LevelParseData& data);
    void ShowBoard();
    void ShowGoals();

    Container& _container = inject;

    Container* _scene = nullptr;
    Container* _level = nullptr;
    int _levelNo = 0;
    std::unique_ptr<LevelParseData> _file;
    WorldLabel* _goals = nullptr;
};

} // namespace game
