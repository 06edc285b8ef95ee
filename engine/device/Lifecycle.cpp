/*
 * Passes changes of focus and the end of the game to the listeners. The new state is stored before
 * they are called.
 */
#include "engine/device/Lifecycle.h"

namespace engine {

void Lifecycle::SetFocused(bool isFocused)
{
    if (isFocused == _isFocused)
        return;
    _isFocused = isFocused;
    _listeners.ForEach([&](LifecycleListener& listener) { listener.OnFocusChanged(isFocused); });
}

void Lifecycle::Quit()
{
    if (_isQuitting)
        return;
    _isQuitting = true;
    _listeners.ForEach([](LifecycleListener& listener) { listener.OnQuitting(); });
}

} // namespace engine
