#pragma once

#include "board/transactions/PopCollectTransaction.h"

namespace game {

class EffectsManager;

// Pops a coloured piece that a goal still needs, then lets it fly to the goal panel.
class MatchItemCollectTransaction : public PopCollectTransaction {
public:
    // The flash where a piece sets out for the goal panel. It hides the piece's start, since many set out at
    // once after an explosion.
    static constexpr std::string_view LeavingEffect = "match_item_leaving_effect";

    Task<> Start() override;

private:
    void OnLeaving(const Vec3& place) override;

    EffectsManager& _effectsManager = inject;
};

} // namespace game
