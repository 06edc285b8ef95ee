#pragma once

#include "engine/tasks/Task.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/hud/GameplayProgressNotification.h"
#include "ui/effects/TemplatePool.h"

#include <optional>

namespace game {

// Shows what live events count on the board, where it happens. Several notifications can be seen at once.
class GameplayLiveopsProgressNotificationPanel : public RectComponent {
private:
    void Awake() override;
    void OnShow(const ShowGameplayLiveopsProgressNotificationSignal& signal);
    Task<> Show(ShowGameplayLiveopsProgressNotificationSignal shown);

    BundleStore& _bundles = inject;
    Container& _container = inject;
    SignalBus& _bus = inject;

    std::optional<TemplatePool<GameplayProgressNotification>> _pool;
};

} // namespace game
