/*
 * Runs the live events of one player over several starts, against a server that is only a map in
 * memory. Opening builds a scene below the player's own, binds the live events there and waits
 * until their manager has loaded. The jigsaws must be shipped before that. The server belongs to
 * the test object, so its records and counter outlast a restart, while the scene is built anew.
 */
#include "testing/TestLiveops.h"

#include "app/Signals.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/SignalBus.h"
#include "engine/ui/EventSystem.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsServices.h"
#include "meta/liveops/MetaRewardTracker.h"
#include "testing/TestPopups.h"
#include "ui/popups/PopupLoader.h"

#include <stdexcept>

namespace game {

Task<bool> TestLiveops::Backup::Save(std::string liveopsId, std::string record)
{
    // Failed attempts count, too, but leave the earlier record in place.
    ++Saves;
    if (IsReachable)
        Records[liveopsId] = std::move(record);
    co_return IsReachable;
}

Task<std::optional<std::map<std::string, std::string>>> TestLiveops::Backup::Load()
{
    // No value means that the server can't be reached; an empty map means that it has no records.
    co_return IsReachable ? std::optional(Records) : std::nullopt;
}

TestLiveops::TestLiveops(std::string_view jigsaws)
{
    ShipJigsaws(jigsaws);
    Open();
}

void TestLiveops::ShipJigsaws(std::string_view jigsaws)
{
    player.ShipBundle("jigsaws", {std::pair("iconic_tastes_data.jigsaws.json", std::string(jigsaws))});
}

void TestLiveops::Open()
{
    scene = &player.AddScene();
    scene->Signals().Declare<RefreshProgressSignal>();
    scene->Add<EventSystem>();
    scene->Add<PopupLoader>();
    scene->Add<MetaRewardTracker>();
    scene->AddExisting<Backup, ILiveopsBackup>(server);
    BindLiveops(*scene);
    TestPopups::OpenHost(*scene);

    // The live events' bundles are empty here.
    for (const BaseLiveopsController* const liveops : Manager().All())
        player.ShipBundle(liveops->Bundle());
    // TestPlayer has a Get of its own, which asks the player's scene. This one asks the process.
    auto& bundles = player.TestProcess::Get<BundleStore>();
    const bool areJigsawsThere =
        bundles.IsLoaded("jigsaws") || bundles.LoadNow("jigsaws", player.folders.Content / "jigsaws");
    Launch(Manager().Load());
    if (!areJigsawsThere || !player.WaitUntil([this] { return Manager().IsLoaded(); }))
        throw std::runtime_error("The live events aren't there.");
}

void TestLiveops::Restart(Ticks closed)
{
    // This destroys the old scene, so references taken from Manager() before are invalid
    // afterwards.
    player.Restart(TestPlayer::End::Killed, closed);
    Open();
}

LiveopsManager& TestLiveops::Manager()
{
    return scene->Get<LiveopsManager>();
}

int TestLiveops::Coins()
{
    return player.Get<PlayerInventoryModel>().Coin.Get();
}

void TestLiveops::BeginLevel()
{
    scene->Signals().Fire(SceneChangedSignal{.Next = SceneType::Game});
}

} // namespace game
