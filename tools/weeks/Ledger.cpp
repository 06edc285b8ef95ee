/*
 * Predicts what the player must own and compares it with what the game says he owns. Begin() takes
 * the starting amounts, and Receive() and Spend() book changes onto them. Check() adds what
 * follows from built tiles, events and ranks, and then returns each mismatch as text. It takes
 * over the real amounts as the next starting point, so a mismatch is told once and not again at
 * each later check.
 */
#include "weeks/Ledger.h"

#include "app/persistence/DatabaseManager.h"
#include "app/time/DateProvider.h"
#include "board/data/ItemId.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/FeatureManager.h"
#include "economy/InGameBoosters.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Enumerators.h"
#include "liveops/LiveopsManager.h"
#include "liveops/dice/DiceAndCookTileLiveopsController.h"
#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"
#include "liveops/steps/StepLiveopsController.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/ChestTile.h"
#include "testing/TestGame.h"

#include <algorithm>
#include <array>

namespace tools {

namespace {

// These must match exactly. Energy is missing because it refills with time and can only be held to
// a range, and the unlimited boosters are compared by their end times.
constexpr std::array counted{RewardTypes::Money,     RewardTypes::Coin,   RewardTypes::XP,
                             RewardTypes::Helibomb,  RewardTypes::Rocket, RewardTypes::TNT,
                             RewardTypes::Discoball, RewardTypes::Hammer, RewardTypes::Slicer,
                             RewardTypes::ChiliBomb, RewardTypes::Blender};

constexpr std::array unlimited{
    std::pair(RewardTypes::UnlimitedHelibomb, ItemId::Helibomb),
    std::pair(RewardTypes::UnlimitedRocket, ItemId::Rocket),
    std::pair(RewardTypes::UnlimitedTNT, ItemId::TNT),
    std::pair(RewardTypes::UnlimitedDiscoball, ItemId::Discoball),
};

} // namespace

// The city isn't recorded here, so the first Check() books each tile it finds built as bought
// since now. Call this before the player has built any tile other than the HQ.
void Ledger::Begin()
{
    for (const RewardTypes type : counted)
        _owned[type] = Owned(type);
    _owned[RewardTypes::Energy] = Owned(RewardTypes::Energy);
    // Ranks up to this XP count as paid already.
    _rankedXp = Owned(RewardTypes::XP);
    _lastCheck = _game.Scene().Get<DateProvider>().Now();
}

// For unlimited boosters the amount is in minutes, which move an end time and therefore don't
// belong among the owned amounts.
void Ledger::Receive(const Reward& reward)
{
    (IsUnlimited(reward.Type) ? _unlimitedMinutes : _owned)[reward.Type] += reward.Amount;
}

void Ledger::Receive(const std::vector<Reward>& rewards)
{
    for (const Reward& reward : rewards)
        Receive(reward);
}

void Ledger::Spend(RewardTypes type, int amount)
{
    _owned[type] -= amount;
}

int Ledger::Owned(RewardTypes type) const
{
    auto& inventory = _game.Scene().Get<PlayerInventoryModel>();
    switch (type) {
    case RewardTypes::Money:
        return inventory.Money.Get();
    case RewardTypes::Coin:
        return inventory.Coin.Get();
    case RewardTypes::XP:
        return inventory.XP.Get();
    case RewardTypes::Energy:
        return inventory.Energy.Get();
    case RewardTypes::Helibomb:
        return inventory.PreLevelBooster(ItemId::Helibomb).GetAmount();
    case RewardTypes::Rocket:
        return inventory.PreLevelBooster(ItemId::Rocket).GetAmount();
    case RewardTypes::TNT:
        return inventory.PreLevelBooster(ItemId::TNT).GetAmount();
    case RewardTypes::Discoball:
        return inventory.PreLevelBooster(ItemId::Discoball).GetAmount();
    default:
        // Whatever has no case above must be an in-game booster, because the result of the search
        // is dereferenced unchecked. Keep this in mind when `counted` grows.
        return inventory.InGameBooster(FindInGameBooster(type)->ItemId).Get();
    }
}

std::string Ledger::Check(Ticks closed)
{
    CountCity();
    CountEvents();
    // Ranks come last, since tiles and events may have brought XP that reaches a new one.
    CountRanks();
    std::string faults;
    for (const RewardTypes type : counted) {
        // The real amount becomes the next starting point. If 550 coins are due and the game has
        // 540, this check reports it and the next one starts from 540.
        const int owned = Owned(type), due = std::exchange(_owned[type], owned);
        if (owned != due)
            faults += fmt::format("{} {}, but {} are due. ", owned, NameOf(type), due);
    }
    faults += CompareEnergy(closed);
    for (const auto& [type, booster] : unlimited)
        faults += CompareUnlimited(type);
    // Only now, as both comparisons above still need the time of the previous check.
    _lastCheck = _game.Scene().Get<DateProvider>().Now();
    return faults;
}

// Energy comes back by itself, but nobody knows at which moment of a level.
std::string Ledger::CompareEnergy(Ticks closed)
{
    const auto& features = _game.Scene().Get<FeatureManager>();
    const Ticks open = _game.Scene().Get<DateProvider>().Now() - _lastCheck;
    const auto refilled = [&](Ticks time) {
        return static_cast<int>(time / features.EnergyRechargeDuration);
    };
    const int due = _owned[RewardTypes::Energy], cap = features.EnergyCap;
    // What refills while the game is closed is certain, but only up to the cap, and energy above
    // the cap stays. With a cap of 5 and time for 4 refills, 2 due become at least 5, while 7
    // remain 7.
    const int least = std::max(due, std::min(cap, due + refilled(closed)));
    // One more than the full recharge times, since a recharge that had begun before the last check
    // may end in this span. With 2 due, a cap of 5 and time for one refill, up to 4 are accepted.
    int most = due + std::min(refilled(open) + 1, cap);
    // A new rank fills it up, or adds as much as the cap has grown.
    if (std::exchange(_isEnergyRaised, false))
        most += cap;
    const int owned = _owned[RewardTypes::Energy] = Owned(RewardTypes::Energy);
    return owned >= least && owned <= most
               ? ""
               : fmt::format("{} energy, but {} to {} are due. ", owned, least, most);
}

// The minutes begin when the player takes them.
std::string Ledger::CompareUnlimited(RewardTypes type)
{
    // The type must be in `unlimited`, since the result is used without a check.
    const auto* const known = std::ranges::find(unlimited, type, [](const auto& pair) { return pair.first; });
    const Date now = _game.Scene().Get<DateProvider>().Now();
    const Date end =
        _game.Scene().Get<PlayerInventoryModel>().PreLevelBooster(known->second).UnlimitedTime.GetEndTime();
    const std::chrono::minutes added(std::exchange(_unlimitedMinutes[type], 0));
    const Date before = std::exchange(_unlimitedEnds[type], end);
    // New minutes extend a time that still runs; otherwise they start when taken, at some moment
    // between the last check and now. With the last check at 12:00, now 12:20 and 30 minutes won,
    // the end may lie from 12:30 to 12:50. If the old time ran until 12:40, only 13:10 is right.
    const Date least = std::max(std::max(before, _lastCheck) + added, now);
    const Date most = std::max(before, now) + added;
    constexpr auto tolerance = std::chrono::seconds(1);
    return end >= least - tolerance && end <= most + tolerance
               ? ""
               : fmt::format("{} ends at {}, not from {} to {}. ", NameOf(type), FormatDate(end),
                             FormatDate(least), FormatDate(most));
}

void Ledger::CountCity()
{
    // The old city is read from the database, because the map may already show the next one while
    // the last tiles of the old one aren't booked yet.
    auto& records = _game.Get<DatabaseManager>().User();
    // The player leaves a city with its last tile.
    if (_city)
        if (const auto status = records.Find<EpisodeStatusData>(_city->Episode.Id))
            CountTiles(*_city, *status);
    const auto& map = _game.Scene().Get<MapData>();
    if (_city && _city->Episode.Id == map.Id())
        return;
    // Episode and tiles are copied, so that they can still be counted once the map has moved on.
    // Built starts empty.
    _city = City{.Episode = map.Episode(), .Tiles = map.Tiles()};
    CountTiles(*_city, *map.Status());
}

void Ledger::CountTiles(City& city, const EpisodeStatusData& status)
{
    const EpisodeData& episode = city.Episode;
    for (const TileData& tile : city.Tiles) {
        const bool isBuilt = status.GetTileStatus(tile.tileIndex) == TileStatus::Unlocked;
        // insert() comes before IsHQ(), so that the HQ costs nothing but still counts in Built,
        // whose size is compared with that of all tiles below. A tile that is already in Built is
        // never booked twice.
        if (!isBuilt || !city.Built.insert(tile.tileIndex.ToString()).second || tile.IsHQ())
            continue;
        Spend(RewardTypes::Money, tile.Cost);
        const int tier = episode.Shape().GetTierOfTileIndex(tile.tileIndex);
        Receive(episode.TileGains[static_cast<std::size_t>(tier)].Rewards);
        if (tile.Id == "chest")
            Receive(tile.GetCustomData<ChestTileCustomData>().value().Rewards);
        if (std::ranges::count(episode.cityTourData.RequiredTileIDs, tile.Id) > 0) {
            // If the tour has rewards at steps 3 and 5, the third required tile brings the first
            // of them and the fourth nothing.
            ++city.TourTiles;
            for (const CityTourReward& step : episode.cityTourData.AllRewards)
                if (step.Step == city.TourTiles)
                    Receive(step.Rewards);
        }
        // True once per city, since later calls skip all tiles before they get here.
        if (city.Built.size() == city.Tiles.size())
            Receive(episode.Rewards);
    }
}

void Ledger::CountRanks()
{
    const int xp = _owned[RewardTypes::XP];
    // Pays each rank above the old XP and up to the new one. From 90 to 200 XP, ranks at 100 and
    // 200 are both paid, and the next check starts above 200.
    for (const ChefsJourneyMilestoneData& rank : _game.Scene().Get<ChefsJourneyManager>().Data().Milestones())
        if (rank.XP > _rankedXp && rank.XP <= xp) {
            Receive(rank.Rewards);
            // CompareEnergy() reads this flag and clears it; it allows for more energy without
            // demanding it.
            for (const std::string& feature : rank.FeatureUnlocks)
                _isEnergyRaised |= FeatureKeys::GetNumber(feature, FeatureKeys::EnergyCap).has_value() ||
                                   FeatureKeys::GetNumber(feature, FeatureKeys::EnergyRecharge).has_value();
        }
    _rankedXp = xp;
}

void Ledger::CountEvents()
{
    for (const BaseLiveopsController* const liveops : _game.Scene().Get<LiveopsManager>().All())
        if (const auto* const steps = dynamic_cast<const StepLiveopsController*>(liveops))
            Count(*steps);
        else if (const auto* const dice = dynamic_cast<const DiceAndCookTileLiveopsController*>(liveops))
            Count(*dice);
        else if (const auto* const jigsaws = dynamic_cast<const IconicTastesTileLiveopsController*>(liveops))
            Count(*jigsaws);
}

void Ledger::Count(const StepLiveopsController& liveops)
{
    // The event stays as it was last seen, so that its open rewards can still be booked when the
    // next one comes.
    if (liveops.State() == LiveopsState::Inactive)
        return;
    Event& event = _events[liveops.Id()];
    // Another end time means another event under the same id. At first sight the state is
    // Inactive, so nothing is paid for a predecessor.
    if (event.End != liveops.EndTime()) {
        if (event.State == LiveopsState::Started)
            for (const LiveopsStep& step : event.Steps)
                if (step.Count > event.Reached)
                    Receive(step.Rewards);
        event = {.End = *liveops.EndTime(), .Steps = liveops.Steps()};
    }
    const int reached = liveops.Progress().Collected;
    // With steps at 10, 25 and 50, going from 10 to 30 tokens pays only the one at 25.
    for (const LiveopsStep& step : event.Steps)
        if (step.Count > event.Reached && step.Count <= reached)
            Receive(step.Rewards);
    event.Reached = reached;
    event.State = liveops.State();
}

void Ledger::Count(const DiceAndCookTileLiveopsController& liveops)
{
    const DiceAndCookLiveopsData* const board = liveops.Record();
    if (board == nullptr)
        return;
    Event& event = _events[liveops.Id()];
    // Asks for the state at the last look, not the board's present one, so event.State may change
    // only at the end.
    const auto isOpen = [&] {
        return event.State == LiveopsState::Started || event.State == LiveopsState::Ended;
    };
    if (event.End != board->EndTime) {
        if (isOpen())
            Receive(event.EndRewards);
        // The end rewards are copied, because the record will hold those of the next event by the
        // time they are due. Reached and State start anew.
        event = {.End = board->EndTime, .EndRewards = board->GameEndRewards};
    }
    // Stages count from 0: if the last claimed one is 2, three are reached.
    const int reached = board->LastClaimedStage + 1;
    for (; event.Reached < reached; ++event.Reached)
        Receive(board->Stages[static_cast<std::size_t>(event.Reached)].Rewards);
    // Paid once, since the remembered state is Claimed from then on.
    if (isOpen() && board->State == LiveopsState::Claimed && !liveops.IsWon())
        Receive(event.EndRewards);
    event.State = board->State;
}

// The last reward starts the next jigsaw.
void Ledger::Count(const IconicTastesTileLiveopsController& liveops)
{
    const IconicTastesLiveopsData* const board = liveops.Record();
    if (board == nullptr)
        return;
    // The set makes repeated calls harmless, so all claimed steps can be passed in at each check.
    const auto claim = [this](int step) {
        if (_jigsaw.Claimed.insert(step).second)
            Receive(_jigsaw.Steps.at(static_cast<std::size_t>(step)).Rewards);
    };
    // A new number means that the steps left over in the old jigsaw were claimed too. This comes
    // before the search for the current puzzle, so that the last jigsaw is also paid in full.
    if (board->PuzzleIndex != _jigsaw.Number) {
        for (int step = 0; step < static_cast<int>(_jigsaw.Steps.size()); ++step)
            claim(step);
        _jigsaw = {.Number = board->PuzzleIndex};
    }
    const IconicTastesPuzzleData* const puzzle = liveops.CurrentPuzzle();
    // All are solved, so that there is nothing left to earn.
    if (puzzle == nullptr)
        return;
    // Must be set before claim(), which looks the rewards up here.
    _jigsaw.Steps = puzzle->Steps;
    for (const int step : board->ClaimedSteps)
        claim(step);
}

} // namespace tools
