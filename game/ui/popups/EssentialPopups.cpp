#include "engine/assets/ContentCheck.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupLoader.h"

namespace game {

using namespace engine;

// A scene's popups that are made ahead, so that they open at once.
class EssentialPopups : public Component {
public:
    void Start() override
    {
        for (const std::string& id : _ids)
            Launch(_popupLoader.PrewarmPopup(id));
    }

    void CheckContent(ContentCheck& check) override
    {
        for (const std::string& id : _ids)
            check.Expect<Popup>("popup_" + id);
    }

private:
    PopupLoader& _popupLoader = inject;

    std::vector<std::string> _ids = field("ids");
};

REGISTER_COMPONENT(EssentialPopups);

} // namespace game
