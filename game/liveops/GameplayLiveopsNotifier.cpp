/*
 * Passes each gameplay signal from the board on as notifications, one for each live event that has
 * been promised tokens and counts this kind of signal, at the place and scale of the signal
 * itself.
 */
#include "liveops/GameplayLiveopsNotifier.h"

#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"
#include "level_scene/LevelSceneSignals.h"
#include "liveops/LiveopsManager.h"

#include <fmt/format.h>

namespace game {

void GameplayLiveopsNotifier::Initialize()
{
    _bus.Subscribe(this, &GameplayLiveopsNotifier::OnGameplayProgressed);
}

void GameplayLiveopsNotifier::OnGameplayProgressed(const GameplayLiveopsEventSignal& signal)
{
    // Several events may count the same signal, and each then fires its own notification.
    for (const BaseLiveopsController* const liveops : _liveopsManager.All())
        if (_liveopsManager.IsPromised(*liveops) && liveops->Counts(signal))
            _bus.Fire(ShowGameplayLiveopsProgressNotificationSignal{
                .Icon = liveops->Picture("token"),
                .Position = signal.Position,
                .Scale = signal.Scale,
                .AmountText = signal.Count != 0 ? fmt::format("+{}", signal.Count) : ""});
}

} // namespace game
