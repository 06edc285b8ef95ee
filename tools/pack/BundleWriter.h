#pragma once

#include "tools/pack/Content.h"

namespace tools {

// Its products are ready in the workshop.
void WriteBundle(const ContentBundle& bundle, int version, const Workshop& workshop, const Path& file);

} // namespace tools
