#pragma once

#include "app/persistence/NamedValues.h"

namespace game {

// Values that are kept until the game ends, even if its scenes are reloaded.
class SessionPersistence final : public NamedValues {};

} // namespace game
