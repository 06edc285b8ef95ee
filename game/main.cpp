#include "app/AppServices.h"
#include "app/startup/Scenes.h"
#include "engine/runtime/Application.h"

int main(int argumentCount, char** arguments)
{
    const auto fill = [](engine::Container& process) {
        game::BindAppServices(process);
        game::BindScenes(process);
    };
    return engine::Run({.Title = "Simmer", .Fill = fill}, argumentCount, arguments);
}
