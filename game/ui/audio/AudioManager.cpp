/*
 * Plays effects, voices, stingers, loops and music through the shared sources. Delayed sounds are
 * tasks that look up their sound only after the wait, when it may be missing. Changes to the music
 * go through a counter that makes older timed resumes void, so the latest change wins. The sound
 * setting mutes sources, while the music setting pauses and resumes the music.
 */
#include "ui/audio/AudioManager.h"

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/assets/BundleStore.h"
#include "engine/container/Container.h"
#include "engine/container/SignalBus.h"
#include "ui/settings/SettingsModel.h"
#include "ui/settings/SettingsToggleWidget.h"

#include <algorithm>
#include <array>

namespace game {

namespace {

constexpr std::string_view AudioManagerTag = "AudioManager";
constexpr Seconds ShortestPause = 0.08s;
// Low enough that many effects at once don't clip and the music is heard behind them.
// To measure the mix, let SDL write it to a file, as 16-bit stereo at 44,100 Hz:
//     SDL_AUDIODRIVER=disk SDL_DISKAUDIOFILE=mix.raw ./play --level 12
constexpr float EffectsVolume = 0.6f;
constexpr float MusicVolume = 0.6f;
constexpr float StingerVolume = 1;
constexpr float VoiceVolume = 0.35f;
constexpr std::array<std::string_view, 2> GameplayMusics = {"gameplay_music_1", "gameplay_music_2"};
constexpr std::string_view MetaMusic = "meta_music_1";

Delay WaitFor(Seconds delay)
{
    return Delay(TruncatedMilliseconds(delay.count()));
}

} // namespace

void BindAudio(Container& common)
{
    // The signals are declared before the manager is added, which subscribes to one of them when
    // it is initialized.
    common.Signals().Declare<AnalyticsSettingsSignal, SettingToggledSignal>();
    common.Add<SettingsModel>();
    common.Add<AudioSources>();
    common.Add<AudioManager, IButtonSounds>();
}

void AudioManager::Initialize()
{
    _sources.Music.SetLooping(true);
    _sources.Music.SetVolume(MusicVolume);
    _sources.Effects.SetVolume(EffectsVolume);
    _sources.Stinger.SetVolume(StingerVolume);
    _sources.VoiceOver.SetVolume(VoiceVolume);
    // The signal tells only of later changes, so the setting as it is now has to be applied once
    // here.
    ApplySoundSetting();
    _bus.Subscribe(this, &AudioManager::OnSettingToggled);
}

const Sound* AudioManager::Find(std::string_view id) const
{
    const Sound* sound = _bundles.Find<Sound>(id);
    if (sound == nullptr)
        Log::E(AudioManagerTag, "sound with id:  {} is missing.", id);
    return sound;
}

void AudioManager::PlayOnce(std::string_view id, Seconds delay, std::string_view group)
{
    if (!_settings.IsOn(Setting::Sound))
        return;
    // The id and the group are copied, since the caller's text may be gone when the delay is over.
    // The caller's container is also noted now, during the call.
    if (delay > 0s)
        Launch(PlayLater(std::make_unique<Tied>(Container::Current()), std::string(id), delay,
                         std::string(group)));
    else
        PlayNow(id, group);
}

Task<> AudioManager::PlayLater(std::unique_ptr<Tied> asker, std::string id, Seconds delay, std::string group)
{
    co_await WaitFor(delay);
    if (!asker->HasEnded())
        PlayNow(id, group);
}

void AudioManager::PlayNow(std::string_view id, std::string_view group)
{
    const Sound* sound = Find(id);
    if (sound == nullptr)
        return;
    // Sounds of one group share a single time. If one plays at 1.00 s, another at 1.05 s is left
    // out and one at 1.10 s is heard: a sound that is left out doesn't move the time.
    const std::string_view key = group.empty() ? id : group;
    const Seconds now = Time::Now();
    auto last = _lastPlayed.find(key);
    if (last == _lastPlayed.end())
        last = _lastPlayed.emplace(key, now).first;
    else if (now < last->second + ShortestPause)
        return;
    last->second = now;
    _sources.Effects.PlayOnce(*sound);
}

Seconds AudioManager::GetLastPlayedTimeOf(std::string_view idOrGroup) const
{
    // A sound that is played with a group is noted under the group's name only, not under its own
    // id.
    const auto last = _lastPlayed.find(idOrGroup);
    return last != _lastPlayed.end() ? last->second : 0s;
}

void AudioManager::PlayOnceVoiceOver(std::string_view id, Seconds delay, float chance)
{
    if (SideRandom::Chance(chance) && _settings.IsOn(Setting::Sound))
        Launch(PlayVoiceOverLater(std::make_unique<Tied>(Container::Current()), std::string(id), delay));
}

Task<> AudioManager::PlayVoiceOverLater(std::unique_ptr<Tied> asker, std::string id, Seconds delay)
{
    if (delay > 0s)
        co_await WaitFor(delay);
    // Checked after the delay, not when the voice was asked for. A voice that comes while another
    // speaks is dropped, not queued.
    if (asker->HasEnded() || _sources.VoiceOver.IsPlaying())
        co_return;
    if (const Sound* sound = Find(id)) {
        _sources.VoiceOver.SetSound(sound);
        _sources.VoiceOver.Play();
    }
}

void AudioManager::PlayStinger(std::string_view id, Seconds delay, MusicMeanwhile music)
{
    // Unlike effects and voices, a delayed stinger isn't tied to its caller, so it still comes
    // after that container has closed if its sound can be found then.
    if (_settings.IsOn(Setting::Sound))
        Launch(PlayStingerLater(std::string(id), delay, music));
}

Task<> AudioManager::PlayStingerLater(std::string id, Seconds delay, MusicMeanwhile music)
{
    if (delay > 0s)
        co_await WaitFor(delay);
    const Sound* sound = Find(id);
    if (sound == nullptr)
        co_return;
    _sources.Stinger.SetSound(sound);
    _sources.Stinger.Play();
    if (music == MusicMeanwhile::GoesOn)
        co_return;
    // Set even if no music is playing, so that music which is started during the stinger waits for
    // its end. A stinger of 3 s that begins at 10 s makes PlayMusic() at 11 s wait for 2 s.
    _stingerEnd = Time::UnscaledNow() + sound->Length();
    PauseMusicFor(sound->Length());
}

void AudioManager::PlayLoop(std::string_view id, const void* owner)
{
    if (!_settings.IsOn(Setting::Sound))
        return;
    const Sound* sound = Find(id);
    if (sound == nullptr)
        return;
    AudioSources::Loop& loop = _sources.Loops[std::string(id)];
    // The owner serves only as a key and is never dereferenced. Adding the same one twice counts
    // once, so a single StopLoop() releases it.
    loop.Owners.insert(owner);
    if (loop.Source.IsPlaying())
        return;
    loop.Source.SetLooping(true);
    loop.Source.SetVolume(EffectsVolume);
    loop.Source.SetSound(sound);
    loop.Source.Play();
}

void AudioManager::StopLoop(std::string_view id, const void* owner)
{
    // The loop is missing if the sound was off.
    const auto loop = _sources.Loops.find(id);
    if (loop == _sources.Loops.end())
        return;
    loop->second.Owners.erase(owner);
    if (loop->second.Owners.empty())
        _sources.Loops.erase(loop);
}

void AudioManager::EndMusicPause()
{
    // A waiting resume keeps the number it was started with. If that was 4 and the count is now 5,
    // it wakes up and does nothing.
    ++_musicPause;
    _isMusicPausedForAWhile = false;
}

void AudioManager::PlayMusic(std::string_view id)
{
    const Sound* music = Find(id);
    if (music == nullptr)
        return;
    // Set even if music is switched off, so that switching it on later plays this track.
    _sources.Music.SetSound(music);
    // A stinger goes on when the scene changes, and two tunes at once would clash.
    const Seconds wait = _stingerEnd - Time::UnscaledNow();
    if (wait > 0s)
        ResumeMusicLater(wait);
    else
        ResumeMusic();
}

void AudioManager::PlayRandomGameplayMusic()
{
    // The tracks take turns: 0 gives the first, 1 the second, 2 the first again.
    PlayMusic(GameplayMusics[static_cast<std::size_t>(_nextGameplayMusic++) % GameplayMusics.size()]);
}

void AudioManager::PlayRandomMetaMusic()
{
    PlayMusic(MetaMusic);
}

void AudioManager::StopMusic()
{
    EndMusicPause();
    _sources.Music.Stop();
}

void AudioManager::PauseMusic()
{
    EndMusicPause();
    _sources.Music.Pause();
}

// Music that was stopped, or paused without a time, must stay silent, so no resume is planned for
// it. This is tested first because PauseMusic() clears the flag.
void AudioManager::PauseMusicFor(Seconds duration)
{
    // A second stinger makes the pause longer.
    if (!_sources.Music.IsPlaying() && !_isMusicPausedForAWhile)
        return;
    PauseMusic();
    ResumeMusicLater(duration);
}

void AudioManager::ResumeMusicLater(Seconds duration)
{
    // Has to come before the two lines below: it clears the flag and raises the count that the new
    // task takes along.
    EndMusicPause();
    _isMusicPausedForAWhile = true;
    Launch(ResumeMusicAfter(duration, _musicPause));
}

Task<> AudioManager::ResumeMusicAfter(Seconds duration, int pause)
{
    co_await WaitFor(duration);
    if (pause == _musicPause)
        ResumeMusic();
}

void AudioManager::ResumeMusic()
{
    EndMusicPause();
    if (_settings.IsOn(Setting::Music) && !_sources.Music.IsPlaying())
        _sources.Music.Play();
}

void AudioManager::StopAll()
{
    StopAllLoops();
    // Also voids a resume that is still waiting, which would otherwise start the music after the
    // scene has closed.
    StopMusic();
    _sources.Effects.Stop();
}

void AudioManager::OnSettingToggled(const SettingToggledSignal& signal)
{
    if (signal.Toggled == Setting::Sound)
        ApplySoundSetting();
    else if (signal.Toggled == Setting::Music)
        signal.IsOn ? ResumeMusic() : PauseMusic();
}

void AudioManager::ApplySoundSetting()
{
    const bool isMuted = !_settings.IsOn(Setting::Sound);
    for (SoundSource* source : {&_sources.Effects, &_sources.Stinger, &_sources.VoiceOver})
        source->SetMuted(isMuted);
    // Loops are muted, not removed, so they keep their owners and are heard again when sound is
    // switched on.
    for (auto& [id, loop] : _sources.Loops)
        loop.Source.SetMuted(isMuted);
}

} // namespace game
