#pragma once

#include "engine/scene/Component.h"
#include "engine/tasks/Task.h"
#include "meta/map/episodes/EpisodeData.h"

namespace game {

// Something that hangs over a tile: its price, or how long an event still lasts. Its clips have fixed names.
class TileView : public Component {
public:
    virtual void Initialize(const TileData& tile) { _data = &tile; }
    const TileData& Data() const { return *_data; }
    // Whether a touch at this point of the world means its tile, whatever stands behind it.
    bool IsHit(Vec2 point) const;

    Task<> PlayEnterAnimation() { return PlayAnimation("enter"); }
    Task<> PlayExitAnimation() { return PlayAnimation("exit"); }
    // Shows that the tile can't be bought.
    void PlayWrongAnimation() { Launch(PlayAnimation("wrong")); }
    // Draws the player's attention to the view.
    void PlayIdleAnimation() { Launch(PlayAnimation("idle")); }

protected:
    SpriteRenderer& _background = field("background");

private:
    Task<> PlayAnimation(std::string_view clip);

    Skeleton& _skeleton = field("skeleton");

    const TileData* _data = nullptr;
};

} // namespace game
