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
    // The first one is 0.
    void Init(int index, const Sprite* picture, const std::string& name);

    enum class State { Ahead, Current, Completed };
    void Show(State state);
    // The player has just finished it.
    Task<> PlayCompleted();
    // The player has just come to it.
    Task<> PlayUnlocked();

    // The headquarters stands there while the player is in this city.
    const RectTransform& HQPlace() const { return _circle; }

private:
    // Drawn for a city on the left.
    RectTransform& _city = field("city");
    RectTransform& _beside = field("beside");
    Image& _frame = field("frame");
    Image& _picture = field("picture");
    Label& _name = field("name");
    Object& _stamp = field("stamp");
    ParticleGraphic& _stampEffect = field("stampEffect");
    ParticleGraphic& _unlockEffect = field("unlockEffect");
    Image& _dashes = field("dashes");
    RectTransform& _circle = field("circle");
    Skeleton& _lock = field("lock");
    // Colour of the frame of a finished city.
    Color _completedTint = field("completedTint", Color{1, 0.85f, 0.35f});

    Vec3 _citySize{1};
};

} // namespace game
