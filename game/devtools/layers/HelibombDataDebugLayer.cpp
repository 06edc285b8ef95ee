/*
 * Supplies notes and lines for the helibomb view of the board. GetNote asks the target manager for
 * one cell's value, while Draw goes through the whole board and puts a circle of NearDistance
 * around each helibomb, at the item's own position rather than at the cell's.
 */
#include "board/data/ItemId.h"
#include "devtools/layers/BaseLevelDataDebugLayer.h"
#include "devtools/layers/BoardLines.h"
#include "specials/helibomb/HelibombTargetManager.h"

#include <optional>

namespace game {

// The value of each cell as a helibomb's target. Cells outside the red circles are preferred.
class HelibombDataDebugLayer : public BaseLevelDataDebugLayer {
public:
    Note GetNote(const GridIndex& cell) const override
    {
        const std::optional<int> value = _targetManager.GetTargetValue(cell);
        // A cell without a value gets an empty, clear note, which keeps it distinct from a cell
        // whose value is 0.
        return value ? Note{std::to_string(*value), {1, 1, 0, 0.5f}} : Note{"", Clear};
    }

    void Draw(BoardLines& lines) const override
    {
        for (const GridIndex& cell : _levelData.Cells())
            if (const ItemData& itemData = _levelData[cell]; itemData.Id == ItemId::Helibomb)
                lines.DrawCircle(itemData.Pos, HelibombTargetManager::NearDistance, {1, 0, 0, 1});
    }

private:
    HelibombTargetManager& _targetManager = inject;
};

REGISTER_COMPONENT(HelibombDataDebugLayer, BaseLevelDataDebugLayer);

} // namespace game
