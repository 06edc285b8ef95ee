#pragma once

#include "economy/Reward.h"
#include "engine/data/Date.h"
#include "liveops/BaseLiveopsController.h"
#include "meta/map/episodes/EpisodeData.h"

#include <map>
#include <optional>
#include <set>

namespace game {
class DiceAndCookTileLiveopsController;
class IconicTastesTileLiveopsController;
class StepLiveopsController;
class TestGame;
struct EpisodeStatusData;
} // namespace game

namespace tools {

using namespace game;

// Calculates what the player must own, independently of the game's own bookkeeping: from what Player reports,
// and from the prices and rewards in the content.
class Ledger {
public:
    explicit Ledger(TestGame& game) : _game(game) {}

    // Takes what the player owns now as the starting point.
    void Begin();

    void Receive(const Reward& reward);
    void Receive(const std::vector<Reward>& rewards);
    void Spend(RewardTypes type, int amount);

    // Returns how the player's possessions differ from what he must own; empty if they don't. Call this on
    // the map, after all rewards have arrived. `closed` is how long the game was closed since the last call.
    std::string Check(Ticks closed = {});

private:
    struct City {
        EpisodeData Episode;
        std::vector<TileData> Tiles;
        // The cells of the tiles that are built.
        std::set<std::string> Built;
        int TourTiles = 0;
    };
    void CountCity();
    void CountTiles(City& city, const EpisodeStatusData& status);

    // How an event stood when it was last seen.
    struct Event {
        Date End;
        LiveopsState State = LiveopsState::Inactive;
        // Tokens, or stages.
        int Reached = 0;
        // Rewards for the player if the next event of its kind replaces it.
        std::vector<LiveopsStep> Steps;
        std::vector<Reward> EndRewards;
    };
    void CountEvents();
    void Count(const StepLiveopsController& liveops);
    void Count(const DiceAndCookTileLiveopsController& liveops);
    void Count(const IconicTastesTileLiveopsController& liveops);
    void CountRanks();

    int Owned(RewardTypes type) const;
    std::string CompareEnergy(Ticks closed);
    std::string CompareUnlimited(RewardTypes type);

    TestGame& _game;

    std::map<RewardTypes, int> _owned;
    std::optional<City> _city;
    std::map<std::string, Event> _events;
    struct Jigsaw {
        int Number = 0;
        std::vector<LiveopsStep> Steps;
        std::set<int> Claimed;
    } _jigsaw;
    int _rankedXp = 0;
    bool _isEnergyRaised = false;
    // Until when each kind of booster is free, and the free minutes that were won since the last check.
    std::map<RewardTypes, Date> _unlimitedEnds;
    std::map<RewardTypes, int> _unlimitedMinutes;
    Date _lastCheck;
};

} // namespace tools
