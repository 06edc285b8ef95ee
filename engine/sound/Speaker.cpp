#include "engine/sound/Speaker.h"

#include "engine/Log.h"
#include "engine/sound/Sound.h"
#include "engine/sound/Voice.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <utility>

namespace engine {

namespace {

constexpr int Frequency = 44100;
constexpr int Channels = 64;
// For the one long sound that is decoded while it plays.
constexpr int StreamChannel = Channels;
// Short enough to go unnoticed between a touch and its sound, long enough never to run dry.
constexpr int SamplesAhead = 1024;
// A sound cut off in one instant clicks, and music would seem to break off.
constexpr int FadeMilliseconds = 15;
constexpr int MusicFadeMilliseconds = 160;

std::atomic<bool> isOpen = false;
std::array<unsigned, Channels + 1> uses{};
std::array<bool, Channels + 1> held{};
Mix_Music* stream = nullptr;
const std::string* streamFile = nullptr;

int ToMixer(float volume)
{
    return static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME + 0.5f);
}

bool IsPaused(int channel)
{
    return (channel == StreamChannel ? Mix_PausedMusic() : Mix_Paused(channel)) != 0;
}

bool IsPlaying(int channel)
{
    return (channel == StreamChannel ? Mix_PlayingMusic() : Mix_Playing(channel)) != 0;
}

void SetChannelPaused(int channel, bool isPaused)
{
    if (channel == StreamChannel)
        isPaused ? Mix_PauseMusic() : Mix_ResumeMusic();
    else
        isPaused ? Mix_Pause(channel) : Mix_Resume(channel);
}

void FreeStream()
{
    // Stop the music first: Mix_FreeMusic() waits for music that is fading out.
    Mix_HaltMusic();
    Mix_FreeMusic(stream);
    stream = nullptr;
    streamFile = nullptr;
}

int PlayStream(const std::string& file, bool isLooping, float volume)
{
    FreeStream();
    stream = Mix_LoadMUS_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1);
    streamFile = &file;
    Mix_VolumeMusic(ToMixer(volume));
    if (stream == nullptr || Mix_PlayMusic(stream, isLooping ? -1 : 1) != 0) {
        Log::E("Speaker", "A piece of music can't be played: {}", Mix_GetError());
        return -1;
    }
    return StreamChannel;
}

int PlaySamples(Mix_Chunk* samples, bool isLooping, float volume)
{
    // Leave the sound out if all channels are busy: it would hardly be heard.
    const int channel = Mix_GroupAvailable(-1);
    if (channel < 0)
        return channel;
    Mix_Volume(channel, ToMixer(volume));
    return Mix_PlayChannel(channel, samples, isLooping ? -1 : 0);
}

} // namespace

void Speaker::Open()
{
    if (isOpen)
        return;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 ||
        Mix_OpenAudio(Frequency, MIX_DEFAULT_FORMAT, 2, SamplesAhead) != 0) {
        Log::I("Speaker", "The game plays without sound: {}", SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return;
    }
    // Load the decoder now. Otherwise the first sounds would load it, perhaps on several threads at once.
    Mix_Init(MIX_INIT_OGG);
    Mix_AllocateChannels(Channels);
    isOpen = true;
}

void Speaker::Close()
{
    if (!isOpen.exchange(false))
        return;
    FreeStream();
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool Speaker::IsOpen()
{
    return isOpen;
}

void Speaker::SetPaused(bool isPaused)
{
    if (!isOpen)
        return;
    // Only resume the channels that were paused here, not those that their source has paused.
    for (int channel = 0; channel <= StreamChannel; ++channel) {
        bool& isHeld = held[static_cast<std::size_t>(channel)];
        if (isPaused && IsPlaying(channel) && !IsPaused(channel)) {
            SetChannelPaused(channel, true);
            isHeld = true;
        } else if (!isPaused && std::exchange(isHeld, false)) {
            SetChannelPaused(channel, false);
        }
    }
}

Voice::Voice(const Sound& sound, bool isLooping, float volume)
{
    if (!isOpen)
        return;
    if (!sound._file.empty())
        _channel = PlayStream(sound._file, isLooping, volume);
    else if (sound._samples != nullptr)
        _channel = PlaySamples(sound._samples, isLooping, volume);
    if (_channel >= 0)
        _use = ++uses[static_cast<std::size_t>(_channel)];
}

void Voice::EndStream(const std::string& file)
{
    if (isOpen && streamFile == &file)
        FreeStream();
}

bool Voice::IsSounding() const
{
    return isOpen && _channel >= 0 && uses[static_cast<std::size_t>(_channel)] == _use;
}

void Voice::Stop()
{
    if (!IsSounding())
        return;
    const bool isPaused = IsPaused(_channel);
    if (_channel == StreamChannel)
        isPaused ? Mix_HaltMusic() : Mix_FadeOutMusic(MusicFadeMilliseconds);
    else
        isPaused ? Mix_HaltChannel(_channel) : Mix_FadeOutChannel(_channel, FadeMilliseconds);
    _channel = -1;
}

void Voice::SetPaused(bool isPaused)
{
    if (IsSounding())
        SetChannelPaused(_channel, isPaused);
}

void Voice::SetVolume(float volume)
{
    if (!IsSounding())
        return;
    if (_channel == StreamChannel)
        Mix_VolumeMusic(ToMixer(volume));
    else
        Mix_Volume(_channel, ToMixer(volume));
}

} // namespace engine
