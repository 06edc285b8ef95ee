#pragma once

#include "economy/Reward.h"
#include "engine/scene/Component.h"

namespace game {

// The pictures of rewards.
class RewardVisualIcons : public Component {
public:
    void CheckContent(ContentCheck& check) override;

    // Null for rewards without a picture.
    const Sprite* GetSprite(RewardTypes type) const;

    // The dish that covers several rewards: silver for two, gold up to four, then with diamonds. Null for
    // less than two.
    enum class Cloche { Closed, Open };
    const Sprite* GetClocheIcon(std::size_t rewardCount, Cloche cloche = Cloche::Closed) const;

private:
    const Sprite* _money = static_cast<Sprite*>(field("money"));
    const Sprite* _coin = static_cast<Sprite*>(field("coin"));
    const Sprite* _xp = static_cast<Sprite*>(field("xp"));
    const Sprite* _energy = static_cast<Sprite*>(field("energy"));
    const Sprite* _helibomb = static_cast<Sprite*>(field("helibomb"));
    const Sprite* _rocket = static_cast<Sprite*>(field("rocket"));
    const Sprite* _tnt = static_cast<Sprite*>(field("tnt"));
    const Sprite* _discoball = static_cast<Sprite*>(field("discoball"));
    const Sprite* _moneyMultiplier = static_cast<Sprite*>(field("moneyMultiplier"));
    const Sprite* _liveopsMultiplier = static_cast<Sprite*>(field("liveopsMultiplier"));

    // Of the table `inGameBoosters`, in its order.
    std::vector<Sprite*> _inGameBoosters = field("inGameBoosters");
    // Silver, gold, diamond.
    std::vector<Sprite*> _closedCloches = field("closedCloches");
    std::vector<Sprite*> _openCloches = field("openCloches");
};

} // namespace game
