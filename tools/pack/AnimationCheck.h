#pragma once

#include "engine/Template.h"
#include "tools/pack/Workshop.h"

namespace tools {

// What an animation misses in the template that plays it, and the events for which components would wait for
// ever because no clip raises them.
void CheckAnimations(const engine::Template& played, Problems& problems);

} // namespace tools
