/*
 * Shows what a tile costs and follows the player's money through a signal on the bus. Every change
 * redraws the whole tag, and one that makes the tile affordable also plays the enter animation.
 * Initialize subscribes, and UnsubscribeVisualUpdateSignal ends the updates before the tile is
 * paid for.
 */
#include "meta/map/tiles/LockedTileView.h"

#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "engine/text/WorldLabel.h"
#include "meta/map/tiles/LockedTileViewIdleAnimationManager.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(LockedTileView, TileView);

namespace {

constexpr float SizePerLetter = 0.08f;
constexpr std::size_t MostLetters = 6;
constexpr float IconWidth = 0.09f;

} // namespace

void LockedTileView::Initialize(const TileData& tile)
{
    TileView::Initialize(tile);
    _bus.Subscribe(this, &LockedTileView::OnMoneyChanged);
    UpdateVisual();
}

Vec3 LockedTileView::PointingPlace() const
{
    const Rect price = _background.Bounds();
    // A point 15% up from the lower edge: for a tag from y = 2 to y = 4 it is 2.3.
    return {price.Center().x, price.Min.y + 0.15f * (price.Max.y - price.Min.y), 0};
}

bool LockedTileView::CanUnlock() const
{
    return _inventory.CanOpenTile(Data().Cost);
}

void LockedTileView::UpdateVisual()
{
    // Each redraw restarts the wait for the idle hop, so prices don't hop right after a change.
    _idleAnimationManager.Reset();
    const std::string cost = GroupDigits(_inventory.GetTileCost(Data().Cost));
    const Look& look = _looks.at(CanUnlock() ? 1 : 0);
    _cost.SetText(cost);
    TextLook text = _cost.Look();
    text.Top = text.Bottom = look.Text;
    text.OutlineColor = look.Outline;
    _cost.SetLook(text);
    _icon.SetSprite(look.Icon);
    _background.SetSprite(look.Background);
    // The tag grows with the text, plus two letters' room, up to six letters. Three characters
    // give 0.4, which puts the icon at -0.11 and leaves 0.31 for the number; six or more give
    // 0.64.
    const float width = static_cast<float>(std::min(cost.size(), MostLetters) + 2) * SizePerLetter;
    _background.SetSize({width, _background.Size().y});
    _icon.transform().SetLocalPosition({IconWidth - width / 2, _icon.transform().LocalPosition().y, 0});
    _cost.SetArea({width - IconWidth, _cost.Area().y});
}

void LockedTileView::OnMoneyChanged(const MoneyChangedSignal& signal)
{
    UpdateVisual();
    const int cost = _inventory.GetTileCost(Data().Cost);
    // Only crossing the price counts. At a cost of 500, going from 400 to 600 plays the animation,
    // but 600 to 700 doesn't.
    if (signal.OldValue < cost && signal.NewValue >= cost)
        Launch(PlayEnterAnimation());
}

void LockedTileView::UnsubscribeVisualUpdateSignal()
{
    _bus.Unsubscribe(this, &LockedTileView::OnMoneyChanged);
}

} // namespace game
