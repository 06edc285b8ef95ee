#pragma once

#include "engine/Handle.h"
#include "engine/Types.h"

#include <string>

struct Mix_Chunk;

namespace engine {

struct AssetFile;

// A sound as it lies in a bundle, OGG Vorbis or WAV, ready to be played by a SoundSource. It can be made on
// any thread. Pieces of music stay as they are and are decoded while they play: only one of them does at a
// time.
class Sound : public Referable {
public:
    // Throws what is wrong with the data. While there is no speaker it isn't decoded, and stays unheard.
    explicit Sound(const AssetFile& file);
    // Ends it wherever it is playing.
    ~Sound();

    Seconds Length() const { return _length; }

private:
    friend class Voice;

    static constexpr Seconds LongestDecoded = 20s;

    Seconds _length;
    Mix_Chunk* _samples = nullptr;
    // Where it is longer than that.
    std::string _file;
};

} // namespace engine
