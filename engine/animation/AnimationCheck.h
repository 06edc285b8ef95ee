#pragma once

#include <string>
#include <vector>

namespace engine {

class Template;

// What would go wrong when the animations of a template play, each with its place: a part, property or method
// that isn't there, or an event for which code waits, but which no clip raises.
std::vector<std::string> FindAnimationFaults(const Template& checked);

} // namespace engine
