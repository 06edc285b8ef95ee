#pragma once

#include "engine/tasks/Task.h"

namespace game {

class Popup;

// Shows or hides a popup while it is active.
using PopupAnimation = Task<> (*)(Popup&);

// The animations from which Popup::InAnimation() and OutAnimation() choose.
class PopupAnimations {
public:
    // Springs up to its size.
    static Task<> ScaleIn(Popup& popup);
    static Task<> ScaleOut(Popup& popup);
    // Shows the popup at once. The shade behind it doesn't fade in, either.
    static Task<> None(Popup& popup);

    // Stops the animation where it is.
    static void Cancel(Popup& popup);
};

} // namespace game
