#include "engine/Container.h"
#include "engine/runtime/Application.h"
#include "testing/PlayedLevel.h"

#include <cstdlib>

namespace {

int levelNo = 1;

// Begins when all else is ready.
class Beginning : public engine::Initializable {
public:
    void Initialize() override { Launch(_level.Start(levelNo)); }

private:
    game::PlayedLevel& _level = engine::inject;
};

} // namespace

// Plays a level without the rest of the game: `level 3`, then what the game itself takes.
int main(int count, char** arguments)
{
    if (count > 1 && std::atoi(arguments[1]) > 0) {
        levelNo = std::atoi(arguments[1]);
        arguments[1] = arguments[0];
        ++arguments;
        --count;
    }
    return engine::Run({.Title = "Level",
                        .Fill =
                            [](engine::Container& process) {
                                game::PlayedLevel::Fill(process);
                                process.Add<Beginning>();
                            }},
                       count, arguments);
}
