#pragma once

#include "engine/scene/Template.h"
#include "tools/pack/Workshop.h"

namespace tools {

// The path of a node: "panel/title/shine".
std::string PlaceOf(const engine::Template& content, int node);

// Reports parts that an animation names but its template lacks, and events that components await but no clip
// raises.
void CheckAnimations(const engine::Template& played, Problems& problems);

} // namespace tools
