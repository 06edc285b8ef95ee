#pragma once

#include "engine/testing/OtherProgram.h"
#include "engine/testing/TemporaryFolder.h"

namespace game {

// The server for developers, on a free port, with accounts of its own:
//     GameServer server;
//     TestGame game(server.Content());
//     server.Order("push coin 500");
class GameServer {
public:
    GameServer();

    // The game's own content, with the address of this server.
    const std::filesystem::path& Content() const { return _content; }

    // See tools/server/README.md. The answer is a line.
    std::string Order(const std::string& order);

private:
    engine::testing::TemporaryFolder _folder;
    std::filesystem::path _content = _folder / "content";
    engine::testing::OtherProgram _program;
};

} // namespace game
