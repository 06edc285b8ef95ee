#pragma once

#include "app/views/LoadingView.h"

namespace game {

// The first view of the game, also shown whenever all scenes are reloaded. A bar shows the progress.
class InitialLoadingView : public LoadingView {
public:
    // Call this for each part that is loaded. Their number isn't known, so the bar grows by a share of what
    // is left.
    void Advance();

    // Shows that loading has failed. Ends when the player presses "try again".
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
