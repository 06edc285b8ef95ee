/*
 * Tests ParsePlainStruct on an Order with a nested list, an enumeration and two members that JSON
 * can't express. One test reads what fits and checks a default that must survive; the other
 * compares the exact words of the errors, including the path to the member.
 */
#include "engine/data/PlainStruct.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

enum class Size { Small, Large };

struct Side {
    std::string Name;
    int Amount = 1;
};

struct Order {
    std::string Title;
    Size size = Size::Small;
    bool IsHot = true;
    Seconds Patience = 5s;
    std::vector<Side> Sides;
    // These two can't be read from JSON: naming them is an error, leaving them out keeps the
    // default.
    std::function<void()> OnServed;
    const Side* Favourite = nullptr;
};

TEST(PlainStruct, IsReadByTheNamesOfItsMembers)
{
    // IsHot isn't mentioned, and each side lacks one of its members, which is no error.
    const auto order = ParsePlainStruct<Order>(
        R"({"Title": "Soup", "size": "Large", "Patience": 0.5, "Sides": [{"Name": "bread"}, {"Amount": 2}]})");
    EXPECT_EQ(order.Title, "Soup");
    EXPECT_EQ(order.size, Size::Large);
    EXPECT_TRUE(order.IsHot);
    // A float holds 0.5 exactly, so the comparison needs no tolerance.
    EXPECT_EQ(order.Patience, 0.5s);
    ASSERT_EQ(order.Sides.size(), 2u);
    EXPECT_EQ(order.Sides[0].Name, "bread");
    EXPECT_EQ(order.Sides[1].Amount, 2);
}

TEST(PlainStruct, SaysWhatDoesNotFit)
{
    // Names are matched by case, so "title" is refused. Each level puts its member's name in front
    // of the error on the way out, which makes "Sides.Amount"; the index in the list isn't told.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"title": "Soup"})",
         "there is no 'title', only Title, size, IsHot, Patience, Sides, OnServed, Favourite"},
        {R"({"size": "Huge"})",               "size: one of Small, Large was expected"       },
        {R"({"Sides": [{"Amount": "two"}]})",
         "Sides.Amount: a whole number of 32 bits was expected, not \"two\""                 },
        {R"({"OnServed": 1})",                "OnServed: JSON can't say this"                },
        {R"({"Favourite": null})",            "Favourite: JSON can't say this"               },
        {"[]",                                "an object was expected"                       },
    };
    for (const auto& [text, problem] : cases)
        try {
            ParsePlainStruct<Order>(text);
            // Reached only if nothing was thrown; the loop still goes on to the next case.
            ADD_FAILURE() << text;
        } catch (const JsonError& error) {
            EXPECT_STREQ(error.what(), problem);
        }
}

} // namespace
} // namespace engine
