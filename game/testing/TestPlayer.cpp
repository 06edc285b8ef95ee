/*
 * Keeps a player's economy in a scene below the process container and builds that scene again
 * after each restart. The journey is shipped first, as loading the scene needs the "common"
 * bundle.
 */
#include "testing/TestPlayer.h"

#include "board/level/LastPlayedLevelData.h"
#include "economy/EconomyServices.h"
#include "engine/assets/BundleStore.h"

namespace game {

TestPlayer::TestPlayer(std::string_view journey)
{
    ShipBundle("common", {std::pair("chefs_journey.journey.json", std::string(journey))});
    LoadScene();
}

void TestPlayer::Restart(End end, Ticks closed)
{
    Stop(end);
    // The clock moves while nothing runs, so the next start finds the time already passed.
    clock.Advance(closed);
    Start();
    LoadScene();
}

void TestPlayer::LoadSceneAnew()
{
    _scene->Close();
    Run();
    LoadScene();
}

void TestPlayer::LoadScene()
{
    BundleStore& bundles = TestProcess::Get<BundleStore>();
    if (!bundles.IsLoaded("common") && !bundles.LoadNow("common", folders.Content / "common"))
        throw std::runtime_error("Can't load the bundle.");
    _scene = &TestProcess::AddScene();
    _scene->Add<LastPlayedLevelData>();
    BindEconomy(*_scene);
    _scene->Open();
}

} // namespace game
