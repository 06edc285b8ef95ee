#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// A city in the BookPopup: its picture stands to the left and to the right in turn. A finished one has a
// stamp, and dashes lead to the next.
class BookPopupItemWidget : public RectComponent {
public:
    // How long the headquarters flies to the next city. PlayCompleted() and PlayUnlocked() keep time with it.
    static constexpr Seconds FlightTime = 2.857s;

    // The first one is 0.
    void Init(int index, const Sprite* picture, const std::string& name);

    enum class State { Ahead, Current, Completed };
    void Show(State state);
    // There is no city ahead any more, and all dashes lead up to the heavens.
    void LeadToHeavens();
    // The player has just finished it.
    Task<> PlayCompleted();
    // The player has just come to it.
    Task<> PlayUnlocked();

    // The headquarters stands there while the player is in this city.
    const Transform& HQPlace() const { return _circle; }

private:
    // All these are drawn for a city on the left.
    RectTransform& _city = field("city");
    // What lies behind the city.
    RectTransform& _behind = field("behind");
    Image& _frame = field("frame");
    Image& _picture = field("picture");
    Image& _ribbon = field("ribbon");
    Label& _name = field("name");
    Object& _stamp = field("stamp");
    ParticleGraphic& _completedParticle = field("completedParticle");
    ParticleGraphic& _activatedParticle = field("activatedParticle");
    Image& _dashes = field("dashes");
    RectTransform& _circle = field("circle");
    // Colour of the frame of a finished city.
    Color _completedTint = field("completedTint", Color{1, 0.85f, 0.35f});

    Vec3 _citySize{1};
};

} // namespace game
