#include "app/startup/Scenes.h"

#include "app/Signals.h"
#include "devtools/FPSDestabilizer.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/SignalBus.h"
#include "engine/device/Folders.h"
#include "engine/scene/Template.h"
#include "engine/text/Font.h"
#include "engine/text/Localization.h"
#include "engine/ui/EventSystem.h"

namespace game {

namespace {

// Opens the scene in which the others are loaded. What it needs is read at once, so that the very first frame
// shows it.
class FirstScene : public Initializable, public Disposable {
public:
    void Initialize() override
    {
        for (const char* bundle : {"font_materials", "loader"})
            if (!_bundles.LoadNow(bundle, _folders.Content / bundle))
                throw std::runtime_error("its content is missing or damaged.");
        for (const TextTable* const texts : _bundles.FindAll<TextTable>("loader"))
            _localization.Add(*texts);
        Font::SetDefault(_bundles.Find<Font>("lilita_one"));
        _bundles.Find<Template>("loader_scene")->Open(_container.AddChild("loader_scene"));
    }
    void Dispose() override { Font::SetDefault(nullptr); }

private:
    BundleStore& _bundles = inject;
    Container& _container = inject;
    Folders& _folders = inject;
    Localization& _localization = inject;
};

} // namespace

void BindScenes(Container& process)
{
    SignalBus& bus = process.Signals();
    bus.Declare<RefreshProgressSignal>();
    bus.Declare<RestartGameSignal>(Subscribers::Expected);

    process.Add<EventSystem>();
    process.AddLazy<FPSDestabilizer>();
    // After all services have begun.
    process.Add<FirstScene>({1000});
}

} // namespace game
