#pragma once

#include "engine/container/Inject.h"

#include <cstdint>

namespace game {

using namespace engine;

class UserPrefs;

// Rises with each change of what the player owns, so that the game and the server can tell whose state is
// newer.
class InventoryVersion {
public:
    std::int64_t Get() const;
    void Set(std::int64_t version);
    // The last version that the server is known to have. The present one, if none is known.
    std::int64_t GetSaved() const;
    void SetSaved(std::int64_t version);
    // Call this after each change of the inventory. Then the server soon gets the player's progress.
    void Increase() { Set(Get() + 1); }

private:
    UserPrefs& _userPrefs = inject;
};

} // namespace game
