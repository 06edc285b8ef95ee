/*
 * Plays a fixed show each time the popup opens: OnPreShow() hides all the parts, then OnShown()
 * brings them in through one sequence. The play button takes taps only when that sequence is over,
 * while the exit button is never locked here. Both buttons end in Dismiss().
 */
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "meta/prelevel/PreLevelInvitation.h"
#include "ui/popups/Popup.h"

namespace game {

// Shows in three steps what money is for, and leads to the level that brings some.
class MoneyInfoPopup : public Popup {
public:
    PopupProperties Properties() const override { return {.BlockerAlpha = 0.9f}; }

private:
    Task<> OnPopulated() override
    {
        _exitButton.Clicked.Add(this, &MoneyInfoPopup::OnExitClicked);
        _playButton.Clicked.Add(this, &MoneyInfoPopup::OnPlayClicked);
        return {};
    }

    Task<> OnPreShow() override
    {
        for (CanvasGroup* const step : _steps)
            step->SetAlpha(0);
        for (CanvasGroup* const arrow : _arrows)
            arrow->SetAlpha(0);
        _play.SetAlpha(0);
        // The button is invisible at first, so it must not react to a tap until its own pop-in has
        // ended.
        _playButton.SetInteractable(false);
        return {};
    }

    // Shows the steps one by one, each with the arrow to the next.
    void OnShown() override
    {
        Sequence steps;
        // An arrow starts 0.1s after its step and takes 0.15s, so both are done at 0.25s. The last
        // step has no arrow if there is one arrow fewer than steps.
        for (std::size_t i = 0; i < _steps.size(); ++i) {
            steps.Append(PopIn(*_steps[i], 0.25s));
            if (i < _arrows.size())
                steps.Join(PopIn(*_arrows[i], 0.15s).SetDelay(0.1s));
        }
        steps.Append(PopIn(_play, 0.25s)).AppendCall([this] { _playButton.SetInteractable(true); });
    }

    static Tween PopIn(CanvasGroup& group, Seconds duration)
    {
        // Set while the sequence is being built, not when this tween starts. Nobody sees the jump,
        // as the alpha is still 0.
        group.transform().SetLocalScale(0.8f);
        return group.FadeTo(1, duration).With(group.transform().ScaleTo(1, duration, Ease::OutBack()));
    }

    void OnExitClicked() { Launch(Dismiss()); }

    void OnPlayClicked()
    {
        _invitation.ShowPreLevelPopup({.TriggerFrom = TriggerFrom::MoneyInfo});
        Launch(Dismiss());
    }

    PreLevelInvitation& _invitation = inject;

    Button& _exitButton = field("exitButton");
    Button& _playButton = field("playButton");
    CanvasGroup& _play = field("play");
    std::vector<CanvasGroup*> _steps = field("steps");
    std::vector<CanvasGroup*> _arrows = field("arrows");
};

REGISTER_COMPONENT(MoneyInfoPopup, Popup);

} // namespace game
