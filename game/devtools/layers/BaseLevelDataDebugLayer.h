#pragma once

#include "board/data/LevelData.h"
#include "engine/container/Inject.h"
#include "engine/ui/RectTransform.h"

#include <string>

namespace game {

class BoardLines;

// Decides what a debug layer notes on each cell. Each subclass reads another of the level's services, and the
// LevelDebugLayer on the same object shows the notes.
class BaseLevelDataDebugLayer : public RectComponent {
public:
    struct Note {
        std::string Text;
        // Colour of the cell, not of the text.
        Color Tint{.A = 0.118f};
    };
    virtual Note GetNote(const GridIndex& cell) const = 0;
    // Details about a touched cell. Empty if the note says everything.
    virtual std::string GetTooltipText(const GridIndex& /*cell*/) const { return {}; }

    virtual bool HasNote(const GridIndex& cell) const { return !_levelData[cell].IsWall(); }
    // ItemData::Index of the item that the cell's tooltip follows.
    virtual int GetItemIndex(const GridIndex& cell) const { return _levelData[cell].Index; }
    // Null if the item has left the board.
    virtual GridIndex FindGridIndexWithItemIndex(int itemIndex) const;

    virtual void Draw(BoardLines& /*lines*/) const {}

protected:
    // The item's name, like "helibomb", or its id if it has none.
    static std::string GetItemName(int itemId);

    LevelData& _levelData = inject;
};

} // namespace game
