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
    const Sprite* _money = field("money");
    const Sprite* _coin = field("coin");
    const Sprite* _xp = field("xp");
    const Sprite* _energy = field("energy");
    const Sprite* _helibomb = field("helibomb");
    const Sprite* _rocket = field("rocket");
    const Sprite* _tnt = field("tnt");
    const Sprite* _discoball = field("discoball");
    const Sprite* _moneyMultiplier = field("moneyMultiplier");
    const Sprite* _liveopsMultiplier = field("liveopsMultiplier");

    // Of the table `inGameBoosters`, in its order.
    std::vector<Sprite*> _inGameBoosters = field("inGameBoosters");
    // Silver, gold, diamond.
    std::vector<Sprite*> _closedCloches = field("closedCloches");
    std::vector<Sprite*> _openCloches = field("openCloches");
};

} // namespace game
