#pragma once

#include <string>

namespace game {

// Data for all popups of live events.
struct LiveopsPopupData {
    std::string LiveopsId;
    // What has opened the popup, for reports.
    std::string Trigger;
    // True if the event's tile was the city's last. The introduction then opens beside
    // EpisodeCompleteAttention, which waits for it, and leads nowhere else.
    bool IsCityComplete = false;

    // Triggers that change how a popup behaves. With the first two it waits in the queue, since the player
    // hasn't asked for it.
    static constexpr std::string_view TileUnlock = "tile_unlock";
    static constexpr std::string_view LiveopsEnded = "liveops_ended";
    static constexpr std::string_view BackFromPreLevel = "back_from_play_button";
};

} // namespace game
