#pragma once

#include "engine/ui/RectTransform.h"

#include <optional>

namespace game {

using namespace engine;

class CurrencyWidget;
enum class RewardTypes;

// What a scene shows over its world: the map's screen, a level's. Its template takes over "screen". Whoever
// shows rewards asks it where they fly.
class UIScreen : public RectComponent {
public:
    // The counter of what the reward gives. Null where the screen has none.
    virtual CurrencyWidget* GetRelatedCurrencyWidget(RewardTypes) const { return nullptr; }
    // In pixels of the screen. Nothing where the reward has no place.
    virtual std::optional<Vec3> GetRewardVisualDestination(RewardTypes) const { return std::nullopt; }
    // A reward without a counter has come to its place.
    virtual void OnRewardLanded(RewardTypes) {}
};

} // namespace game
