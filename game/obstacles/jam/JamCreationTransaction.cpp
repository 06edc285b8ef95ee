/*
 * Shows jam flowing into one cell: effect and sound start together, and the pictures around the
 * cell are updated when the time is up. SetData has to come before Start, which reads the cell
 * stored there.
 */
#include "obstacles/jam/JamCreationTransaction.h"

#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "obstacles/tileable/TileableItemVisualManager.h"
#include "ui/audio/AudioManager.h"

#include <array>

namespace game {

POOLED_TRANSACTION(JamCreationTransaction, 8);

static constexpr std::array<std::string_view, 3> jamSounds{"sfx_jam_spread_var1", "sfx_jam_spread_var2",
                                                           "sfx_jam_spread_var3"};

JamCreationTransaction& JamCreationTransaction::SetData(const GridIndex& cell)
{
    _cell = cell;
    return *this;
}

Task<> JamCreationTransaction::Start()
{
    _effectsManager.PlayAt("jam_creation_effect", Vec3(_levelPlacementData.GetGridIndexPosition(_cell), 0));
    _audioManager.PlayRandom(jamSounds);
    // Without the wait the cell would join its neighbours while the jam is still flowing.
    co_await Delay(Duration);
    _tileableItemVisualManager.UpdateAround(_cell);
}

} // namespace game
