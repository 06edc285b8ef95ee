#pragma once

#include "app/persistence/NamedValues.h"

namespace game {

// What the game remembers until it ends, also when its scenes are loaded anew.
class SessionPersistence final : public NamedValues {};

} // namespace game
