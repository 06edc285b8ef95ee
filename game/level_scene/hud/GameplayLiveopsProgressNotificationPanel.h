#pragma once

#include "engine/tasks/Task.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/hud/GameplayProgressNotification.h"
#include "ui/effects/TemplatePool.h"

#include <optional>

namespace game {

// Shows over the board what live events count there, as many at once as there are.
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
