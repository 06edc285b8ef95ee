#pragma once

#include <string>

namespace engine {

// What the device is made of, for statistics. Nothing where nobody knows.
struct Hardware {
    int ProcessorCount = 0;
    int ProcessorMegahertz = 0;

    // Of OpenGL ES, where there is a screen.
    std::string GraphicsVersion;
    // 320 is 3.20.
    int ShaderVersion = 0;
    int RenderTargetCount = 0;
    bool DrawsInstances = false;
    // ASTC in blocks of 4x4.
    bool ReadsAstcTextures = false;

    static Hardware Detect();
};

} // namespace engine
