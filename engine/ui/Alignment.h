#pragma once

namespace engine {

// Where something lies in a room that is larger than it.
enum class Alignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

} // namespace engine
