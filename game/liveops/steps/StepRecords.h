#pragma once

#include "engine/data/Date.h"
#include "liveops/BaseLiveopsController.h"

namespace game {

// Records of the events with steps. Saves and the server know their fields by these names, which differ from
// event to event; the members are the same in all of them.

struct BirthdayCakeLiveopsData {
    int TotalTimeMinutes = column("total_time");
    std::vector<LiveopsStep> Steps = column("steps");
    std::string EpId = key("ep_id");
    int EpIndex = column("ep_index");
    int SyncCount = column("sync_count", 1);
    LiveopsState State = column("state");
    Date EndTime = column("end_time");
    // Tokens collected so far, cut off at the last step's count.
    int TotalCollected = column("total_collected");
    // How many of them the last won level has brought.
    int LastCollected = column("last_collected");
    // The last step that was paid, from 0. -1 before the first.
    int LastClaimedStep = column("claimed_steps", -1);
};

struct ElectroChefLiveopsData {
    int TotalTimeMinutes = column("total_time");
    std::vector<LiveopsStep> Steps = column("steps");
    std::string EpId = key("ep_id");
    int EpIndex = column("ep_index");
    int SyncCount = column("sync_count", 1);
    LiveopsState State = column("state");
    Date EndTime = column("end_time");
    int TotalCollected = column("total_collected");
    int LastCollected = column("last_collected");
    int LastClaimedStep = column("claimed_steps", -1);
};

// Two events have such records.
struct SpecialItemCollectLiveopsData {
    int TotalTimeMinutes = column("total_time");
    std::vector<LiveopsStep> Steps = column("steps");
    // The episode's, followed by the item's: "ep01_ny22".
    std::string Id = key("id");
    std::string EpId = column("ep_id");
    int EpIndex = column("ep_index");
    int SyncCount = column("sync_count", 1);
    LiveopsState State = column("state");
    Date EndTime = column("end_time");
    int SpecialItemId = column("item_id");
    int TotalCollected = column("total_popped");
    int LastCollected = column("last_popped");
    int LastClaimedStep = column("claimed_steps", -1);
};

} // namespace game
