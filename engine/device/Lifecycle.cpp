#include "engine/device/Lifecycle.h"

namespace engine {

void Lifecycle::SetFocused(bool isFocused)
{
    if (isFocused == _isFocused)
        return;
    _isFocused = isFocused;
    _listeners.ForEach([&](LifecycleListener& listener) { listener.OnFocusChanged(isFocused); });
}

bool Lifecycle::TryQuit()
{
    if (_isQuitting)
        return true;
    bool mayQuit = true;
    _listeners.ForEach([&](LifecycleListener& listener) { mayQuit = listener.MayQuit() && mayQuit; });
    if (!mayQuit)
        return false;
    _isQuitting = true;
    _listeners.ForEach([](LifecycleListener& listener) { listener.OnQuitting(); });
    return true;
}

} // namespace engine
