#pragma once

#include "engine/scene/Component.h"

namespace game {

enum class AttentionSelectables { All, PlayButton };

// Switches the buttons of all AttentionSelectables of the type `Target` on or off. Not used yet.
struct ToggleInteractableSignal {
    AttentionSelectables Target = AttentionSelectables::All;
    bool IsActive = true;
};

// Buttons that can be switched off and on by their kind.
class AttentionSelectable : public Component {
public:
    void Start() override;

private:
    void OnToggleInteractable(const ToggleInteractableSignal& signal);

    SignalBus& _bus = inject;

    AttentionSelectables _type = field("type", AttentionSelectables::All);
    std::vector<Button*> _targets = field("targets");
};

} // namespace game
