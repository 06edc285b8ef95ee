/*
 * Animates a bar that catches up with a growing number of tokens, one step at a time. AddProgress
 * only raises the target and waits; a single ShowProgress loop moves the shown count towards it
 * through FillToNextStep and PopReward. _next names the section of the bar that is being filled,
 * and PartAt measures within it. Initialize must come first, since AddProgress does nothing
 * without steps.
 */
#include "meta/liveops/RewardTrackerWidget.h"

#include "economy/rewards/RewardMarker.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/ProgressBar.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(RewardTrackerWidget);

namespace {

constexpr Seconds Appearing = 0.4s, Filling = 0.4s, Popping = 0.2s;
// The bar stays out for this time, and longer for each reward that it reaches.
constexpr Seconds Staying = 1.25s, StayingForReward = 0.6s;
constexpr float Rise = 50;

} // namespace

void RewardTrackerWidget::Awake()
{
    // The template holds the places of the open bar. They must be read before the content is moved
    // away.
    _contentPlace = _content.AnchoredPosition();
    _rewardPlace = _rewardGroup.Rectangle().AnchoredPosition();
    _content.SetAnchoredPosition(_contentPlace + Vec2(_hiddenOffset, 0));
    _group.SetAlpha(0);
    _group.SetBlocksTouches(false);
}

void RewardTrackerWidget::Initialize(std::vector<RewardTrackerWidgetData> steps, int count)
{
    _steps = std::move(steps);
    if (_steps.empty())
        return;
    _count = _target = std::min(count, _steps.back().Step);
    const auto next = std::ranges::upper_bound(_steps, _count, {}, &RewardTrackerWidgetData::Step);
    // With steps 2, 5 and 10, a count of 5 gives index 2, as step 5 has been reached. A count of
    // 10 would give 3, so the index stays at the last step and the bar is full.
    _next = std::min(static_cast<std::size_t>(next - _steps.begin()), _steps.size() - 1);
    _bar.SetPart(PartAt(_count));
    _reward.Show(_steps[_next].Rewards);
    PlaceReward();
}

Task<> RewardTrackerWidget::AddProgress(int amount)
{
    if (_steps.empty())
        co_return;
    _target = std::min(_target + amount, _steps.back().Step);
    const auto rewards = std::ranges::count_if(_steps, [this](const RewardTrackerWidgetData& step) {
        return step.Step > _count && step.Step <= _target;
    });
    // Counted from now, so sliding out and filling are included: one reward gives 1.25 + 0.6 =
    // 1.85 seconds.
    _end = Time::Now() + Staying + StayingForReward * static_cast<float>(rewards);
    // Must come before the launch: ShowProgress fills only while this isn't done.
    _shown.Reset();
    if (!_isOut)
        Launch(ShowProgress());
    co_await _shown;
}

Task<> RewardTrackerWidget::ShowProgress()
{
    _isOut = true;
    _audioManager.PlayOnce("sfx_reward_tracker_progress_bar_slide_out");
    _group.FadeTo(1, 0.05s);
    _group.SetBlocksTouches(true);
    Slide(0, 0.25s, Ease::OutBack());
    co_await Delay(Appearing);
    // More tokens may arrive until the bar slides back.
    while (!_shown.IsDone()) {
        while (_count < _target)
            co_await FillToNextStep();
        _shown.Complete();
        if (_count < _steps.back().Step)
            co_await Until([this] { return Time::Now() >= _end; });
    }
    // Cleared before the slide, so that tokens arriving during it start a new ShowProgress.
    _isOut = false;
    _audioManager.PlayOnce("sfx_reward_tracker_progress_bar_slide_in");
    Slide(_hiddenOffset, 0.2s, Ease::InBack()).OnComplete([this] {
        Closed.Tell();
        // More tokens may have brought it out again.
        if (_isOut)
            return;
        _group.SetBlocksTouches(false);
        _group.FadeTo(0, 0.05s);
    });
}

Task<> RewardTrackerWidget::FillToNextStep()
{
    const int step = _steps[_next].Step;
    // Goes at most to the next step. From 1 to 3 with steps 2 and 5 takes two calls, and the
    // second stops at a third of the bar.
    _count = std::min(_target, step);
    _audioManager.PlayOnce("sfx_reward_tracker_progress_bar_fill");
    co_await _bar.FillTo(PartAt(_count), Filling, Ease::InOutCubic);
    if (_count != step)
        co_return;
    if (_next + 1 < _steps.size())
        _bar.FillTo(0, 0.1s);
    co_await PopReward();
}

Task<> RewardTrackerWidget::PopReward()
{
    _audioManager.PlayOnce("sfx_reward_tracker_reward_pop");
    _popEffect.Play();
    RectTransform& reward = _rewardGroup.Rectangle();
    reward.ScaleTo(1.2f, Popping);
    _rewardGroup.FadeTo(0, Popping);
    co_await reward.AnchoredMoveYTo(_rewardPlace.y + Rise, Popping);
    co_await Delay(Popping);
    if (_next + 1 == _steps.size())
        co_return;
    // Moves PartAt to the next section, which begins at 0, where the bar has just been emptied.
    // After the last step the reward stays faded out.
    _reward.Show(_steps[++_next].Rewards);
    PlaceReward();
    reward.SetAnchoredPosition(_rewardPlace - Vec2(0, Rise));
    reward.AnchoredMoveYTo(_rewardPlace.y, 0.1s);
    _rewardGroup.SetAlpha(0);
    _rewardGroup.FadeTo(1, 0.1s);
}

void RewardTrackerWidget::PlaceReward()
{
    _rewardGroup.Rectangle().SetAnchoredPosition(_rewardPlace);
    _rewardGroup.Rectangle().SetLocalScale(1);
    _rewardGroup.SetAlpha(1);
}

Tween RewardTrackerWidget::Slide(float offset, Seconds duration, Ease ease)
{
    return _content.AnchoredMoveXTo(_contentPlace.x + offset, duration, ease);
}

float RewardTrackerWidget::PartAt(int count) const
{
    // The first section begins at 0. Steps must be above 0 and differ from each other, or this
    // divides by zero.
    const int last = _next > 0 ? _steps[_next - 1].Step : 0;
    return static_cast<float>(count - last) / static_cast<float>(_steps[_next].Step - last);
}

} // namespace game
