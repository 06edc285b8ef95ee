/*
 * Sends records through ToJson and FromJson and compares texts and values, mostly with Dish, whose
 * members cover the kinds of columns. The texts are compared as a whole, so a change in order,
 * number format or the treatment of empty values shows up. The last two tests cover the rules for
 * declaring records and for taking a Value apart.
 */
#include "engine/data/Json.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

enum class Taste { Sweet, Salty, Sour };

struct Spice {
    std::string Name = column("name");
    float Grams = column("grams", 0.1f);

    bool operator==(const Spice&) const = default;
};

// Starts with defaults that differ from zero where possible, so a member that is wrongly reset
// while reading is noticed.
struct Dish {
    std::string Id = key("dish_id", "soup");
    int Guests = column("guests", 2);
    std::int64_t Version = column("v");
    bool IsHot = column("hot", true);
    Taste taste = column("taste", Taste::Salty);
    double Price = column("price");
    // The two kinds of default differ in writing: empty Stars are left out of the JSON, while an
    // empty Chef is written as null.
    std::optional<int> Stars = column("stars", std::nullopt);
    std::optional<std::string> Chef = column("chef", nullptr);
    std::vector<Spice> Spices = column("spices");
    std::vector<std::vector<int>> Rows = column("rows");
    std::map<std::string, Value, std::less<>> Notes = column("notes");
    Bytes Picture = column("picture");
    Date Served = column("served");
    JsonText Custom = column("custom");

    bool operator==(const Dish&) const = default;
};

// Says more than its columns in JSON.
struct Cell {
    std::string Type = column("type");

    bool operator==(const Cell&) const = default;
};

void to_json(Json& json, const Cell& cell)
{
    ColumnsToJson(json, cell);
    // Added after the columns, so it comes last in the text. No column has this name, so reading
    // ignores it.
    json["kind"] = cell.Type == "dice" ? 1 : 0;
}

struct Board {
    std::vector<Cell> Cells = column("cells");
};

// What a Dish without changes looks like. The enum is written as its number, so Salty is 1.
constexpr std::string_view defaults =
    R"({"dish_id":"soup","guests":2,"v":0,"hot":true,"taste":1,"price":0.0,"chef":null,"spices":[],"rows":[],"notes":{},)"
    R"("picture":"","served":"1970-01-01T00:00:00.000Z","custom":null})";

TEST(Json, WritesColumnsInTheirOrder)
{
    EXPECT_EQ(ToJson(Dish()), defaults);

    // Every member with a column gets something to prove: a quote to escape, a number beyond 32
    // bits, an empty inner list. Note "d" looks like a date but has to stay a text.
    Dish dish{
        .Id = "stew \"hot\" é",
        .Version = 1ll << 40,
        .taste = Taste::Sour,
        .Price = 3,
        .Stars = 5,
        .Chef = "Ann",
        .Spices = {{.Name = "salt"}, {.Name = "curry", .Grams = 2}},
        .Rows = {{1, 2}, {}},
        .Notes = {{"a", 5}, {"b", 2.0}, {"c", 0.1f}, {"d", "2026-01-01T00:00:00"}, {"e", {}}, {"f", false}},
        .Picture = {1, 2, 255},
        .Served = *ParseDate("2026-12-18T09:52:22.123Z"),
        .Custom = {R"({"minutes":30})"}
    };
    const std::string text = ToJson(dish);
    // The float 0.1f has to appear as 0.1, without the further digits it would have as a double.
    // Whole doubles keep their ".0", which lets them come back as doubles.
    EXPECT_EQ(
        text,
        R"({"dish_id":"stew \"hot\" é","guests":2,"v":1099511627776,"hot":true,"taste":2,"price":3.0,)"
        R"("stars":5,"chef":"Ann","spices":[{"name":"salt","grams":0.1},{"name":"curry","grams":2.0}],)"
        R"("rows":[[1,2],[]],"notes":{"a":5,"b":2.0,"c":0.1,"d":"2026-01-01T00:00:00","e":null,"f":false},)"
        R"("picture":"AQL/","served":"2026-12-18T09:52:22.123Z","custom":{"minutes":30}})");

    const Result<Dish> back = FromJson<Dish>(text);
    ASSERT_TRUE(back) << back.Error();
    // A float comes back as a double: JSON has only one kind.
    dish.Notes["c"] = 0.1;
    EXPECT_EQ(*back, dish);
}

