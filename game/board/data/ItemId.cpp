/*
 * Answers questions about item numbers from a constant table of kinds, two small tables of server
 * names and arithmetic on the numbers. The functions of ItemId and the lookups of ItemKind search
 * the same table of kinds from its start. Much rests on consecutive numbers: match items map to
 * colour bits, special items to rows and columns of the combinations, and layers to the numbers
 * after a kind's first. A failed search gives a neutral result, such as an empty name or a null
 * pointer, except in ItemKind::Of(), which throws.
 */
#include "board/data/ItemId.h"

#include "board/data/ItemKind.h"

#include <algorithm>
#include <array>
#include <bit>
#include <stdexcept>
#include <string>
#include <utility>

namespace game::ItemId {

namespace {

// A kind with several layers takes that many numbers from its Id on: the box has 31 to 34, the
// biscuit 51 to 53 and chocolate 44 and 45. No other item may use a number in such a range. Names
// must be unique too, since a search stops at the first match.
constexpr auto kinds = std::to_array<ItemKind>({
    {.Name = "match_red", .Id = Red, .Features = ItemFeatures::MatchItem},
    {.Name = "match_yellow", .Id = Yellow, .Features = ItemFeatures::MatchItem},
    {.Name = "match_white", .Id = White, .Features = ItemFeatures::MatchItem},
    {.Name = "match_blue", .Id = Blue, .Features = ItemFeatures::MatchItem},
    {.Name = "match_green", .Id = Green, .Features = ItemFeatures::MatchItem},

    // Obstacles.
    {.Name = "biscuit", .Id = Biscuit1, .Features = ItemFeatures::Biscuit, .Layers = 3},
    {.Name = "blender", .Id = Blender, .Features = ItemFeatures::Blender, .Height = 2},
    {.Name = "box", .Id = Box1, .Features = ItemFeatures::Box, .Layers = 4},
    {.Name = "bush", .Id = Bush, .Features = ItemFeatures::Bush},
    {.Name = "candy_stick", .Id = CandyStick, .Features = ItemFeatures::CandyStick},
    {.Name = "chocolate", .Id = Chocolate1, .Features = ItemFeatures::Chocolate, .Layers = 2},
    {.Name = "cookie_jar", .Id = CookieJar, .Features = ItemFeatures::CookieJar},
    {.Name = "donuts",
     .Id = Donuts,
     .Features = ItemFeatures::Donuts,
     .Width = 2,
     .Height = 2,
     .GoalCount = 9},
    {.Name = "gnome", .Id = Gnome, .Features = ItemFeatures::Gnome},
    {.Name = "ice_box",
     .Id = IceBox,
     .Features = ItemFeatures::IceBox,
     .Width = 2,
     .Height = 2,
     .GoalCount = 4},
    {.Name = "jam", .Id = Jam, .Features = ItemFeatures::Jam},
    {.Name = "mushroom", .Id = Mushroom, .Features = ItemFeatures::Mushroom},
    {.Name = "popsicle", .Id = Popsicle, .Features = ItemFeatures::Popsicle},

    {.Name = "group1", .Id = Group1},
    {.Name = "group2", .Id = Group2},
    {.Name = "group3", .Id = Group3},
    {.Name = "group4", .Id = Group4},
    {.Name = "group5", .Id = Group5},

    {.Name = "special_helibomb", .Id = Helibomb, .Features = ItemFeatures::SpecialItem},
    {.Name = "special_rocket", .Id = Rocket, .Features = ItemFeatures::SpecialItem},
    {.Name = "special_tnt", .Id = TNT, .Features = ItemFeatures::SpecialItem},
    {.Name = "special_discoball", .Id = Discoball, .Features = ItemFeatures::SpecialItem},
    {.Name = "special_discoball_discoball",
     .Id = DiscoballDiscoball,
     .Features = ItemFeatures::SpecialItemCombo},
    {.Name = "special_helibomb_helibomb", .Id = HelibombHelibomb, .Features = ItemFeatures::SpecialItemCombo},
    {.Name = "special_rocket_helibomb", .Id = RocketHelibomb, .Features = ItemFeatures::SpecialItemCombo},
    {.Name = "special_rocket_rocket", .Id = RocketRocket, .Features = ItemFeatures::SpecialItemCombo},
    {.Name = "special_tnt_helibomb", .Id = TNTHelibomb, .Features = ItemFeatures::SpecialItemCombo},
    {.Name = "special_tnt_rocket", .Id = TNTRocket, .Features = ItemFeatures::SpecialItemCombo},
    {.Name = "special_tnt_tnt", .Id = TNTTNT, .Features = ItemFeatures::SpecialItemCombo},
    {.Name = "special_single_axis_rocket_horizontal",
     .Id = SingleAxisRocketHorizontal,
     .Features = ItemFeatures::SpecialItem},
    {.Name = "special_single_axis_rocket_vertical",
     .Id = SingleAxisRocketVertical,
     .Features = ItemFeatures::SpecialItem},
    {.Name = "special_small_tnt", .Id = SmallTNT, .Features = ItemFeatures::SmallTNT},

    {.Name = "static_proxy", .Id = StaticProxyItem, .Features = ItemFeatures::Static},
    {.Name = "empty_spreading_item",
     .Id = EmptySpreadingItem,
     .Features = ItemFeatures::Static | ItemFeatures::Targetable},
});

using Name = std::pair<std::string_view, int>;

// GetServerName() reads only this table, so these are the names it gives out. FindByServerName()
// accepts them as well.
constexpr auto serverNames = std::to_array<Name>({
    {"helibomb",  Helibomb },
    {"rocket",    Rocket   },
    {"tnt",       TNT      },
    {"discoball", Discoball},
    {"hammer",    Hammer   },
    {"cutter",    Cutter   },
    {"chilibomb", Chilibomb},
    {"ladle",     Ladle    },
});

// The server answers with short names.
constexpr auto shortServerNames = std::to_array<Name>({
    {"hb",  Helibomb },
    {"rkt", Rocket   },
    {"db",  Discoball},
});

// The view points to a string literal, so it stays valid after the call. It is empty if the table
// lacks the id.
template <std::size_t count> std::string_view NameIn(const std::array<Name, count>& table, int id)
{
    const auto found = std::ranges::find(table, id, &Name::second);
    return found != table.end() ? found->first : std::string_view();
}

template <std::size_t count>
std::optional<int> IdIn(const std::array<Name, count>& table, std::string_view name)
{
    const auto found = std::ranges::find(table, name, &Name::first);
    return found != table.end() ? std::optional(found->second) : std::nullopt;
}

} // namespace

ItemColor GetItemColor(int id)
{
    // Relies on ItemColor having one bit for each match item, in the order of their numbers: White
    // is 3, so its bit is 1 << 2 = 4.
    return IsMatchItem(id) ? static_cast<ItemColor>(1 << (id - Red)) : ItemColor::None;
}

int GetItemId(ItemColor color)
{
    const auto bits = static_cast<unsigned>(color);
    // The reverse of GetItemColor(): the bit 4 has two zeros below it, which gives 1 + 2 = 3,
    // White. The test for a single bit turns away both no colour and several colours.
    return std::has_single_bit(bits) ? Red + std::countr_zero(bits) : 0;
}

int GetGoalId(int id)
{
    // The cells of a popsicle have numbers of their own, which are not layers of a kind, so
    // FindLayered() wouldn't lead to Popsicle.
    if (IsPopsicleProxy(id))
        return Popsicle;
    const ItemKind* const layered = ItemKind::FindLayered(id);
    // A box with three layers is 33 and becomes 31. An id that belongs to no layered kind is
    // returned unchanged.
    return layered != nullptr ? layered->Id : id;
}

int GetGoalMultiplier(int goalId)
{
    const ItemKind* const kind = ItemKind::Find(goalId);
    // Find() knows only the first number of a layered kind, so pass an id that has been through
    // GetGoalId(). An id without a kind counts once.
    return kind != nullptr ? kind->GoalCount : 1;
}

bool IsGoalItem(int goalId)
{
    return !IsWallEmptyOrSeparator(goalId) && !IsGroup(goalId) && !IsSpecialItem(goalId);
}

int GetCombo(int specialItem, int other)
{
    // Rows and columns are in the order of the numbers: Helibomb, Rocket, TNT, Discoball. The
    // table is symmetric, so the order of the two items doesn't matter. Rocket and TNT give
    // combos[1][2], TNTRocket, and so do TNT and Rocket.
    constexpr int combos[4][4] = {
        {HelibombHelibomb,  RocketHelibomb,  TNTHelibomb,  DiscoballHelibomb },
        {RocketHelibomb,    RocketRocket,    TNTRocket,    DiscoballRocket   },
        {TNTHelibomb,       TNTRocket,       TNTTNT,       DiscoballTNT      },
        {DiscoballHelibomb, DiscoballRocket, DiscoballTNT, DiscoballDiscoball},
    };
    // Must come before the lookup, because other ids would index outside the table.
    if (!IsSpecialItem(specialItem) || !IsSpecialItem(other))
        return 0;
    return combos[specialItem - Helibomb][other - Helibomb];
}

int GetDiscoballItem(int specialItem)
{
    switch (specialItem) {
    case Helibomb:
        return Helibomb;
    case Rocket:
        return SingleAxisRocketVertical;
    case TNT:
        return SmallTNT;
    default:
        return 0;
    }
}

std::string_view GetName(int id)
{
    // Boosters, and combinations such as DiscoballRocket, have no entry among the kinds, so their
    // name is empty.
    const ItemKind* const kind = ItemKind::Find(id);
    return kind != nullptr ? kind->Name : std::string_view();
}

std::optional<int> FindByName(std::string_view name)
{
    // For a layered kind this is the number of its first layer: "box" gives 31.
    const auto found = std::ranges::find(kinds, name, &ItemKind::Name);
    return found != kinds.end() ? std::optional(found->Id) : std::nullopt;
}

std::string_view GetServerName(int booster)
{
    return NameIn(serverNames, booster);
}

std::optional<int> FindByServerName(std::string_view name)
{
    // No name is in both tables, so the order of the searches doesn't change the result. "hb" and
    // "helibomb" both give 21, and "tnt" is found only in the second.
    const std::optional<int> id = IdIn(shortServerNames, name);
    return id ? id : IdIn(serverNames, name);
}

} // namespace game::ItemId

