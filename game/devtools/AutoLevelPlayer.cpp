/*
 * Plays a running level in a loop: wait until the board can be played, stop if the level is
 * decided, otherwise either put a pair of special items on the board or make the move of highest
 * value, then wait again. Moves go through the input system as taps and swipes. What is still to
 * be given lies in _pairs and _beginsWithDiscoballs, which PlayCurrentLevel sets anew for each
 * play and which TryToGive and Play use up.
 */
#include "devtools/AutoLevelPlayer.h"

#include "app/util/CollectionExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelStatusData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/GameplayTutorialManager.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "mechanics/PossibleMatchData.h"
#include "specials/BoardItemInfo.h"

#include <algorithm>
#include <fmt/format.h>
#include <iterator>

namespace game {

namespace {

// Two discoballs are not in this list, because _beginsWithDiscoballs brings that pair.
constexpr std::pair<int, int> allPairs[]{
    {ItemId::Discoball, ItemId::TNT     },
    {ItemId::Discoball, ItemId::Rocket  },
    {ItemId::Discoball, ItemId::Helibomb},
    {ItemId::TNT,       ItemId::TNT     },
    {ItemId::TNT,       ItemId::Rocket  },
    {ItemId::TNT,       ItemId::Helibomb},
    {ItemId::Rocket,    ItemId::Rocket  },
    {ItemId::Rocket,    ItemId::Helibomb},
    {ItemId::Helibomb,  ItemId::Helibomb},
};

} // namespace

Task<bool> AutoLevelPlayer::PlayCurrentLevel(Gifts gifts)
{
    _pairs.clear();
    if (gifts != Gifts::None)
        _pairs.assign(std::begin(allPairs), std::end(allPairs));
    _beginsWithDiscoballs = gifts == Gifts::Pairs;
    co_await Until([this] { return _levelStatus.State() >= LevelState::Playing; });
    // Set once, after the level has begun, so the time spent on loading doesn't count.
    const Seconds end = Time::Now() + MaxStuckTime;
    while (true) {
        co_await Until([this, end] { return IsReady() || Time::Now() > end; });
        // The wait above also ends at the deadline, so readiness has to be asked again to tell the
        // two apart.
        if (!IsReady())
            co_return false;
        if (IsDecided())
            co_return true;
        // After a gift no move is made in this round: the known moves were found on the board as
        // it was before.
        if (const PossibleMatch* const best = TryToGive() ? nullptr : FindBestPlay())
            Play(*best);
        // The board only counts as busy after its next loop.
        co_await Delay(100ms);
    }
}

bool AutoLevelPlayer::IsReady() const
{
    return _levelSettleData.IsSettled && _possibleMatchData.State == PossibleMatchData::SearchState::Ready &&
           !_levelInputSystem.IsLocked();
}

// Only meaningful after IsReady: while moves are still being searched, an empty list wouldn't mean
// that none is possible.
bool AutoLevelPlayer::IsDecided() const
{
    return _levelStatus.State() > LevelState::Playing || _levelStatus.LastMove() ||
           _possibleMatchData.PossibleMatches.empty();
}

bool AutoLevelPlayer::IsAllowed(const PossibleMatch& move) const
{
    // A move without a target is a tap, for which the lesson is asked with a zero direction.
    const Vec2 direction = move.To.IsNull() ? Vec2(0) : move.GetDirection();
    return _tutorialManager == nullptr || _tutorialManager->IsInputAvailable(move.From, direction);
}

// The first allowed move is taken whatever its value, so the initial bestValue doesn't matter.
// Forbidden moves are valued too, so a random number is drawn for each known move, whether a
// lesson runs or not.
const PossibleMatch* AutoLevelPlayer::FindBestPlay() const
{
    const PossibleMatch* best = nullptr;
    float bestValue = 0;
    for (const PossibleMatch& move : _possibleMatchData.PossibleMatches)
        if (const float value = GetValue(move); IsAllowed(move) && (best == nullptr || value > bestValue)) {
            best = &move;
            bestValue = value;
        }
    return best;
}

// One step of Result outweighs everything else, since a needed item and chance together add at
// most 1.5. A Result of 3 without a needed item gives at least 6, a Result of 2 with one at most
// 5.5.
float AutoLevelPlayer::GetValue(const PossibleMatch& move) const
{
    const auto isNeeded = [this](int itemId) {
        return _levelGoalManager.HasGoal(itemId) && !_levelGoalManager.IsCompleted(itemId);
    };
    // A match with a colour is judged by the item of that colour, others by ToId.
    const bool collects = isNeeded(
        move.Match.MatchColor != ItemColor::None ? ItemId::GetItemId(move.Match.MatchColor) : move.ToId);
    // Chance decides between moves of equal value.
    return 2 * static_cast<float>(move.Result) + (collects ? 1.0f : 0.0f) + Random::Range(0.0f, 0.5f);
}

bool AutoLevelPlayer::TryToGive()
{
    // Until two neighbours are found for the discoballs, no other pair is tried and the normal
    // moves go on.
    if (_beginsWithDiscoballs) {
        _beginsWithDiscoballs = !TryToPut(ItemId::Discoball, ItemId::Discoball);
        return !_beginsWithDiscoballs;
    }
    // With no pairs left, no random number is drawn. Otherwise about one round in ten tries to
    // give.
    if (_pairs.empty() || !Random::Chance(0.1f))
        return false;
    // A copy, so the erasing below doesn't compare with an element that it moves. A pair that
    // found no place stays in the list for a later round.
    const std::pair<int, int> pair = PickRandom(_pairs);
    if (!TryToPut(pair.first, pair.second))
        return false;
    std::erase(_pairs, pair);
    return true;
}

// Replaces two match items that lie beside each other.
bool AutoLevelPlayer::TryToPut(int specialItem, int other)
{
    std::vector<GridIndex> cells = _boardItemInfo.FindMatchItems();
    // Shuffled so that the first fitting place is a random one. Looking only right and down is
    // enough, as each neighbouring pair is met from one of its two cells.
    Shuffle(cells);
    for (const GridIndex& cell : cells)
        for (const GridIndex& neighbor : {cell.Right(), cell.Bottom()})
            if (std::ranges::count(cells, neighbor) > 0) {
                _level.DeactivateGame();
                _level.ReplaceItem(_levelData[cell], specialItem, SpawnSource::PreLevelBooster);
                _level.ReplaceItem(_levelData[neighbor], other, SpawnSource::PreLevelBooster);
                _level.ActivateGame();
                return true;
            }
    return false;
}

void AutoLevelPlayer::Play(const PossibleMatch& move)
{
    // A combination that arises on the board itself needn't be given any more. Pairs are compared
    // by their combo, not by their item ids.
    if (const int combo = ItemId::GetCombo(move.FromId, move.ToId); combo != 0)
        std::erase_if(_pairs, [combo](const std::pair<int, int>& pair) {
            return ItemId::GetCombo(pair.first, pair.second) == combo;
        });
    if (move.To.IsNull())
        _levelInputSystem.Tap(move.From);
    else
        _levelInputSystem.Swipe(move.From, move.GetDirection());
}

std::string AutoLevelPlayer::Describe() const
{
    std::string text =
        fmt::format("{}, moves left {}, moves known {}, input locked {}, phantom walls {}\n",
                    _levelSettleData.IsSettled ? "settled" : "not settled", _levelStatus.MoveCount(),
                    _possibleMatchData.PossibleMatches.size(), _levelInputSystem.IsLocked(),
                    _levelPhantomWallData.IsThereAnyPhantomWalls());
    for (const Transaction* const transaction : _tm.ActiveTransactions())
        text += transaction->GetLogInfo() + "\n";
    // Each cell takes four characters: the id, padded to three, and a letter for its state. Id 12
    // in state 1 becomes " 12g". The letters are indexed by the state's number, so a new state
    // needs a letter of its own.
    for (int layer = _levelData.BottomLayer(); layer <= _levelData.TopLayer(); ++layer)
        for (int y = 0; y < _levelData.Height(); ++y) {
            for (int x = 0; x < _levelData.Width(); ++x) {
                const ItemData& itemData = _levelData[{x, y, layer}];
                text += itemData.IsNull() ? "  . "
                                          : fmt::format("{:3}{}", itemData.Id,
                                                        " gdspm"[static_cast<std::size_t>(itemData.State)]);
            }
            text += "\n";
        }
    return text;
}

} // namespace game
