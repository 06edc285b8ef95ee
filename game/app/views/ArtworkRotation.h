#pragma once

#include "engine/container/Inject.h"

#include <string>
#include <vector>

namespace game {

class UserPrefs;

// Pictures shown between the map and a level: the game's name, a chef for each of the four boosters, and two
// for the enhanced mode.
enum class Artwork { Logo, Butcher, Slicer, MrFire, Monk, Electrify, MasterChef };

// Name of the artwork's template, and of its bundle unless another bundle contains it. Saves contain this
// name, so it must not change.
const std::string& TemplateOf(Artwork artwork);

// The artworks that the player has unlocked take turns. Their order and whose turn it is are kept.
class ArtworkRotation {
public:
    // Restores the saved rotation and adds the artworks in `unlocked` that it lacks.
    void Restore(const std::vector<Artwork>& unlocked);
    // Adds the artworks that aren't in the rotation yet. They are shown next.
    void Unlock(const std::vector<Artwork>& unlocked);

    // The artwork that the next call of Next() returns.
    Artwork Coming() const { return _artworks[Place()]; }
    Artwork Next();

private:
    std::size_t Place() const;

    UserPrefs& _userPrefs = engine::inject;

    std::vector<Artwork> _artworks{Artwork::Logo};
};

} // namespace game
