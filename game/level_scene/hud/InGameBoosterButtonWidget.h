#pragma once

#include "engine/container/Hooks.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class BoosterPrices;
class ChefsJourneyManager;
class FeatureManager;
class Freebies;
class GameplayTutorialManager;
class LevelStatusData;
class PlayerInventoryModel;
class SpeechBubble;
struct BoosterChangedSignal;

// The button of a booster: its cook, and how many the player has or else what one costs. A locked one tells
// the XP that it needs when it is touched.
class InGameBoosterButtonWidget : public RectComponent, public Tickable {
public:
    void Tick() override;

private:
    void Awake() override;
    void Start() override;
    void OnBoosterChanged(const BoosterChangedSignal& signal);
    void Refresh();
    void OnClicked();
    bool IsUnlocked() const;

    BoosterPrices& _boosterPrices = inject;
    ChefsJourneyManager& _chefsJourneyManager = inject;
    FeatureManager& _featureManager = inject;
    Freebies& _freebies = inject;
    GameplayTutorialManager& _tutorials = inject;
    LevelStatusData& _levelStatus = inject;
    Localization& _localization = inject;
    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;

    int _boosterId = field("booster", 0);
    Button& _button = field("button");
    Skeleton& _cook = field("cook");
    Object& _countBadge = field("countBadge");
    Label& _count = field("count");
    Object& _priceBadge = field("priceBadge");
    Label& _price = field("price");
    Object& _freeRibbon = field("freeRibbon");
    SpeechBubble& _tooltip = field("tooltip");
};

} // namespace game
