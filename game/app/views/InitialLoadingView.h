#pragma once

#include "app/views/LoadingView.h"

namespace game {

// What the player sees first, and whenever all scenes are loaded anew. A bar shows how far that has come.
class InitialLoadingView : public LoadingView {
public:
    // From 0 to 1. The bar follows a little later.
    void SetProgress(float progress);

    // Nothing can be played. The task ends when the player wants to try again.
    Task<> AskToTryAgain();

private:
    void Awake() override;
    void OnShow() override;

    float BarWidth(float progress) const;

    RectTransform& _bar = field("bar");
    Button& _tryAgainButton = field("tryAgainButton");
    // Shown instead of the bar.
    Object& _trouble = field("trouble");
    Object& _track = field("track");

    float _fullWidth = 0;
    Completion _wantsToTryAgain;
};

} // namespace game
