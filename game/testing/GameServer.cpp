/*
 * Runs the developers' server as another program and prepares a content folder that leads the game
 * to it. The constructor waits until the server is ready before it reads the addresses that the
 * server has written.
 */
#include "testing/GameServer.h"

#include "engine/assets/BundleStore.h"
#include "engine/storage/Files.h"
#include "engine/testing/Content.h"

#include <nlohmann/json.hpp>

namespace game {

using namespace engine;
using engine::testing::FindProject;

// The folder is declared before the program, so it exists when the server starts and outlives it.
GameServer::GameServer()
    : _program({"python3", FindProject() / "tools/server", "--folder", _folder / "server", "--port", "0",
                "--seed", "1"})
{
    // The server's first line says that it is ready.
    _program.Hear();
    const std::filesystem::path shipped = BundleStore::ShippedFolder();
    const std::string facts = "build_data.json";
    create_directory(_content);
    // Links the shipped files instead of copying them. The build data is left out, because writing
    // through a link would change the shipped file.
    for (const auto& file : std::filesystem::directory_iterator(shipped))
        if (file.path().filename() != facts)
            create_symlink(file.path(), _content / file.path().filename());
    auto merged = nlohmann::json::parse(ReadFile(shipped / facts).value());
    // Where both have a key, the server's value wins.
    merged.update(nlohmann::json::parse(ReadFile(_folder / "server/servers.json").value()));
    // These tests don't download bundles.
    merged.erase("ContentServer");
    if (!WriteFile(_content / facts, merged.dump()))
        throw std::runtime_error("Can't name the server.");
}

std::string GameServer::Order(const std::string& order)
{
    // Each order takes its own answer, or the next one would read an old line.
    _program.Say(order);
    return _program.Hear();
}

} // namespace game
