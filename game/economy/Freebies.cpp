/*
 * Keeps each one-time offer as a flag in the user's preferences, so that it is still there after a
 * restart. FreebieKey gives each booster a key of its own, and the bets and the end-game offer
 * have fixed keys. Changing a booster's offer or the free double bet also raises the inventory
 * version; the other two setters write just the flag.
 */
#include "economy/Freebies.h"

#include "app/persistence/Prefs.h"
#include "board/data/ItemId.h"
#include "economy/InventoryVersion.h"
#include "economy/PlayerInventoryModel.h"

namespace game {

namespace {

constexpr std::string_view EgoKey = "FreeEgo";
constexpr std::string_view BetX2Key = "FreeBet2X";
constexpr std::string_view BetX3Key = "Bet3XKey";

std::string FreebieKey(int booster)
{
    switch (booster) {
    case ItemId::Rocket:
        return "FreePrelevelRocket";
    case ItemId::TNT:
        return "FreePrelevelTNT";
    case ItemId::Discoball:
        return "FreePrelevelDiscoball";
    default:
        // The id is part of the saved name, so giving a booster another id would lose its saved
        // offer.
        return "FreeInGameBooster_" + std::to_string(booster);
    }
}

} // namespace

bool Freebies::IsBoosterFree(int itemId) const
{
    return _userPrefs.GetBool(FreebieKey(itemId));
}

void Freebies::SetBoosterFree(int itemId, bool isFree)
{
    _userPrefs.SetBool(FreebieKey(itemId), isFree);
    _version.Increase();
}

bool Freebies::ConsumeFreePreLevel(int itemId)
{
    // While the player's own boosters are unlimited, the offer is kept for later.
    if (!IsBoosterFree(itemId) || _inventory.PreLevelBooster(itemId).IsUnlimited())
        return false;
    // Goes through the setter, so using up the offer raises the inventory version as well.
    SetBoosterFree(itemId, false);
    return true;
}

bool Freebies::FreeEgo() const
{
    return _userPrefs.GetBool(EgoKey);
}

void Freebies::SetFreeEgo(bool isFree)
{
    _userPrefs.SetBool(EgoKey, isFree);
}

bool Freebies::FreeBet2XPlay() const
{
    return _userPrefs.GetBool(BetX2Key);
}

void Freebies::SetFreeBet2XPlay(bool isFree)
{
    _userPrefs.SetBool(BetX2Key, isFree);
    _version.Increase();
}

bool Freebies::TutorialBet3X() const
{
    return _userPrefs.GetBool(BetX3Key);
}

void Freebies::SetTutorialBet3X(bool isDue)
{
    _userPrefs.SetBool(BetX3Key, isDue);
}

} // namespace game
