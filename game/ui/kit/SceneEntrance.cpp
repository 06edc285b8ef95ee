#include "engine/animation/Property.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

// Lets the people and things of a small scene pop up one after the other whenever it comes into view.
class SceneEntrance : public RectComponent {
    void Awake() override
    {
        if (!_parts.empty())
            return;
        const std::vector<Transform*>& all = transform().Children();
        for (std::size_t i = 1; i < all.size(); ++i)
            _parts.push_back(static_cast<RectTransform*>(all[i]));
    }

    void OnEnable() override
    {
        static const Tween::Property size =
            engine::property<&RectTransform::Squeeze, &RectTransform::SetSqueeze>();
        Tween::Kill(this);
        Seconds delay = _delay;
        for (RectTransform* const part : _parts) {
            part->SetSqueeze(0.01f);
            Tween::To(part, size, Vec4(1), 0.35s, Ease::OutBack()).SetDelay(delay).SetTarget(this);
            delay += _interval;
        }
    }

    // In the order in which they pop up. If the template names none, these are all children but the first,
    // which is the ground.
    std::vector<RectTransform*> _parts = field("parts");
    Seconds _delay = field("delay", 0.1s);
    Seconds _interval = field("interval", 0.08s);
};

REGISTER_COMPONENT(SceneEntrance);

} // namespace game
