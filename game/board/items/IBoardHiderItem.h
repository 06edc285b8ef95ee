#pragma once

namespace game {

// An obstacle that covers its cell so that the board doesn't show there. Its pop has to tell
// ItemHiderManager.
class IBoardHiderItem {
public:
    // Helibombs only reach those with an open side.
    virtual bool CanHelibombTarget() const = 0;

protected:
    ~IBoardHiderItem() = default;
};

} // namespace game
