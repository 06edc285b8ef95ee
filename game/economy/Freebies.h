#pragma once

#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class InventoryVersion;
class PlayerInventoryModel;
class UserPrefs;

// Newly unlocked things that the player may use once for free. An offer stays until it is used.
class Freebies {
public:
    // For pre-level and in-game boosters.
    bool IsBoosterFree(int itemId) const;
    void SetBoosterFree(int itemId, bool isFree);

    // Uses up the free booster. False, without a change, if there is none or the player's own are unlimited
    // at present.
    bool ConsumeFreePreLevel(int itemId);

    // Whether the next end-game offer, which brings more moves, is free.
    bool FreeEgo() const;
    void SetFreeEgo(bool isFree);

    // Whether the next level at the double bet costs no energy.
    bool FreeBet2XPlay() const;
    void SetFreeBet2XPlay(bool isFree);

    // Whether the player has still to learn what the triple bet is.
    bool TutorialBet3X() const;
    void SetTutorialBet3X(bool isDue);

private:
    InventoryVersion& _version = inject;
    PlayerInventoryModel& _inventory = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
