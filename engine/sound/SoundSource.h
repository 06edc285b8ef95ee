#pragma once

#include "engine/List.h"
#include "engine/sound/Sound.h"
#include "engine/sound/Voice.h"

#include <vector>

namespace engine {

class SoundGroup;

// A place from which sounds come: one that can be paused, looped and replaced, like a piece of music, and any
// number of short ones over each other. Sounds last by the clock of the game, whatever its scale and whether
// or not there is a speaker. They end with their source.
class SoundSource : public Link {
public:
    SoundSource() = default;
    explicit SoundSource(SoundGroup& group);
    ~SoundSource();

    // Stops what is playing.
    void SetSound(const Sound* sound);
    const Sound* GetSound() const { return _sound.Get(); }

    // Goes on where it was paused, else begins anew.
    void Play();
    void Pause();
    // The short ones, too.
    void Stop();
    // Over what is playing already.
    void PlayOnce(const Sound& sound);
    bool IsPlaying() const;

    // For the next time it begins.
    void SetLooping(bool isLooping) { _isLooping = isLooping; }
    // From 0 to 1.
    void SetVolume(float volume);
    float Volume() const { return _volume; }
    // Everything goes on, unheard.
    void SetMuted(bool isMuted);

private:
    friend class SoundGroup;

    struct Playing {
        Voice voice;
        // By the clock, or never.
        Seconds End{0};
        bool IsOver() const;
    };

    Playing Begin(const Sound& sound, bool isLooping) const;
    float HeardVolume() const { return _isMuted ? 0 : _volume * _groupVolume; }
    void ApplyVolume();

    Handle<const Sound> _sound;
    Playing _playing;
    std::vector<Playing> _shorts;
    bool _isPaused = false;
    // While paused.
    Seconds _left{0};

    bool _isLooping = false;
    bool _isMuted = false;
    float _volume = 1;
    float _groupVolume = 1;
};

// Sources that are made louder and softer together.
class SoundGroup {
public:
    void SetVolume(float volume);
    float Volume() const { return _volume; }

private:
    friend class SoundSource;

    List<SoundSource> _sources;
    float _volume = 1;
};

} // namespace engine
