#pragma once

#include "engine/container/Inject.h"
#include "engine/scene/Handle.h"
#include "engine/tasks/Task.h"

#include <map>
#include <string>

namespace game {

using namespace engine;

class BaseLiveopsController;
class CommonModel;
class EpisodeContentManager;
class LiveopsManager;
class MapData;
class MetaLiveopsButtonWidget;
class MetaLiveopsButtons;

// Gives live events their buttons beside the map: those that are active, those for which the city has a tile
// that isn't built yet and, in the first city, those that come with the next. The map's container has it.
class LiveopsButtons {
public:
    // Makes the buttons. Call it when MapData is filled. Unloads the bundles of events without a button.
    void Initialize();
    // Null where the event has none.
    MetaLiveopsButtonWidget* Of(const BaseLiveopsController& liveops) const;

private:
    enum class State { Hidden, Locked, Announced, Active };
    State StateOf(const BaseLiveopsController& liveops) const;
    template <class Signal> void OnLiveopsChanged(const Signal& signal);
    Task<> Update(BaseLiveopsController* liveops);

    CommonModel& _commonModel = inject;
    EpisodeContentManager& _episodeContent = inject;
    LiveopsManager& _liveopsManager = inject;
    MapData& _mapData = inject;
    MetaLiveopsButtons& _columns = inject;
    SignalBus& _bus = inject;

    std::map<const BaseLiveopsController*, Handle<MetaLiveopsButtonWidget>> _buttons;
};

} // namespace game
