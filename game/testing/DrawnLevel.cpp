/*
 * Turns levels drawn as letters into the JSON text of a level file. Letters() is the one table
 * between letters and item ids, and ToLetter and FromLetter search it in either direction. ToMap
 * reads each drawing through Rows, stacks the layers from the lowest underlay to the covers, and
 * adds the cans and groups behind them; Parse passes the text on as a level.
 */
#include "testing/DrawnLevel.h"

#include "board/data/ItemKind.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace game {

namespace {

using Json = nlohmann::ordered_json;

using Letter = std::pair<char, int>;

// % stands for tile 28 of level files, as which drawings are read, and for MultiGridProxyItem on the board.
constexpr auto givenLetters = std::to_array<Letter>({
    {'#', ItemId::Wall              },
    {'.', ItemId::Empty             },
    {'?', ItemId::Group1            },
    {'-', ItemId::SpawnSeparator    },
    {'=', 16                        },
    {'R', ItemId::Red               },
    {'Y', ItemId::Yellow            },
    {'W', ItemId::White             },
    {'B', ItemId::Blue              },
    {'G', ItemId::Green             },
    {'h', ItemId::Helibomb          },
    {'r', ItemId::Rocket            },
    {'t', ItemId::TNT               },
    {'d', ItemId::Discoball         },
    {'N', ItemId::Gnome             },
    {'X', ItemId::Box1              },
    {'x', ItemId::Box1 + 3          },
    {'K', ItemId::Chocolate1        },
    {'k', ItemId::Chocolate1 + 1    },
    {'O', ItemId::CookieJar         },
    {'U', ItemId::Bush              },
    {'J', ItemId::Jam               },
    {'D', ItemId::Donuts            },
    {'I', ItemId::IceBox            },
    {'E', ItemId::Blender           },
    {'%', 28                        },
    {'%', ItemId::MultiGridProxyItem},
    {'S', ItemId::Popsicle          },
    {'^', ItemId::PopsicleProxy     },
    {'>', ItemId::PopsicleProxyRight},
    {'v', ItemId::PopsicleProxyDown },
    {'<', ItemId::PopsicleProxyLeft },
    {'1', ItemId::Biscuit1          },
    {'2', ItemId::Biscuit1 + 1      },
    {'3', ItemId::Biscuit1 + 2      },
    {'M', ItemId::Mushroom          },
    {'C', ItemId::CandyStick        },
    {'p', ItemId::StaticProxyItem   },
    {'e', ItemId::EmptySpreadingItem},
});

// Includes the obstacles that are drawn with the first letter of their name.
const std::vector<Letter>& Letters()
{
    // Built at the first call and kept. If building it throws, the next call tries again.
    static const std::vector<Letter> letters = [] {
        std::vector<Letter> all(givenLetters.begin(), givenLetters.end());
        for (const int id : ItemKind::FindObstacles()) {
            // An obstacle that already has a letter keeps it and gets no second one.
            if (std::ranges::count(all, id, &Letter::second) > 0)
                continue;
            const std::string name(ItemId::GetName(id));
            const auto letter = static_cast<char>(std::toupper(name.front()));
            // Also sees the letters added earlier in this loop, so two obstacles with the same
            // first letter throw as well. Case counts: a taken x leaves X free.
            if (std::ranges::count(all, letter, &Letter::first) > 0)
                throw std::logic_error(name + " needs another letter in DrawnLevel.cpp: its first is taken.");
            all.emplace_back(letter, id);
        }
        return all;
    }();
    return letters;
}

// The editor uses one tile, turned, for all cells of a popsicle's stick.
std::uint32_t ToTile(int itemId)
{
    // The turn lies in the top three bits and the tile's number below them, so joining them with |
    // changes neither. The type is unsigned because these values don't fit into a signed int of 32
    // bits.
    constexpr std::uint32_t stick = ItemId::PopsicleProxy;
    switch (itemId) {
    case ItemId::PopsicleProxyRight:
        return stick | 0xA0000000;
    case ItemId::PopsicleProxyDown:
        return stick | 0xC0000000;
    case ItemId::PopsicleProxyLeft:
        return stick | 0x60000000;
    default:
        return static_cast<std::uint32_t>(itemId);
    }
}

// A drawing as a level file stores it: one flat list of tiles, row after row. "R.", a line break
// and "G#" give four tiles, width 2 and height 2. An empty drawing gives no tiles and the size 0
// by 0.
struct Rows {
    Json Tiles = Json::array();
    int Width = 0;
    int Height = 0;

