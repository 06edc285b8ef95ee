#pragma once

#include "engine/sound/Sound.h"
#include "engine/sound/Voice.h"

#include <vector>

namespace engine {

// Plays one sound that can be paused, looped and replaced, like a piece of music, and on top of it any number
// of short ones with PlayOnce(). Sounds end by unscaled game time, whether or not the Speaker is open, and
// stop with their source.
class SoundSource {
public:
    SoundSource() = default;
    ~SoundSource();
    SoundSource(const SoundSource&) = delete;
    SoundSource& operator=(const SoundSource&) = delete;

    // Stops the present sound, but not those of PlayOnce().
    void SetSound(const Sound* sound);
    const Sound* GetSound() const { return _sound.Get(); }

    // Goes on where it was paused, else begins anew.
    void Play();
    void Pause();
    // Also stops the sounds of PlayOnce().
    void Stop();
    // Doesn't interrupt what is already playing. Each further copy of a sound is softer, so that many
    // together aren't distorted.
    void PlayOnce(const Sound& sound);
    bool IsPlaying() const;

    // Takes effect the next time the sound begins.
    void SetLooping(bool isLooping) { _isLooping = isLooping; }
    // From 0 to 1.
    void SetVolume(float volume);
    float Volume() const { return _volume; }
    // Muted sounds go on playing.
    void SetMuted(bool isMuted);

private:
    struct Playing {
        Voice voice;
        // In unscaled game time. Seconds::max() for a looping sound.
        Seconds End{0};
        // The sound's volume as a part of the source's volume.
        float Share = 1;
        const Sound* What = nullptr;
        bool IsOver() const;
    };

    Playing Begin(const Sound& sound, bool isLooping, float share = 1) const;
    float HeardVolume() const { return _isMuted ? 0 : _volume; }
    void ApplyVolume();

    Handle<const Sound> _sound;
    Playing _playing;
    std::vector<Playing> _shorts;
    bool _isPaused = false;
    // The time that is left of a paused sound.
    Seconds _left{0};

    bool _isLooping = false;
    bool _isMuted = false;
    float _volume = 1;
};

} // namespace engine
