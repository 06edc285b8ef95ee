#pragma once

#include "liveops/popups/LiveopsPopup.h"

namespace game {

class StepLiveopsController;
class SteppedProgressBar;

// What an event with steps has brought so far, and what is still to come. Its id is that of the event with
// "_progress".
class StepEventProgressPopup : public LiveopsPopup {
protected:
    Task<> OnPreShow() override;

private:
    SteppedProgressBar& _bar = field("bar");
    Label& _count = field("count");
};

// How the event has ended. All was paid before. Its id is that of the event with "_completed".
class StepEventCompletedPopup : public LiveopsPopup {
protected:
    Task<> OnPreShow() override;
    void OnShown() override;
    void OnDismissed() override;
    // This popup itself tells that the event has ended.
    void OnEnded() override {}

private:
    Label& _count = field("count");
    // What is only seen where the player has reached all, and where he hasn't.
    std::vector<Object*> _won = field("won");
    std::vector<Object*> _lost = field("lost");
    ParticleGraphic& _cheer = field("cheer");
};

} // namespace game
