#pragma once

#include "engine/ui/RectTransform.h"

#include <optional>

namespace game {

using namespace engine;

class CurrencyWidget;
enum class RewardTypes;

// The screen that a scene shows over its world, like the map's or a level's. It also tells where rewards fly.
class UIScreen : public RectComponent {
public:
    // The counter of what the reward gives. Null where the screen has none.
    virtual CurrencyWidget* GetRelatedCurrencyWidget(RewardTypes) const { return nullptr; }
    // Where a reward of this type flies, in pixels of the screen. Nothing if the screen has no place for it.
    virtual std::optional<Vec3> GetRewardVisualDestination(RewardTypes) const { return std::nullopt; }
    // A reward without a counter has come to its place.
    virtual void OnRewardLanded(RewardTypes) {}
};

} // namespace game
