/*
 * Parses dates and formats them again, which checks both directions against one expected text in
 * universal time.
 */
#include "engine/data/Date.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Date, TextIsReadInEveryZone)
{
    // The cases cross midnight, a leap day and the start of 1970. The fraction .9999999 has to be
    // cut to .999, since rounding would lead into the next year.
    const struct {
        const char* text;
        const char* universal;
    } cases[] = {
        {"2026-12-18T09:52:22.123Z",     "2026-12-18T09:52:22.123Z"},
        {"2026-12-18T09:52:22",          "2026-12-18T09:52:22.000Z"},
        {"2026-12-18 01:52:22.5+02:00",  "2026-12-17T23:52:22.500Z"},
        {"2024-02-28T23:30:00-0100",     "2024-02-29T00:30:00.000Z"},
        {"1969-12-31T23:59:59.9999999Z", "1969-12-31T23:59:59.999Z"},
        {"0001-01-01T00:00:00Z",         "0001-01-01T00:00:00.000Z"},
    };
    for (const auto& [text, universal] : cases) {
        SCOPED_TRACE(text);
        const std::optional<Date> date = ParseDate(text);
        ASSERT_TRUE(date.has_value());
        EXPECT_EQ(FormatDate(*date), universal);
    }

    // February 30 has the right form and fails only at the calendar. "-026" fails because a sign
    // is no digit.
    for (const char* text :
         {"", "soon", "2026-13-01T00:00:00Z", "2026-02-30T00:00:00Z", "2026-12-18", "-026-12-18T09:52:22Z",
          "2026-12-18T09:52:22Zz", "2026-12-18T09:52:22+2", "12/18/2026 09:52:22"})
        EXPECT_FALSE(ParseDate(text).has_value()) << text;

    // Even damaged dates can be formatted.
    for (const Date date : {Date::min(), Date::max()})
        EXPECT_FALSE(FormatDate(date).empty());
}

} // namespace
} // namespace engine
