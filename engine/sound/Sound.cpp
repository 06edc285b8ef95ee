/*
 * Reads a sound's length straight from the bytes of its WAV or OGG file, then prepares it for the
 * mixer if the Speaker is open. The length comes first, so faulty headers throw even while the
 * Speaker is closed. It also decides the form: up to LongestDecoded the samples are decoded here,
 * beyond that the encoded file is kept for Voice to stream.
 */
#include "engine/sound/Sound.h"

#include "engine/assets/AssetType.h"
#include "engine/sound/Speaker.h"
#include "engine/sound/Voice.h"

#include <SDL2/SDL_mixer.h>

#include <cstring>
#include <stdexcept>
#include <string_view>

namespace engine {

REGISTER_ASSET(Sound, ".wav", ".ogg");

namespace {

template <class T> T Read(std::string_view data, std::size_t place)
{
    // The first test keeps the unsigned subtraction from wrapping round where the place lies
    // beyond the end.
    if (place > data.size() || data.size() - place < sizeof(T))
        throw std::runtime_error("The sound is cut off.");
    T value;
    std::memcpy(&value, data.data() + place, sizeof value);
    return value;
}

Seconds Divide(double size, double sizePerSecond)
{
    if (size <= 0 || sizePerSecond <= 0)
        throw std::runtime_error("The sound has no length.");
    return Seconds(static_cast<float>(size / sizePerSecond));
}

Seconds LengthOfWave(std::string_view data)
{
    std::uint32_t bytesPerSecond = 0;
    for (std::size_t chunk = 12;;) {
        const auto size = Read<std::uint32_t>(data, chunk + 4);
        const std::size_t content = chunk + 8;
        const std::string_view name = data.substr(chunk, 4);
        if (name == "fmt ")
            bytesPerSecond = Read<std::uint32_t>(data, content + 8);
        // A size that reaches beyond the file counts only up to the file's end. Where "data" comes
        // before "fmt ", the rate is still 0 and Divide() throws.
        if (name == "data")
            return Divide(static_cast<double>(std::min<std::size_t>(size, data.size() - content)),
                          bytesPerSecond);
        // Chunk offsets are even.
        chunk = content + size + size % 2;
    }
}

Seconds LengthOfVorbis(std::string_view data)
{
    constexpr std::string_view start("\x01vorbis", 7);
    const std::size_t header = data.substr(0, 256).find(start);
    if (header == std::string_view::npos)
        throw std::runtime_error("The OGG file has no Vorbis sound.");
    // Skips the version (4 bytes) and the number of channels (1 byte). A rate of 44100 and 66150
    // samples make 1.5 s.
    const auto samplesPerSecond = Read<std::uint32_t>(data, header + start.size() + 5);
    // Each page says how many samples there are up to its end.
    const auto samples = Read<std::int64_t>(data, data.rfind("OggS") + 6);
    return Divide(static_cast<double>(samples), samplesPerSecond);
}

Seconds LengthOf(std::string_view data)
{
    if (data.starts_with("RIFF"))
        return LengthOfWave(data);
    if (data.starts_with("OggS"))
        return LengthOfVorbis(data);
    throw std::runtime_error("The sound is neither OGG nor WAV.");
}

} // namespace

Sound::Sound(const AssetFile& file) : _length(LengthOf(file.Content))
{
    if (!Speaker::IsOpen())
        return;
    if (_length > LongestDecoded) {
        _file = file.Content;
        return;
    }
    _samples =
        Mix_LoadWAV_RW(SDL_RWFromConstMem(file.Content.data(), static_cast<int>(file.Content.size())), 1);
    if (_samples == nullptr)
        throw std::runtime_error(Mix_GetError());
}

Sound::~Sound()
{
    // The stream reads from _file, so it has to end before the string is freed.
    if (!_file.empty())
        Voice::EndStream(_file);
    if (_samples != nullptr)
        Mix_FreeChunk(_samples);
}

} // namespace engine
