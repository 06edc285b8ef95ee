/*
 * Tests lookup, filling in and the rules of languages on one small table, in which some terms lack
 * a language on purpose to show the fallbacks. Damaged tables have to throw while they are read.
 */
#include "engine/text/Localization.h"

#include "engine/Log.h"
#include "engine/container/Container.h"
#include "engine/container/SignalBus.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// The line with slashes belongs to the content, so this also shows that tables may have comments.
const char* const texts = R"json({
    // The rules of single languages.
    "language_separator": {"turkish": "."},
    "language_capitals": {"turkish": "iİıI", "german": "ßẞ"},
    "play": {"english": "Play", "turkish": "Oyna"},
    "xp": {"english": "{0} of {1} XP {x} {"},
    "hours": {"english": "{HOURS} h", "turkish": "{HOURS} sa"},
    "moves": {"english": "{0} {0|move|moves} left", "turkish": "{0} hamle"}
})json";

// The service is added before the container opens. Texts come before the language, and both fire
// their signal before a test can subscribe.
struct Player {
    Container container;
    Localization& localization = container.Add<Localization>();

    Player()
    {
        container.Open();
        localization.Add(TextTable({.Key = "texts", .Content = texts}));
        localization.SetLanguage("english");
    }
};

TEST(Localization, FindsTextsInThePlayersLanguage)
{
    Player player;
    Localization& it = player.localization;
    EXPECT_EQ(it.Find("play"), "Play");
    // Braces without a matching parameter stay as they are, even one that is never closed.
    EXPECT_EQ(it.Format("xp", 3, "ten"), "3 of ten XP {x} {");
    EXPECT_EQ(it.Format("moves", 1), "1 move left");
    EXPECT_EQ(it.Format("moves", 11), "11 moves left");

    int changes = 0;
    struct Listener {
        int& Changes;
        void Hear(const LanguageChangedSignal&) { ++Changes; }
    } listener{changes};
    player.container.Signals().Subscribe(&listener, &Listener::Hear);
    it.SetLanguage("turkish");
    // The language is already set, so this must not fire again.
    it.SetLanguage("turkish");
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(it.Find("play"), "Oyna");
    EXPECT_EQ(FillIn(it.Find("hours"),
                     {
                         {"HOURS", "2"}
    }),
              "2 sa");
    EXPECT_EQ(FillIn("for {HOURS",
                     {
                         {"HOURS", "2"}
    }),
              "for {HOURS");
    // This term has no Turkish text, so its first language is used.
    EXPECT_EQ(it.Format("xp", 3, 10), "3 of 10 XP {x} {");

    int warnings = 0;
    const LogOutput::Sink before = LogOutput::SetSink([&](const LogEntry&) { ++warnings; });
    EXPECT_EQ(it.Find("pay"), "pay");
    // The second lookup finds the entry that the first one left, hence one warning for two calls.
    EXPECT_EQ(it.Find("pay"), "pay");
    LogOutput::SetSink(before);
    EXPECT_EQ(warnings, 1);
}

TEST(Localization, WritesAsTheLanguageDoes)
{
    // English has no rules in the table and gets the common ones, not those of Turkish. German has
    // capitals of its own but no separator, so its digits are grouped by commas. The "ß" changes
    // just where a rule names its capital.
    const struct {
        std::string_view language, text, capitals, number;
    } cases[] = {
        {"english", "Limon ılık é ß", "LIMON ILIK É ß", "-1,234,567"},
        {"turkish", "Limon ılık é ß", "LİMON ILIK É ß", "-1.234.567"},
        {"german",  "Limon ılık é ß", "LIMON ILIK É ẞ", "-1,234,567"},
    };
    Player player;
    for (const auto& [language, text, capitals, number] : cases) {
        player.localization.SetLanguage(language);
        EXPECT_EQ(player.localization.ToUpper(text), capitals);
        EXPECT_EQ(player.localization.ToText(-1234567), number);
    }
    EXPECT_EQ(GroupDigits(1900), "1,900");
    // No separator may follow the sign, although three digits do.
    EXPECT_EQ(GroupDigits(-100), "-100");
    EXPECT_EQ(GroupDigits(0), "0");
}

TEST(Localization, RefusesDamagedTables)
{
    // In turn: broken JSON, no object, a term without languages, a term with none in its object,
    // and a text that is a number.
    for (const char* content :
         {"{", "[]", R"({"play": "Play"})", R"({"play": {}})", R"({"play": {"english": 1}})"})
        EXPECT_ANY_THROW(TextTable({.Key = "texts", .Content = content})) << content;
}

} // namespace
} // namespace engine
