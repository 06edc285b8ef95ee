#pragma once

#include "engine/assets/BundleStore.h"
#include "engine/container/Container.h"

namespace tools {

// Shows things in rows, each in every pose of its skeleton. `names` are templates, or bundles with their
// templates and remaining pictures, separated by commas. Returns the parent of all that is shown.
engine::Object& ShowStates(const std::string& names, engine::BundleStore& store,
                           engine::Container& container);

// Makes a camera that sees something on the board or on the map, with room for how it moves.
void LookAt(const engine::Object& object);

} // namespace tools
