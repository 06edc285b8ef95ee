/*
 * Writes and reads dates as text by hand, in a fixed form. ParseDate takes the parts from a Reader
 * strictly from left to right. The Reader doesn't stop at an error but remembers it, so one check
 * at the end covers all steps before it.
 */
#include "engine/data/Date.h"

#include <algorithm>
#include <fmt/format.h>

namespace engine {

using namespace std::chrono;

namespace {

// Reads a text from left to right. If an expected part is missing, IsGoodToTheEnd() is false.
class Reader {
public:
    explicit Reader(std::string_view text) : _rest(text) {}

    bool IsGoodToTheEnd() const { return _isGood && _rest.empty(); }

    // Takes exactly this many digits. After a missing one the result is meaningless, and only
    // _isGood tells.
    int Number(std::size_t digits)
    {
        int number = 0;
        for (; digits > 0; --digits) {
            const char digit = Take("0123456789");
            _isGood = _isGood && digit != 0;
            number = number * 10 + (digit - '0');
        }
        return number;
    }
    int NumberAfter(std::string_view separators)
    {
        _isGood = Take(separators) != 0 && _isGood;
        return Number(2);
    }
    // The next character if it is one of these, else 0.
    char Take(std::string_view characters)
    {
        if (_rest.empty() || characters.find(_rest.front()) == std::string_view::npos)
            return 0;
        const char character = _rest.front();
        _rest.remove_prefix(1);
        return character;
    }

private:
    // Points into the caller's text, which has to outlive the reader.
    std::string_view _rest;
    bool _isGood = true;
};

// For ".5" the unit falls from 10,000,000 ticks to 1,000,000, which gives 5,000,000. From the
// eighth digit on the unit is 0: such digits are consumed but add nothing.
Ticks ReadFraction(Reader& reader)
{
    Ticks fraction{0};
    Ticks unit = 1s;
    // The digit '0' is a character other than 0, so it doesn't end the loop.
    while (const char digit = reader.Take("0123456789")) {
        unit /= 10;
        fraction += unit * (digit - '0');
    }
    return fraction;
}

minutes ReadOffset(Reader& reader)
{
    const char sign = reader.Take("+-Z");
    // A character that is no sign stays in the text and makes IsGoodToTheEnd() false.
    if (sign == 0 || sign == 'Z')
        return 0min;
    minutes offset = hours(reader.Number(2));
    // The colon is optional: "-0100" is read like "-01:00".
    reader.Take(":");
    offset += minutes(reader.Number(2));
    return sign == '-' ? -offset : offset;
}

} // namespace

std::string FormatDate(Date date)
{
    // Near the smallest and the largest Date, whole days would overflow.
    date = std::clamp(date, Date::min() + days(1), Date::max() - days(1));
    // Rounds down before 1970, too, so the time of day is never negative: one tick before 1970 is
    // 23:59:59.999 on 1969-12-31.
    const auto day = floor<days>(date);
    const year_month_day calendar(day);
    const hh_mm_ss time(floor<milliseconds>(date - day));
    return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:03}Z", static_cast<int>(calendar.year()),
                       static_cast<unsigned>(calendar.month()), static_cast<unsigned>(calendar.day()),
                       time.hours().count(), time.minutes().count(), time.seconds().count(),
                       time.subseconds().count());
}

std::optional<Date> ParseDate(std::string_view text)
{
    Reader reader(text);
    // The braces matter: they guarantee evaluation from left to right, which the arguments of a
    // function call don't.
    const year_month_day day{year(reader.Number(4)), month(static_cast<unsigned>(reader.NumberAfter("-"))),
                             std::chrono::day(static_cast<unsigned>(reader.NumberAfter("-")))};
    Ticks time = hours(reader.NumberAfter("T "));
    time += minutes(reader.NumberAfter(":"));
    time += seconds(reader.NumberAfter(":"));
    if (reader.Take(".") != 0)
        time += ReadFraction(reader);
    // Local time is ahead of universal time by the offset: 01:52 at +02:00 is 23:52 on the day
    // before.
    time -= ReadOffset(reader);

    if (!reader.IsGoodToTheEnd() || !day.ok())
        return std::nullopt;
    return sys_days(day) + time;
}

} // namespace engine
