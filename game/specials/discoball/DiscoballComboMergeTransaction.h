#pragma once

#include "specials/combo/ComboMergeTransaction.h"

namespace game {

class LevelData;

// A discoball takes up another special item, and pops in the cell where they meet.
class DiscoballComboMergeTransaction : public ComboMergeTransaction {
protected:
    void PopCombo() override;

private:
    LevelData& _levelData = inject;
};

} // namespace game
