#pragma once

#include "tools/pack/Content.h"

namespace tools {

// Turns the content folder into bundles, the catalogs that list them and the facts about the build.
class Packer {
public:
    struct Folders {
        Path Content;
        // For bundles that come with the game. Its folder "server" holds those that the server offers.
        Path Bundles;
        // For generated pictures and sounds, which are kept for the next packing.
        Path Products;
        // The program that makes the sounds.
        Path Synthesizer;
    };

    explicit Packer(Folders folders, FindObstacle findObstacle = {})
        : _folders(std::move(folders)), _findObstacle(std::move(findObstacle))
    {
    }

    // Returns the names of the bundles that were packed anew. If there are problems, the content can't be
    // used.
    std::vector<std::string> Pack(Problems& problems);

private:
    // Kept for the next packing.
    struct State {
        struct Bundle {
            std::string Hash;
            int Version = 0;
        };
        std::map<std::string, Bundle> Bundles;
        // The packer's build that last checked the content. Another build checks everything again.
        std::string Checker;
    };

    // Returns the bundles that differ from the last packing, and fills `state` with hash and version of all
    // bundles.
    std::vector<const ContentBundle*> FindChanged(const std::vector<ContentBundle>& bundles,
                                                  const State& last, State& state) const;
    Json ReadBuildFacts() const;
    State ReadState() const;
    void WriteState(const State& state) const;
    Path FileOf(const ContentBundle& bundle) const;
    void Write(const ContentBundle& bundle, int version) const;
    void RemoveOthers(const std::vector<ContentBundle>& bundles) const;
    void WriteCatalogs(const std::vector<ContentBundle>& bundles, const State& state) const;
    void Check(const std::vector<ContentBundle>& bundles, Problems& problems) const;

    Folders _folders;
    FindObstacle _findObstacle;
    Workshop _workshop{_folders.Products};
};

} // namespace tools
