#pragma once

#include "engine/tasks/Completion.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// The text of a popup that waits for a touch anywhere: "Tap to Claim". The popup has to call Touch() in
// RequestDismissOnBlockerTouch().
class TouchHint : public RectComponent {
public:
    // Replaces the text by that of `term`. Touches don't count yet.
    Task<> Announce(std::string term);
    // Shows the text of `term` and ends at the next Touch().
    Task<> WaitForTouch(std::string term, Seconds fading = 0.45s);
    // Does nothing if no task waits.
    void Touch() { _touched.Complete(); }

private:
    void OnEnable() override;

    Localization& _localization = inject;

    Label& _label = field("label");

    Completion _touched;
};

} // namespace game
