/*
 * Takes pictures of the screen at chosen frames and saves each request as one file, with its
 * frames side by side. Every request becomes a strip that gathers parts in OnFrame and is saved
 * and dropped after its last frame. Whatever is left when the PictureTaker is destroyed is saved
 * then, so the screen must still be usable at that point.
 */
#include "engine/runtime/PictureTaker.h"

#include "engine/Log.h"

#include <algorithm>

namespace engine {

Screen::Picture SideBySide(const std::vector<Screen::Picture>& parts)
{
    Screen::Picture joined;
    for (const Screen::Picture& part : parts) {
        joined.Width += part.Width;
        joined.Height = std::max(joined.Height, part.Height);
    }
    // Four values per pixel. Two parts of 540x960 give 1080x960, and the second begins 2160 values
    // into each row.
    joined.Pixels.resize(static_cast<std::size_t>(joined.Width) * static_cast<std::size_t>(joined.Height) *
                         4);
    auto left = joined.Pixels.begin();
    for (const Screen::Picture& part : parts) {
        const std::ptrdiff_t row = part.Width * 4;
        for (std::ptrdiff_t y = 0; y < part.Height; ++y)
            std::copy_n(part.Pixels.begin() + y * row, row, left + y * joined.Width * 4);
        left += row;
    }
    return joined;
}

PictureTaker::PictureTaker(const std::vector<Options::Picture>& wanted)
{
    for (const Options::Picture& picture : wanted)
        _strips.push_back({.Wanted = picture});
}

PictureTaker::~PictureTaker()
{
    for (Strip& strip : _strips) {
        // First is 0 for a picture of the run's last frame, which is only known now. Other strips
        // are saved with the parts they have.
        if (strip.Wanted.First == 0)
            strip.Parts.push_back(Screen::TakePicture());
        strip.Save();
    }
}

void PictureTaker::OnFrame(int frame)
{
    for (Strip& strip : _strips) {
        const auto& [file, first, last, step] = strip.Wanted;
        if (frame < first || frame > last || (frame - first) % step != 0)
            continue;
        strip.Parts.push_back(Screen::TakePicture());
        // Looks ahead by a step instead of waiting for Last, which the steps may miss: 10-45/15
        // takes 10, 25 and 40, and is saved at 40 because 55 is beyond 45.
        if (frame + step > last)
            strip.Save();
    }
    // Save() clears the file name to mark a strip as done. Removal waits until here because
    // erasing inside the loop would upset the iteration.
    std::erase_if(_strips, [](const Strip& strip) { return strip.Wanted.File.empty(); });
}

void PictureTaker::Strip::Save()
{
    if (Parts.empty())
        Log::E("PictureTaker", "The run ended before frame {} of {}.", Wanted.First, Wanted.File);
    else
        static_cast<void>(SideBySide(Parts).Save(Wanted.File));
    Wanted.File.clear();
}

} // namespace engine
