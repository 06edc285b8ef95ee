#include "app/AppServices.h"
#include "app/startup/Scenes.h"
#include "devtools/FPSDestabilizer.h"
#include "engine/Container.h"
#include "engine/runtime/Application.h"

int main(int argumentCount, char** arguments)
{
    const auto fill = [](engine::Container& process) {
        game::BindAppServices(process);
        game::BindLogging(process);
        game::BindScenes(process);
        process.AddLazy<game::FPSDestabilizer>();
    };
    return engine::Run({.Title = "Simmer", .Fill = fill}, argumentCount, arguments);
}
