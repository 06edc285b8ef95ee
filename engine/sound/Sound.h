#pragma once

#include "engine/Types.h"
#include "engine/scene/Handle.h"

#include <string>

struct Mix_Chunk;

namespace engine {

struct AssetFile;

// A sound from a bundle, OGG Vorbis or WAV, to be played by a SoundSource. It can be made on any thread.
// Sounds longer than 20 s are decoded while they play, and only one of these can play at a time.
class Sound : public Referable {
public:
    // Throws if the data is faulty. A sound that is made while the Speaker is closed is never heard.
    explicit Sound(const AssetFile& file);
    // Ends it wherever it is playing.
    ~Sound();

    Seconds Length() const { return _length; }

private:
    friend class Voice;

    static constexpr Seconds LongestDecoded = 20s;

    Seconds _length;
    Mix_Chunk* _samples = nullptr;
    // The encoded file of a sound that is longer than LongestDecoded.
    std::string _file;
};

} // namespace engine
