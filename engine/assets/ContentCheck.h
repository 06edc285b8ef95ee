#pragma once

#include "engine/assets/BundleStore.h"

namespace engine {

// A rule for several files together, without which the game would stop when it gets there. The packer has all
// bundles checked. A check logs as errors what is wrong:
//     REGISTER_CONTENT_CHECK(CheckEpisodes);
class ContentCheck {
public:
    using Check = void (*)(BundleStore& bundles);
    // The answer is for static initializers.
    static bool Register(Check check);
    static void RunAll(BundleStore& bundles);
};

#define REGISTER_CONTENT_CHECK(check)                                                                        \
    [[maybe_unused]] static const bool isRegistered##check = ::engine::ContentCheck::Register(&check)

} // namespace engine
