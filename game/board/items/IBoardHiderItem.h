#pragma once

namespace game {

// An obstacle that hides its cell and the items under it. Its OnPopped has to call
// ItemHiderManager::HiderItemPopped.
class IBoardHiderItem {
public:
    // Whether helibombs and boosters can hit it: at least one of its sides touches the visible board.
    virtual bool CanHelibombTarget() const = 0;

protected:
    ~IBoardHiderItem() = default;
};

} // namespace game