TEST(Json, IsReadWithPatience)
{
    // `read` is what the first two members look like afterwards; empty means that all defaults
    // survive. The "guests" within the unknown member must not reach the dish.
    const struct {
        const char* text;
        const char* read;
    } cases[] = {
        {R"({})",                                                   ""                             },
        {R"({"unknown":[1,{"guests":7}],"hot":null,"notes":null})", ""                             },
        {R"({"DISH_ID":12,"Guests":3.0} // the guests)",            R"("dish_id":"12","guests":3)" },
        {R"({"dish_id":1.5,"guests":2})",                           R"("dish_id":"1.5","guests":2)"},
    };
    for (const auto& [text, read] : cases) {
        SCOPED_TRACE(text);
        const Result<Dish> dish = FromJson<Dish>(text);
        ASSERT_TRUE(dish) << dish.Error();
        std::string expected(defaults);
        // Position 1 is behind the opening brace; the replaced part is as long as the two default
        // members.
        if (*read != 0)
            expected.replace(1, std::string_view(R"("dish_id":"soup","guests":2)").size(), read);
        EXPECT_EQ(ToJson(*dish), expected);
    }

    // Null and blank text both give an empty optional, but an empty object is a dish with its
    // defaults.
    EXPECT_FALSE(FromJson<std::optional<Dish>>("null")->has_value());
    EXPECT_FALSE(FromJson<std::optional<Dish>>(" ")->has_value());
    EXPECT_TRUE(FromJson<std::optional<Dish>>("{}")->has_value());
}

TEST(Json, ErrorsNameThePlace)
{
    // The path has to be exact through lists and records. A null is an error within a list,
    // although a member would keep its default. 3000000000 is above 2147483647, the largest int.
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {"",                                 "menu: an object was expected, not null"                              },
        {"[]",                               "menu: an object was expected, not []"                                },
        {R"({"guests":"many"})",             "menu: guests: a whole number of 32 bits was expected, not \"many\""  },
        {R"({"guests":3000000000})",         "menu: guests: a whole number of 32 bits was expected, not 3000000000"},
        {R"({"v":18446744073709551615})",    "menu: v: a whole number was expected, not 18446744073709551615"      },
        {R"({"spices":[{},{"grams":[1]}]})", "menu: spices[1].grams: a number was expected, not [1]"               },
        {R"({"spices":[null]})",             "menu: spices[0]: an object was expected, not null"                   },
        {R"({"rows":[[1],[2,true]]})",       "menu: rows[1][1]: a whole number of 32 bits was expected, not true"  },
        {R"({"picture":"?"})",               "menu: picture: bytes as Base64 was expected, not \"?\""              },
        {"{\"guests\":\n 3,}",               "menu: parse error at line 2, column 4: "                             },
    };
    // Only the beginning is compared, since the rest of a parse error is worded by the library.
    for (const auto& [text, error] : cases)
        EXPECT_EQ(FromJson<Dish>(text, "menu").Error().substr(0, std::string_view(error).size()), error);

    // Far beyond the limit of 100, and enough to overflow the stack if every bracket took a call.
    const std::string deep(100'000, '[');
    EXPECT_EQ(FromJson<Dish>(deep).Error(), "JSON: it is nested too deeply");
    // Brackets in texts and comments lead nowhere.
    const std::string brackets(200, '[');
    // Each of the three runs of 200 brackets would exceed the limit if it were counted. The
    // escaped quote in front of the first one must not end the text.
    const std::string flat =
        "{\"chef\": \"\\\"" + brackets + "\" /*" + brackets + "*/ // " + brackets + "\n}";
    EXPECT_EQ(FromJson<Dish>(flat)->Chef, "\"" + brackets);
}

TEST(Json, RecordsCanHaveTheirOwnForm)
{
    const Board board{
        .Cells = {{"dice"}, {"miss"}}
    };
    const std::string text = ToJson(board);
    EXPECT_EQ(text, R"({"cells":[{"type":"dice","kind":1},{"type":"miss","kind":0}]})");
    // The added "kind" doesn't get in the way of reading the cells back.
    EXPECT_EQ(FromJson<Board>(text)->Cells, board.Cells);
}

TEST(Record, EveryMemberNeedsAColumn)
{
    // B has a plain default instead of a column, which is noticed when the class is described,
    // before any record is read.
    struct Forgotten {
        int A = column("a");
        int B = 0;
    };
    // An optional has to say what its default is, as Stars and Chef do.
    struct WithoutDefault {
        std::optional<int> A = column("a");
    };
    EXPECT_THROW(RecordClassOf<Forgotten>(), std::logic_error);
    EXPECT_THROW(RecordClassOf<WithoutDefault>(), std::logic_error);
    // The index of the key column: dish_id comes first.
    EXPECT_EQ(RecordClassOf<Dish>().Key, 0u);
}

TEST(Value, IsOnlyReadAsWhatItIs)
{
    // Whole numbers are kept in 64 bits, and reading an int takes the lower 32: of 5 * 2^32 + 7
    // only 7 is left.
    EXPECT_EQ(Value((5ll << 32) + 7).As<int>(), 7);
    EXPECT_EQ(Value("text").As<std::string>(), "text");
    EXPECT_TRUE(Value(true).As<bool>());
    EXPECT_THROW(Value(1).As<bool>(), std::logic_error);
    // Float and double are separate types here, and neither is converted to the other.
    EXPECT_THROW(Value(1.0).As<float>(), std::logic_error);
    EXPECT_THROW(Value().As<std::string>(), std::logic_error);
    // Find reports a wrong type with a null pointer where As throws.
    EXPECT_EQ(Value(1.0f).Find<std::int64_t>(), nullptr);
}

} // namespace
} // namespace engine
