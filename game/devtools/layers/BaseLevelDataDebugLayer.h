#pragma once

#include "board/data/LevelData.h"
#include "engine/Inject.h"
#include "engine/ui/RectTransform.h"

#include <string>

namespace game {

class BoardLines;

// What a debug layer says about each cell of the board. Each kind looks at another of the level's services,
// and LevelDebugLayer, on the same object, shows it.
class BaseLevelDataDebugLayer : public RectComponent {
public:
    struct Note {
        std::string Text;
        // Of the cell.
        Color Tint{.A = 0.118f};
    };
    virtual Note GetNote(const GridIndex& cell) const = 0;
    // All that there is to know, for a cell that is touched. Empty where the note says it all.
    virtual std::string GetTooltipText(const GridIndex& /*cell*/) const { return {}; }

    virtual bool HasNote(const GridIndex& cell) const { return !_levelData[cell].IsWall(); }
    // The item, by its Index, to which a tooltip of the cell belongs.
    virtual int GetItemIndex(const GridIndex& cell) const { return _levelData[cell].Index; }
    // Null where the item is gone.
    virtual GridIndex FindGridIndexWithItemIndex(int itemIndex) const;

    virtual void Draw(BoardLines& /*lines*/) const {}

protected:
    // "helibomb", or the number of one without a name.
    static std::string GetItemName(int itemId);

    LevelData& _levelData = inject;
};

} // namespace game
