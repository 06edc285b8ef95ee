/*
 * Chooses targets by judging the items in all layers of the board and keeping those with the best
 * rank, then claims the choice in HelibombClaims under the number of the helibomb. Single hits and
 * blasts share this search, but a blast claims all that it will hit instead of one item. When an
 * item enters the grid or gains value, Redirect may move the claim of a flight to it, so the
 * claims and not the returned pointer tell where a helibomb is going.
 */
#include "specials/helibomb/HelibombTargetManager.h"

#include "app/util/CollectionExtensions.h"
#include "app/util/MathExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/Item.h"
#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Transform.h"
#include "specials/enhanced/EnhancedManager.h"
#include "specials/helibomb/HelibombValues.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace game {

namespace {

// Up to this value, chance decides between equally good cells for a blast.
constexpr int greatValue = 50;

} // namespace

void HelibombTargetManager::Initialize()
{
    _bus.Subscribe(this, &HelibombTargetManager::OnItemEnteredGrid);
    _bus.Subscribe(this, &HelibombTargetManager::OnItemGainedHelibombValue);
}

Item* HelibombTargetManager::RequestTarget(const HelibombRequest& request)
{
    // Without a filter, items in all layers compete. If there is nothing to hit, the item is null
    // and nothing is claimed.
    Item* const target = PickRandom(FindBest(request, {})).itemData.item;
    if (target != nullptr)
        _claims.Add(*target, request.HelibombId, HelibombClaims::Kind::Flight);
    return target;
}

Item* HelibombTargetManager::RequestTargetIn(const GridIndex& cell, const HelibombRequest& request)
{
    const std::vector<Candidate> best =
        FindBest(request, [&](const ItemData& itemData) { return itemData.gridIndex.IsSameGrid(cell); });
    // All candidates in the list are equally good, so the first one speaks for them all.
    if (best.empty() || best.front().Value <= 0)
        return nullptr;
    // No chance here: the search goes from the top layer down, so the first is the uppermost.
    Item* const target = best.front().itemData.item;
    _claims.Add(*target, request.HelibombId, HelibombClaims::Kind::Flight);
    return target;
}

HelibombTargetManager::Landing HelibombTargetManager::RequestLanding(const HelibombRequest& request)
{
    // Comes before the search, so that a helibomb that asks again isn't kept from its own place by
    // its old claims. They are gone even if no landing is found.
    _claims.RemoveAll(request.HelibombId);
    std::vector<Candidate> best = FindBest(request, [this](const ItemData& itemData) {
        return !_levelPlacementData.HasWallAt(itemData.gridIndex);
    });
    if (best.empty())
        return {};

    const GridIndex chosen = ChooseForBlast(best, request.Type).itemData.gridIndex;
    // Drops the layer of the chosen item, since the blast is centred on the cell.
    const GridIndex cell{chosen.X, chosen.Y};
    // Calculated afresh, because the value of the candidate also contains the extras for cover,
    // mushrooms and distance. It is taken before the new claims are added.
    const Landing landing{.Cell = cell, .Value = _values.GetBlastValue(cell, request)};
    for (const GridIndex& hit : _values.FindBlastHits(cell, request))
        _claims.Add(*_levelData[hit].item, request.HelibombId, HelibombClaims::Kind::Blast);
    return landing;
}

std::vector<HelibombTargetManager::Candidate>
HelibombTargetManager::FindBest(const HelibombRequest& request, const PopPredicate& filter) const
{
    std::vector<Candidate> best;
    // Pairs compare their first part first, so a goal worth 1 beats another item worth 100. For
    // blasts IsGoal stays false, and the value alone decides.
    const auto rank = [](const Candidate& candidate) { return std::pair(candidate.IsGoal, candidate.Value); };
    for (const GridIndex& cell : _levelData.Cells())
        for (int layer = _levelData.TopLayer(); layer >= _levelData.BottomLayer(); --layer) {
            const ItemData& itemData = _levelData[cell.OnLayer(layer)];
            if (!CanBeHit(itemData) || (filter && !filter(itemData)))
                continue;
            const Candidate candidate = Judge(itemData, request);
            // A better candidate empties the list and then enters it, an equal one joins it, and a
            // worse one is dropped. Of the values 3, 5, 5 and 4, both fives remain.
            if (!best.empty() && rank(candidate) > rank(best.front()))
                best.clear();
            if (best.empty() || rank(candidate) == rank(best.front()))
                best.push_back(candidate);
        }
    return best;
}

bool HelibombTargetManager::CanBeHit(const ItemData& itemData) const
{
    return _values.IsFree(itemData) && !_values.GetCover(itemData.gridIndex).IsBlocking;
}

