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
    _gameplay = MakeShade("darkness");
    _boardBackground = MakeShade("board darkness");
    // Right above the board's own pictures.
    _boardBackground.Overlay->SetSortingLayer(SortingLayer::B3);
    _boardBackground.Overlay->SetSortingOrder(SortingSystem::LowestOrder - SortingSystem::OrdersPerCell);
    _boardBackground.Overlay->SetMask(MaskInteraction::VisibleInsideMask);
}

GameplayBackgroundDarkener::Shade GameplayBackgroundDarkener::MakeShade(const char* name) const
{
    auto& overlay = Object::Make<HoleOverlay>(_container, name, &_levelRoot);
    overlay.SetAlpha(0);
    return {.Overlay = &overlay};
}

void GameplayBackgroundDarkener::DarkenGameplay(const Color& color, Seconds duration, SortingLayer layer,
                                                SnappingType type)
{
    ++_gameplay.Users;
    HoleOverlay& overlay = *_gameplay.Overlay;
    overlay.SetSortingLayer(layer);
    overlay.SetSortingOrder(_snaps.SnapLayer(layer, type));
    Tween::Kill(&overlay);
    Tween::Kill(overlay.HoleTarget());
    // The last darkening may have ended through a hole, which has to close.
    overlay.HoleSizeTo(0, duration);
    overlay.SetTint(color.WithAlpha(overlay.Tint().A));
    overlay.FadeTo(color.A, duration, Ease::Linear);
}

void GameplayBackgroundDarkener::RemoveDarkening(Seconds duration)
{
    if (--_gameplay.Users == 0)
        _gameplay.Overlay->FadeTo(0, duration, Ease::Linear);
}

void GameplayBackgroundDarkener::RemoveDarkening(Vec2 center, Seconds duration)
{
    if (--_gameplay.Users > 0)
        return;
    HoleOverlay& overlay = *_gameplay.Overlay;
    overlay.SetHolePosition(Vec2(overlay.transform().ToLocal(Vec3(center, 0))));
    overlay.HoleSizeTo(openHole, duration).OnComplete([&overlay] {
        overlay.SetAlpha(0);
        overlay.SetHoleSize(0);
    });
}

void GameplayBackgroundDarkener::DarkenBoardBackground(float alpha, Seconds duration)
{
    ++_boardBackground.Users;
    _boardBackground.Overlay->FadeTo(alpha, duration, Ease::Linear);
}

void GameplayBackgroundDarkener::RemoveBoardDarkening(Seconds duration)
{
    if (--_boardBackground.Users == 0)
        _boardBackground.Overlay->FadeTo(0, duration, Ease::Linear);
}

} // namespace game
