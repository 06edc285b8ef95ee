#pragma once

#include <cstdint>

namespace game {

// Why a falling item stopped.
enum class StopReason : std::uint8_t {
    None,
    AnotherItem,
    PhantomWall,
    SelfPhantomWall,
    TargetReached,
    Inertia
};

} // namespace game
