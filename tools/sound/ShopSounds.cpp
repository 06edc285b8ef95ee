#include "sound/Recipes.h"

namespace sound {

// The till: its drawer, and coins that fall into it.
static Samples Till()
{
    Samples till = Joined(Knock(240), Bell(PitchOf(19), 0.9), 0.05, 0.8);
    for (int i = 0; i < 7; ++i)
        Mix(till, Coin(), 0.2 + 0.045 * i, 0.45);
    return till;
}

static Recipes ShopSounds()
{
    return {
        // The little bell over the door.
        {"sfx_shop_open",           {0.26, [] { return Joined(Melody({16, 12}, 0.13, 0.6), Knock(320), 0, 0.4); }}},
        {"sfx_purchase_successful",
         {0.36, [] { return Joined(Till(), Melody({12, 16, 19, 24}, 0.09, 0.7), 0.45, 0.8); }}                    },
    };
}

[[maybe_unused]] static const bool areAdded = AddRecipes(ShopSounds());

} // namespace sound
