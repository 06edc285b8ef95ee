/*
 * Decides by game time alone whether a sound is over: Begin() notes when it will end, and the
 * mixer isn't asked. The sound that can be paused lives in _playing, those of PlayOnce() in
 * _shorts, and each is heard at the source's volume times its own share.
 */
#include "engine/sound/SoundSource.h"

#include "engine/Time.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

// The volume of each further copy of a sound, as a part of that of the copy before.
constexpr float VolumeOfNextCopy = 0.7f;

} // namespace

SoundSource::~SoundSource()
{
    Stop();
}

bool SoundSource::Playing::IsOver() const
{
    return Time::UnscaledNow() >= End;
}

SoundSource::Playing SoundSource::Begin(const Sound& sound, bool isLooping, float share) const
{
    return {.voice = Voice(sound, isLooping, HeardVolume() * share),
            .End = isLooping ? Seconds::max() : Time::UnscaledNow() + sound.Length(),
            .Share = share,
            .What = &sound};
}

void SoundSource::SetSound(const Sound* sound)
{
    _playing.voice.Stop();
    // An empty Playing ends at 0, so it counts as over.
    _playing = {};
    _isPaused = false;
    _sound = sound;
}

void SoundSource::Play()
{
    if (!_sound)
        return;
    if (std::exchange(_isPaused, false)) {
        // The end moves by the length of the pause: with 0.2 s left it is now + 0.2 s.
        _playing.End = Time::UnscaledNow() + _left;
        _playing.voice.SetPaused(false);
    } else {
        _playing.voice.Stop();
        _playing = Begin(*_sound, _isLooping);
    }
}

void SoundSource::Pause()
{
    // A sound that is over can't be paused, else the next Play() would resume it instead of
    // beginning anew.
    if (_isPaused || !_sound || _playing.IsOver())
        return;
    _isPaused = true;
    _left = _playing.End - Time::UnscaledNow();
    _playing.voice.SetPaused(true);
}

void SoundSource::Stop()
{
    // Setting the same sound again resets its state but keeps it for the next Play().
    SetSound(_sound.Get());
    for (Playing& playing : _shorts)
        playing.voice.Stop();
    _shorts.clear();
}

void SoundSource::PlayOnce(const Sound& sound)
{
    // Copies that are over mustn't make the new one softer. With two still playing, the third gets
    // 0.7 * 0.7 = 0.49.
    std::erase_if(_shorts, [](const Playing& playing) { return playing.IsOver(); });
    const auto copies = std::ranges::count(_shorts, &sound, &Playing::What);
    _shorts.push_back(Begin(sound, false, std::pow(VolumeOfNextCopy, static_cast<float>(copies))));
}

bool SoundSource::IsPlaying() const
{
    if (_sound && !_isPaused && !_playing.IsOver())
        return true;
    return std::ranges::any_of(_shorts, [](const Playing& playing) { return !playing.IsOver(); });
}

void SoundSource::SetVolume(float volume)
{
    _volume = volume;
    ApplyVolume();
}

void SoundSource::SetMuted(bool isMuted)
{
    _isMuted = isMuted;
    ApplyVolume();
}

void SoundSource::ApplyVolume()
{
    _playing.voice.SetVolume(HeardVolume());
    for (Playing& playing : _shorts)
        playing.voice.SetVolume(HeardVolume() * playing.Share);
}

} // namespace engine
