/*
 * Plays the short motions of an item's picture as tweens on its own transform, measured from a
 * stored place of rest. The drop, invalid move, wrong tap and swap animations first complete what
 * still runs on the transform, so each starts from a settled pose. The two hints end nothing and
 * hand their looping sequence to the caller. KillAll() settles the transform and removes the glow,
 * and ResetVisuals() builds on it to bring back the pose at rest.
 */
#include "board/items/VisualRoot.h"

#include "app/util/TweenExtensions.h"
#include "engine/graphics/SpriteRenderer.h"

#include <cmath>

namespace game {

REGISTER_COMPONENT(VisualRoot);

namespace {

// The vector with only its longer component.
Vec3 ToAxis(Vec2 direction)
{
    // A tie goes to the vertical: (1, 1) becomes (0, 1, 0). The length of the kept component stays
    // as it is.
    return std::abs(direction.x) > std::abs(direction.y) ? Vec3(direction.x, 0, 0) : Vec3(0, direction.y, 0);
}

// The scale of a picture that is taller by this much and narrower in return; flatter and wider if it is
// negative.
Vec3 Squash(float by, float width)
{
    // With by = -0.04 and width = 1.25 the scale is (1.05, 0.96, 1).
    return {1 - by * width, 1 + by, 1};
}

constexpr int hintCount = 3;
constexpr Seconds hintStep = 0.2s;
constexpr Seconds hintPause = 0.35s;

} // namespace

void VisualRoot::SetRestPosition(const Vec3& position)
{
    // Has to come before ResetVisuals(), which moves the picture to it.
    _restPosition = position;
    ResetVisuals();
}

void VisualRoot::PlayOnDropStartedSquish()
{
    Tween::Complete(&transform());
    // Narrower by the factor by which it gets taller, so the area stays the same. The stretch
    // remains until another animation or ResetVisuals() returns the scale to 1.
    transform().ScaleTo(Vec3(1 / 1.02f, 1.02f, 1), 0.25s);
}

void VisualRoot::PlayOnDropFinishedSquish(Vec2 contactVelocity)
{
    Tween::Complete(&transform());
    // Maps a contact speed of 6 to 0 and of 23 to 1, without clamping. A speed of 6 gives a squish
    // of 0.02 and a jump of 0.02, a speed of 23 gives 0.04 and 0.035. Even at a standstill the
    // squish stays positive, at about 0.013.
    const float speed = (glm::length(contactVelocity) - 6) / 17;
    const float squish = 0.02f + 0.02f * speed;
    const float jump = 0.01f + 0.005f * speed + 0.5f * squish;

    transform().ScaleTo(Squash(-squish, 1.25f), 40ms).Then(transform().ScaleTo(1, 60ms));
    // The delay equals the time of the flattening above, so the item leaves the ground when it is
    // flattest. For the tilt below, 10 degrees grow to 11 and then turn back by 11, which ends at
    // 0.
    transform()
        .LocalMoveYTo(_restPosition.y + jump, 100ms, Ease::OutSine)
        .Then(transform().LocalMoveTo(_restPosition, 100ms, Ease::InSine))
        .SetDelay(40ms);
    // A tilted item tilts a little further before it swings upright.
    if (const float tilt = transform().LocalAngles().z; tilt != 0)
        transform().RotateBy(0.1f * tilt, 50ms).Then(transform().RotateBy(-1.1f * tilt, 70ms));
}

Seconds VisualRoot::PlayInvalidMoveAnimation(Vec2 direction)
{
    // The glow of the touch fades meanwhile.
    Tween::Complete(&transform());
    // The direction must not be zero, since a zero vector can't be normalized. For (0, -2) the
    // axis is (0, -1, 0), along is (0, 1, 0) and across is (1, 0, 0); the absolute value keeps the
    // stretch positive whichever way the item leans.
    const Vec3 axis = glm::normalize(ToAxis(direction));
    const Vec3 along = glm::abs(axis), across = Vec3(1, 1, 0) - along;
    // Distances count from the place of rest, not from the step before, so the last step with 0
    // lands exactly there.
    const auto step = [&](float distance, const Vec3& stretch, Seconds duration, Ease ease) {
        return transform()
            .LocalMoveTo(_restPosition + axis * distance, duration, ease)
            .With(transform().ScaleTo(Vec3(1) + stretch * 0.06f, duration, ease));
    };
    Sequence sequence;
    // Pushes towards the cell and widens as if pressed against it, then swings back past the rest
    // while it lengthens.
    sequence.Append(step(0.15f, across, 70ms, Ease::OutSine));
    sequence.Append(step(-0.05f, along, 90ms, Ease::InOutSine));
    sequence.Append(step(0, Vec3(0), 40ms, Ease::InOutSine));
    // The sum of the three steps, 70 + 90 + 40 ms. Keep it in line with them.
    return 200ms;
}

void VisualRoot::PlayWrongTapAnimation()
{
    KillAll();
    transform().PunchScale(Vec3(0.1f), 200ms, 8);
}

void VisualRoot::PlaySwapScaleAnimation(float to, Seconds duration)
{
    // Comes before the check, so that an item that doesn't grow still ends its previous animation.
    KillAll();
    if (!_growsInSwap)
        return;
    transform()
        .ScaleTo(to, duration / 2, Ease::OutSine)
        .Then(transform().ScaleTo(1, duration / 2, Ease::InSine));
}

Tween VisualRoot::PlaySwipeHintAnimation(Vec2 direction)
{
    // The way starts and ends at the current position rather than at _restPosition, so each loop
    // joins the one before without a jump.
    const Vec3 start = transform().LocalPosition();
    // With a direction of (1, 0) and a strength of 1 the offsets are 0.085, 0.0425, 0.085 and 0.
    const Vec3 end = start + ToAxis(direction) * (0.085f * _hintStrength);
    Sequence sequence;
    sequence.Append(transform().LocalMoveTo(end, hintStep, Ease::OutSine));
    sequence.Append(transform().LocalMoveTo((start + end) * 0.5f, hintStep, Ease::Linear));
    sequence.Append(transform().LocalMoveTo(end, hintStep, Ease::OutSine));
    sequence.Append(transform().LocalMoveTo(start, hintStep, Ease::Linear));
    sequence.AppendInterval(hintPause);
    return sequence.SetLoops(hintCount);
}

Tween VisualRoot::PlayHintScaleAnimation()
{
    const Glow endGlow = EndGlow();
    Sequence sequence;
    // Strength 0 is the normal look and 1 the peak. At 0.5, with the default fields, the scale is
    // 1.03 and the brightness 1.125. Each glow is joined to the scale step, so both run at the
    // same time.
    const auto append = [&](float strength, Ease ease, Ease glowEase) {
        sequence.Append(transform().ScaleTo(1 + 0.06f * _hintStrength * strength, hintStep, ease));
        for (SpriteRenderer* const sprite : _spritesToGlow)
            sequence.Join(TweenItemMaterial(*sprite,
                                            {.Brightness = std::lerp(1.0f, endGlow.Brightness, strength),
                                             .Saturation = std::lerp(1.0f, endGlow.Saturation, strength),
                                             .Contrast = std::lerp(1.0f, endGlow.Contrast, strength)},
                                            hintStep, glowEase));
    };
    append(1, Ease::OutSine, Ease::Linear);
    append(0.5f, Ease::Linear, Ease::Linear);
    append(1, Ease::OutSine, Ease::OutSine);
    // Back to the normal look, so that the pause shows the item unchanged and the next round
    // starts from there.
    append(0, Ease::Linear, Ease::Linear);
    sequence.AppendInterval(hintPause);
    return sequence.SetLoops(hintCount);
}

void VisualRoot::Hide()
{
    // A scale tween that still ran would overwrite the 0 set below.
    KillAll();
    transform().SetLocalScale(0);
}

void VisualRoot::SetCrossDropRotation(float degrees)
{
    // Running tweens go on. PlayOnDropFinishedSquish() later reads this angle to swing the item
    // upright.
    transform().SetLocalAngles({0, 0, degrees});
}

void VisualRoot::KillAll()
{
    Tween::Complete(&transform());
    for (SpriteRenderer* const sprite : _spritesToGlow) {
        // The glow is dropped where it stands instead of being completed, because the next line
        // replaces it anyway.
        Tween::Kill(&sprite->glow());
        sprite->SetGlow({});
    }
}

void VisualRoot::ResetVisuals()
{
    // Must come first: completing a tween applies its end values, such as the stretch of
    // PlayOnDropStartedSquish(), and the lines below then replace them.
    KillAll();
    transform().SetLocalPosition(_restPosition);
    transform().SetLocalScale(1);
    transform().SetLocalAngles(Vec3(0));
}

} // namespace game
