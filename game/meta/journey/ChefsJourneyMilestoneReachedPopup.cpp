/*
 * Celebrates a new rank in one scripted sequence. OnPreShow hides all parts, makes the icons and
 * loads the hat; OnShown then launches Celebrate, which fills the hat while the XP count up, moves
 * it to its place, and brings on fireworks and icons. Only after that does a touch close the
 * popup, and without one it closes by itself. OnDismissed destroys what OnPreShow made and reports
 * through OnSeen, so the same popup can be shown again.
 */
#include "meta/journey/ChefsJourneyMilestoneReachedPopup.h"

#include "app/bundles/AssetBundleManager.h"
#include "economy/ChefsJourneyManager.h"
#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ParticleGraphic.h"
#include "meta/journey/ChefsJourneyChefHatWidget.h"
#include "meta/journey/ChefsJourneyFeatureIconWidget.h"
#include "ui/audio/AudioManager.h"
#include "ui/text/TypeWriter.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

namespace game {

REGISTER_COMPONENT(ChefsJourneyMilestoneReachedPopup, Popup);

namespace {

constexpr Seconds FillDuration = 1.5s;
constexpr Seconds LongestLook = 5s;
// Scale and height of the hat while it fills, before it moves to its place.
constexpr float LargeScale = 1.75f;
constexpr float LargeY = 60;
// Maximum for all icons together.
constexpr float RowWidth = 1200;
constexpr float LargestIconScale = 1.5f;

} // namespace

PopupProperties ChefsJourneyMilestoneReachedPopup::Properties() const
{
    // The blocker stays invisible because the popup fades in a background of its own in Celebrate.
    return {.BlockerAlpha = 0,
            .ShowType = AttentionShowType::Default,
            .Priority = AttentionPriorities::ChefJourneyMilestoneReached,
            .Group = AttentionGroup::ChefsJourney,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileInQueue = true};
}

Task<> ChefsJourneyMilestoneReachedPopup::OnPopulated()
{
    // Must be read before OnPreShow, which moves the hat away from the place set in the layout.
    // Celebrate brings it back here.
    _hatPlace = _hatParent.AnchoredPosition();
    return {};
}

Task<> ChefsJourneyMilestoneReachedPopup::OnPreShow()
{
    // The popup may have been shown before, so all that Celebrate changed is set back first.
    _isReady = false;
    _background.SetAlpha(0);
    _title.object().SetActive(false);
    _reachedXpText.SetText(std::to_string(_data.OldMilestone.XP));
    _newRankRewardsText.SetAlpha(0);
    _tapToContinue.SetAlpha(0);
    for (Object* const firework : _fireworks)
        firework->SetActive(false);
    _hatParent.SetLocalScale(0);
    _hatParent.SetAnchoredPosition({_hatPlace.x, LargeY});
    MakeIcons();
    co_await LoadHat();
}

// Hats are large, so only the one that is seen is loaded.
Task<> ChefsJourneyMilestoneReachedPopup::LoadHat()
{
    const int rankCount = static_cast<int>(_chefsJourney.Data().Milestones().size());
    // Keeps an index outside the list within it: with 20 ranks, 20 becomes 19 and -1 becomes 0.
    const int rank = std::clamp(_data.NewMilestone.Index, 0, rankCount - 1);
    _hatBundle = fmt::format("rank_{}", ChefsJourneyChefHatWidget::NumberFor(rank, rankCount));
    // Without its bundle `_hat` stays null, and Celebrate leaves out the steps that need it.
    if (!co_await _assetBundleManager.LoadAssetBundle(_hatBundle))
        co_return;
    _hat = &_assetBundleManager.LoadAsset<Template>(_hatBundle)
                ->Make<ChefsJourneyChefHatWidget>(object().container(), &_hatParent);
    _hat->transform().SetSiblingIndex(0);
    _hat->ResetHat();
}

void ChefsJourneyMilestoneReachedPopup::MakeIcons()
{
    // Generic, because features are strings and rewards are Reward objects. Each icon starts at
    // scale 0 and is seen only once ShowIcons pops it in.
    const auto add = [this](const auto& what) {
        auto& icon = _icon.Make<ChefsJourneyFeatureIconWidget>(object().container(), &_rewards);
        icon.Initialize(what, /*isReached*/ true);
        icon.HideTick();
        icon.transform().SetLocalScale(0);
        _icons.push_back(&icon);
    };
    for (const std::string& feature : _data.NewMilestone.FeatureUnlocks)
        add(feature);
    // Rewards with an amount of 0 or less get no icon.
    for (const Reward& reward : _data.NewMilestone.Rewards)
        if (reward.Amount > 0)
            add(reward);
    // Shrinks the row to fit, but never enlarges it beyond the limit. For icons 200 wide, 3 would
    // allow 1200 / 600 = 2 and get 1.5, while 8 get 1200 / 1600 = 0.75. The check for an empty
    // list also guards front() and the division.
    if (!_icons.empty())
        _rewards.SetLocalScale(std::min(LargestIconScale, RowWidth / (static_cast<float>(_icons.size()) *
                                                                      _icons.front()->Rectangle().Size().x)));
}

Task<> ChefsJourneyMilestoneReachedPopup::Celebrate()
{
    co_await _background.FadeTo(1, 0.5s, Ease::OutCubic);
    co_await _hatParent.ScaleTo(LargeScale, 0.5s, Ease::OutBack()).SetDelay(0.5s);

    // Not awaited, so the number counts up while the hat fills, both over FillDuration.
    _reachedXpText.Count(_data.OldMilestone.XP, _data.NewMilestone.XP, FillDuration);
    if (_hat != nullptr) {
        _fillEffect.Play();
        co_await _hat->PlayFillAnimation(FillDuration);
        _fillEffect.Stop();
        _fillEndEffect.Play();
        co_await _hat->PlayImpact();
    }
    co_await Delay(0.25s);

    _title.object().SetActive(true);
    _title.Play();
    // Not awaited either: the move and the scaling below take the same time and easing, so the hat
    // shrinks on its way and both end together.
    _hatParent.AnchoredMoveTo(_hatPlace, 0.5s, Ease::InBack());
    co_await _hatParent.ScaleTo(1, 0.5s, Ease::InBack());
    if (_hat != nullptr)
        _hat->PlayShine();
    _audioManager.PlayOnce("sfx_cj_fireworks_celebration");
    co_await PlayFireworks();
    co_await ShowIcons();

    co_await Delay(0.3s);
    // Set before the wait below, so that a touch can close the popup during it. Earlier touches
    // are ignored by RequestDismissOnBlockerTouch.
    _isReady = true;
    _tapToContinue.FadeTo(1, 0.5s);
    co_await CloseAfterAWhile();
}

Task<> ChefsJourneyMilestoneReachedPopup::PlayFireworks()
{
    co_await Delay(0.25s);
    for (Object* const firework : _fireworks) {
        firework->SetActive(true);
        co_await Delay(0.1s);
    }
}

Task<> ChefsJourneyMilestoneReachedPopup::ShowIcons()
{
    // With nothing to show, the caption for the rewards stays at the alpha of 0 that OnPreShow
    // gave it.
    if (_icons.empty())
        co_return;
    // One after the other, as each is awaited; the loop below then marks all of them unlocked
    // together.
    for (ChefsJourneyFeatureIconWidget* const icon : _icons)
        co_await icon->PopIn();
    for (ChefsJourneyFeatureIconWidget* const icon : _icons)
        icon->ShowUnlocked();
    _newRankRewardsText.transform().SetLocalScale(5);
    _newRankRewardsText.FadeTo(1, 0.3s);
    co_await _newRankRewardsText.transform().ScaleTo(1, 0.3s, Ease::OutBack(1.1f));
}

Task<> ChefsJourneyMilestoneReachedPopup::CloseAfterAWhile()
{
    co_await Delay(LongestLook);
    co_await Dismiss();
}

Task<> ChefsJourneyMilestoneReachedPopup::RequestDismissOnBlockerTouch()
{
    if (_isReady)
        co_await Dismiss();
}

void ChefsJourneyMilestoneReachedPopup::OnDismissed()
{
    // The list is emptied as its icons go, since MakeIcons only appends and would otherwise keep
    // pointers to destroyed icons.
    for (const ChefsJourneyFeatureIconWidget* const icon : std::exchange(_icons, {}))
        icon->object().Destroy();
    // The hat was made from a template in the bundle, so it goes before the bundle is unloaded.
    if (ChefsJourneyChefHatWidget* const hat = std::exchange(_hat, nullptr))
        hat->object().Destroy();
    // The bundle may have failed to load, and then there is nothing to unload.
    if (_assetBundleManager.IsBundleLoaded(_hatBundle))
        _assetBundleManager.UnloadAssetBundle(_hatBundle);
    // Empty if the popup was opened without data, and calling an empty std::function throws.
    if (_data.OnSeen)
        _data.OnSeen();
}

} // namespace game
