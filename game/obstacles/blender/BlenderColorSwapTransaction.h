#pragma once

#include "board/items/ItemData.h"
#include "board/items/ItemHandle.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

#include <array>
#include <vector>

namespace game {

class AudioManager;
class Blender;
class BoardItemInfo;
class EffectsManager;
class Level;
class LevelData;
class LevelPhantomWallData;
class LevelPlacementData;
struct AutoMatchDisableData;
struct LevelMoveData;
struct ZappedColorData;

// A full blender turns all pieces of the second most frequent colour into the most frequent one. The pieces
// that it works on stay where they are and match nothing until it is done.
class BlenderColorSwapTransaction : public Transaction {
public:
    static constexpr std::array<std::string_view, 3> Effects{"blender_zap_effect", "blender_pop_effect",
                                                             "blender_match_item_swap_effect"};

    BlenderColorSwapTransaction& SetData(Blender& blender);

    Task<> Start() override;
    void Reset() override;

private:
    Task<> WaitForRest() const;
    ItemColor ChooseColor(ItemColor excluded) const;
    void PopBlender();

    void FindTargets();
    Task<> HoldTargets();
    bool IsAtRest(const ItemHandle& target) const;
    void StopFall(const ItemHandle& target);
    ItemState StateOf(const ItemHandle& target) const;
    // The cell into which the target falls. This is the cell where it lies until it has passed the middle.
    GridIndex FindCellAhead(const ItemHandle& target) const;
    // The cell in which the target lies. Null if it has gone or is covered.
    GridIndex FindCell(const ItemHandle& target) const;

    Task<> Zap(ItemHandle target, Seconds delay);
    void Replace(const GridIndex& cell);
    void AddWall(const GridIndex& cell);
    void KeepFromMatching(const Item& item);

    AudioManager& _audioManager = inject;
    AutoMatchDisableData& _autoMatchDisableData = inject;
    BoardItemInfo& _boardItemInfo = inject;
    EffectsManager& _effectsManager = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelMoveData& _levelMoveData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    ZappedColorData& _zappedColorData = inject;

    Blender* _blender = nullptr;
    Vec3 _position{0};
    ItemColor _to = ItemColor::None;
    ItemColor _from = ItemColor::None;
    std::vector<ItemHandle> _targets;
    std::vector<int> _keptFromMatching;
};

} // namespace game
