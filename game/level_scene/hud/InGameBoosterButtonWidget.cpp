/*
 * Shows one booster's state and turns a touch on it into either a selection or a hint. Awake()
 * sets the price once, while count, badges, ribbon and cook are drawn by Refresh(), which runs at
 * the start and on each BoosterChangedSignal with this booster's id. Tick() separately decides
 * whether the button reacts at all.
 */
#include "level_scene/hud/InGameBoosterButtonWidget.h"

#include "board/data/LevelStatusData.h"
#include "boosters/BoosterSignals.h"
#include "boosters/GameplayTutorialManager.h"
#include "economy/BoosterPrices.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/FeatureManager.h"
#include "economy/Freebies.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Log.h"
#include "engine/animation/Skeleton.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

REGISTER_COMPONENT(InGameBoosterButtonWidget);

void InGameBoosterButtonWidget::Awake()
{
    _button.Clicked.Add(this, &InGameBoosterButtonWidget::OnClicked);
    _bus.Subscribe(this, &InGameBoosterButtonWidget::OnBoosterChanged);
    // A booster without an entry in the price list shows 0.
    _price.SetText(_localization.ToText(_boosterPrices.Find(_boosterId).value_or(0)));
}

// Not in Awake(), since the cook's skeleton may not be awake then.
void InGameBoosterButtonWidget::Start()
{
    Refresh();
}

void InGameBoosterButtonWidget::Tick()
{
    _button.SetInteractable(_levelStatus.CanPlay() && !_tutorials.IsPlayingTutorial());
}

void InGameBoosterButtonWidget::OnBoosterChanged(const BoosterChangedSignal& signal)
{
    if (signal.ItemId == _boosterId)
        Refresh();
}

void InGameBoosterButtonWidget::Refresh()
{
    // Count and price badge exclude each other, and both are off while the booster is locked or
    // free. Unlocked and not free, a count of 3 shows the count badge and a count of 0 the price
    // badge.
    const int count = _inventory.InGameBooster(_boosterId).GetClaimedAmount();
    const bool isFree = _freebies.IsBoosterFree(_boosterId);
    const bool isCounted = IsUnlocked() && !isFree;
    _count.SetText(_localization.ToText(count));
    _countBadge.SetActive(isCounted && count > 0);
    _priceBadge.SetActive(isCounted && count == 0);
    _freeRibbon.SetActive(isFree);
    _cook.Play(IsUnlocked() ? "ready" : "locked", {.Mix = 0s});
}

bool InGameBoosterButtonWidget::IsUnlocked() const
{
    return _featureManager.IsUnlocked(FeatureKeys::OfInGameBooster(_boosterId));
}

void InGameBoosterButtonWidget::OnClicked()
{
    // The count isn't checked here: a booster with none left is also announced as selected, and
    // the receivers of the signal have to handle that.
    if (IsUnlocked()) {
        Log::I(fmt::format("OnInGameBoosterClicked {}", _boosterId));
        _bus.Fire(BoosterSelectedSignal{.BoosterId = _boosterId});
        return;
    }
    const std::optional<int> xp =
        _chefsJourneyManager.Data().GetXPOfFeature(FeatureKeys::OfInGameBooster(_boosterId));
    // Without a known XP there is nothing to tell, so the touch has no effect.
    if (!xp)
        return;
    _tooltip.SetText(_localization.Format("unlocks_at_text", *xp));
    _tooltip.ShowFor();
}

} // namespace game
