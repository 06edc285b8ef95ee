#pragma once

#include "tools/pack/Content.h"

namespace tools {

// Call this after Workshop::Make() has made the products of the bundle.
void WriteBundle(const ContentBundle& bundle, int version, const Workshop& workshop, const Path& file);

} // namespace tools
