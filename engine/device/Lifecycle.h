#pragma once

#include "engine/List.h"

namespace engine {

// Hears when the player turns away from the game and comes back. On a phone the game may be killed at any
// time after it lost the focus, so what must be kept is written then.
class LifecycleListener : public Link {
public:
    virtual void OnFocusChanged(bool /*isFocused*/) {}
    // The game ends after this frame.
    virtual void OnQuitting() {}

protected:
    ~LifecycleListener() = default;
};

// Calls the listeners in the order of Add(). A listener is removed when it is destroyed.
class Lifecycle {
public:
    void Add(LifecycleListener& listener) { _listeners.Add(listener); }

    // Ends the game after this frame.
    void Quit();
    bool IsQuitting() const { return _isQuitting; }
    int ExitCode() const { return _exitCode; }
    void SetExitCode(int code) { _exitCode = code; }

    // Called for the window's events. Listeners are only told about changes.
    void SetFocused(bool isFocused);

private:
    List<LifecycleListener> _listeners;
    bool _isFocused = true;
    bool _isQuitting = false;
    int _exitCode = 0;
};

} // namespace engine
