#pragma once

#include "board/items/RectangleMultiGridItem.h"
#include "engine/animation/Skeleton.h"
#include "engine/graphics/SpriteRenderer.h"
#include "obstacles/popsicle/PopsicleStick.h"

namespace game {

// A machine from which ice cream lies over the cells beside it. Every hit draws it back by a cell and sends a
// popsicle to the goals. Without ice cream the machine breaks.
class Popsicle : public RectangleMultiGridItem {
public:
    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    Transaction* CreateHitCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                             const Vec3& collectPosition) override;

    // False for cells from which the ice cream has been drawn back.
    bool CanBeHit(const GridIndex& hitGridIndex, const PopSource& popSource) const override;
    bool ShouldRejectSameTransaction(const PopSource&) const override { return true; }
    float GetHelibombValue(int occupationCount) const override;
    int GetHelibombComboHitCount(int) const override { return 1; }
    bool ShouldReturnHitPositionToHammer() const override { return false; }
    // Any of its cells.
    Vec3 GetHitPosition(int flightId = 0) const override;

    // Its health is the length of the ice cream.
    void SetProxyGrids(const GridIndex& mainGridIndex, const LevelParseData& level) override;
    void SetVisual() override;
    int Width() const override;
    int Height() const override;

    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;
    void OnWrongTap() override {}
    void ResetVisuals() override;

    LevelDirection Direction() const { return _direction; }
    // The colour of the ice cream's last cell.
    Color EndColor() const;
    // How long it still takes to draw the ice cream back after the last hit.
    Seconds RemainingDrawTime() const;
    // The machine works, and a popsicle comes out of its door.
    void PlayHit();

private:
    void ShowLength(float length);

    Skeleton& _skeleton = field("skeleton");
    // One for each cell, from the machine on. Each has a sprite for horizontal and one for vertical
    // popsicles.
    std::vector<SpriteRenderer*> _blocks = field("blocks");
    std::vector<const Sprite*> _lying = field("lying");
    std::vector<const Sprite*> _upright = field("upright");
    SpriteRenderer& _tip = field("tip");
    // By LevelDirection: left, top, right, bottom.
    std::vector<const Sprite*> _tips = field("tips");

    LevelDirection _direction = LevelDirection::Center;
    float _length = 0;
    Tween _drawing;
};

} // namespace game
