#pragma once

#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

class PurchaseLedger;
class ServerManager;

// Tells the server which purchases the player has got, each until the server has answered, also when the game
// ends meanwhile.
class PurchaseReporter {
public:
    Task<> SendPending();

private:
    PurchaseLedger& _purchaseLedger = inject;
    ServerManager& _serverManager = inject;

    bool _isSending = false;
};

} // namespace game
