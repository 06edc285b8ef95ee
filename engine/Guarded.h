#pragma once

#include "engine/Log.h"

namespace engine {

// Makes one of many calls. An exception is logged and not passed on, so that the others are made, too.
template <class Call> void Guarded(const Call& call)
{
    try {
        call();
    } catch (const std::exception& error) {
        Log::Ex("Frame", error);
    }
}

} // namespace engine
