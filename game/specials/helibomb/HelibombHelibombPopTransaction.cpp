/*
 * Lets a pair of helibombs whirl and then launches three flights, or six for a charged pair. The
 * place on the board decides how far the pair shifts sideways and in which directions the flights
 * set off. Take-off waits for the item's animation, launches the flights and only then removes the
 * item.
 */
#include "specials/helibomb/HelibombHelibombPopTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/VisualRoot.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/TransactionPool.h"
#include "specials/helibomb/Helibomb.h"

namespace game {

POOLED_TRANSACTION(HelibombHelibombPopTransaction, 2);

namespace {

// Beside an edge they whirl a little further inside, and set off accordingly.
struct Place {
    float Shift;
    std::array<Vec2, 3> Headings;
};
constexpr Place leftEdge{0.8f, {{{-0.33f, 0.26f}, {1.1f, -0.04f}, {0.55f, -0.83f}}}};
constexpr Place rightEdge{-0.8f, {{{-0.98f, 0.2f}, {0.75f, -0.07f}, {-0.24f, -0.97f}}}};
constexpr Place middle{0, {{{-0.98f, 0.2f}, {0.85f, -0.03f}, {0.55f, -0.83f}}}};

} // namespace

// The six of a charged pair count as two groups, on both sides.
void HelibombHelibombPopTransaction::Report(int itemId, int count)
{
    if (!IsDouble()) {
        HelibombPopTransaction::Report(itemId, count);
        return;
    }
    // Splits the count evenly: 6 becomes 3 on the left and 3 on the right, each one cell to the
    // side and one up.
    for (const float side : {-1.0f, 1.0f})
        ReportAt(Position() + Vec3(side, 1, 0), itemId, count / 2);
}

Task<> HelibombHelibombPopTransaction::TakeOff()
{
    // Probes a point one cell to the side of the pair; outside the level means that the pair
    // stands at that edge.
    const auto isOutside = [this](float x) {
        return !_levelPlacementData.IsPointInLevelBounds(Vec2(Position()) + Vec2(x, 0));
    };
    // The shift points inwards: -0.8 at the right edge, 0.8 at the left. If both sides are
    // outside, the right edge wins.
    const Place& place = isOutside(1) ? rightEdge : isOutside(-1) ? leftEdge : middle;
    item()->visualParent().UpdateLayerAndSnap(SortingLayer::L3Particles, SnappingType::Ceiling);
    item()->visualRoot().transform().LocalMoveXTo(place.Shift, 0.5s, Ease::Linear);
    if (IsDouble())
        co_await item()->ExplodeAgain();
    else
        co_await item()->Explode();

    const std::vector<Transform*>& starts = helibomb().Starts();
    const std::size_t count = IsDouble() ? 6 : 3;
    // In a charged pair the flights 0 to 2 are blue and 3 to 5 are not. Headings repeat after
    // three, so flights 0 and 3 set off in the same direction. An index beyond the listed starts
    // falls back to the position of the pair.
    for (std::size_t i = 0; i < count; ++i)
        Launch({.ItemId = explosion().ItemId,
                .Position = Vec2(i < starts.size() ? starts[i]->Position() : Position()),
                .Heading = place.Headings[i % 3],
                .IsBlue = IsDouble() && i < 3});
    // Comes last, because the loop above still reads the start positions from the item.
    _level.Despawn(*item());
}

} // namespace game
