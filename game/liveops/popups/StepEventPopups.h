#pragma once

#include "liveops/popups/LiveopsPopup.h"

namespace game {

class SteppedProgressBar;

// What an event has brought, and what is still to come. Its id is that of the event with "_progress".
class StepEventProgressPopup : public LiveopsPopup {
protected:
    Task<> OnPreShow() override;

private:
    void OnRecordReplaced() { Launch(Dismiss()); }

    SteppedProgressBar& _bar = field("bar");
    Label& _count = field("count");
};

// Tells how the event has ended. Its rewards were granted before. Its id is the event's with "_completed".
class StepEventCompletedPopup : public LiveopsPopup {
protected:
    Task<> OnPreShow() override;
    void OnDismissed() override;
    // This popup already says that the event has ended.
    void OnEnded() override {}

private:
    Label& _count = field("count");
    // Shown if the player has reached the last step, and if he hasn't.
    std::vector<Object*> _won = field("won");
    std::vector<Object*> _lost = field("lost");
};

} // namespace game
