/*
 * Leads the player through two lessons, dragging a piece and then the rewards, with _step as the
 * state that touches, drags and coroutines share. Begin starts the first lesson; a drop or a touch
 * on the shade launches PlayRewards, which brings the second after a pause. Both coroutines read
 * _step after waiting, so changing it is how the other methods stop them.
 */
#include "liveops/jigsaw/IconicTastesTutorial.h"

#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/kit/Punch.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

REGISTER_COMPONENT(IconicTastesTutorial);

void IconicTastesTutorial::Awake()
{
    _shade.Clicked.Add(this, &IconicTastesTutorial::OnShadeClicked);
}

void IconicTastesTutorial::Begin(const Vec3& cell)
{
    // The rewards lie below the shade until the next lesson.
    _rewards.SetSiblingIndex(_bag.SiblingIndex());
    // The rewards must have moved before this, since Show reads the bag's index to put the shade
    // between the two.
    Show(Step::Drag, "iconic_tastes_tutorial_1", _bag);
    Launch(PlayHand(cell));
}

void IconicTastesTutorial::End()
{
    _step = Step::None;
    Hide();
}

void IconicTastesTutorial::OnDragStarted()
{
    // A drag begun during the pause counts too: PlayRewards then finds the step changed and gives
    // up, and the next drop launches it again.
    _step = _step == Step::Drag || _step == Step::Pause ? Step::Drop : Step::None;
    Hide();
}

bool IconicTastesTutorial::OnDropped()
{
    if (_step != Step::Drop)
        return false;
    Launch(PlayRewards());
    return true;
}

void IconicTastesTutorial::OnShadeClicked()
{
    if (_step != Step::Drag) {
        End();
        return;
    }
    Hide();
    Launch(PlayRewards());
}

void IconicTastesTutorial::Show(Step step, std::string_view term, const Transform& part)
{
    _step = step;
    Transform& shade = _shade.transform();
    // Going to the end first keeps the shade from counting in the part's index. With the shade at
    // 1 and the part at 3, the part slips to 2, and the shade inserted there pushes it back to 3.
    shade.SetSiblingIndex(shade.Parent()->ChildCount());
    shade.SetSiblingIndex(part.SiblingIndex());
    shade.object().SetActive(true);
    _text.SetText(_localization.Find(term));
    _text.Show();
    Punch(_text.transform(), 0.1f, 0.25s);
}

void IconicTastesTutorial::Hide()
{
    _shade.object().SetActive(false);
    _hand.object().SetActive(false);
    _text.object().SetActive(false);
    if (_rewards.SiblingIndex() < _board.SiblingIndex())
        _rewards.SetSiblingIndex(_board.SiblingIndex());
}

// Moves the hand from the bag to the cell, repeatedly.
Task<> IconicTastesTutorial::PlayHand(Vec3 cell)
{
    Transform& hand = _hand.transform();
    hand.object().SetActive(true);
    // The step is read only between rounds of about 2.3 seconds, so it is Hide that makes the hand
    // disappear at once.
    while (_step == Step::Drag) {
        _hand.SetAlpha(0);
        hand.SetPosition(_bag.Position());
        hand.SetLocalScale(1);
        co_await Delay(200ms);
        _hand.FadeTo(1, 0.2s);
        co_await hand.ScaleTo(0.75f, 0.5s, Ease::InSine);
        co_await Delay(200ms);
        co_await hand.MoveTo(cell, 0.75s, Ease::InOutSine);
        co_await _hand.FadeTo(0, 0.15s);
        co_await Delay(500ms);
    }
}

Task<> IconicTastesTutorial::PlayRewards()
{
    _step = Step::Pause;
    co_await Delay(250ms);
    if (_step != Step::Pause)
        co_return;
    _text.transform().SetPosition(_bag.Position());
    Show(Step::Rewards, "iconic_tastes_tutorial_2", _rewards);
}

} // namespace game
