/*
 * Describes each kind of rocket as a row of one table and lets the item look up its row by id. The
 * item itself only names the effects it needs and sets up a RocketPopTransaction, which reads the
 * same row through KindOf and does the bursting.
 */
#include "specials/rocket/Rocket.h"

#include "board/data/ItemId.h"
#include "board/transactions/TransactionManager.h"
#include "specials/rocket/RocketPopTransaction.h"

namespace game {

REGISTER_COMPONENT(Rocket, Item, SpecialItem);

namespace {

// Each axis names one direction; RocketPopTransaction::Launch adds the opposite one. The kinds
// keep spans of these arrays, so the arrays have to live as long as the table.
constexpr LevelDirection alongRow[]{LevelDirection::Left};
constexpr LevelDirection alongColumn[]{LevelDirection::Top};
// Left has to stay first: KeepsRowClosed leaves the first axis closed and hands its walls to the
// second explosion, which is right only if that axis is the row.
constexpr LevelDirection cross[]{LevelDirection::Left, LevelDirection::Top};
constexpr LevelDirection star[]{LevelDirection::Left, LevelDirection::Top, LevelDirection::TopLeft,
                                LevelDirection::TopRight};

// Fields that a row leaves out take the defaults of RocketKind. The number of halves is axes times
// lines times two: 4 for Rocket, 8 for RocketRocket and 2 * 3 * 2 = 12 for TNTRocket.
const RocketKind rocketKinds[]{
    {.ItemId = ItemId::Rocket, .Axes = cross, .SecondPopDelay = 25ms, .KeepsRowClosed = true},
    {.ItemId = ItemId::SingleAxisRocketVertical,
     .Axes = alongColumn,
     .SecondPopDelay = 150ms,
     .ColumnWaitKey = "RocketAfterCrossedScreenWaitVertical",
     .Effect = "",
     .BlueEffect = ""},
    {.ItemId = ItemId::SingleAxisRocketHorizontal,
     .Axes = alongRow,
     .SecondPopDelay = 150ms,
     .RowWaitKey = "RocketAfterCrossedScreenWaitHorizontal",
     .Effect = "",
     .BlueEffect = ""},
    {.ItemId = ItemId::RocketRocket,
     .Axes = star,
     .Shake = CameraShake::RocketRocketPop,
     .SecondPopDelay = 200ms,
     .KeepsCellClosed = true,
     .ColumnWait = 32ms,
     .ColumnWaitKey = "RocketAfterCrossedScreenWait",
     .RowWaitKey = "RocketAfterCrossedScreenWait",
     .RocketCount = 2,
     .Sound = "sfx_rocket_rocket_pop"},
    {.ItemId = ItemId::TNTRocket,
     .Axes = cross,
     .LineCount = 3,
     .Shake = CameraShake::TntRocketPop,
     .SecondPopDelay = 200ms,
     .OpensCellBetween = true,
     .RocketCount = 3,
     .TNTCount = 1,
     .Sound = "sfx_tnt_rocket_pop",
     .Effect = "tnt_explosion_effect",
     .BlueEffect = "tnt_enhanced_explosion_effect"},
};

} // namespace

const RocketKind& Rocket::KindOf(int itemId)
{
    return FindKind(rocketKinds, itemId);
}

std::vector<std::string_view> Rocket::RequiredEffects() const
{
    const RocketKind& kind = KindOf(Id());
    std::vector<std::string_view> effects = SpecialItem::RequiredEffects();
    if (!kind.Effect.empty())
        effects.insert(effects.end(), {kind.Effect, kind.BlueEffect});
    // Launch picks between these two names, so a change there has to be made here too.
    effects.insert(effects.end(), {"rocket_half_explosion", "rocket_half_blue_enhanced_explosion"});
    return effects;
}

Transaction* Rocket::CreatePopTransaction(const ItemData& itemData, const PopSource& popSource)
{
    // The transaction is only filled in here; starting it is left to the caller.
    return &_tm.CreateTransaction<RocketPopTransaction>("Rocket").SetData(*this, itemData, popSource);
}

} // namespace game
