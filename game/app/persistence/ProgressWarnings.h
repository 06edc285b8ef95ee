#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class DatabaseManager;
class PopupManager;

// Warns the player while his progress can't be saved, once in each scene, and when a damaged progress was
// lost.
class ProgressWarnings : public Initializable {
public:
    void Initialize() override;

private:
    void Warn();

    DatabaseManager& _databaseManager = inject;
    PopupManager& _popupManager = inject;
    SignalBus& _bus = inject;
};

} // namespace game
