#pragma once

#include "app/views/LoadingView.h"

namespace game {

// The first view of the game, also shown whenever all scenes are reloaded.
class InitialLoadingView : public LoadingView {
public:
    // Shows that loading has failed. Ends when the player presses "try again".
    Task<> AskToTryAgain();

private:
    void Awake() override;

    Button& _tryAgainButton = field("tryAgainButton");
    Object& _trouble = field("trouble");

    Completion _wantsToTryAgain;
};

} // namespace game
