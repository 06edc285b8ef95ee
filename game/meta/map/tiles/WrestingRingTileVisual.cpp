/*
 * Ties particles to the building's animation: events in its clips start the fires and the dust, so
 * both keep time with the figures.
 */
#include "engine/graphics/ParticleSystem.h"
#include "meta/map/tiles/TileVisual.h"

namespace game {

// A ring between fires, in which dust flies when the wrestlers meet.
class WrestingRingTileVisual : public TileVisual {
public:
    void Init(const TileData& tile, TileStatus status) override
    {
        TileVisual::Init(tile, status);
        // Tile::Init() starts the idle clip only after this call, so the subscription is in place
        // when "idle_start" first comes.
        SubscribeToEvents(this, &WrestingRingTileVisual::OnAnimationEvent);
    }

private:
    void OnAnimationEvent(const AnimationEvent& event)
    {
        // Other events of the clips, such as those of the unlock animation, match neither name and
        // are ignored.
        if (event.Name == _idleStart.Name)
            for (ParticleSystem* const fire : _fire)
                fire->Play();
        else if (event.Name == _clash.Name)
            _crash.Play();
    }

    AwaitedEvent _idleStart = awaited("lives:idle_start");
    AwaitedEvent _clash = awaited("special:clash_effect");

    std::vector<ParticleSystem*> _fire = field("fire");
    ParticleSystem& _crash = field("crash");
};
REGISTER_COMPONENT(WrestingRingTileVisual, TileVisual);

} // namespace game
