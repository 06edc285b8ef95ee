/*
 * Turns the results of the match search into arrows on the cells. The matches are read only once
 * the search is neither running nor reset; until then each cell shows that state instead.
 */
#include "devtools/layers/BaseLevelDataDebugLayer.h"
#include "mechanics/PossibleMatchData.h"

namespace game {

// The moves that the player could make, at the item that would be moved.
class PossibleMatchDataDebugLayer : public BaseLevelDataDebugLayer {
public:
    Note GetNote(const GridIndex& cell) const override
    {
        using State = PossibleMatchData::SearchState;
        if (_possibleMatchData.State == State::WorkInProgress)
            return {"WIP"};
        if (_possibleMatchData.State == State::Reset)
            return {
                "RESET", {1, 0, 0, 0.2f}
            };
        std::string text;
        // Several moves can start at one cell, and each adds its own lines.
        for (const PossibleMatch& match : _possibleMatchData.PossibleMatches)
            if (match.From == cell)
                text += Describe(match);
        // Must be chosen before the text is moved into the note, as a moved-from string can't be
        // relied on to tell whether there was a match.
        const Color tint = text.empty() ? Color{1, 0, 0, 0.2f} : Color{0, 1, 0, 0.2f};
        return {std::move(text), tint};
    }

private:
    static std::string Describe(const PossibleMatch& match)
    {
        if (match.To.IsNull())
            return "TAP\n";
        std::string text;
        if (match.From.X != match.To.X)
            text += match.From.X < match.To.X ? ">>>\n" : "<<<\n";
        // Y grows downwards on the board: a move from (2, 3) to (2, 4) gives "VVV".
        if (match.From.Y != match.To.Y)
            text += match.From.Y < match.To.Y ? "VVV\n" : "^^^\n";
        return text;
    }

    PossibleMatchData& _possibleMatchData = inject;
};

REGISTER_COMPONENT(PossibleMatchDataDebugLayer, BaseLevelDataDebugLayer);

} // namespace game
