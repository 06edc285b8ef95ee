/*
 * Draws one landmark's thumbnail, grey, half transparent and locked until it is built, and flashes
 * a highlight on request.
 */
#include "meta/map/tour/CityTourPopupCell.h"

#include "engine/scene/Object.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(CityTourPopupCell);

void CityTourPopupCell::SetThumbnail(const Sprite* thumbnail)
{
    _thumbnail.SetSprite(thumbnail);
}

void CityTourPopupCell::SetVisual(bool isUnlocked)
{
    _thumbnail.SetGlow(isUnlocked ? Glow() : Glow{.Saturation = 0});
    _thumbnail.SetAlpha(isUnlocked ? 1 : 0.5f);
    _lock.SetActive(!isUnlocked);
    _highlight.SetAlpha(0);
}

void CityTourPopupCell::Highlight()
{
    Tween::Kill(&_highlight);
    // Each loop goes one way, so four of them end at alpha 0 again after 0.6s.
    _highlight.FadeTo(1, 0.15s).SetLoops(4, Loop::Yoyo);
}

} // namespace game
