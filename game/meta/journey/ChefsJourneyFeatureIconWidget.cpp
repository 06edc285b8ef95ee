/*
 * Shows either a feature or a reward with the same set of child objects. A feature finds its look
 * by key, while a reward borrows the first look as background and puts its own sprite on top.
 * Whether the reward object is active also tells ShowUnlocked which of the two is shown, so an
 * Initialize must come before it.
 */
#include "meta/journey/ChefsJourneyFeatureIconWidget.h"

#include "economy/ChefsJourneyData.h"
#include "economy/rewards/RewardVisual.h"
#include "economy/rewards/RewardVisualIcons.h"
#include "engine/assets/ContentCheck.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(ChefsJourneyFeatureIconWidget);

void ChefsJourneyFeatureIconWidget::CheckContent(ContentCheck& check)
{
    // Initialize for a reward takes the first look without checking that there is one.
    if (_looks.empty())
        check.Refuse("rewards have nothing to lie on");
    if (const auto* const journey = check.Find<ChefsJourneyData>("chefs_journey"))
        for (const ChefsJourneyMilestoneData& milestone : journey->Milestones())
            for (const std::string& key : milestone.FeatureUnlocks)
                if (Find(key) == nullptr)
                    check.Refuse("the feature '{}' has no icon", key);
}

const ChefsJourneyFeatureIconWidget::Look* ChefsJourneyFeatureIconWidget::Find(std::string_view key) const
{
    const auto found = std::ranges::find_if(_looks, [&](const Look& look) {
        // A look with the key "lives_" fits "lives_5", while one with "lives" fits only that very
        // key. The first fitting look wins, so an exact key has to stand before a prefix that
        // covers it.
        return look.Key == key || (look.Key.ends_with('_') && key.starts_with(look.Key));
    });
    return found != _looks.end() ? &*found : nullptr;
}

void ChefsJourneyFeatureIconWidget::Initialize(std::string_view featureKey, bool isReached)
{
    const Look* const look = Find(featureKey);
    // Without a look the whole widget is hidden, and its other parts keep their former state.
    object().SetActive(look != nullptr);
    if (look == nullptr)
        return;
    ShowReached(*look, isReached);
    // Clears what an earlier reward may have left, and lets ShowUnlocked treat this as a feature.
    _reward.object().SetActive(false);
    _caption.SetText(_localization.Find(look->Caption));
    // Cuts the look's key off the front: "lives_5" with the key "lives_" puts "5" into the text.
    // An exact match leaves an empty string.
    _value.SetText(
        FillIn(look->Value, {
                                {.Name = "0", .Value = std::string(featureKey.substr(look->Key.size()))}
    }));
}

void ChefsJourneyFeatureIconWidget::Initialize(const Reward& reward, bool isReached)
{
    object().SetActive(true);
    ShowReached(_looks.front(), isReached);
    _reward.object().SetActive(true);
    _reward.SetSprite(_rewardIcons.GetSprite(reward.Type));
    _reward.SetGlow({.Saturation = isReached ? 1.0f : 0.2f});
    // The widget may have shown a feature before, whose caption would otherwise remain.
    _caption.SetText("");
    _value.SetText(GetRewardString(reward, _timerService));
}

Tween ChefsJourneyFeatureIconWidget::PopIn()
{
    _unlockEffect.Play();
    // The returned tween lets the caller wait for the end of the growth.
    return transform().ScaleTo(1, 0.2s, Ease::OutBack());
}

void ChefsJourneyFeatureIconWidget::ShowUnlocked()
{
    if (_reward.object().IsActive())
        return;
    _unlocked.object().SetActive(true);
    // Set to 0 first, so that the mark grows from nothing even if it was shown before.
    _unlocked.SetLocalScale(0);
    _unlocked.ScaleTo(1, 0.3s, Ease::OutBack());
}

void ChefsJourneyFeatureIconWidget::ShowReached(const Look& look, bool isReached)
{
    _icon.SetSprite(isReached ? look.Reached : look.Ahead);
    _tick.SetActive(isReached);
}

} // namespace game
