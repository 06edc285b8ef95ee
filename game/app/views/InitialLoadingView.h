#pragma once

#include "app/views/LoadingView.h"

namespace game {

// What the player sees first, and whenever all scenes are loaded anew. A bar shows how far that has come.
class InitialLoadingView : public LoadingView {
public:
    // Another part of what is loaded is there. Nobody knows how many there will be, so the bar grows by a
    // piece of what is left.
    void Advance();

    // Nothing can be played. The task ends when the player wants to try again.
    Task<> AskToTryAgain();

private:
    void Awake() override;
    Task<> OnShow() override;
    void OnHide() override;

    void SetProgress(float progress, Seconds duration);

    RectTransform& _bar = field("bar");
    Button& _tryAgainButton = field("tryAgainButton");
    // Shown instead of the bar.
    Object& _trouble = field("trouble");
    Object& _track = field("track");

    float _fullWidth = 0;
    // From 0 to 1.
    float _progress = 0;
    Completion _wantsToTryAgain;
};

} // namespace game
