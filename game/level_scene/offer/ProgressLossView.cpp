/*
 * Shows one loss, with a cook who talks about it in a bubble. Show() lets Fill() switch on the
 * parts for this kind of loss, then animates the cook and opens the bubble. Events go through
 * ShowLiveops(), which prefers a reward within reach to plain tokens. Hide() returns its tween, so
 * that a caller can wait for the bubble to close.
 */
#include "level_scene/offer/ProgressLossView.h"

#include "engine/animation/Skeleton.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "level_scene/offer/ProgressAtStake.h"
#include "liveops/BaseLiveopsController.h"
#include "ui/widgets/SteppedProgressBar.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(LostThing);
REGISTER_COMPONENT(ProgressLossView);

void LostThing::Show(int count, const Sprite* picture)
{
    if (picture != nullptr)
        _picture.SetSprite(picture);
    if (_count != nullptr)
        _count->SetText(GroupDigits(count));
    object().SetActive(true);
}

void ProgressLossView::Show(const ProgressLoss& loss, CookEntrance cook)
{
    Fill(loss);
    // Starting from 0 makes the bubble open anew even when one loss replaces another that is
    // already on show.
    _bubble.SetLocalScale(0.0f);
    if (cook == CookEntrance::Enters)
        Enter();
    else
        _cook.Play("pleads", {.IsLooping = true});
    _bubble.ScaleTo(1, 0.25s, Ease::InBack(0.8f));
}

void ProgressLossView::Enter()
{
    RectTransform& place = _cookGroup.Rectangle();
    // The goal is read before the shift, so the cook must stand in his place when this is called.
    // At a width of 400 he starts 50 to the left and slides back.
    const float x = place.LocalPosition().x;
    place.SetLocalPosition(place.LocalPosition() - Vec3(0.125f * place.Size().x, 0, 0));
    place.LocalMoveXTo(x, 0.3s, Ease::OutQuart);
    place.SetLocalScale(0.9f);
    place.ScaleTo(1, 0.3s, Ease::OutCubic);
    _cookGroup.SetAlpha(0);
    _cookGroup.FadeTo(1, 0.3s, Ease::OutCubic);
    _cook.Play("worried", {.IsLooping = true});
}

Tween ProgressLossView::Hide()
{
    return _bubble.ScaleTo(0, 0.15s, Ease::InBack(0.8f));
}

void ProgressLossView::Fill(const ProgressLoss& loss)
{
    // The same view shows different losses one after the other, so all parts go off before a kind
    // switches on its own.
    for (LostThing* const thing : {&_streak, &_energy, &_money})
        thing->object().SetActive(false);
    for (LostThing* const token : _tokens)
        token->object().SetActive(false);
    for (Object* const plus : _plusSigns)
        plus->SetActive(false);
    _reward.SetActive(false);

    switch (loss.What) {
    case ProgressLoss::Kind::WinStreak:
        // Amount counts from 1, the pictures from 0: a streak of 3 takes the third picture.
        // FindLosses() reports no streak below 1.
        _streak.Show(loss.Amount, _streakPictures.at(static_cast<std::size_t>(loss.Amount - 1)));
        if (loss.Energy > 0) {
            _plusSigns.front()->SetActive(true);
            _energy.Show(loss.Energy);
        }
        _text.SetText(loss.Energy > 0 ? _localization.Format("ego_win_streak_lost_energy", loss.Energy)
                                      : _localization.Find("ego_win_streak_lost"));
        return;
    case ProgressLoss::Kind::Liveops:
        ShowLiveops(loss.Liveops);
        return;
    case ProgressLoss::Kind::Money:
        _money.Show(loss.Amount);
        _text.SetText(_localization.Find("ego_money_lost"));
        return;
    }
}

void ProgressLossView::ShowLiveops(const std::vector<LiveOpsProgressData>& liveops)
{
    // A single event with reward steps displaces the tokens of all events. As the list begins with
    // the most important event, the first match is the one to show.
    const auto reached = std::ranges::find_if(
        liveops, [](const LiveOpsProgressData& progress) { return !progress.RewardSteps.empty(); });
    if (reached == liveops.end()) {
        // Stops at the shorter of the two lists. Sign i stands before token i, so three events
        // show tokens 0 to 2 with signs 1 and 2; sign 0 belongs to the energy.
        for (std::size_t i = 0; i < std::min(liveops.size(), _tokens.size()); ++i) {
            _tokens[i]->Show(liveops[i].Progress, liveops[i].Liveops->Picture("token"));
            if (i > 0)
                _plusSigns[i]->SetActive(true);
        }
        _text.SetText(_localization.Find("ego_liveops_token_progress_lost"));
        return;
    }

    std::vector<ProgressStep> steps;
    for (const LiveopsStep& step : reached->RewardSteps)
        steps.push_back({.Value = step.Count, .Rewards = step.Rewards});
    _reward.SetActive(true);
    _rewardIcon.SetSprite(reached->Liveops->Picture("logo"));
    _rewardNumbers.object().SetActive(steps.size() == 1);
    // This has to read the steps before they are moved into the bar below. There is at least one,
    // since the event was chosen for having some.
    _rewardNumbers.SetText(GroupDigits(reached->TotalCollectedTokenCountWithPromised) + "/" +
                           GroupDigits(steps.front().Value));
    _rewardBar.Show(std::move(steps), reached->TotalCollectedTokenCountWithPromised);
    _text.SetText(_localization.Format("ego_liveops_progress_reward_lost", reached->Liveops->TokenName()));
}

} // namespace game
