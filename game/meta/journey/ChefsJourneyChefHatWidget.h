#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class AudioManager;

// The hat of a rank, which fills while the player watches. There is one in the bundle of each "rank_N".
class ChefsJourneyChefHatWidget : public RectComponent {
public:
    static constexpr int Count = 12;
    // Number of the hat, from 1, for the rank with this index. Neighbouring ranks may share a hat.
    static int NumberFor(int rank, int rankCount) { return 1 + Count * rank / rankCount; }

    void ResetHat();
    Task<> PlayFillAnimation(Seconds duration);
    // The badge lands on the full hat.
    Task<> PlayImpact();
    void PlayShine();

private:
    AudioManager& _audioManager = inject;

    Image& _front = field("front");
    Transform& _badge = field("badge");
    Transform& _glow = field("glow");
};

} // namespace game
