#pragma once

#include "tools/pack/Content.h"

namespace tools {

// Turns the content folder into bundles, the catalogs that list them and the facts about the build.
class Packer {
public:
    struct Folders {
        Path Content;
        // For those that come with the game. What the server offers lies in its folder "server".
        Path Bundles;
        // For what was made once.
        Path Products;
        // The program that makes the sounds.
        Path Synthesizer;
    };

    explicit Packer(Folders folders) : _folders(std::move(folders)) {}

    // The names of the bundles that were packed anew. Where there are problems, the content isn't fit for
    // use.
    std::vector<std::string> Pack(Problems& problems);

private:
    // What the last packing left behind.
    struct State {
        struct Bundle {
            std::string Hash;
            int Version = 0;
        };
        std::map<std::string, Bundle> Bundles;
        // The program that found everything right.
        std::string Checker;
    };

    // The state takes over what is as it was.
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
    Workshop _workshop{_folders.Products};
};

} // namespace tools
