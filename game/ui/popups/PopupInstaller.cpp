#include "engine/SignalBus.h"
#include "engine/Template.h"
#include "ui/attention/AttentionManager.h"
#include "ui/attention/AttentionSelectable.h"
#include "ui/popups/PopupLoader.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Gives the scene its queue of attentions and its popups.
class PopupInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        container.Signals().Declare<ToggleInteractableSignal>();
        container.Add<AttentionManager>();
        container.Add<PopupLoader>();
        container.AddExisting(_popupManager);
    }

private:
    PopupManager& _popupManager = field("popupManager");
};

REGISTER_COMPONENT(PopupInstaller, Installer);

} // namespace game
