#pragma once

#include "board/data/GridIndex.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "obstacles/tileable/TileableSides.h"

namespace game {

using namespace engine;

class ITileableItem;
class LevelData;
struct BoardRevealedSignal;
struct ItemDespawnedSignal;
struct ItemSpawnedSignal;

// Chooses the pictures of the obstacles that grow together. It sees by itself when one is hit, leaves the
// board or is uncovered.
class TileableItemVisualManager : public Initializable {
public:
    void Initialize() override;

    // Call it when the board is filled and ItemHiderManager is initialized.
    void GenerateVisuals();
    // Updates the pictures of the piece in the cell and of those around it. Call it when a piece that was
    // added later may be seen.
    void UpdateAround(const GridIndex& cell);

private:
    void OnItemSpawned(const ItemSpawnedSignal& signal);
    void OnItemDespawned(const ItemDespawnedSignal& signal);
    void OnBoardRevealed(const BoardRevealedSignal& signal);

    void Update(const GridIndex& cell);
    ITileableItem* Find(const GridIndex& cell) const;
    bool Joins(const ITileableItem& piece, int layer, const GridIndex& other) const;
    TileableSides FindSides(const ITileableItem& piece, int layer, const GridIndex& cell) const;
    TileableCorners FindCorners(const ITileableItem& piece, int layer, const GridIndex& cell,
                                TileableSides sides) const;
    bool Touches(const ITileableItem& piece, int layer, const GridIndex& upper) const;

    LevelData& _levelData = inject;
    SignalBus& _bus = inject;
};

} // namespace game
