#pragma once

#include "engine/Inject.h"

#include <string>
#include <vector>

namespace game {

class UserPrefs;

// What covers the way between the map and a level: the game's name, a chef for each of the four boosters, and
// two for the enhanced mode.
enum class Artwork { Logo, Butcher, Slicer, MrFire, Monk, Electrify, MasterChef };

// Its template, which lies in a bundle of the same name unless another has it. Saves know it, too, so the
// name never changes.
const std::string& TemplateOf(Artwork artwork);

// The artworks that the player has unlocked take turns. Their order and whose turn it is are kept.
class ArtworkRotation {
public:
    // When the player's progress is there, with all that it has unlocked. What came into the rotation earlier
    // stays there.
    void Restore(const std::vector<Artwork>& unlocked);
    // Those that are new come next.
    void Unlock(const std::vector<Artwork>& unlocked);

    // Whose turn it is.
    Artwork Coming() const { return _artworks[Place()]; }
    Artwork Next();

private:
    std::size_t Place() const;

    UserPrefs& _userPrefs = engine::inject;

    std::vector<Artwork> _artworks{Artwork::Logo};
};

} // namespace game
