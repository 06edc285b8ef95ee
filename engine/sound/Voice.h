#pragma once

#include <string>

namespace engine {

class Sound;

// A handle to a playing sound. Once the sound has ended, all calls do nothing. Destroying the handle doesn't
// stop the sound.
class Voice {
public:
    Voice() = default;
    Voice(const Sound& sound, bool isLooping, float volume);

    void Stop();
    void SetPaused(bool isPaused);
    void SetVolume(float volume);

    // Stops the music that is decoded from this file. Call this before the file is freed.
    static void EndStream(const std::string& file);

private:
    bool IsSounding() const;

    int _channel = -1;
    // Counts the uses of the channel, to tell whether another sound has taken it.
    unsigned _use = 0;
};

} // namespace engine
