#pragma once

#include "economy/rewards/RewardVisual.h"

#include <functional>

namespace game {

class LastPlayedLevelData;
class UIEffectLoader;

// The tokens that a won level has brought for a live event. They burst out of the visual's position, gather
// beside the event's button, are counted there and multiplied by the level's bet, and fly into the button:
//     auto& tokens = *_visuals.GetRewardVisualPrefab<MetaLiveopsRewardTokenRewardVisual>(
//         RewardTypes::LiveopsRewardToken);
//     tokens.UpdateVisual({RewardTypes::LiveopsRewardToken, count});
//     tokens.SetVisual(&tokenPicture);
//     tokens.transform().SetPosition(playButton);
//     tokens.SetOnFirstArrived([this] { Punch(_eventButton); });
//     co_await tokens.AnimateCollect(eventButton);
class MetaLiveopsRewardTokenRewardVisual : public RewardVisual {
public:
    void SetOnFirstArrived(std::function<void()> action) { _onFirstArrived = std::move(action); }

    using RewardVisual::AnimateCollect;
    // Ends when the last token has arrived.
    Task<> AnimateCollect(Vec3 destination) override;

private:
    void CountTokens(const Vec3& destination, Seconds gathered, Seconds rest, int bet);
    void Multiply();
    void PlayHit(std::string_view name, const Vec3& position);
    void OnTokenArrived();
    void Reset() override;

    LastPlayedLevelData& _lastPlayedLevelData = inject;
    UIEffectLoader& _effects = inject;

    CanvasGroup& _canvasGroup = field("canvasGroup");
    Label& _count = field("count");
    Transform& _bet = field("bet");
    Label& _betText = field("betText");
    Image& _betBackground = field("betBackground");
    // The background of the multiplier for each bet, from the double one on.
    std::vector<Sprite*> _betBackgrounds = field("betBackgrounds");

    std::function<void()> _onFirstArrived;
    std::vector<Vec2> _offsets;
    int _flyingCount = 0;
    // The middle of the tokens that have gathered.
    Vec3 _gatheringMiddle{0};
};

} // namespace game
