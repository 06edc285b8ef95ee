#pragma once

#include "engine/Completion.h"
#include "engine/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// What a popup says while it waits for a touch anywhere: "Tap to Claim". The popup passes the touch on, as it
// gets it in RequestDismissOnBlockerTouch().
class TouchHint : public RectComponent {
public:
    // Ends with the next touch.
    Task<> WaitForTouch(std::string term);
    // Nothing happens while nobody waits.
    void Touch() { _touched.Complete(); }

private:
    void OnEnable() override;

    Localization& _localization = inject;

    Label& _label = field("label");

    Completion _touched;
};

} // namespace game
