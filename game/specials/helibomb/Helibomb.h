#pragma once

#include "specials/SpecialItem.h"

namespace game {

// Pops what lies around it and flies to what is best to hit. Combined with a rocket or a TNT, it carries that
// there; two helibombs together send off three.
class Helibomb : public SpecialItem {
public:
    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    void OnSpawn(SpawnSource spawnSource) override;
    void OnSwipeStarted() override { Slide(); }

    // Such a helibomb doesn't hit the cells around it when it takes off.
    bool IsMadeByDiscoball() const { return _isMadeByDiscoball; }
    // Where the helibombs start that this one sends off; any further ones start in its middle.
    const std::vector<Transform*>& Starts() const { return _starts; }

private:
    std::vector<Transform*> _starts = field("starts");

    bool _isMadeByDiscoball = false;
};

} // namespace game
