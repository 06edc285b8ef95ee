#pragma once

#include "board/level/LevelSignals.h"
#include "specials/SpecialItem.h"
#include "specials/tnt/OrderByDistancePopTransaction.h"

namespace game {

// How one kind of TNT explodes.
struct TNTKind {
    int ItemId;
    DistanceMethod Method = DistanceMethod::Chebyshev;
    // 1 is the centre alone.
    int Radius = 3;
    float DelayPerDistance = 0.05f;
    // The pause between the first explosion and the blue copy, where the enhanced mode has charged the TNT.
    Seconds Rest{0};
    CameraShake Shake = CameraShake::TntPop;
    // The live events count it as this many TNTs.
    int Count = 1;
    std::string_view Sound = "sfx_tnt_pop";
    // Whether the sound begins with the item's clip and booms at its end.
    bool IsHeardBefore = false;
    std::string_view Effect = "tnt_explosion_effect";
    std::string_view BlueEffect = "tnt_enhanced_explosion_effect";
};

// Clears the cells around it: a TNT, the small one that a discoball makes, and two of them together.
class TNT : public SpecialItem {
public:
    // Also knows explosions that have no item, such as a chilibomb's.
    static const TNTKind& KindOf(int itemId);

    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
};

} // namespace game
