/*
 * Shows the picture of the current episode behind the board. Load() fetches it from the episode's
 * bundle and fits it to the screen, Tick() fits it again whenever the screen's size changes, and
 * Unload() releases the bundle under the name that Load() has stored.
 */
#include "level_scene/GameplayBackgroundController.h"

#include "app/bundles/AssetBundleManager.h"
#include "economy/CommonModel.h"
#include "engine/Log.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "level_scene/GameplayCameraManager.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(GameplayBackgroundController);

Task<> GameplayBackgroundController::Load()
{
    const std::string episode = _commonModel.CurrentEpisode();
    _bundle = "episode_" + episode + "_gameplay";
    const Sprite* picture = nullptr;
    if (co_await _assetBundleManager.LoadAssetBundle(_bundle))
        picture = _assetBundleManager.LoadAsset<Sprite>(episode + "_gameplay_background");
    // Reached both when the bundle fails to load and when it lacks the sprite.
    if (picture == nullptr)
        Log::E("GameplayController", "There is no background imported current episode!!!");
    _picture.SetSprite(picture);
    FitScreen();
}

void GameplayBackgroundController::Unload()
{
    if (_assetBundleManager.IsBundleLoaded(_bundle))
        _assetBundleManager.UnloadAssetBundle(_bundle);
}

void GameplayBackgroundController::Tick()
{
    if (Screen::Size() != _screen)
        FitScreen();
}

void GameplayBackgroundController::FitScreen()
{
    _screen = Screen::Size();
    // The size is already noted, so Tick() doesn't come back each frame without a picture.
    if (_picture.sprite() == nullptr)
        return;
    // The largest view: the camera zooms out by 0.8 cells before and after a level, and by a tenth of its
    // size at most during it.
    const float usual = GameplayCameraManager::OrthographicSizeFor(_screen);
    // With a usual size of 9 this is 2 * max(9.8, 9.9) = 19.8 cells.
    const float height = 2 * std::max(usual + 0.8f, usual * CameraZoom::OutOfMoves.Ratio);
    const Vec2 size = _picture.sprite()->WorldSize();
    // The larger of the two scales covers both height and width without distorting the picture;
    // what is left over sticks out.
    _picture.transform().SetLocalScale(std::max(height / size.y, height * _screen.x / _screen.y / size.x));
}

} // namespace game
