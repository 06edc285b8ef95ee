/*
 * Plays through unlocks and restarts of the process, and checks after each which artworks come
 * next.
 */
#include "app/views/ArtworkRotation.h"

#include "testing/TestProcess.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ArtworkRotation, ShowsNewArtworksNextAndKeepsTheOrder)
{
    using enum Artwork;
    TestProcess process([](Container& container) { container.Add<ArtworkRotation>(); });
    // Looked up at each call, so that no reference from before a restart is used.
    const auto rotation = [&]() -> ArtworkRotation& { return process.Get<ArtworkRotation>(); };
    const auto next = [&](int count) {
        std::vector<Artwork> artworks;
        while (count-- > 0)
            artworks.push_back(rotation().Next());
        return artworks;
    };
    EXPECT_EQ(next(2), (std::vector{Logo, Logo}));

    rotation().Restore({Butcher});
    EXPECT_EQ(next(3), (std::vector{Logo, Butcher, Logo}));
    // The place is 1, so Slicer goes between Logo and Butcher. Butcher is already there and isn't
    // added again.
    rotation().Unlock({Butcher, Slicer});
    EXPECT_EQ(next(4), (std::vector{Slicer, Butcher, Logo, Slicer}));

    process.Restart();
    rotation().Restore({Butcher, Slicer});
    rotation().Unlock({Electrify, MasterChef});
    EXPECT_EQ(next(5), (std::vector{Electrify, MasterChef, Butcher, Logo, Slicer}));

    // Electrify and MasterChef stay in the rotation although the list lacks them, and Monk is new.
    process.Restart();
    // Monk has no stored number and sorts next to Logo, before the saved place 2, so its turn
    // comes last.
    rotation().Restore({Butcher, Slicer, Monk});
    EXPECT_EQ(next(6), (std::vector{Slicer, Electrify, MasterChef, Butcher, Logo, Monk}));
}

} // namespace
} // namespace game
