#pragma once

#include "engine/graphics/Screen.h"
#include "engine/runtime/Options.h"

#include <vector>

namespace engine {

Screen::Picture SideBySide(const std::vector<Screen::Picture>& parts);

// Saves the pictures that the player asked for when their frames come.
class PictureTaker {
public:
    explicit PictureTaker(const std::vector<Options::Picture>& wanted);
    // Saves the pictures of the last frame, and strips that the end of the run cuts short.
    ~PictureTaker();
    PictureTaker(const PictureTaker&) = delete;
    PictureTaker& operator=(const PictureTaker&) = delete;

    void OnFrame(int frame);

private:
    struct Strip {
        Options::Picture Wanted;
        std::vector<Screen::Picture> Parts;

        void Save();
    };

    std::vector<Strip> _strips;
};

} // namespace engine
