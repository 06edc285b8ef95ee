#pragma once

#include "engine/Template.h"
#include "tools/pack/Workshop.h"

namespace tools {

// Where a node stands: "panel/title/shine".
std::string PlaceOf(const engine::Template& content, int node);

// What an animation misses in the template that plays it, and the events for which components would wait for
// ever because no clip raises them.
void CheckAnimations(const engine::Template& played, Problems& problems);

} // namespace tools
