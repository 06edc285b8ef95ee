#include "engine/runtime/Application.h"

int main(int argumentCount, char** arguments)
{
    return engine::Run({.Title = "Simmer", .Fill = [](engine::Container&) {}}, argumentCount, arguments);
}
