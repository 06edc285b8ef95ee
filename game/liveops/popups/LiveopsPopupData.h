#pragma once

#include <string>

namespace game {

// What all popups of live events are told.
struct LiveopsPopupData {
    std::string LiveopsId;
    // What has opened the popup, for reports.
    std::string Trigger;

    // Those that make a difference. The first two open popups that the player hasn't asked for.
    static constexpr std::string_view TileUnlock = "tile_unlock";
    static constexpr std::string_view LiveopsEnded = "liveops_ended";
    static constexpr std::string_view BackFromPreLevel = "back_from_play_button";
};

} // namespace game
