#pragma once

#include <string>

namespace game {

// What all popups of live events are told.
struct LiveopsPopupData {
    std::string LiveopsId;
    // What has opened the popup, for reports.
    std::string Trigger;

    // Their names for what opens popups that the player hasn't asked for, which wait for their turn.
    static constexpr std::string_view TileUnlock = "tile_unlock";
    static constexpr std::string_view LiveopsEnded = "liveops_ended";
};

} // namespace game
