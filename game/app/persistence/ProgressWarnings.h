#pragma once

#include "engine/Forward.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"

namespace game {

using namespace engine;

class DatabaseManager;
class PopupManager;

// Tells the player, and once more in each scene, as long as the disk doesn't take his progress. Also tells
// when an old progress is lost.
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
