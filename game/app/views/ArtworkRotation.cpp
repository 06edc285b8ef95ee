/*
 * Keeps a circular list of artworks and the place of the next one. Restore() rebuilds the list
 * from the saved order numbers, Unlock() inserts newcomers at the current place, and Next()
 * returns the artwork there and moves the place on. The place is read from the preferences at each
 * use, but the list lives in memory, so the saved order counts only after Restore().
 */
#include "app/views/ArtworkRotation.h"

#include "app/persistence/Prefs.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

constexpr std::string_view PlaceKey = "SceneTransitionViewIndex";

std::string OrderKey(Artwork artwork)
{
    return "SceneTransitionViewOrder_" + TemplateOf(artwork);
}

bool Contains(const std::vector<Artwork>& artworks, Artwork artwork)
{
    return std::ranges::find(artworks, artwork) != artworks.end();
}

} // namespace

const std::string& TemplateOf(Artwork artwork)
{
    // In the order of the enum, whose value is the index. at() throws for a value outside it.
    static const std::array<std::string, 7> names{
        "transition_logo", "transition_butcher",   "transition_slicer",     "transition_mr_fire",
        "transition_monk", "transition_electrify", "transition_master_chef"};
    return names.at(static_cast<std::size_t>(artwork));
}

void ArtworkRotation::Restore(const std::vector<Artwork>& unlocked)
{
    _artworks = {Artwork::Logo};
    for (const Artwork artwork : {Artwork::Butcher, Artwork::Slicer, Artwork::MrFire, Artwork::Monk,
                                  Artwork::Electrify, Artwork::MasterChef})
        if (Contains(unlocked, artwork) || _userPrefs.ContainsKey(OrderKey(artwork)))
            _artworks.push_back(artwork);
    // Artworks without a stored place come first.
    std::ranges::sort(_artworks, {}, [this](Artwork artwork) {
        // Artworks with equal numbers, such as several at -1, follow the order of the enum.
        return std::pair(_userPrefs.GetInt(OrderKey(artwork), -1), artwork);
    });
}

void ArtworkRotation::Unlock(const std::vector<Artwork>& unlocked)
{
    const std::size_t first = Place();
    std::size_t place = first;
    for (const Artwork artwork : unlocked)
        if (!Contains(_artworks, artwork))
            _artworks.insert(_artworks.begin() + static_cast<std::ptrdiff_t>(place++), artwork);
    if (place == first)
        return;
    // The artworks before `first` haven't moved, so their stored numbers stay as they are.
    for (place = first; place < _artworks.size(); ++place)
        _userPrefs.SetInt(OrderKey(_artworks[place]), static_cast<int>(place));
}

Artwork ArtworkRotation::Next()
{
    const std::size_t place = Place();
    _userPrefs.SetInt(PlaceKey, static_cast<int>((place + 1) % _artworks.size()));
    return _artworks[place];
}

std::size_t ArtworkRotation::Place() const
{
    // A stored place may be negative or too large for the present list. The list always has the
    // logo, so the divisor isn't 0.
    return static_cast<std::size_t>(std::max(0, _userPrefs.GetInt(PlaceKey))) % _artworks.size();
}

} // namespace game
