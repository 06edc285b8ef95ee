/*
 * Unlocks the headquarters' tile, starts the camera flight and the stinger with the interface
 * hidden, and fades the interface in after a fixed time, not waiting for either of them to end.
 */
#include "meta/map/HQUnlockAttention.h"

#include "engine/Frame.h"
#include "meta/map/MapCameraController.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/screens/MetaScreen.h"
#include "ui/audio/AudioManager.h"

namespace game {

Task<> HQUnlockAttention::Run()
{
    _mapManager.TryUnlockTile(_mapData.HQ().tileIndex);
    _mapCamera.FocusCameraToHQ(CameraFocusLevel::Default, 2.75s);
    _metaScreen.SetAlpha(0);
    _audioManager.PlayStinger("sfx_stinger_episode_begin");
    // One second more than the 2.75 s of the camera flight.
    co_await Delay(3750ms);
    co_await _metaScreen.FadeTo(1, 0.2s, Ease::OutSine);
}

AttentionProperties HQUnlockAttention::GetProperties() const
{
    return {.Name = "hq_unlock",
            .Priority = AttentionPriorities::HQUnlock,
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileActive = true,
            .ShouldLockInputWhileInQueue = true};
}

} // namespace game
