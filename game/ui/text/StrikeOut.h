#pragma once

#include "engine/Forward.h"

#include <string_view>

namespace game {

using namespace engine;

// Lays the stick across that part of the label's text. The stick has to be a child of the label.
void StrikeOut(std::string_view part, Label& label, RectTransform& stick);

} // namespace game
