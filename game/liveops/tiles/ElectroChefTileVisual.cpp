/*
 * Plays sparks in time with the building's animation: two animation events, told apart by name,
 * start and stop all the particle systems in the list. A flag remembers whether they are playing.
 */
#include "engine/graphics/ParticleSystem.h"
#include "meta/map/tiles/TileVisual.h"

namespace game {

// A workshop whose coils throw sparks again and again.
class ElectroChefTileVisual : public TileVisual {
public:
    void Init(const TileData& tile, TileStatus status) override
    {
        TileVisual::Init(tile, status);
        SubscribeToEvents(this, &ElectroChefTileVisual::OnAnimationEvent);
    }

private:
    void OnAnimationEvent(const AnimationEvent& event)
    {
        if (event.Name == _sparkStart.Name)
            PlaySparkParticles();
        else if (event.Name == _sparkEnd.Name)
            StopSparkParticles();
    }
    void PlaySparkParticles()
    {
        // The exchange sets the flag and returns its old value, so a second start event without a
        // stop in between doesn't call Play() again.
        if (!std::exchange(_isSparksPlaying, true))
            for (ParticleSystem* const sparks : _sparkParticles)
                sparks->Play();
    }
    void StopSparkParticles()
    {
        // Cleared so that the next start event plays the sparks again.
        _isSparksPlaying = false;
        for (ParticleSystem* const sparks : _sparkParticles)
            sparks->Stop();
    }

    AwaitedEvent _sparkStart = awaited("lives:spark_start");
    AwaitedEvent _sparkEnd = awaited("lives:spark_end");

    std::vector<ParticleSystem*> _sparkParticles = field("sparkParticles");
    bool _isSparksPlaying = false;
};
REGISTER_COMPONENT(ElectroChefTileVisual, TileVisual);

} // namespace game