    explicit Rows(std::string_view drawing)
    {
        std::istringstream lines{std::string(drawing)};
        // A line break at the very end adds no row.
        for (std::string line; std::getline(lines, line); ++Height) {
            // Each line sets the width anew, so the lines have to be equally long: in the flat
            // list only the width tells where a row begins.
            Width = static_cast<int>(line.size());
            for (const char letter : line)
                Tiles.push_back(ToTile(FromLetter(letter)));
        }
    }
};

// Braces around pairs that begin with a string become a JSON object, here one with a name and a
// value.
Json Property(std::string_view name, const Json& value)
{
    return {
        {"name",  name },
        {"value", value}
    };
}

} // namespace

char ToLetter(int itemId)
{
    // An id that no letter stands for becomes an exclamation mark instead of an error, so a board
    // can be drawn whatever lies on it.
    const auto found = std::ranges::find(Letters(), itemId, &Letter::second);
    return found != Letters().end() ? found->first : '!';
}

int FromLetter(char letter)
{
    // The first match counts. % is in the table twice and is read as 28 because that entry comes
    // first, so the order of the two matters.
    const auto found = std::ranges::find(Letters(), letter, &Letter::first);
    if (found == Letters().end())
        throw std::invalid_argument(std::string("No item is drawn as ") + letter);
    return found->second;
}

std::string DrawnLevel::ToMap() const
{
    // Only the board's size goes into the file, so the other drawings have to match it.
    const Rows board(Board);
    // Json::array is written out because braces around a single object may be taken for that
    // object instead of a list of one.
    Json properties = Json::array({Property("move", Moves)});
    if (!Goals.empty())
        properties.push_back(Property("goals", Goals));
    Json layers = Json::array();
    // The name may repeat: several underlays or covers become several layers of the same name,
    // told apart by their order.
    const auto add = [&layers](const char* name, std::string_view drawing, const Json& itsProperties) {
        layers.push_back({
            {"name",       name               },
            {"data",       Rows(drawing).Tiles},
            {"properties", itsProperties      }
        });
    };
    for (const std::string_view underlay : Underlays)
        add("underlay", underlay, Json::array());
    add("main", Board, properties);
    for (const std::string_view cover : Covers)
        add("cover", cover, Json::array());
    if (!Cans.empty())
        add("ice_box", Cans, Json::array({Property("data", true)}));
    // Groups count from 1 in the file, so Groups[0] becomes group1, which ? on the board stands
    // for. By default it holds a single gnome.
    for (std::size_t i = 0; i < Groups.size(); ++i) {
        Json objects = Json::array();
        // A letter that is drawn twice makes two entries. The ids go in as they are, without the
        // turns of ToTile.
        for (const char letter : Groups[i])
            objects.push_back({
                {"gid", FromLetter(letter)}
            });
        layers.push_back({
            {"name",       "group" + std::to_string(i + 1)     },
            {"objects",    objects                             },
            {"properties", Json::array({Property("weight", 1)})}
        });
    }
    // The ordered JSON keeps its keys as they were added, so the same drawing makes the same text.
    return Json{
        {"width",  board.Width },
        {"height", board.Height},
        {"layers", layers      }
    }
        .dump();
}

LevelParseData DrawnLevel::Parse() const
{
    return LevelParseData({.Key = "drawn", .Content = ToMap()});
}

} // namespace game
