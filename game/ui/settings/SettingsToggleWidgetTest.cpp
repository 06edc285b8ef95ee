/*
 * Checks that a click on one of two toggles for the same setting switches the model and the other
 * toggle, plays a sound and is reported once. A second test checks that a switched setting
 * outlives a killed process.
 */
#include "ui/settings/SettingsToggleWidget.h"
#include "engine/Time.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "engine/ui/Toggle.h"
#include "testing/TestProcess.h"
#include "ui/audio/AudioManager.h"
#include "ui/settings/SettingsModel.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

struct Reports {
    std::string Actions;

    void OnSwitched(const AnalyticsSettingsSignal& report) { Actions += report.Action + " "; }
};

TEST(SettingsToggleWidget, ShowsAndSwitchesItsSetting)
{
    TestProcess process(&BindAudio, TestProcess::Bundles::Shipped);
    ASSERT_TRUE(
        process.Get<BundleStore>().LoadNow("essential_sfx", BundleStore::ShippedFolder() / "essential_sfx"));
    process.Run();
    SettingsModel& settings = process.Get<SettingsModel>();
    // Sound is on as long as nothing is stored, so this turns it off and the click below has to
    // turn it on.
    settings.Toggle(Setting::Sound);
    Reports reports;
    process.Bus().Subscribe(&reports, &Reports::OnSwitched);

    struct : AssetSource {
        void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
    } noAssets;
    const Template content("toggle", nlohmann::ordered_json::parse(R"({
        "Toggle": {},
        "SettingsToggleWidget": {"setting": "Sound", "toggle": ""}
    })"),
                           noAssets);
    Container& scene = process.AddScene();
    scene.Open();
    Toggle& toggle = content.Make<Toggle>(scene);
    // Nobody clicks this one. It learns of the change through SettingToggledSignal.
    Toggle& other = content.Make<Toggle>(scene);
    EXPECT_FALSE(toggle.IsOn());

    toggle.Click();
    EXPECT_TRUE(settings.IsOn(Setting::Sound));
    EXPECT_TRUE(other.IsOn());
    // A click must not touch the settings of other widgets.
    EXPECT_TRUE(settings.IsOn(Setting::Music));
    // Once, whoever else shows the setting.
    EXPECT_EQ(reports.Actions, "sfx_on ");
    // The player hears at once that there is sound again.
    EXPECT_EQ(process.Get<AudioManager>().GetLastPlayedTimeOf("sfx_button_up"), Time::Now());
}

TEST(SettingsModel, KeepsWhatWasSwitchedBeforeACrash)
{
    TestProcess process(&BindAudio);
    process.Get<SettingsModel>().Toggle(Setting::Music);
    process.Run();
    // Killed instead of closed, so the test can't pass by a save at an orderly end.
    process.Restart(TestProcess::End::Killed);
    // Music is on by default, so "off" can come only from the stored value.
    EXPECT_FALSE(process.Get<SettingsModel>().IsOn(Setting::Music));
}

} // namespace
} // namespace game
