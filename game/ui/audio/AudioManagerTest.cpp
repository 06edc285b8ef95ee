/*
 * Drives the AudioManager with generated waves and reads the outcome from its sources and its
 * record of last plays. Each test builds its own Kitchen, which ships and loads the sound bundle,
 * then moves time on in small steps with Wait. The tests depend on the lengths of the waves: the
 * short ones end between two checks, the 1 s one spans several, and the music outlasts a whole
 * test.
 */
#include "ui/audio/AudioManager.h"

#include "engine/assets/BundleStore.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/Waves.h"
#include "testing/TestProcess.h"
#include "ui/settings/SettingsModel.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// A game with some sounds that last as long as their names say.
class Kitchen : public TestProcess {
public:
    Kitchen() : TestProcess(&BindAudio)
    {
        std::map<std::string, std::string> waves;
        for (const auto& [name, length] : {
                 // This entry spells out its type, since the element type of the list can't be
                 // deduced from bare braces. The whole seconds further down convert to its
                 // floating-point duration.
                 std::pair{"brief",            0.1s},
                 {"other",            0.1s},
                 {"second",           1s  },
                 {"meta_music_1",     9s  },
                 {"gameplay_music_1", 9s  }
        })
            waves[std::string(name) + ".wav"] = engine::testing::Wave(Seconds(length)).Content;
        ShipBundle("sounds", waves);
        EXPECT_TRUE(Get<BundleStore>().LoadNow("sounds", folders.Content / "sounds"));
    }

    void Wait(Seconds time)
    {
        // Steps of 10 ms let delays fall due in between, as 0.05s gives five runs. Stopping at 1
        // ms rather than 0 keeps a rounding remainder from adding a step.
        for (; time > 1ms; time -= 10ms)
            Run(std::chrono::milliseconds(10));
    }

    // Members are set up in this order and before the constructor's body, so the log exists before
    // the audio manager is fetched, and the manager is fetched before the bundle loads.
    engine::testing::CaughtLog log;
    AudioManager& audio = Get<AudioManager>();
    AudioSources& sources = Get<AudioSources>();
    SettingsModel& settings = Get<SettingsModel>();
};

TEST(AudioManager, LeavesOutWhatComesTooSoon)
{
    Kitchen it;
    // Tells whether a call really played something, by the change of the time kept under `key`.
    // That is the sound's name, or the group's if one is passed.
    const auto played = [&](const char* key, auto... arguments) {
        const Seconds before = it.audio.GetLastPlayedTimeOf(key);
        it.audio.PlayOnce(arguments...);
        return it.audio.GetLastPlayedTimeOf(key) != before;
    };
    // A sound that never played reports 0s, so the clock must have left zero before a first play
    // can show as a change.
    it.Wait(1s);
    EXPECT_TRUE(played("brief", "brief"));
    it.Wait(0.05s);
    EXPECT_FALSE(played("brief", "brief"));
    EXPECT_TRUE(played("other", "other"));
    // This is 0.09 s after the first play but only 0.04 s after the refused one. It plays, so a
    // refused call doesn't start the gap anew.
    it.Wait(0.04s);
    EXPECT_TRUE(played("brief", "brief"));

    // The sound has just played under its own name, yet it plays again here because the group
    // keeps a time of its own. The other sound is then refused, since the whole group shares that
    // time.
    EXPECT_TRUE(played("group", "brief", 0s, "group"));
    it.Wait(0.05s);
    EXPECT_FALSE(played("group", "other", 0s, "group"));

    // The end of a delay counts, not its begin.
    it.Wait(1s);
    // Due at 0.2 s, but the same sound plays directly at 0.15 s. The delayed one would follow 0.05
    // s later, which is too soon, so the recorded time must not move.
    it.audio.PlayOnce("brief", 0.2s);
    it.Wait(0.15s);
    EXPECT_TRUE(played("brief", "brief"));
    const Seconds last = it.audio.GetLastPlayedTimeOf("brief");
    it.Wait(0.1s);
    EXPECT_EQ(it.audio.GetLastPlayedTimeOf("brief"), last);

    EXPECT_FALSE(played("nothing", "nothing"));
    EXPECT_EQ(it.log.Take(), "sound with id:  nothing is missing.\n");
}

// The sounds of a level are unloaded with it.
TEST(AudioManager, LeavesOutWhatComesAfterItsScene)
{
    Kitchen it;
    Container& scene = it.AddScene();
    {
        // Both sounds are requested while the scene is the running container and are due after 0.2
        // s. The scene closes before that, and the wait of 0.3 s goes past the point where they
        // would have started.
        const Container::Running running(&scene);
        it.audio.PlayOnce("brief", 0.2s);
        it.audio.PlayOnceVoiceOver("second", 0.2s, 1);
    }
    scene.Close();
    it.Wait(0.3s);
    EXPECT_EQ(it.audio.GetLastPlayedTimeOf("brief"), 0s);
    EXPECT_FALSE(it.sources.VoiceOver.IsPlaying());
}

