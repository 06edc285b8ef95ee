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

// Counts what a player must own: by what he has told, and by what he has reached on the map and in events, of
// which the content says what it costs and pays. It never asks the game's own bookkeeping.
class Ledger {
public:
    explicit Ledger(TestGame& game) : _game(game) {}

    // What the player owns now is as it should be.
    void Begin();

    void Receive(const Reward& reward);
    void Receive(const std::vector<Reward>& rewards);
    void Spend(RewardTypes type, int amount);

    // On the map, with nothing on its way any more. The game was closed for so long since the last time.
    // Empty where the player owns what he should.
    std::string Check(Ticks closed = {});

private:
    struct City {
        EpisodeData Episode;
        std::vector<TileData> Tiles;
        // By their cells.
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
        // What the player gets if the next event of its kind takes its place.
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
    // Boosters that cost nothing until then, and the minutes that came since the last time.
    std::map<RewardTypes, Date> _unlimitedEnds;
    std::map<RewardTypes, int> _unlimitedMinutes;
    Date _lastCheck;
};

} // namespace tools
