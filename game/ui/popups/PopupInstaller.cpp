#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "ui/attention/AttentionManager.h"
#include "ui/attention/AttentionSelectable.h"
#include "ui/popups/DynamicHudPanel.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Adds the services for attentions and popups to the common scene. The map and the levels share them.
class PopupInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        SignalBus& bus = container.Signals();
        bus.Declare<DynamicHudPanelDisabledSignal, DynamicHudPanelEnabledSignal, ToggleInteractableSignal>();
        container.Add<TopScene>();
        container.Add<AttentionManager>();
        container.AddExisting(_dynamicHudPanel);
        container.AddExisting(_popupManager);
    }

private:
    DynamicHudPanel& _dynamicHudPanel = field("dynamicHudPanel");
    PopupManager& _popupManager = field("popupManager");
};

REGISTER_COMPONENT(PopupInstaller, Installer);

} // namespace game
