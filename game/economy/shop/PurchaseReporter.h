#pragma once

#include "engine/tasks/Task.h"

#include <string>
#include <vector>

namespace game {

using namespace engine;

class DateProvider;
class ServerManager;
class UserPrefs;
struct ProductConsumedRequest;

// Tells the server which purchases the player has got. Each is remembered until the server has answered, also
// when the game ends meanwhile.
class PurchaseReporter {
public:
    // Saves the purchase for SendPending, together with all other changes of this frame.
    void Add(const std::string& transactionId);
    Task<> SendPending();

private:
    std::vector<ProductConsumedRequest> Pending() const;
    void SetPending(const std::vector<ProductConsumedRequest>& pending);

    DateProvider& _dateProvider = inject;
    ServerManager& _serverManager = inject;
    UserPrefs& _userPrefs = inject;

    bool _isSending = false;
};

} // namespace game
