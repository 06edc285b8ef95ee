/*
 * Checks the lengths and errors of sounds and the timing of sources with the Speaker closed, where
 * frames of 50 ms move the game's clock and nothing is heard. The last test opens the Speaker and
 * puts sources through pauses, replaced streams and destroyed sounds, where it matters that
 * nothing crashes. It closes the Speaker again, since the other tests make Vorbis sounds that
 * can't be decoded.
 */
#include "engine/sound/SoundSource.h"

#include "engine/Frame.h"
#include "engine/assets/AssetType.h"
#include "engine/sound/Speaker.h"
#include "engine/testing/Waves.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <optional>
#include <stdexcept>
#include <thread>

namespace engine {
namespace {

using testing::Append;
using testing::Wave;

// The first and the last page, as far as they tell the length.
AssetFile Vorbis(std::int64_t samplesPerSecond, std::int64_t samples)
{
    std::string file;
    // Each pair is a width in bytes and a value. LengthOfVorbis() looks for the rate 5 bytes after
    // the end of the start mark and for the samples 6 bytes after the beginning of the last
    // "OggS".
    Append(file, "OggS",
           {
               {8, 0},
               {8, 0},
               {8, 0}
    });
    Append(file, "\x01vorbis",
           {
               {4, 0               },
               {1, 2               },
               {4, samplesPerSecond}
    });
    Append(file, "OggS",
           {
               {2, 0      },
               {8, samples},
               {4, 0      }
    });
    return {.Content = file};
}

void PlayFrames(Seconds duration)
{
    // Runs whole frames, so 0.12 s would take three of them.
    for (Seconds played{0}; played < duration; played += 50ms)
        Frame::Run(50ms);
}

TEST(Sound, TellsItsLengthOrWhatIsWrong)
{
    EXPECT_FLOAT_EQ(Sound(Wave(1.5s)).Length().count(), 1.5f);
    EXPECT_FLOAT_EQ(Sound(Vorbis(44100, 66150)).Length().count(), 1.5f);

    // No samples, no rate and a negative count are all turned down by Divide().
    EXPECT_THROW(Sound(Wave(0s)), std::runtime_error);
    EXPECT_THROW(Sound(Vorbis(0, 66150)), std::runtime_error);
    EXPECT_THROW(Sound(Vorbis(44100, -1)), std::runtime_error);
    EXPECT_THROW(Sound({.Content = "ID3 or something else"}), std::runtime_error);

    // A truncated file is never read beyond its end, wherever it is cut.
    for (const AssetFile& whole : {Wave(0.01s), Vorbis(44100, 66150)})
        for (std::size_t size = 0; size < whole.Content.size(); ++size)
            try {
                // Some cuts still leave a valid, shorter sound, so not throwing is fine, but any
                // other exception fails the test.
                Sound({.Content = whole.Content.substr(0, size)});
            } catch (const std::runtime_error&) {
            }
}

TEST(SoundSource, PlaysByTheClockOfTheGame)
{
    const Sound sound(Wave(1s));
    SoundSource source;
    source.Play();
    EXPECT_FALSE(source.IsPlaying());

    source.SetSound(&sound);
    source.Play();
    PlayFrames(0.8s);
    EXPECT_TRUE(source.IsPlaying());
    source.Pause();
    // 0.2 s are left, and the pause uses up none of it.
    PlayFrames(2s);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    PlayFrames(0.1s);
    EXPECT_TRUE(source.IsPlaying());
    PlayFrames(0.2s);
    EXPECT_FALSE(source.IsPlaying());

    // After a stop it begins anew.
    source.Play();
    PlayFrames(0.8s);
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    // Together with the 0.8 s before the stop this would exceed 1 s, had the sound gone on.
    PlayFrames(0.8s);
    EXPECT_TRUE(source.IsPlaying());

    source.SetLooping(true);
    // The sound isn't paused, so Play() starts it over, now looping.
    source.Play();
    PlayFrames(10s);
    EXPECT_TRUE(source.IsPlaying());
}

TEST(SoundSource, ShortSoundsOverlap)
{
    const Sound brief(Wave(0.2s)), longer(Wave(1s));
    SoundSource source;
    source.PlayOnce(longer);
    source.PlayOnce(brief);
    PlayFrames(0.5s);
    EXPECT_TRUE(source.IsPlaying());
    PlayFrames(0.6s);
    EXPECT_FALSE(source.IsPlaying());

    source.PlayOnce(longer);
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
}

TEST(SoundSource, NoticesThatItsSoundIsGone)
{
    std::optional<Sound> sound(std::in_place, Wave(1s));
    SoundSource source;
    source.SetSound(&*sound);
    source.Play();
    // By the clock the sound would still be playing; the source's handle is what ends it.
    sound.reset();
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(source.GetSound(), nullptr);
    source.Play();
}

// Uses the real mixer with a dummy audio driver.
TEST(Speaker, TakesWhateverSourcesDo)
{
    // SDL reads this when audio is initialized, so it comes before Open().
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Speaker::Open();
    ASSERT_TRUE(Speaker::IsOpen());
    {
        // The block destroys the sources and sounds before the Speaker closes.
        SoundSource music, effects;
        std::optional<Sound> sound(std::in_place, Wave(1s));
        // Two that are decoded while they play.
        std::optional<Sound> tune(std::in_place, Wave(30s)), other(std::in_place, Wave(30s));
        for (const Sound* piece : {&*tune, &*other, &*tune}) {
            music.SetSound(piece);
            music.Play();
            music.SetVolume(0.5f);
            music.Pause();
            Speaker::SetPaused(true);
            Speaker::SetPaused(false);
            music.Play();
        }
        // This one holds the stream at this point; the other lost it in the last round.
        tune.reset();
        other.reset();

        music.SetSound(&*sound);
        music.SetLooping(true);
        music.Play();
        // More than the 64 channels, so some get none.
        for (int i = 0; i < 100; ++i)
            effects.PlayOnce(*sound);
        effects.SetVolume(0.5f);
        music.Pause();
        Speaker::SetPaused(true);
        Speaker::SetPaused(false);
        std::this_thread::sleep_for(50ms);
        music.Stop();
        music.Play();
        // The effects still have voices of this sound when the next call sets their volume.
        sound.reset();
        effects.SetMuted(true);
    }
    // With an open Speaker the file is decoded, and this one has no samples in it.
    EXPECT_THROW(Sound(Vorbis(44100, 66150)), std::runtime_error);
    Speaker::Close();
}

} // namespace
} // namespace engine