std::optional<int> HelibombTargetManager::GetTargetValue(const GridIndex& cell) const
{
    // An empty optional is less than any number, so the first item that can be hit replaces it,
    // whatever its value.
    std::optional<int> best;
    for (int layer = _levelData.TopLayer(); layer >= _levelData.BottomLayer(); --layer)
        if (const ItemData& itemData = _levelData[cell.OnLayer(layer)]; CanBeHit(itemData))
            best =
                std::max(best, std::optional(Judge(itemData, {.HelibombId = HelibombClaims::Nobody}).Value));
    return best;
}

HelibombTargetManager::Candidate HelibombTargetManager::Judge(const ItemData& itemData,
                                                              const HelibombRequest& request) const
{
    const GridIndex& cell = itemData.gridIndex;
    Candidate candidate{.itemData = itemData};
    if (request.Type == HelibombType::Default) {
        // While mushrooms are an open goal, hits on match items and special items serve it, too: a mushroom
        // may fall there.
        const bool isPiece = ItemId::IsMatchItem(itemData.Id) || ItemId::IsSpecialItem(itemData.Id);
        candidate.IsGoal =
            _values.IsOpenGoal(itemData.GoalId) || (isPiece && _values.IsOpenGoal(ItemId::Mushroom));
        candidate.Value = _values.GetItemValue(itemData, request);
    } else {
        candidate.Value = _values.GetBlastValue(cell, request);
    }
    candidate.Value += _values.GetCover(cell).Value;
    candidate.Value += _values.GetMushroomBonus(cell, request.Type);
    const Vec2 position(itemData.item->transform().Position());
    // A single point, so it mainly separates equals, though a far target worth 5 also draws level
    // with a near one worth 6. A request without a position gets the point everywhere.
    if (!request.Position || glm::distance(*request.Position, position) >= NearDistance)
        ++candidate.Value;
    return candidate;
}

const HelibombTargetManager::Candidate& HelibombTargetManager::ChooseForBlast(std::vector<Candidate>& best,
                                                                              HelibombType type) const
{
    // Makes the first element a random pick. It also settles ties below, where the algorithms
    // return the first of several equal elements. The list must not be empty, and the result
    // refers into it.
    Shuffle(best);
    if (best.front().Value <= greatValue)
        return best.front();

    if (type == HelibombType::RocketCombo) {
        if (!_enhancedManager.IsActive())
            return best.front();
        // The highest row, and in it what lies farthest outside.
        return *std::ranges::max_element(best, {}, [this](const Candidate& candidate) {
            // The row counts in multiples of the width and the column adds less than one width, so
            // the row always decides first. On a board 9 wide and 7 high, cell (1, 2) gets 7 + 9 *
            // 4 = 43, and so does its mirror image (7, 2).
            const GridIndex& cell = candidate.itemData.gridIndex;
            const int width = _levelData.Width();
            return std::max(cell.X, width - 1 - cell.X) + width * (_levelData.Height() - 1 - cell.Y);
        });
    }
    // The square that overlaps the fewest others, so that good ones are left.
    const int reach = type == HelibombType::Chilibomb ? 2 : 3;
    return *std::ranges::min_element(best, {}, [&](const Candidate& candidate) {
        // Counts the candidates whose cell lies inside the square, itself included. For a square
        // of three by three in a row with candidates at 0, 1, 2 and 8, the counts are 2, 3, 2 and
        // 1, so 8 is chosen.
        return std::ranges::count_if(best, [&](const Candidate& other) {
            return GetChebyshevDistance(other.itemData.gridIndex, candidate.itemData.gridIndex) < reach;
        });
    });
}

void HelibombTargetManager::OnItemEnteredGrid(const ItemEnteredGridSignal& signal)
{
    // The items are handled one by one, so each sees the claims that the ones before it have
    // moved.
    for (Item* const item : signal.EnteredItems)
        if (item != nullptr)
            Redirect(*item);
}

void HelibombTargetManager::OnItemGainedHelibombValue(const ItemGainedHelibombValueSignal& signal)
{
    Redirect(signal.GainingItem);
}

void HelibombTargetManager::Redirect(Item& item)
{
    const int claims = _claims.Count(item);
    // Enough helibombs are already on their way to use up its health.
    if (claims >= item.CurrentHealth())
        return;
    const auto getValue = [](const Item& target, int others) { return target.GetHelibombValue(others); };
    // The value to beat is what one more helibomb would be worth at the item. Goals play no part
    // here, unlike in FindBest.
    auto least = getValue(item, claims);
    const Item* left = nullptr;
    for (const Item* const target : _claims.GetTargets())
        if (const auto value = getValue(*target, _claims.Count(*target) - 1); value < least) {
            least = value;
            left = target;
        }
    if (left == nullptr)
        return;
    const int helibombId = _claims.GetLast(*left, HelibombClaims::Kind::Flight);
    // The old claim has to go first, as RemoveAll would also take the new one.
    _claims.RemoveAll(helibombId);
    _claims.Add(item, helibombId, HelibombClaims::Kind::Flight);
}

} // namespace game