namespace game {

// Matches the exact Id only, so 32, a box with two layers, isn't found here but by FindLayered().
// The result points into the constant table: it stays valid as long as the program runs, and the
// caller doesn't own it.
const ItemKind* ItemKind::Find(int id)
{
    const auto found = std::ranges::find(ItemId::kinds, id, &ItemKind::Id);
    return found != ItemId::kinds.end() ? &*found : nullptr;
}

// For ids that must have a kind. Use Find() where the id may be unknown, since this throws.
const ItemKind& ItemKind::Of(int id)
{
    if (const ItemKind* const kind = Find(id))
        return *kind;
    throw std::invalid_argument("there is no item " + std::to_string(id));
}

const ItemKind* ItemKind::FindLayered(int tile)
{
    // The end of the range is exclusive: 31 + 4 = 35 is no longer a box. Kinds with a single layer
    // are passed over, so their own number gives null as well.
    for (const ItemKind& kind : ItemId::kinds)
        if (kind.Layers > 1 && tile >= kind.Id && tile < kind.Id + kind.Layers)
            return &kind;
    return nullptr;
}

std::vector<int> ItemKind::FindObstacles()
{
    std::vector<int> ids;
    // The bound at Hammer keeps out the combinations, the items a discoball makes and the
    // placeholders, whose numbers are all higher. Kinds without features are left out too. A
    // layered obstacle is listed once, by its first number, and the ids come in the order of the
    // table.
    for (const ItemKind& kind : ItemId::kinds)
        if (kind.Features != ItemFeatures::None && kind.Id < ItemId::Hammer &&
            !ItemId::IsMatchItem(kind.Id) && !ItemId::IsSpecialItem(kind.Id))
            ids.push_back(kind.Id);
    return ids;
}

} // namespace game
