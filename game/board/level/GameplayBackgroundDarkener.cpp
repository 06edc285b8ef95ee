/*
 * Dims the level with one overlay, and the board's ground with a separate number that others read.
 * Each of the two has its own count of users, and the darkness goes when that count is back at 0.
 * The overlay leaves by a fade or through a growing hole, and the end of the hole decides whether
 * darkness is still needed.
 */
#include "board/level/GameplayBackgroundDarkener.h"

#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"

namespace game {

namespace {

// Larger than any screen.
constexpr float openHole = 18;

} // namespace

void GameplayBackgroundDarkener::Initialize()
{
    _overlay = &Object::Make<HoleOverlay>(_container, "darkness", &_levelRoot);
    _overlay->SetAlpha(0);
}

void GameplayBackgroundDarkener::DarkenGameplay(const Color& color, Seconds duration, SortingLayer layer,
                                                SnappingType type)
{
    ++_users;
    HoleOverlay& overlay = *_overlay;
    overlay.SetSortingLayer(layer);
    overlay.SetSortingOrder(_snaps.SnapLayer(layer, type));
    // Stops a fade of an earlier call, which would compete with the new one for the alpha.
    Tween::Kill(&overlay);
    // The last darkening may have ended through a hole.
    CloseHole(duration);
    // Takes the new colour but keeps the present alpha, so the fade below starts from the current
    // darkness without a jump.
    overlay.SetTint(color.WithAlpha(overlay.Tint().A));
    overlay.FadeTo(color.A, duration, Ease::Linear);
}

void GameplayBackgroundDarkener::RemoveDarkening(Seconds duration)
{
    if (--_users == 0)
        _overlay->FadeTo(0, duration, Ease::Linear);
}

void GameplayBackgroundDarkener::RemoveDarkening(Vec2 center, Seconds duration)
{
    --_users;
    // One hole is enough for several users: when it is fully open, it looks at the count that was
    // just lowered.
    if (_hole.IsPlaying())
        return;
    HoleOverlay& overlay = *_overlay;
    Tween::Kill(overlay.HoleTarget());
    overlay.SetHoleSize(0);
    // CloseHole() leaves the hole's alpha at 0, so it has to be restored before a new hole can
    // show.
    overlay.SetHoleAlpha(1);
    overlay.SetHolePosition(Vec2(overlay.transform().ToLocal(Vec3(center, 0))));
    _hole = overlay.HoleSizeTo(openHole, duration).OnComplete([this] {
        // Something else may still need the darkness.
        if (_users > 0) {
            CloseHole(150ms);
            return;
        }
        // The hole has cleared the view, so the overlay can turn transparent and give up the hole
        // without a visible change.
        _overlay->SetAlpha(0);
        _overlay->SetHoleSize(0);
    });
}

// Fades the hole out instead of shrinking it. The kill also stops a hole that is still opening,
// and setting the target lets the next kill find this tween.
void GameplayBackgroundDarkener::CloseHole(Seconds duration)
{
    HoleOverlay& overlay = *_overlay;
    Tween::Kill(overlay.HoleTarget());
    Tween::To([&overlay] { return overlay.HoleAlpha(); },
              [&overlay](float alpha) { overlay.SetHoleAlpha(alpha); }, 0.0f, duration, Ease::Linear)
        .SetTarget(overlay.HoleTarget());
}

void GameplayBackgroundDarkener::DarkenBoardBackground(float alpha, Seconds duration)
{
    ++_boardUsers;
    FadeBoard(alpha, duration);
}

void GameplayBackgroundDarkener::RemoveBoardDarkening(Seconds duration)
{
    if (--_boardUsers == 0)
        FadeBoard(0, duration);
}

void GameplayBackgroundDarkener::FadeBoard(float darkness, Seconds duration)
{
    // The address of the value serves as the target, so a new fade replaces the running one and
    // starts from the value reached so far.
    Tween::Kill(&_boardDarkness);
    Tween::To([this] { return _boardDarkness; }, [this](float value) { _boardDarkness = value; }, darkness,
              duration, Ease::Linear)
        .SetTarget(&_boardDarkness);
}

} // namespace game
