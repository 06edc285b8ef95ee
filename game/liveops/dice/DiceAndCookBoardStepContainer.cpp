/*
 * Draws one step of the board: its payout or a cross mark, and the jumps, effects and sounds when
 * a piece passes or lands. UpdateVisual() comes first, since it stores the reward type by which
 * PlayLanding() picks its sound. The other methods animate the content, and each deals with tweens
 * that an earlier call may have left running.
 */
#include "liveops/dice/DiceAndCookBoardStepContainer.h"

#include "engine/assets/ContentCheck.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"

#include <array>

namespace game {

REGISTER_COMPONENT(DiceAndCookBoardStepContainer);

namespace {

// By DiceAndCookAnimationPowerType.
constexpr std::array<std::string_view, 4> Clips{"normal_jump", "strong_jump", "strong_jump_end",
                                                "normal_jump_end"};
// By DiceAndCookBoardStepRewardType.
constexpr std::array<std::string_view, 3> LandingSounds{
    "dice_and_cook_blue_hat_missed", "dice_and_cook_land_on_tomato", "dice_and_cook_land_on_dice"};

} // namespace

void DiceAndCookBoardStepContainer::UpdateVisual(DiceAndCookBoardStepRewardType type, const Sprite* picture,
                                                 int amount)
{
    _rewardType = type;
    _payout.SetActive(type != DiceAndCookBoardStepRewardType::Miss);
    _crossMark.SetActive(type == DiceAndCookBoardStepRewardType::Miss);
    _image.SetSprite(picture);
    _amountText.SetText(GroupDigits(amount));
    // Drops a hide that is still pending, which would otherwise shrink the new content and switch
    // it off.
    Tween::Kill(&_content);
    _content.object().SetActive(true);
    _content.SetLocalScale(1);
}

void DiceAndCookBoardStepContainer::UpdateValues(int amount)
{
    Transform& text = _amountText.transform();
    // Brings running tweens to their end first, so that quick updates don't start from a
    // half-grown size.
    Tween::Complete(&_content);
    Tween::Complete(&text);
    _content.SetLocalScale(1);
    _amountText.SetText(GroupDigits(amount));
    text.ScaleTo(1.15f, 0.1s, Ease::OutSine).Then(text.ScaleTo(1, 0.1s, Ease::InCubic));
    _content.ScaleTo({1.1f, 1.2f, 1.1f}, 0.1s, Ease::OutSine).Then(_content.ScaleTo(1, 0.1s, Ease::InCubic));
}

void DiceAndCookBoardStepContainer::Animate(DiceAndCookAnimationPowerType power)
{
    // The value is the index, so Clips must keep the order of the enum.
    _skeleton.Play(Clips[static_cast<std::size_t>(power)]);
}

void DiceAndCookBoardStepContainer::PlayStep()
{
    _stepEffect.Play();
    _audioManager.PlayOnce("dice_and_cook_blue_hat_move");
}

void DiceAndCookBoardStepContainer::PlayLanding()
{
    _landingEffect.Play();
    _audioManager.PlayOnce(LandingSounds[static_cast<std::size_t>(_rewardType)]);
}

void DiceAndCookBoardStepContainer::Hide()
{
    _content.object().SetActive(false);
}

void DiceAndCookBoardStepContainer::HideDelayed(Seconds delay)
{
    // Width and height shrink with different overshoot but take equally long, so both are at 0
    // when the height's tween calls Hide().
    _content.ScaleXTo(0, 0.25s, Ease::InBack(1)).SetDelay(delay);
    _content.ScaleYTo(0, 0.25s, Ease::InBack(1.5f)).SetDelay(delay).OnComplete([this] { Hide(); });
}

void DiceAndCookBoardStepContainer::ShowVisual()
{
    // Without Skip, completing a running HideDelayed() would call Hide(). Its end also leaves the
    // scale at 0, from which the content then grows.
    Tween::Complete(&_content, Tween::Callbacks::Skip);
    _content.object().SetActive(true);
    _content.ScaleTo(1, 0.25s, Ease::OutBack(1.5f));
}

void DiceAndCookBoardStepContainer::CheckContent(ContentCheck& check)
{
    // Finds a missing or renamed clip when content is checked, before Animate() asks for it.
    for (const std::string_view clip : Clips)
        if (_skeleton.Find(clip) == nullptr)
            check.Refuse("it needs the clip '{}'", clip);
}

} // namespace game
