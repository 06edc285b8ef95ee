#pragma once

#include "engine/Inject.h"

namespace game {

using namespace engine;

class PlayerInventoryModel;
class UserPrefs;

// What is new may be tried once for free. It waits for the player, however long that takes.
class Freebies {
public:
    // Of a pre-level or in-game booster, by item id.
    bool IsBoosterFree(int itemId) const;
    void SetBoosterFree(int itemId, bool isFree);

    // Uses up what is free of a pre-level booster. False where the player has to use one of his own, or has
    // an unlimited time for it anyway: then the free one waits.
    bool ConsumeFreePreLevel(int itemId);

    // The next offer to go on after the last move.
    bool FreeEgo() const;
    void SetFreeEgo(bool isFree);

    // A level at the double bet.
    bool FreeBet2XPlay() const;
    void SetFreeBet2XPlay(bool isFree);

    // The player is yet to learn what the triple bet is.
    bool TutorialBet3X() const;
    void SetTutorialBet3X(bool isDue);

private:
    PlayerInventoryModel& _inventory = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
