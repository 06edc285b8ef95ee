#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class AudioManager;
class Effect;
class EffectsManager;
class Level;
class LevelData;
class LevelPlacementData;
class Popsicle;

// A hit on a popsicle: the ice cream loses its last cell, and a small popsicle flies from the machine to the
// goals.
class PopsicleHitTransaction : public Transaction {
public:
    // Has to be called before Popsicle::OnHit, which shortens the ice cream.
    PopsicleHitTransaction& SetData(const ItemData& itemData, const Vec3& collectPosition);

    Task<> Start() override;

    // Whether the machine still has to make the small popsicle for this hit.
    bool IsBusyWith(const Popsicle& popsicle) const { return _popsicle == &popsicle && !_isServed; }

private:
    Task<> FreeCell();
    Task<> FlyToGoal(Effect* steam);
    Task<> Fly(Effect* sweet) const;

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;

    ItemData _itemData;
    Popsicle* _popsicle = nullptr;
    Vec3 _position{0};
    Vec3 _collectPosition{0};
    GridIndex _end = GridIndex::Null;
    Color _color;
    // How long it still takes to draw the ice cream back after the previous hit.
    Seconds _startDelay{0};
    bool _isServed = false;
};

} // namespace game
