#pragma once

#include "engine/Inject.h"

namespace game {

using namespace engine;

class UserPrefs;

// What is new may be tried once for free. It waits for the player, however long that takes.
class Freebies {
public:
    // Of a pre-level or in-game booster, by item id.
    bool IsBoosterFree(int itemId) const;
    void SetBoosterFree(int itemId, bool isFree);

    // A level at the double bet.
    bool FreeBet2XPlay() const;
    void SetFreeBet2XPlay(bool isFree);

    // The player is yet to learn what the triple bet is.
    bool TutorialBet3X() const;
    void SetTutorialBet3X(bool isDue);

private:
    UserPrefs& _userPrefs = inject;
};

} // namespace game
