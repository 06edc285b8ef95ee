#pragma once

#include "engine/assets/BundleStore.h"
#include "tools/pack/Workshop.h"

namespace tools {

// Looks at the loaded bundles for what would fail in the game. See engine/assets/ContentCheck.h.
void CheckContent(engine::BundleStore& store, const std::vector<std::string>& bundles, Problems& problems);

} // namespace tools
