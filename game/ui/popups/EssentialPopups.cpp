#include "engine/Frame.h"
#include "engine/assets/ContentCheck.h"
#include "ui/popups/Popup.h"
#include "ui/popups/PopupLoader.h"

namespace game {

using namespace engine;

// A scene's popups that are made ahead, so that they open at once. Each is made in a frame of its own, after
// the scene has come into view.
class EssentialPopups : public Component {
public:
    void Start() override { Launch(PrewarmPopups()); }

    Task<> PrewarmPopups()
    {
        for (const std::string& id : _ids) {
            co_await _popupLoader.PrewarmPopup(id);
            co_await NextFrame();
        }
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
