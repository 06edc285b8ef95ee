#pragma once

#include "economy/Reward.h"
#include "engine/container/Listeners.h"
#include "engine/tasks/Completion.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

class AudioManager;
class ProgressBar;
class RewardMarker;

// The player gets these rewards for `Step` tokens.
struct RewardTrackerWidgetData {
    int Step = 0;
    std::vector<Reward> Rewards;
};

// The bar behind a button beside the map (see MetaLiveopsButtonWidget). When tokens have come, it slides out,
// fills up, lets the rewards pop that it reaches and slides back. It only shows them: whoever counted the
// tokens has granted them.
class RewardTrackerWidget : public RectComponent {
public:
    // The bar is behind its button again.
    Listeners<> Closed;

    // The steps in ascending order, and how many tokens the player has.
    void Initialize(std::vector<RewardTrackerWidgetData> steps, int count);
    // Shows `amount` more tokens. The task ends when the bar has filled, before it slides back.
    Task<> AddProgress(int amount);
    bool IsShowingProgress() const { return _isOut && !_shown.IsDone(); }

private:
    void Awake() override;

    Task<> ShowProgress();
    Task<> FillToNextStep();
    Task<> PopReward();
    void PlaceReward();
    Tween Slide(float offset, Seconds duration, Ease ease);
    // How full the bar is with `count` tokens: 0 at the last reward, 1 at the next one.
    float PartAt(int count) const;

    AudioManager& _audioManager = inject;

    RectTransform& _content = field("content");
    CanvasGroup& _group = field("group");
    ProgressBar& _bar = field("bar");
    RewardMarker& _reward = field("reward");
    // Parent of _reward, which moves and fades with it.
    CanvasGroup& _rewardGroup = field("rewardGroup");
    ParticleGraphic& _popEffect = field("popEffect");
    // Horizontal offset at which the bar is hidden behind its button.
    float _hiddenOffset = field("hiddenOffset", -150.0f);

    std::vector<RewardTrackerWidgetData> _steps;
    // Index in _steps of the reward that the bar shows.
    std::size_t _next = 0;
    // The number of tokens that the bar shows, and the one to which it is filling up.
    int _count = 0, _target = 0;
    // When the bar slides back, unless it reaches the last reward before that.
    Seconds _end{0};
    bool _isOut = false;
    Completion _shown;
    Vec2 _contentPlace{0}, _rewardPlace{0};
};

} // namespace game
