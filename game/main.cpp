/*
 * Starts the game: hands the engine a title, a callback that fills the container, and the
 * command-line options with their help texts, and returns the engine's result as the exit code.
 * The options are only declared here; main itself reads none of their values.
 */
#include "app/AppServices.h"
#include "app/startup/Scenes.h"
#include "app/startup/Shortcut.h"
#include "devtools/LiveopsTrial.h"
#include "engine/container/Container.h"
#include "engine/runtime/Application.h"

int main(int argumentCount, char** arguments)
{
    // Captures nothing, so the engine may call it whenever it likes without depending on main's
    // local variables.
    const auto fill = [](engine::Container& process) {
        game::BindAppServices(process);
        game::BindScenes(process);
        process.Add<game::Shortcut>();
        process.Add<game::LiveopsTrial>();
    };
    return engine::Run(
        {
            .Title = "Simmer",
            .Fill = fill,
            .Options = {{"--level", "N", "Begin in this level, with a progress that doesn't count"},
                        {"--map", "N", "The same, but begin on the map before it"},
                        {"--city", "CITY", "Begin on the map of this city, with the money to build it"},
                        {"--liveops", "EVENT",
                         "Begin with this live event running; 'all' starts every event"},
                        {"--levels", "DIR", "List the levels in this folder, too, for developers (key D)"},
                        {"--servers", "FILE",
                         "Use the servers that the file names, as tools/server writes it"}}
    },
        argumentCount, arguments);
}
