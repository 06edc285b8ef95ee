#pragma once

#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

class PurchaseLedger;
class ServerManager;

// Reports each purchase to the server. Reports that get no answer are repeated later, even after a restart.
class PurchaseReporter {
public:
    Task<> SendPending();

private:
    PurchaseLedger& _purchaseLedger = inject;
    ServerManager& _serverManager = inject;

    bool _isSending = false;
};

} // namespace game
