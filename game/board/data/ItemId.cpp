#include "board/data/ItemId.h"

#include <algorithm>
#include <array>
#include <bit>
#include <utility>

namespace game::ItemId {

namespace {

using Name = std::pair<std::string_view, int>;

constexpr auto names = std::to_array<Name>({
    {"group1",                                Group1                    },
    {"group2",                                Group2                    },
    {"group3",                                Group3                    },
    {"group4",                                Group4                    },
    {"group5",                                Group5                    },
    {"match_red",                             Red                       },
    {"match_yellow",                          Yellow                    },
    {"match_white",                           White                     },
    {"match_blue",                            Blue                      },
    {"match_green",                           Green                     },
    {"special_helibomb",                      Helibomb                  },
    {"special_rocket",                        Rocket                    },
    {"special_tnt",                           TNT                       },
    {"special_discoball",                     Discoball                 },
    {"special_discoball_discoball",           DiscoballDiscoball        },
    {"special_helibomb_helibomb",             HelibombHelibomb          },
    {"special_rocket_helibomb",               RocketHelibomb            },
    {"special_rocket_rocket",                 RocketRocket              },
    {"special_tnt_helibomb",                  TNTHelibomb               },
    {"special_tnt_rocket",                    TNTRocket                 },
    {"special_tnt_tnt",                       TNTTNT                    },
    {"special_single_axis_rocket_horizontal", SingleAxisRocketHorizontal},
    {"special_single_axis_rocket_vertical",   SingleAxisRocketVertical  },
    {"special_small_tnt",                     SmallTNT                  },
    {"box",                                   Box1                      },
    {"gnome",                                 Gnome                     },
    {"bush",                                  Bush                      },
    {"cookie_jar",                            CookieJar                 },
    {"donuts",                                Donuts                    },
    {"ice_box",                               IceBox                    },
    {"candy_stick",                           CandyStick                },
    {"static_proxy",                          StaticProxyItem           },
    {"biscuit",                               Biscuit1                  },
    {"chocolate",                             Chocolate1                },
    {"blender",                               Blender                   },
    {"jam",                                   Jam                       },
    {"popsicle",                              Popsicle                  },
    {"empty_spreading_item",                  EmptySpreadingItem        },
    {"mushroom",                              Mushroom                  },
});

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
    return IsMatchItem(id) ? static_cast<ItemColor>(1 << (id - Red)) : ItemColor::None;
}

int GetItemId(ItemColor color)
{
    const auto bits = static_cast<unsigned>(color);
    return std::has_single_bit(bits) ? Red + std::countr_zero(bits) : 0;
}

int GetGoalId(int id)
{
    // Levels draw the layers of these kinds as tiles of their own.
    if (id >= Box1 && id < Box1 + 4)
        return Box1;
    if (id >= Biscuit1 && id < Biscuit1 + 3)
        return Biscuit1;
    if (id == Chocolate1 || id == Chocolate1 + 1)
        return Chocolate1;
    if (IsPopsicleProxy(id))
        return Popsicle;
    return id;
}

int GetGoalMultiplier(int goalId)
{
    return goalId == Donuts ? 9 : goalId == IceBox ? 4 : 1;
}

bool IsGoalItem(int goalId)
{
    return !IsWallEmptyOrSeparator(goalId) && !IsGroup(goalId) && !IsSpecialItem(goalId);
}

int GetCombo(int specialItem, int other)
{
    constexpr int combos[4][4] = {
        {HelibombHelibomb,  RocketHelibomb,  TNTHelibomb,  DiscoballHelibomb },
        {RocketHelibomb,    RocketRocket,    TNTRocket,    DiscoballRocket   },
        {TNTHelibomb,       TNTRocket,       TNTTNT,       DiscoballTNT      },
        {DiscoballHelibomb, DiscoballRocket, DiscoballTNT, DiscoballDiscoball},
    };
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
    return NameIn(names, id);
}

std::optional<int> FindByName(std::string_view name)
{
    return IdIn(names, name);
}

std::string_view GetServerName(int booster)
{
    return NameIn(serverNames, booster);
}

std::optional<int> FindByServerName(std::string_view name)
{
    const std::optional<int> id = IdIn(shortServerNames, name);
    return id ? id : IdIn(serverNames, name);
}

} // namespace game::ItemId
