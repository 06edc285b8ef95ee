#pragma once

#include "engine/assets/BundleStore.h"
#include "tools/pack/Workshop.h"

namespace tools {

// Looks at the loaded bundles for what would fail in the game. See engine/assets/ContentCheck.h.
enum class Audience { Players, Developers };
void CheckContent(engine::BundleStore& store, const std::vector<std::string>& bundles, Audience audience,
                  Problems& problems);

} // namespace tools
