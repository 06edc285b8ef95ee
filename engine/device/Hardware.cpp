/*
 * Collects facts about the processor from the system and about the graphics from OpenGL. Whatever
 * can't be read stays 0 or empty instead of failing.
 */
#include "engine/device/Hardware.h"

#include "engine/graphics/Screen.h"

#include <GLES3/gl3.h>
#include <fstream>
#include <string_view>
#include <thread>

namespace engine {

namespace {

int ReadMegahertz()
{
    int kilohertz = 0;
    std::ifstream("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") >> kilohertz;
    // Whole megahertz: 3700000 becomes 3700. Without the file nothing is read and 0 remains.
    return kilohertz / 1000;
}

std::string_view ReadText(GLenum name)
{
    const auto* const text = reinterpret_cast<const char*>(glGetString(name));
    // glGetString() returns null on an error, from which no string_view may be made.
    return text != nullptr ? text : "";
}

// Returns 320 for "OpenGL ES GLSL ES 3.20".
int ReadShaderVersion()
{
    int version = 0;
    // Stops after three digits: 3, 32, 320. Digits further on, such as a driver's build number,
    // don't count.
    for (const char letter : ReadText(GL_SHADING_LANGUAGE_VERSION))
        if (letter >= '0' && letter <= '9' && version < 100)
            version = 10 * version + (letter - '0');
    return version;
}

bool HasExtension(std::string_view wanted)
{
    GLint count = 0;
    glGetIntegerv(GL_NUM_EXTENSIONS, &count);
    for (GLint i = 0; i < count; ++i)
        if (wanted == reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, static_cast<GLuint>(i))))
            return true;
    return false;
}

} // namespace

Hardware Hardware::Detect()
{
    Hardware hardware{.ProcessorCount = static_cast<int>(std::thread::hardware_concurrency()),
                      .ProcessorMegahertz = ReadMegahertz()};
    // OpenGL can only be asked while there is a context, so everything below needs the open
    // screen.
    if (!Screen::IsOpen())
        return hardware;
    hardware.GraphicsVersion = ReadText(GL_VERSION);
    hardware.ShaderVersion = ReadShaderVersion();
    glGetIntegerv(GL_MAX_COLOR_ATTACHMENTS, &hardware.RenderTargetCount);
    // Every device with OpenGL ES 3 does.
    hardware.DrawsInstances = true;
    hardware.ReadsAstcTextures = HasExtension("GL_KHR_texture_compression_astc_ldr");
    return hardware;
}

} // namespace engine
