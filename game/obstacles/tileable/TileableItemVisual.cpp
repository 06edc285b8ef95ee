#include "obstacles/tileable/TileableItemVisual.h"

namespace game {

REGISTER_COMPONENT(TileableItemVisual);

namespace {

// The sheet begins with a tile for each set of sides. Then come the corners, in the order of TileableCorners;
// some surfaces lack the last two, the bridges.
constexpr std::size_t tileCount = 16;

} // namespace

void TileableItemVisual::Show(TileableSides sides, TileableCorners corners)
{
    if (_sheet == nullptr)
        return;
    _main.SetSprite(_sheet->Sprites.at(static_cast<std::size_t>(sides)));
    for (std::size_t i = 0; i < _corners.size(); ++i) {
        const bool isShown =
            Has(corners, static_cast<TileableCorners>(1 << i)) && tileCount + i < _sheet->Sprites.size();
        _corners[i]->SetSprite(isShown ? _sheet->Sprites[tileCount + i] : nullptr);
    }
}

} // namespace game
