#pragma once

#include "engine/Container.h"
#include "engine/assets/BundleStore.h"

namespace tools {

// Puts all that is called so beside each other, in rows from the top of the screen, each in all the poses of
// its skeleton. The names, between which there are commas, are templates, or bundles with their templates and
// the pictures that these don't show. All of it lies below the object.
engine::Object& ShowStates(const std::string& names, engine::BundleStore& store,
                           engine::Container& container);

// Makes a camera that sees something on the board or on the map, with room for how it moves.
void LookAt(const engine::Object& object);

} // namespace tools
