#pragma once

#include <string>

namespace engine {

class Sound;

// One sound coming out of the speaker. It may have ended, or never begun: then nothing happens. Letting go of
// it doesn't end it.
class Voice {
public:
    Voice() = default;
    Voice(const Sound& sound, bool isLooping, float volume);

    void Stop();
    void SetPaused(bool isPaused);
    void SetVolume(float volume);

    // The file is going.
    static void EndStream(const std::string& file);

private:
    bool IsSounding() const;

    int _channel = -1;
    // Channels are used again.
    unsigned _use = 0;
};

} // namespace engine
