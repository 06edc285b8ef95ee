#pragma once

#include "board/items/ItemColor.h"

#include <optional>
#include <span>
#include <string_view>

// The numbers by which levels, saves and the server know each kind of item, booster and combination. Never
// change them.
namespace game::ItemId {

inline constexpr int Null = -1;
inline constexpr int Wall = 0;

inline constexpr int Red = 1;
inline constexpr int Yellow = 2;
inline constexpr int White = 3;
inline constexpr int Blue = 4;
inline constexpr int Green = 5;

// In level files: any item of this spawn group, drawn when the item is made.
inline constexpr int Group1 = 11;
inline constexpr int Group2 = 12;
inline constexpr int Group3 = 13;
inline constexpr int Group4 = 14;
inline constexpr int Group5 = 15;

inline constexpr int Helibomb = 21;
inline constexpr int Rocket = 22;
inline constexpr int TNT = 23;
inline constexpr int Discoball = 24;

inline constexpr int Empty = 25;
inline constexpr int SpawnSeparator = 26;

inline constexpr int Donuts = 7;
inline constexpr int IceBox = 27;
inline constexpr int Box1 = 31;
inline constexpr int CookieJar = 41;
inline constexpr int Gnome = 42;
inline constexpr int Bush = 43;
inline constexpr int Chocolate1 = 44;
inline constexpr int Biscuit1 = 51;
inline constexpr int PopsicleProxy = 54;
inline constexpr int Mushroom = 55;
inline constexpr int CandyStick = 61;
inline constexpr int Jam = 62;
inline constexpr int Popsicle = 64;
inline constexpr int Blender = 71;

inline constexpr int Hammer = 1001;
inline constexpr int Cutter = 1002;
inline constexpr int Chilibomb = 1003;
inline constexpr int Ladle = 1004;

inline constexpr int HelibombHelibomb = 2001;
inline constexpr int RocketHelibomb = 2002;
inline constexpr int RocketRocket = 2003;
inline constexpr int TNTHelibomb = 2004;
inline constexpr int TNTRocket = 2005;
inline constexpr int TNTTNT = 2006;
inline constexpr int DiscoballHelibomb = 2007;
inline constexpr int DiscoballRocket = 2008;
inline constexpr int DiscoballTNT = 2009;
inline constexpr int DiscoballDiscoball = 2010;

// Items that a discoball makes when it is combined with a rocket or a TNT.
inline constexpr int SingleAxisRocketVertical = 2200;
inline constexpr int SingleAxisRocketHorizontal = 2201;
inline constexpr int SmallTNT = 2300;

// The other cells of a large item.
inline constexpr int MultiGridProxyItem = 5000;
// Holds the place of an empty cell under an item that hides the board.
inline constexpr int StaticProxyItem = 5001;
// A cell into which jam may spread.
inline constexpr int EmptySpreadingItem = 5002;
// Popsicle cells by the direction in which the stick goes on; PopsicleProxy is up.
inline constexpr int PopsicleProxyRight = 5003;
inline constexpr int PopsicleProxyDown = 5004;
inline constexpr int PopsicleProxyLeft = 5005;

constexpr bool IsMatchItem(int id)
{
    return id >= Red && id <= Green;
}
constexpr bool IsGroup(int id)
{
    return id >= Group1 && id <= Group5;
}
constexpr bool IsSpecialItem(int id)
{
    return id >= Helibomb && id <= Discoball;
}
constexpr bool IsSpecialItemCombo(int id)
{
    return id >= HelibombHelibomb && id <= DiscoballDiscoball;
}
constexpr bool IsDiscoballComboSpecialItem(int id)
{
    return id == SingleAxisRocketVertical || id == SingleAxisRocketHorizontal || id == SmallTNT;
}
// All kinds whose class is a SpecialItem.
constexpr bool IsSpecialItemOrCombo(int id)
{
    return IsSpecialItem(id) || IsSpecialItemCombo(id) || IsDiscoballComboSpecialItem(id);
}
constexpr bool IsWallEmptyOrSeparator(int id)
{
    return id == Wall || id == Empty || id == SpawnSeparator;
}
// Whether level files mark the other cells of a large item with this tile. No item is made for it.
constexpr bool IsMultiGridBlock(int id)
{
    return id == 8 || id == 17 || id == 18 || id == 28 || id == 37 || id == 38 || id == 81;
}
constexpr bool IsPopsicleProxy(int id)
{
    return id == PopsicleProxy || (id >= PopsicleProxyRight && id <= PopsicleProxyLeft);
}

ItemColor GetItemColor(int id);
// The match item of this colour. 0 for None and for a set of several colours.
int GetItemId(ItemColor color);

// The kind for whose goal an item counts: Box1 for a box with any number of layers.
int GetGoalId(int id);
// How much one item of the kind adds to the amount of its goal: 9 for a tray of donuts.
int GetGoalMultiplier(int goalId);
// Whether a level may have a goal for this kind.
bool IsGoalItem(int goalId);

// The combination that two special items make; 0 for others.
int GetCombo(int specialItem, int other);
// The item that a discoball makes when it is combined with the special item; 0 for others.
int GetDiscoballItem(int specialItem);

// The name in level files, which is also that of the item's template. Empty where there is none.
std::string_view GetName(int id);
std::optional<int> FindByName(std::string_view name);

// The server's names of boosters and special items. FindByServerName() also knows the short names with which
// the server answers.
std::string_view GetServerName(int booster);
std::optional<int> FindByServerName(std::string_view name);

} // namespace game::ItemId
