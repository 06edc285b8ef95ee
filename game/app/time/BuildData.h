#pragma once

#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/data/Record.h"

#include <filesystem>
#include <string>

namespace engine {
struct Folders;
struct Options;
} // namespace engine

namespace game {

using namespace engine;

// Facts about this build of the game.
struct BuildData {
    // Grows with every build whose content has changed.
    int BuildNumber = column("BuildNumber");
    // Of the highest level that comes with the game.
    int MaxLevelInBuild = column("MaxLevelInBuild");
    bool IsDevBuild = column("IsDevBuild");
    // Where new versions of bundles come from. Empty where there is no such server.
    std::string ContentServer = column("ContentServer");
    // Where developers get the levels that are still being worked on, and what opens it to them.
    std::string LevelServer = column("LevelServer");
    std::string LevelServerKey = column("LevelServerKey");
    // Keeps the player's progress. Without it the game is played on the device alone.
    std::string GameServer = column("GameServer");
    // A file with the certificate of a game server for developers.
    std::string ServerCertificate = column("ServerCertificate");
    // An address that answers everybody who has a connection.
    std::string ConnectivityCheck = column("ConnectivityCheck");
    // Where the remote configuration lies, and what opens it: a key and a start for the cipher, each as
    // Base64 in a line of its own.
    std::string ConfigurationServer = column("ConfigurationServer");
    std::string ConfigurationKey = column("ConfigurationKey");
    // Web pages that the settings lead to. Without an address there is no button for it.
    std::string PrivacyPage = column("PrivacyPage");
    std::string TermsPage = column("TermsPage");
    // Where no platform's store sells what the game offers, one that takes no money stands in for it.
    bool HasPracticeStore = column("HasPracticeStore");
    // Where no service collects how the game is played, a file beside the player's saves stands in for it.
    bool HasEventLog = column("HasEventLog");
    // What opens the service that relates installs to what players do later.
    std::string AttributionKey = column("AttributionKey");
    // Where players get the newest version of the game.
    std::string StorePage = column("StorePage");
};

// Reads them from beside the shipped bundles, before other services begin. Developers can name a file that
// takes the place of some: `./play --servers FILE`.
class BuildDataReader : public Initializable {
public:
    void Initialize() override;

private:
    void Read(const std::filesystem::path& file);

    BuildData& _buildData = inject;
    Folders& _folders = inject;
    Options* _options = inject;
};

} // namespace game