TEST(AudioManager, FollowsTheSettings)
{
    Kitchen it;
    it.audio.PlayMusic("meta_music_1");
    EXPECT_TRUE(it.sources.Music.IsPlaying());
    // Toggle returns the new state, so false means that the music is now off. That must silence
    // the current piece, and neither new music nor ResumeMusic may bring it back.
    EXPECT_FALSE(it.settings.Toggle(Setting::Music));
    EXPECT_FALSE(it.sources.Music.IsPlaying());
    it.audio.PlayMusic("gameplay_music_1");
    it.audio.ResumeMusic();
    EXPECT_FALSE(it.sources.Music.IsPlaying());
    // The references in Kitchen were bound before the restart, so everything below is fetched
    // anew.
    it.Restart();

    // The device remembers.
    EXPECT_FALSE(it.Get<SettingsModel>().IsOn(Setting::Music));
    EXPECT_TRUE(it.Get<SettingsModel>().IsOn(Setting::Sound));
    EXPECT_FALSE(it.Get<SettingsModel>().Toggle(Setting::Sound));
    // The sound lasts 1 s and no time passes before the checks, so a source that had started would
    // still be playing.
    it.Get<AudioManager>().PlayOnce("second");
    it.Get<AudioManager>().PlayStinger("second");
    EXPECT_FALSE(it.Get<AudioSources>().Effects.IsPlaying());
    EXPECT_FALSE(it.Get<AudioSources>().Stinger.IsPlaying());
}

TEST(AudioManager, StingersPauseTheMusic)
{
    Kitchen it;
    it.audio.PlayMusic("meta_music_1");
    it.audio.PlayStinger("second");
    EXPECT_FALSE(it.sources.Music.IsPlaying());
    it.Wait(0.5s);
    // The later one counts.
    it.audio.PlayStinger("second");
    // Now 1.3 s after the first stinger, which alone would have let the music back at 1 s. The
    // second began at 0.5 s and holds it until 1.5 s, so the music is heard again at 1.6 s.
    it.Wait(0.8s);
    EXPECT_FALSE(it.sources.Music.IsPlaying());
    it.Wait(0.3s);
    EXPECT_TRUE(it.sources.Music.IsPlaying());

    // Music stopped meanwhile stays off.
    it.audio.PlayStinger("second");
    // StopAll leaves the stinger playing but drops the music waiting behind it, so nothing resumes
    // when the stinger ends.
    it.audio.StopAll();
    EXPECT_TRUE(it.sources.Stinger.IsPlaying());
    it.Wait(1.5s);
    EXPECT_FALSE(it.sources.Music.IsPlaying());

    // The next scene's music waits, too.
    it.audio.PlayStinger("second");
    it.audio.PlayMusic("gameplay_music_1");
    EXPECT_FALSE(it.sources.Music.IsPlaying());
    it.Wait(1.1s);
    EXPECT_TRUE(it.sources.Music.IsPlaying());
}

TEST(AudioManager, LoopsOnceForAllOwners)
{
    Kitchen it;
    // Owners are told apart by address, so equal values don't matter.
    const int first = 0, second = 0;
    it.audio.PlayLoop("brief", &first);
    it.audio.PlayLoop("brief", &second);
    it.audio.PlayLoop("other", &first);
    it.audio.StopLoop("brief", &first);
    ASSERT_EQ(it.sources.Loops.size(), 2u);
    EXPECT_TRUE(it.sources.Loops.at("brief").Source.IsPlaying());
    // The loop goes only with its last owner; the first StopLoop left it playing for the other
    // one.
    it.audio.StopLoop("brief", &second);
    EXPECT_FALSE(it.sources.Loops.contains("brief"));
    EXPECT_TRUE(it.sources.Loops.contains("other"));
}

TEST(AudioManager, OnlyOneSpeaksAtATime)
{
    Kitchen it;
    // With 0 as the last argument the line must stay silent, with 1 it is spoken.
    it.audio.PlayOnceVoiceOver("second", 0s, 0);
    EXPECT_FALSE(it.sources.VoiceOver.IsPlaying());
    it.audio.PlayOnceVoiceOver("second", 0s, 1);
    // Falls due at 0.5 s, while the 1 s line is still speaking, and must be dropped. The check
    // compares the sound, because the source would be in use either way.
    it.audio.PlayOnceVoiceOver("brief", 0.5s, 1);
    it.Wait(0.6s);
    EXPECT_EQ(it.sources.VoiceOver.GetSound(), it.Get<BundleStore>().Find<Sound>("second"));
}

} // namespace
} // namespace game
