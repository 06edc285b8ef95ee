#pragma once

#include "board/data/LevelDirection.h"
#include "board/level/LevelSignals.h"
#include "specials/SpecialItem.h"

#include <span>

namespace game {

// How one kind of rocket bursts.
struct RocketKind {
    int ItemId;
    // The axes along which its halves fly, each given by one of its two directions.
    std::span<const LevelDirection> Axes;
    // How many lines side by side each axis clears.
    int LineCount = 1;
    CameraShake Shake = CameraShake::RocketPop;
    // The pause between the first explosion and the blue copy, where the enhanced mode has charged the
    // rocket.
    Seconds SecondPopDelay;
    // Whether the row stays closed until the halves of both explosions have flown by. Otherwise it fills
    // again for the second.
    bool KeepsRowClosed = false;
    // Whether its own cell stays closed until all halves have left the board, not only those of the row.
    bool KeepsCellClosed = false;
    // Whether pieces may also fall into its own cell before the second explosion.
    bool OpensCellBetween = false;
    // How long a column and a row stay closed when the halves have left them. GlobalPrefs may have other
    // times, in seconds, under these keys.
    Seconds ColumnWait = 64ms;
    Seconds RowWait = 32ms;
    std::string_view ColumnWaitKey{};
    std::string_view RowWaitKey{};
    // The live events count it as this many rockets and TNTs.
    int RocketCount = 1;
    int TNTCount = 0;
    // Played before each explosion, when the item's clip starts.
    std::string_view Sound{};
    // Played where the halves part; empty where only the halves show.
    std::string_view Effect = "rocket_burst_effect";
    std::string_view BlueEffect = "rocket_blue_burst_effect";
};

// Bursts into halves that clear whole lines: a rocket, those of one axis that a discoball makes, and the
// combinations of a rocket with another one or with a TNT.
class Rocket : public SpecialItem {
public:
    static const RocketKind& KindOf(int itemId);

    std::vector<std::string_view> RequiredEffects() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
};

} // namespace game
