/*
 * Shows one of two kinds of obstacle, chosen by the toggle that GetNote and GetTooltipText ask at
 * each call. Nothing has to be refreshed when it changes, apart from the button's label, which
 * NameOtherMode sets.
 */
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "devtools/layers/BaseLevelDataDebugLayer.h"
#include "engine/text/Label.h"
#include "engine/ui/Toggle.h"
#include "mechanics/ItemPool.h"

#include <fmt/format.h>

#include <algorithm>

namespace game {

// The phantom walls of each cell or, if the toggle is on, its hard locks. Both keep items out.
class LevelPhantomWallDebugLayer : public BaseLevelDataDebugLayer {
public:
    Note GetNote(const GridIndex& cell) const override
    {
        if (_hardLocks.IsOn())
            return _levelHardLockData.IsLocked(cell) ? Note{"1", {1, 0, 0, 0.5f}} : Note{"0", Clear};
        const int count = _levelPhantomWallData.GetWallCountAt(cell);
        // More walls give a stronger red: one has an alpha of 0.3, two have 0.45. Six would come
        // to 1.05, hence the limit below.
        const float alpha = count > 0 ? 0.15f * static_cast<float>(count + 1) : 0;
        return {
            std::to_string(count), {1, 0, 0, std::min(alpha, 1.0f)}
        };
    }

    // Lists the lock holders.
    std::string GetTooltipText(const GridIndex& cell) const override
    {
        // An empty text keeps LevelDebugLayer from opening a tooltip, as phantom walls have no
        // holders to list.
        if (!_hardLocks.IsOn())
            return {};
        std::string text;
        // The lock data is only asked whether a given index holds the cell, so each item in the
        // pool is tried.
        for (int index = 0; index < _itemPool.ItemCount(); ++index)
            if (_levelHardLockData.IsLockedBy(cell, index))
                text += fmt::format("{} - {}\n", index, GetItemName(_itemPool.GetItem(index).Id()));
        // A merge locks under an index of its own, which has no item name to print.
        if (_levelHardLockData.IsLockedBy(cell, LevelHardLockData::MergeLockIndex))
            text += "A merge\n";
        return text.empty() ? "Free" : text;
    }

private:
    void Awake() override
    {
        _hardLocks.Changed.Add(this, &LevelPhantomWallDebugLayer::NameOtherMode);
        // The label must also fit the state in which the toggle starts, before any change is
        // reported.
        NameOtherMode(_hardLocks.IsOn());
    }
    void NameOtherMode(bool showsHardLocks)
    {
        // Names what a click would switch to, not what is shown now.
        _hardLocksText.SetText(showsHardLocks ? "Show Phantom Walls" : "Show Hard Locks");
    }

    ItemPool& _itemPool = inject;
    LevelHardLockData& _levelHardLockData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;

    Toggle& _hardLocks = field("hardLocks");
    Label& _hardLocksText = field("hardLocksText");
};

REGISTER_COMPONENT(LevelPhantomWallDebugLayer, BaseLevelDataDebugLayer);

} // namespace game
