/*
 * Registers SceneManager with its two loading views, which already exist as fields here, so that
 * its injected references find them.
 */
#include "app/startup/ProgressRefresher.h"
#include "app/startup/SceneManager.h"
#include "app/views/ArtworkRotation.h"
#include "app/views/InitialLoadingView.h"
#include "app/views/SceneTransitionView.h"
#include "engine/scene/Template.h"

namespace game {

// Services and views for changing scenes. They live as long as the program.
class SceneLoaderInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        // The number sets the order in which services begin. As 1000 puts FirstScene late, -100
        // puts SceneManager early.
        container.Add<SceneManager>({-100});
        container.Add<ProgressRefresher>();
        container.Add<ArtworkRotation>();
        container.AddExisting(_sceneTransitionView);
        container.AddExisting(_initialLoadingView);
    }

private:
    SceneTransitionView& _sceneTransitionView = field("sceneTransitionView");
    InitialLoadingView& _initialLoadingView = field("initialLoadingView");
};

REGISTER_COMPONENT(SceneLoaderInstaller, Installer);

} // namespace game
