/*
 * Builds the bubble in one pass: Show() sorts the rewards, picks a scale from their count, lets
 * Place() size and shift the bubble, then fills the row with visuals borrowed from the loader.
 * Closing goes through the manager, whether by touch or by timer, and it calls Clear() so that the
 * visuals get back to the loader.
 */
#include "economy/rewards/RewardTooltip.h"

#include "app/util/CollectionExtensions.h"
#include "app/util/InputHandler.h"
#include "economy/rewards/RewardTooltipManager.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/Time.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <array>

namespace game {

REGISTER_COMPONENT(RewardTooltip);

namespace {

constexpr float sizePerReward = 150, margin = 38, leastSideWidth = 70;
constexpr float leastHeight = 114, heightPerScale = 151, usableScreenWidth = 0.8f;
constexpr std::size_t fullSizeCount = 8;

// The higher ones come first.
int GetPriority(RewardTypes type)
{
    // The first entry gives 16 and the last gives 1. A type that is not in the list gives 0 and so
    // lands at the end of the row.
    constexpr std::array order{RewardTypes::Discoball,
                               RewardTypes::TNT,
                               RewardTypes::Rocket,
                               RewardTypes::UnlimitedDiscoball,
                               RewardTypes::UnlimitedTNT,
                               RewardTypes::UnlimitedRocket,
                               RewardTypes::Blender,
                               RewardTypes::ChiliBomb,
                               RewardTypes::Slicer,
                               RewardTypes::Hammer,
                               RewardTypes::LiveopsMultiplier,
                               RewardTypes::MoneyMultiplier,
                               RewardTypes::Money,
                               RewardTypes::Energy,
                               RewardTypes::Coin,
                               RewardTypes::XP};
    return static_cast<int>(order.end() - std::ranges::find(order, type));
}

} // namespace

void RewardTooltip::Show(std::vector<Reward> rewards, RewardTooltipDirection direction)
{
    _shownFrame = Time::FrameCount();
    SortInPlace(rewards,
                [](const Reward& a, const Reward& b) { return GetPriority(a.Type) > GetPriority(b.Type); });

    const auto count = static_cast<float>(rewards.size());
    // Up to six rewards get the largest scale, 1.2. From seven on the scale falls so that the row
    // keeps the width of eight at full size: ten rewards get 0.8 and a width of 10 * 150 * 0.8 +
    // 76 = 1276.
    const float scale = std::min(static_cast<float>(fullSizeCount) / std::max(count, 1.0f), 1.2f);
    Place(count * sizePerReward * scale + 2 * margin, leastHeight + heightPerScale * scale, direction);

    // Centres the row on its origin: three rewards at scale 1.2 stand at -180, 0 and 180.
    float x = -(count - 1) / 2 * sizePerReward * scale;
    for (const Reward& reward : rewards) {
        RewardVisual& visual = _visualLoader.GetRewardVisualBase();
        visual.UpdateVisual(reward, scale, &_row, RewardVisual::Appearance::AtOnce);
        visual.transform().SetLocalPosition({x, 0, 0});
        x += sizePerReward * scale;
    }

    transform().SetLocalScale(0);
    transform().ScaleTo(1, 0.25s, Ease::OutBack(1.5f));
    Tween::Pause(3s).SetTarget(this).OnComplete([this] { _manager.HideTooltip(); });
}

// The bubble slides aside where it would leave the screen, as far as its tip allows.
void RewardTooltip::Place(float width, float height, RewardTooltipDirection direction)
{
    const RectTransform& screen = object().FindAbove<Canvas>()->Root().Rectangle();
    const float usable = screen.Size().x / 2 * usableScreenWidth;
    const float tip = screen.ToLocal(transform().Position()).x;
    const float half = width / 2;
    const float overRight = std::max(half + tip - usable, 0.0f),
                overLeft = std::max(half - tip - usable, 0.0f);
    // `right` is how far the bubble reaches to the right of the tip. With `usable` 400, `tip` 300
    // and `width` 436, the bubble would end at 518, so `right` shrinks from 218 to 100. At least
    // 70 stays beside the tip, and the bubble's centre never slides past that of the screen.
    float right = half;
    if (overRight > overLeft)
        right = std::max({half - overRight, leastSideWidth, half - tip});
    else if (overLeft > overRight)
        right = width - std::max({half - overLeft, leastSideWidth, half + tip});

    const float up = direction == RewardTooltipDirection::Up ? 1.0f : -1.0f;
    _bubble.SetSize({width, height});
    _bubble.SetAnchoredPosition({right - half, up * (_tip.Size().y - 10 + height / 2)});
    _tip.SetLocalScale({1, up, 1});
}

void RewardTooltip::Tick()
{
    // The touch that opened the tooltip may end in this same frame and must not close it at once.
    if (InputHandler::IsInputEnded() && Time::FrameCount() > _shownFrame)
        _manager.HideTooltip();
}

void RewardTooltip::OnPointerUp(PointerEvent&)
{
    _popupManager.PauseTouches();
}

void RewardTooltip::Clear()
{
    // Ends only because each Despawn() takes its visual out of the row.
    while (_row.ChildCount() > 0)
        _row.Child(0).object().Get<RewardVisual>().Despawn();
}

} // namespace game
