#pragma once

#include "engine/Random.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/sound/SoundSource.h"
#include "engine/tasks/Task.h"
#include "engine/ui/Button.h"

#include <map>
#include <set>
#include <string>
#include <unordered_map>

namespace game {

class SettingsModel;
struct SettingToggledSignal;

// The game's sound sources. Only the AudioManager uses them.
struct AudioSources {
    SoundSource Music;
    SoundSource Effects;
    SoundSource Stinger;
    SoundSource VoiceOver;

    struct Loop {
        SoundSource Source;
        std::set<const void*> Owners;
    };
    // By the names of their sounds.
    std::map<std::string, Loop, std::less<>> Loops;
};

// Plays all that is heard, by name:
//     _audioManager.PlayOnce("sfx_button_down");
// The sounds are there as soon as their bundle is loaded. What the player has switched off is silent. Delays
// are game time. A sound or voice that is still to come when the caller's container closes is left out: its
// bundle may be gone by then.
class AudioManager : public Initializable, public IButtonSounds {
public:
    // Sounds of one group, or of one name without a group, begin at least 0.08 s after each other. What
    // comes earlier is left out.
    void PlayOnce(std::string_view id, Seconds delay = 0s, std::string_view group = {});
    template <class Ids> void PlayRandom(const Ids& ids, Seconds delay = 0s, std::string_view group = {})
    {
        if (!std::empty(ids))
            PlayOnce(OneOf(ids), delay, group);
    }
    // Game time at which this sound or group was last played. 0 if never.
    Seconds GetLastPlayedTimeOf(std::string_view idOrGroup) const;

    // Plays a voice with the probability `chance`, but never while another one is speaking.
    void PlayOnceVoiceOver(std::string_view id, Seconds delay = 0s, float chance = 0.5f);
    template <class Ids> void PlayRandomVoiceOver(const Ids& ids, Seconds delay = 0s, float chance = 0.5f)
    {
        if (!std::empty(ids))
            PlayOnceVoiceOver(OneOf(ids), delay, chance);
    }

    // A short piece of music for a great moment. It takes the place of the one before.
    enum class MusicMeanwhile { Pauses, GoesOn };
    void PlayStinger(std::string_view id, Seconds delay = 0s, MusicMeanwhile music = MusicMeanwhile::Pauses);

    // Loops the sound until each owner has called StopLoop. However many owners it has, it is heard only
    // once: equal sounds would add up until they clip.
    void PlayLoop(std::string_view id, const void* owner);
    void StopLoop(std::string_view id, const void* owner);
    void StopAllLoops() { _sources.Loops.clear(); }

    // Loops the music from its beginning.
    void PlayMusic(std::string_view id);
    // The next track of the level scene, or of the map.
    void PlayRandomGameplayMusic();
    void PlayRandomMetaMusic();
    void StopMusic();
    void PauseMusic();
    void PauseMusicFor(Seconds duration);
    void ResumeMusic();

    // Call this when a scene closes. Stingers and voices aren't stopped: they end by themselves.
    void StopAll();

    void Initialize() override;
    void PlayButtonSound(const std::string& sound) override { PlayOnce(sound); }

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    template <class Ids> static std::string_view OneOf(const Ids& ids)
    {
        return ids[static_cast<std::size_t>(SideRandom::Range(0, static_cast<int>(std::size(ids))))];
    }

    const Sound* Find(std::string_view id) const;
    void PlayNow(std::string_view id, std::string_view group);
    Task<> PlayLater(std::unique_ptr<Tied> asker, std::string id, Seconds delay, std::string group);
    Task<> PlayStingerLater(std::string id, Seconds delay, MusicMeanwhile music);
    Task<> PlayVoiceOverLater(std::unique_ptr<Tied> asker, std::string id, Seconds delay);
    void ResumeMusicLater(Seconds duration);
    Task<> ResumeMusicAfter(Seconds duration, int pause);
    void EndMusicPause();

    void OnSettingToggled(const SettingToggledSignal& signal);
    void ApplySoundSetting();

    BundleStore& _bundles = inject;
    SettingsModel& _settings = inject;
    SignalBus& _bus = inject;
    AudioSources& _sources = inject;

    std::unordered_map<std::string, Seconds, Hash, std::equal_to<>> _lastPlayed;
    int _nextGameplayMusic = 0;
    // Counts the changes to the music. A timed pause resumes the music only if there was none since.
    int _musicPause = 0;
    bool _isMusicPausedForAWhile = false;
    // When the last stinger ends that pauses the music.
    Seconds _stingerEnd{0};
};

// Adds SettingsModel and AudioManager to the common scene.
void BindAudio(Container& common);

} // namespace game
