#pragma once

namespace engine {

// Where the sounds come out. While it is closed all of them last as long as ever, unheard. It is open from
// before the first sound is made until the last one is gone.
class Speaker {
public:
    // Stays closed, with a line in the log, where there is no device.
    static void Open();
    static void Close();
    static bool IsOpen();

    // While nobody plays. The clock of the sounds is the game's, which has to stand still, too.
    static void SetPaused(bool isPaused);
};

} // namespace engine
