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
// Short enough to go unnoticed between a touch and its sound, long enough never to run dry.
constexpr int SamplesAhead = 1024;
// A sound cut off in one instant clicks.
constexpr int FadeMilliseconds = 15;

std::atomic<bool> isOpen = false;
std::array<unsigned, Channels> uses{};
std::array<bool, Channels> held{};

int ToMixer(float volume)
{
    return static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME + 0.5f);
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
    // Now, for later it could happen on several threads at once.
    Mix_Init(MIX_INIT_OGG);
    Mix_AllocateChannels(Channels);
    isOpen = true;
}

void Speaker::Close()
{
    if (!isOpen.exchange(false))
        return;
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
    // Those that their source has paused stay as they are.
    for (int channel = 0; channel < Channels; ++channel) {
        bool& isHeld = held[static_cast<std::size_t>(channel)];
        if (isPaused && Mix_Playing(channel) != 0 && Mix_Paused(channel) == 0) {
            Mix_Pause(channel);
            isHeld = true;
        } else if (!isPaused && std::exchange(isHeld, false)) {
            Mix_Resume(channel);
        }
    }
}

Voice::Voice(const Sound& sound, bool isLooping, float volume)
{
    if (!isOpen || sound._samples == nullptr)
        return;
    // With all of them taken one more would hardly be heard.
    const int channel = Mix_GroupAvailable(-1);
    if (channel < 0)
        return;
    Mix_Volume(channel, ToMixer(volume));
    _channel = Mix_PlayChannel(channel, sound._samples, isLooping ? -1 : 0);
    if (_channel >= 0)
        _use = ++uses[static_cast<std::size_t>(_channel)];
}

bool Voice::IsSounding() const
{
    return isOpen && _channel >= 0 && uses[static_cast<std::size_t>(_channel)] == _use;
}

void Voice::Stop()
{
    if (!IsSounding())
        return;
    if (Mix_Paused(_channel))
        Mix_HaltChannel(_channel);
    else
        Mix_FadeOutChannel(_channel, FadeMilliseconds);
    _channel = -1;
}

void Voice::SetPaused(bool isPaused)
{
    if (!IsSounding())
        return;
    if (isPaused)
        Mix_Pause(_channel);
    else
        Mix_Resume(_channel);
}

void Voice::SetVolume(float volume)
{
    if (IsSounding())
        Mix_Volume(_channel, ToMixer(volume));
}

} // namespace engine
