#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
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
    // The version as people read it, like "1.0".
    std::string Version = column("Version");
    // Grows with every build whose content has changed.
    int BuildNumber = column("BuildNumber");
    int MaxLevelInBuild = column("MaxLevelInBuild");
    bool IsDevBuild = column("IsDevBuild");
    // Server for new versions of bundles. Empty if there is none.
    std::string ContentServer = column("ContentServer");
    // Address and key of the server with unfinished levels, for developers.
    std::string LevelServer = column("LevelServer");
    std::string LevelServerKey = column("LevelServerKey");
    // Keeps the player's progress. Without it the game is played on the device alone.
    std::string GameServer = column("GameServer");
    // A file with the certificate of a game server for developers.
    std::string ServerCertificate = column("ServerCertificate");
    // An address that answers everybody who has a connection.
    std::string ConnectivityCheck = column("ConnectivityCheck");
    // Address of the remote configuration, and what decrypts it: a key and an initialisation vector, each as
    // Base64 on a line of its own.
    std::string ConfigurationServer = column("ConfigurationServer");
    std::string ConfigurationKey = column("ConfigurationKey");
    // Web pages that the settings lead to. Without an address there is no button for it.
    std::string PrivacyPage = column("PrivacyPage");
    std::string TermsPage = column("TermsPage");
    // Whether PracticeStore, which takes no money, stands in for a store of the platform.
    bool HasPracticeStore = column("HasPracticeStore");
    // Whether EventLog, which writes to a file, stands in for the platform's analytics and attribution
    // services.
    bool HasEventLog = column("HasEventLog");
    // Key for IAttributionService.
    std::string AttributionKey = column("AttributionKey");
    // Page with the newest version of the game.
    std::string StorePage = column("StorePage");
};

// Reads BuildData from content/build_data.json before other services begin. `./play --servers FILE` overrides
// some of its values.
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
