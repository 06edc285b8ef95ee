/*
 * Finds the event's button, shakes the play button and sends the token visual from one to the
 * other, telling the event and its button when the first token lands. SetData() has to come before
 * Run(), which uses the event without checking it.
 */
#include "liveops/MetaLiveopsRewardTokenCollectAttention.h"

#include "economy/rewards/MetaLiveopsRewardTokenRewardVisual.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "liveops/BaseLiveopsController.h"
#include "liveops/LiveopsButtons.h"
#include "meta/liveops/MetaLiveopsButtonWidget.h"
#include "meta/screens/MetaScreen.h"

namespace game {

// All events at once, after the level's own rewards.
AttentionProperties MetaLiveopsRewardTokenCollectAttention::GetProperties() const
{
    return {.Name = "dummy_meta_collect",
            .Priority = AttentionPriorities::BirthdayCakeCandleCollect,
            .Group = AttentionGroup::LevelWonRewardsLiveops,
            .Layer = AttentionLayers::Home};
}

Task<> MetaLiveopsRewardTokenCollectAttention::Run()
{
    const Handle<MetaLiveopsButtonWidget> button = _buttons.Of(*_liveops);
    if (!button)
        co_return;
    _metaScreen.ShakePlayButton();
    auto& tokens = *_visualLoader.GetRewardVisualPrefab<MetaLiveopsRewardTokenRewardVisual>(
        RewardTypes::LiveopsRewardToken);
    tokens.UpdateVisual({.Type = RewardTypes::LiveopsRewardToken, .Amount = _tokens});
    tokens.SetVisual(_liveops->Picture("token"));
    tokens.transform().SetPosition(_metaScreen.PlayButton().Position());
    // The button may vanish while the tokens fly, so it is checked again on arrival. Its reaction
    // is launched rather than awaited, so it plays while the remaining tokens still land.
    tokens.SetOnFirstArrived([this, button] {
        if (!button)
            return;
        _liveops->OnTokensArrived(*button);
        Launch(button->OnFirstRewardIconHit(_tokens));
    });
    co_await tokens.AnimateCollect(button->transform().Position());
}

} // namespace game
