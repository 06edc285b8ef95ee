/*
 * Nine places, row by row: value / 3 is the row, value % 3 the column.
 */
#pragma once

namespace engine {

enum class Alignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

} // namespace engine
