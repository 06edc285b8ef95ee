#pragma once

#include "economy/InventorySignals.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class AudioManager;
class BoosterPrices;
class ChefsJourneyManager;
class FeatureManager;
class Freebies;
class PlayerInventoryModel;
class PopupManager;
class SpeechBubble;
class TimerService;
class UnlimitedInventoryItem;

// A special item that the next level may begin with. A touch chooses it, and buys one first where the player
// has none. The level uses it up, so what was chosen and not played isn't lost.
class PreLevelBoosterWidget : public RectComponent {
public:
    int ItemId() const { return _itemId; }
    bool IsSelected() const { return _isSelected; }
    // Whether the player sees that using it costs none. The time may have run out since the last second.
    bool IsShownAsUnlimited() const;

    // Shows the player's current supply.
    void UpdateWidget();

private:
    enum class Supply { Locked, Unlimited, Free, None, Owned };

    void Awake() override;

    void OnClicked();
    void OnCountChanged(const PreLevelBoosterChangedSignal& signal);
    void OnRemainingTimeUpdated(const PreLevelBoosterRemainingLimitedTimeUpdatedSignal& signal);
    void OnUnlimitedDeactivated(const PreLevelBoosterLimitedTimeDeactivatedSignal& signal);

    Supply GetSupply() const;
    UnlimitedInventoryItem& Item() const;
    int Price() const;
    // False if the player lacks the coins. The shop opens then.
    bool Buy();
    void OnPostPurchase();
    void Select(bool isSelected);
    void ShowRemainingTime(Ticks time);

    AudioManager& _audioManager = inject;
    BoosterPrices& _boosterPrices = inject;
    ChefsJourneyManager& _chefsJourney = inject;
    FeatureManager& _featureManager = inject;
    Freebies& _freebies = inject;
    Localization& _localization = inject;
    PlayerInventoryModel& _inventory = inject;
    PopupManager& _popupManager = inject;
    SignalBus& _bus = inject;
    TimerService& _timerService = inject;

    int _itemId = field("itemId", 0);
    Button& _button = field("button");
    Image& _face = field("face");
    Image& _picture = field("picture");
    Sprite& _plainFace = field("plainFace");
    Sprite& _selectedFace = field("selectedFace");
    Object& _tick = field("tick");
    Object& _lock = field("lock");
    SpeechBubble& _lockTip = field("lockTip");
    Object& _free = field("free");
    Object& _count = field("count");
    Label& _countText = field("countText");
    Object& _price = field("price");
    Label& _priceText = field("priceText");
    // Shown while the booster can be used without limit.
    Object& _unlimited = field("unlimited");
    Label& _unlimitedTime = field("unlimitedTime");

    bool _isSelected = false;
};

} // namespace game
