/*
 * Makes a save fail on a full disk and checks that the warning comes once, comes again after a
 * scene change, and stays away once the disk has room.
 */
#include "app/persistence/ProgressWarnings.h"

#include "app/Signals.h"
#include "app/persistence/Prefs.h"
#include "engine/container/SignalBus.h"
#include "engine/testing/FullDisk.h"
#include "testing/TestPopups.h"
#include "ui/popups/InfoPopup.h"

#include <gtest/gtest.h>

namespace game {
namespace {

class Warning : public PopupWith<InfoPopupData> {};
REGISTER_COMPONENT(Warning, Popup);

TEST(ProgressWarnings, ComeInEachSceneWhileTheDiskIsFull)
{
    TestPopups it(
        {
            {"info", R"({"Warning": {}})"}
    },
        [](Container& scene) { scene.Add<ProgressWarnings>(); });
    const auto isWarned = [&] { return it.Seen() == "blocker info "; };
    const auto close = [&] {
        it.TouchBlocker();
        it.Wait(0.1s);
    };
    {
        // The disk is full only while this object lives, so the end of the block is what makes
        // room again.
        const engine::testing::FullDisk full;
        it.Get<UserPrefs>().SetInt("Coin", 5);
        it.Get<UserPrefs>().ForceFlush();
        EXPECT_TRUE(it.WaitUntil(isWarned));
        close();
        // Leaves time for a second warning to show up, which must not happen without a new scene.
        it.Wait(3s);
        EXPECT_EQ(it.Seen(), "") << "once is enough";
        it.Bus().Fire(SceneChangedSignal());
        EXPECT_TRUE(it.WaitUntil(isWarned));
        close();
    }
    it.Wait(1.1s);
    it.Bus().Fire(SceneChangedSignal());
    it.Wait(1s);
    EXPECT_EQ(it.Seen(), "");
}

} // namespace
} // namespace game
