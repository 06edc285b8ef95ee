#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class AudioManager;
class EffectsManager;
class EnhancedManager;
class Level;
class LevelInputSystem;
class LevelPhantomWallData;
class SpecialItem;

// Two special items become one, which pops at once: the swiped one slides onto the other. Combinations that
// begin otherwise derive from it.
class ComboMergeTransaction : public Transaction {
public:
    // The State of both items has to be Merging already, so that nothing else takes them.
    ComboMergeTransaction& SetData(const ItemData& swiped, const ItemData& target);

    Task<> Start() override;

protected:
    SpecialItem& Swiped() const;
    SpecialItem& Target() const;
    // A unit vector in the world.
    Vec2 Direction() const;

    // Nothing falls into the two cells until this ends.
    void AddWalls() const;
    // Puts the combination into the target's cell and pops it.
    virtual void PopCombo();

    AudioManager& _audioManager = inject;
    EffectsManager& _effectsManager = inject;
    EnhancedManager& _enhancedManager = inject;
    Level& _level = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;

    ItemData _swiped;
    ItemData _target;

private:
    void LoadRocket() const;
    void BlowWind() const;
};

} // namespace game
