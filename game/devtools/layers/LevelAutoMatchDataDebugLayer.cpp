#include "devtools/layers/BaseLevelDataDebugLayer.h"
#include "engine/Time.h"
#include "mechanics/LevelMatchData.h"

#include <fmt/format.h>

namespace game {

// The board as the match search sees it. "(T)" is an item that is still on its way to the cell, and behind
// "W:" stands how long an item has waited for a larger match.
class LevelAutoMatchDataDebugLayer : public BaseLevelDataDebugLayer {
public:
    Note GetNote(const GridIndex& cell) const override
    {
        const ItemMatchData& item = _levelMatchData[cell];
        const std::string wait = item.IsWaiting() ? fmt::format("W: {:.2f}", GetWait(item).count()) : "";
        return {fmt::format("{}{}\n{}\n{}\n({},{})", item.Index, item.IsTargeted ? "(T)" : "",
                            NameOf(item.State), wait, cell.X, cell.Y)};
    }

    std::string GetTooltipText(const GridIndex& cell) const override
    {
        const ItemMatchData& item = _levelMatchData[cell];
        return fmt::format("Stopped Frame: {}\nWaiting For: {:.4f} second(s).\nStarted to wait at: {:.4f}",
                           item.StoppedFrame, GetWait(item).count(), item.StartedToWait.count());
    }

private:
    static Seconds GetWait(const ItemMatchData& item)
    {
        return item.IsWaiting() ? Time::Now() - item.StartedToWait : Seconds(0);
    }

    LevelMatchData& _levelMatchData = inject;
};

REGISTER_COMPONENT(LevelAutoMatchDataDebugLayer, BaseLevelDataDebugLayer);

} // namespace game
