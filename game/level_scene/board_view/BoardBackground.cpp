/*
 * Draws the board's ground, cells and rim from two lists of tiles. LayTiles() fills them in
 * Awake() and again whenever the board's shape changes, and Draw() only goes through them with the
 * current tints. A change of the enhanced phase moves _charge, which colours and brightens the rim
 * without new tiles.
 */
#include "level_scene/board_view/BoardBackground.h"

#include "board/data/LevelPlacementData.h"
#include "board/level/BoardShape.h"
#include "board/level/GameplayBackgroundDarkener.h"
#include "engine/container/SignalBus.h"
#include "specials/enhanced/EnhancedSignals.h"

namespace game {

REGISTER_COMPONENT(BoardBackground, Renderer);

void BoardBackground::Awake()
{
    _bus.Subscribe(this, &BoardBackground::OnEnhancedPhaseChanged);
    _boardShape.Changed.Add(this, &BoardBackground::LayTiles);
    LayTiles();
}

// Ground and rim consist of tiles that lie on the corners between cells and show which of the four cells
// around them are there. So edges, notches and cells that only touch need no rules of their own.
void BoardBackground::LayTiles()
{
    _tiles.clear();
    _rims.clear();
    const auto isBoard = [this](int x, int y) { return _boardShape.IsBoard({x, y}); };
    std::vector<Tile> cells;
    // A row of n cells has n + 1 corners, so both loops include the maximum, and isBoard is also
    // asked about cells just outside the grid, such as x = -1.
    for (int y = 0; y <= LevelConstants::MaxHeight; ++y)
        for (int x = 0; x <= LevelConstants::MaxWidth; ++x) {
            // One bit per cell: 1 upper left, 2 upper right, 4 lower left, 8 lower right. The
            // upper left corner of a lone cell gives 8, and the sheets must be sorted by this
            // number.
            const std::size_t around =
                isBoard(x - 1, y - 1) + 2u * isBoard(x, y - 1) + 4u * isBoard(x - 1, y) + 8u * isBoard(x, y);
            if (around == 0)
                continue;
            const Vec2 upperLeft(-0.5f, 0.5f);
            _tiles.push_back(MakeTile(_ground.Sprites[around], x, y, upperLeft));
            _rims.push_back(MakeTile(_rim.Sprites[around], x, y, upperLeft));
            if (isBoard(x, y))
                cells.push_back(MakeTile(&_cell, x, y, Vec2(0)));
        }
    // Cells go last because the ground tile of a later corner would otherwise cover part of them.
    _tiles.insert(_tiles.end(), cells.begin(), cells.end());
}

BoardBackground::Tile BoardBackground::MakeTile(const Sprite* picture, int x, int y, Vec2 offset) const
{
    const Vec2 center = _levelPlacementData.GetGridIndexPosition({x, y}) + offset;
    const Vec2 half(LevelConstants::ItemSize / 2);
    return {
        .Picture = picture, .Area = {center - half, center + half}
    };
}

void BoardBackground::OnEnhancedPhaseChanged(const EnhancedPhaseChangedSignal& signal)
{
    // Without this an older tween could go on writing _charge against the new one.
    Tween::Kill(this);
    Tween::To([this] { return _charge; }, [this](float charge) { _charge = charge; },
              signal.Phase >= EnhancedPhase::Zapping ? 1.0f : 0.0f, 0.2s)
        .SetTarget(this);
}

void BoardBackground::Draw(DrawList& list, std::int16_t view)
{
    const auto draw = [&](const std::vector<Tile>& tiles, const Color& tint, const Glow& glow) {
        const auto packedTint = Vertex::Pack(tint);
        const auto packedGlow = Vertex::Pack(glow);
        for (const Tile& tile : tiles)
            list.AddSprite({.texture = tile.Picture->texture, .Order = OrderIn(view)}, tile.Area,
                           tile.Picture->Uv, glm::mat4(1), packedTint, packedGlow);
    };
    // The darkness reaches ground and cells, not the rim: 0.4 leaves them 0.6 of their light.
    const float light = 1 - _darkener.BoardDarkness();
    draw(_tiles, _groundColor * Color{light, light, light}, {});
    draw(_rims, Color::Lerp(_rimColor, _chargedColor, _charge), {.Brightness = 1 + 0.3f * _charge});
}

} // namespace game
