#pragma once

#include <string>

namespace engine {

// Facts about the device for statistics. Unknown ones are 0 or empty.
struct Hardware {
    int ProcessorCount = 0;
    int ProcessorMegahertz = 0;

    // The version of OpenGL ES. This and the following members are only known while the Screen is open.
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
