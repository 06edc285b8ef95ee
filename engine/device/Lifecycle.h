#pragma once

#include "engine/List.h"

namespace engine {

// Hears when the player turns away from the game and comes back. On a phone the game may be killed at any
// time after it lost the focus, so what must be kept is written then.
class LifecycleListener : public Link {
public:
    virtual void OnFocusChanged(bool /*isFocused*/) {}
    // False keeps the game running.
    virtual bool MayQuit() { return true; }
    // Nobody objected: the game ends after this frame.
    virtual void OnQuitting() {}

protected:
    ~LifecycleListener() = default;
};

// A listener stops listening when it is destroyed. They are told in the order in which they came.
class Lifecycle {
public:
    void Add(LifecycleListener& listener) { _listeners.Add(listener); }

    bool IsFocused() const { return _isFocused; }
    // Also a wish of the game itself. All listeners are asked, and one of them can refuse.
    bool TryQuit();
    bool IsQuitting() const { return _isQuitting; }
    // What the program answers when it ends. 0 says that all is well.
    int ExitCode() const { return _exitCode; }
    void SetExitCode(int code) { _exitCode = code; }

    // For the program that gets the window's events. Telling the same again does nothing.
    void SetFocused(bool isFocused);

private:
    List<LifecycleListener> _listeners;
    bool _isFocused = true;
    bool _isQuitting = false;
    int _exitCode = 0;
};

} // namespace engine
