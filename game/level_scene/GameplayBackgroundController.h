#pragma once

#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/scene/Component.h"
#include "engine/tasks/Task.h"

#include <string>

namespace game {

using namespace engine;

class AssetBundleManager;
class CommonModel;

// The kitchen behind the board, another one in each episode. It moves with the camera and is larger than the
// largest view.
class GameplayBackgroundController : public Component, public Tickable {
public:
    // If the picture is missing, an error is logged and the background stays plain.
    Task<> Load();
    void Unload();

    void Tick() override;

private:
    void FitScreen();

    AssetBundleManager& _assetBundleManager = inject;
    CommonModel& _commonModel = inject;

    SpriteRenderer& _picture = field("picture");

    std::string _bundle;
    Vec2 _screen{0, 0};
};

} // namespace game
