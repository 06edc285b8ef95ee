/*
 * Lets the player choose a booster for the next level and buy it if he has none. GetSupply works
 * out afresh how he stands with it, and both the look in UpdateWidget and the answer to a click
 * follow from that. Without enough coins a click leads to the shop, and OnPostPurchase carries on
 * from there. Signals from the inventory redraw the widget in between. The choice itself is kept
 * in _isSelected, which UpdateWidget corrects to fit the supply.
 */
#include "meta/prelevel/PreLevelBoosterWidget.h"

#include "app/time/TimerService.h"
#include "board/data/ItemId.h"
#include "economy/BoosterPrices.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/FeatureManager.h"
#include "economy/Freebies.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/shop/ShopRequestData.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/audio/AudioManager.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

REGISTER_COMPONENT(PreLevelBoosterWidget);

namespace {

constexpr Color LockedTint(94 / 255.0f, 108 / 255.0f, 138 / 255.0f);

// For reports of the shop.
std::string_view GetBoosterName(int itemId)
{
    // Any id but those of the rocket and the TNT is reported as "db".
    return itemId == ItemId::Rocket ? "rocket" : itemId == ItemId::TNT ? "tnt" : "db";
}

} // namespace

void PreLevelBoosterWidget::Awake()
{
    _button.Clicked.Add(this, &PreLevelBoosterWidget::OnClicked);
    _bus.Subscribe(this, &PreLevelBoosterWidget::OnCountChanged);
    _bus.Subscribe(this, &PreLevelBoosterWidget::OnRemainingTimeUpdated);
    _bus.Subscribe(this, &PreLevelBoosterWidget::OnUnlimitedDeactivated);
    _priceText.SetText(std::to_string(Price()));
}

UnlimitedInventoryItem& PreLevelBoosterWidget::Item() const
{
    return _inventory.PreLevelBooster(_itemId);
}

bool PreLevelBoosterWidget::IsShownAsUnlimited() const
{
    return _unlimited.IsActive();
}

int PreLevelBoosterWidget::Price() const
{
    // There is no fallback, so each booster shown needs a price, from Awake on.
    return _boosterPrices.Find(_itemId).value();
}

PreLevelBoosterWidget::Supply PreLevelBoosterWidget::GetSupply() const
{
    // The order decides where several cases hold: a player with three boosters and unlimited time
    // gets Unlimited, and a free booster goes before his own.
    if (!_featureManager.PreLevelBoostersUnlocked)
        return Supply::Locked;
    if (Item().IsUnlimited())
        return Supply::Unlimited;
    if (_freebies.IsBoosterFree(_itemId))
        return Supply::Free;
    return Item().GetClaimedAmount() > 0 ? Supply::Owned : Supply::None;
}

void PreLevelBoosterWidget::UpdateWidget()
{
    const Supply supply = GetSupply();
    const bool isUsable = supply == Supply::Free || supply == Supply::Owned;
    // Unlimited supply selects the booster by itself. Otherwise an earlier choice lasts only while
    // there is a booster to use: when the supply falls from Owned to None, it is dropped.
    _isSelected = supply == Supply::Unlimited || (_isSelected && isUsable);

    _face.SetSprite(_isSelected ? &_selectedFace : &_plainFace);
    for (Image* const image : {&_face, &_picture})
        image->SetTint(supply == Supply::Locked ? LockedTint : White);
    _lock.SetActive(supply == Supply::Locked);
    _free.SetActive(supply == Supply::Free);
    _price.SetActive(supply == Supply::None);
    // The tick takes the place of the count. An unlimited booster is selected but has neither, for
    // it shows its time.
    _tick.SetActive(_isSelected && isUsable);
    _count.SetActive(supply == Supply::Owned && !_isSelected);
    _countText.SetText(std::to_string(Item().GetClaimedAmount()));
    _unlimited.SetActive(supply == Supply::Unlimited);
    if (supply == Supply::Unlimited)
        ShowRemainingTime(Item().UnlimitedTime.RemainingTime());
}

void PreLevelBoosterWidget::ShowRemainingTime(Ticks time)
{
    const auto format = time < std::chrono::hours(1) ? TimerStringFormat::Minimal : TimerStringFormat::Abbr;
    _unlimitedTime.SetText(_timerService.FormatString(time, format, 2));
}

void PreLevelBoosterWidget::OnClicked()
{
    const Supply supply = GetSupply();
    if (supply == Supply::Locked) {
        _lockTip.SetText(_localization.Format(
            "unlocks_at_text",
            _chefsJourney.Data().GetXPOfFeature(FeatureKeys::PreLevelBoosters).value_or(0)));
        _lockTip.ShowFor();
    } else if (supply != Supply::Unlimited && (supply != Supply::None || Buy())) {
        // Reached with a free or owned booster, or right after one was bought. UpdateWidget drops
        // the choice when there is none, so after a purchase this selects. An unlimited booster
        // ignores the touch and stays selected.
        Select(!_isSelected);
    }
}

bool PreLevelBoosterWidget::Buy()
{
    const int price = Price();
    if (!_inventory.Coin.HaveEnough(price)) {
        // The click ends here without a selection. What follows the shop is up to OnPostPurchase.
        _popupManager.Show("shop", ShopRequestData{.CoinNeeded = _inventory.Coin.GetNeededAmount(price),
                                                   .Trigger = ShopOpenTrigger::PreLevelBoosters,
                                                   .TriggerDetails = std::string(GetBoosterName(_itemId)),
                                                   .PostPurchaseAction = [this] { OnPostPurchase(); }});
        return false;
    }
    // Both are saved together.
    _inventory.Coin.Decrement(price);
    Item().Increment(1);
    return true;
}

// The player may have bought coins, the booster itself or neither.
void PreLevelBoosterWidget::OnPostPurchase()
{
    // Buys only if there is still none, so a booster that came from the shop isn't paid for again.
    // The coins are checked first because Buy would otherwise open the shop once more.
    if (GetSupply() == Supply::None && _inventory.Coin.HaveEnough(Price()))
        Buy();
    // The supply is asked again, since Buy may just have changed it.
    if (GetSupply() != Supply::None)
        Select(true);
}

void PreLevelBoosterWidget::Select(bool isSelected)
{
    // Must be set before UpdateWidget, which reads it.
    _isSelected = isSelected;
    _audioManager.PlayOnce(isSelected ? "sfx_button_select" : "sfx_button_deselect");
    UpdateWidget();
}

void PreLevelBoosterWidget::OnCountChanged(const PreLevelBoosterChangedSignal& signal)
{
    // Unclaimed boosters are passed over, as the widget counts claimed ones only.
    if (signal.ItemId == _itemId && signal.Claimed)
        UpdateWidget();
}

void PreLevelBoosterWidget::OnRemainingTimeUpdated(
    const PreLevelBoosterRemainingLimitedTimeUpdatedSignal& signal)
{
    if (signal.ItemId != _itemId)
        return;
    // The time may just have begun.
    if (!_unlimited.IsActive())
        UpdateWidget();
    // While the time runs, only this text changes with each signal.
    ShowRemainingTime(signal.RemainingTimeData);
}

void PreLevelBoosterWidget::OnUnlimitedDeactivated(const PreLevelBoosterLimitedTimeDeactivatedSignal& signal)
{
    if (signal.ItemId != _itemId)
        return;
    // The unlimited supply had selected the booster. Without this, it would stay selected for a
    // player who owns some, though he never chose to use one.
    _isSelected = false;
    UpdateWidget();
}

} // namespace game
