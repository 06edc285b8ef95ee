/*
 * Finds the picture of a reward in two steps: a switch covers the types with a field of their own,
 * and the rest are looked up in the table of in-game boosters.
 */
#include "economy/rewards/RewardVisualIcons.h"

#include "economy/InGameBoosters.h"
#include "engine/assets/ContentCheck.h"
#include "engine/graphics/Sprite.h"

namespace game {

REGISTER_COMPONENT(RewardVisualIcons);

void RewardVisualIcons::CheckContent(ContentCheck& check)
{
    // GetSprite() uses a position in the table as an index into the pictures, so both need the
    // same length.
    if (_inGameBoosters.size() != inGameBoosters.size())
        check.Refuse("it needs {} pictures of boosters, in the order of game/economy/InGameBoosters.h",
                     inGameBoosters.size());
}

const Sprite* RewardVisualIcons::GetSprite(RewardTypes type) const
{
    switch (type) {
    case RewardTypes::Money:
        return _money;
    case RewardTypes::Coin:
        return _coin;
    case RewardTypes::XP:
        return _xp;
    case RewardTypes::Energy:
        return _energy;
    // An unlimited booster shares the picture of the counted one; RewardVisual tells them apart by
    // a badge.
    case RewardTypes::Helibomb:
    case RewardTypes::UnlimitedHelibomb:
        return _helibomb;
    case RewardTypes::Rocket:
    case RewardTypes::UnlimitedRocket:
        return _rocket;
    case RewardTypes::TNT:
    case RewardTypes::UnlimitedTNT:
        return _tnt;
    case RewardTypes::Discoball:
    case RewardTypes::UnlimitedDiscoball:
        return _discoball;
    case RewardTypes::MoneyMultiplier:
        return _moneyMultiplier;
    case RewardTypes::LiveopsMultiplier:
        return _liveopsMultiplier;
    default:
        break;
    }
    const InGameBooster* const booster = FindInGameBooster(type);
    // The distance from the start of the table is the index: the third booster gives 2.
    return booster != nullptr ? _inGameBoosters[static_cast<std::size_t>(booster - inGameBoosters.data())]
                              : nullptr;
}

const Sprite* RewardVisualIcons::GetClocheIcon(std::size_t rewardCount, Cloche cloche) const
{
    if (rewardCount < 2)
        return nullptr;
    // Two rewards give index 0, three or four give 1, and five or more give 2.
    return (cloche == Cloche::Open ? _openCloches : _closedCloches)[rewardCount == 2   ? 0
                                                                    : rewardCount <= 4 ? 1
                                                                                       : 2];
}

} // namespace game
