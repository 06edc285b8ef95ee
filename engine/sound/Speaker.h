#pragma once

namespace engine {

// The device's sound output. Open it before the first Sound is made and close it after the last one is
// destroyed. While it is closed, sounds take their usual time without being heard.
class Speaker {
public:
    // Logs it and stays closed if there is no sound device.
    static void Open();
    static void Close();
    static bool IsOpen();

    // Pauses all sounds. Run no frames meanwhile, because sounds end by game time.
    static void SetPaused(bool isPaused);
};

} // namespace engine
