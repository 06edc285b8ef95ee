/*
 * Shows the message box with a small template of its own. The tests cover how it is filled, also
 * when it is used again with other data, what the buttons and a touch beside the box call and
 * close, and that news of the waiting kind don't cover a box that is open. Seen() gives what is on
 * the screen as text, which the tests compare.
 */
#include "ui/popups/InfoPopup.h"

#include "engine/testing/Content.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "testing/TestPopups.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// The title lies on the ribbon's own object, and the continue text on the button's. Two ribbons
// are needed, one for each color, because OnPreShow() looks one up at every showing. Icons can be
// left out, as no message here has one.
constexpr const char* Box = R"({
    "InfoPopup": {
        "title": "ribbon", "ribbon": "ribbon", "description": "description", "icon": "icon",
        "continueButton": "continue", "continueButtonText": "continue", "exitButton": "exit",
        "ribbons": [{}, {}]
    },
    "children": {
        "ribbon": {"Image": {}, "Label": {}},
        "description": {"Label": {}},
        "icon": {"Image": {}},
        "continue": {"Button": {}, "Label": {}},
        "exit": {"Button": {}}
    }
})";

TEST(InfoPopup, ShowsWhatItWasGiven)
{
    TestPopups it({
        {"info", Box}
    });
    const auto part = [&](const char* name) -> Object& {
        return it.All().front()->transform().Find(name)->object();
    };
    // Uses the texts of the content, so a change of their wording there has to be followed here.
    it.Get<Localization>().Add(TextTable(engine::testing::ReadContent("bundles/popup_info/info.texts.json")));
    it.Show("info", InfoPopupData{.Title = "info_oops", .ContinueButtonText = "info_oops"});
    EXPECT_EQ(part("ribbon").Get<Label>().Text(), "OOOPS!");
    EXPECT_EQ(part("continue").Get<Label>().Text(), "OOOPS!");
    EXPECT_FALSE(part("description").IsActive());
    EXPECT_FALSE(part("icon").IsActive());

    // The box is reused with another text.
    it.TouchBlocker();
    it.Show("info", InfoPopupData{.Description = "info_purchase_failed"});
    EXPECT_FALSE(part("ribbon").IsActive());
    EXPECT_EQ(part("description").Get<Label>().Text(),
              "Your purchase could not be completed. Please try again.");
    // The default has replaced the button text of the first showing.
    EXPECT_EQ(part("continue").Get<Label>().Text(), "Continue");
}

TEST(InfoPopup, StaysUntilItIsAnswered)
{
    TestPopups it({
        {"info", Box}
    });
    std::string answers;
    it.Show("info", InfoPopupData{.OnContinue = [&] { answers += "continue "; },
                                  .OnExit = [&] { answers += "exit "; },
                                  .DismissOnContinue = false});
    // Outlasts the 0.4 seconds in which a popup that has just opened takes no answers.
    it.Wait(0.5s);
    it.All().front()->transform().Find("continue")->object().Get<Button>().Click();
    // Counts as a second press of the continue button, hence the two "continue" below. The box
    // stays because DismissOnContinue is false.
    it.TouchBlocker();
    EXPECT_EQ(it.Seen(), "blocker info ");
    it.All().front()->transform().Find("exit")->object().Get<Button>().Click();
    it.Wait(0.1s);
    EXPECT_EQ(it.Seen(), "");
    EXPECT_EQ(answers, "continue continue exit ");

    it.Show("info", InfoPopupData{.NeedsButton = true});
    it.TouchBlocker();
    it.Wait(0.1s);
    EXPECT_EQ(it.Seen(), "blocker info ");
}

TEST(InfoPopup, CoversNothingWithNewsThatComeByThemselves)
{
    for (const InfoPopupData& news : {InfoPopupData::DiskFull(), InfoPopupData::ProgressOfNewerGame()}) {
        TestPopups it({
            {"info", Box}
        });
        // This box has default data, so a touch beside it closes it.
        it.Show("info");
        it.popups.Show("info", news);
        it.Wait(0.1s);
        // Only one box is seen: the news wait behind the first.
        EXPECT_EQ(it.Seen(), "blocker info ");
        it.TouchBlocker();
        it.Wait(0.1s);
        // The touch has closed the first box, and the news have taken its place. They look the
        // same in Seen().
        EXPECT_EQ(it.Seen(), "blocker info ");
    }
}

} // namespace
} // namespace game
