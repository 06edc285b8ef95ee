/*
 * Tests the PopupManager together with the loader, the attention queue and the blocker, in a scene
 * with four small popups. The popups write what happens to them into the scene's Notes, which
 * TakeNotes() reads and empties, while Seen() gives what is visible, from the lowest to the
 * topmost. Time matters: the tests wait just long enough for animations and pauses to end, or
 * deliberately stop in the midst of them. A change of those durations may therefore need other
 * waits here.
 */
#include "ui/popups/PopupManager.h"

#include "app/Signals.h"
#include "app/time/DeferCallService.h"
#include "board/level/LevelSignals.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "testing/TestPopups.h"

#include <gtest/gtest.h>

namespace game {
namespace {

struct Notes {
    std::string Text;
};

struct NotedData {
    std::string Name;
    Seconds PreShow{0};
    bool IsFaulty = false;
    PopupProperties Properties;
};

// Notes what happens to it, by the name in its data.
class NotedPopup : public PopupWith<NotedData> {
public:
    // Taken from the data, so each showing can choose its own kind, priority and shade.
    PopupProperties Properties() const override { return _data.Properties; }
    PopupAnimation OutAnimation() const override { return &PopupAnimations::ScaleOut; }

private:
    Task<> OnPreShow() override
    {
        Note("opens");
        // Thrown after the note, so the fault strikes a popup that has already begun to open.
        if (_data.IsFaulty)
            throw std::runtime_error("A fault of the test.");
        if (_data.PreShow > 0s)
            co_await Delay(_data.PreShow);
    }
    void OnShown() override { Note("shown"); }
    void OnDismissed() override { Note("closed"); }

    void Note(const char* what) { _notes.Text += _data.Name + " " + what + ", "; }

    Notes& _notes = inject;
};
REGISTER_COMPONENT(NotedPopup, Popup);

// Closes after 0.5 s. A deferred call and a tween that it starts take 0.4 s.
class BusyPopup : public Popup {
private:
    void OnShown() override
    {
        // Like the subscription, the tween and CloseLater() below, this must end with the showing
        // that began it. EndsWhatAShowingHasBegun checks that by the notes.
        _deferCallService.DeferCall(this, std::chrono::milliseconds(400),
                                    [this] { _notes.Text += "called, "; });
        _bus.Subscribe<ShowSlidingTextSignal>(this, &BusyPopup::OnText);
        transform().MoveTo({100, 0, 0}, 0.4s).OnComplete([this] { _notes.Text += "moved, "; });
        Launch(CloseLater());
    }
    void OnText() { _notes.Text += "heard, "; }
    Task<> CloseLater()
    {
        co_await Delay(0.5s);
        co_await Dismiss();
        _notes.Text += "closed, ";
    }

    DeferCallService& _deferCallService = inject;
    Notes& _notes = inject;
};
REGISTER_COMPONENT(BusyPopup, Popup);

// Takes a while to be made.
class LargePopup : public Popup {
    Task<> OnPopulated() override { co_await Delay(0.2s); }
};
REGISTER_COMPONENT(LargePopup, Popup);

struct PopupScene : TestPopups {
    PopupScene()
        : TestPopups(
              {
                  {"shop",  R"({"NotedPopup": {}})"},
                  {"info",  R"({"NotedPopup": {}})"},
                  {"busy",  R"({"BusyPopup": {}})" },
                  {"large", R"({"LargePopup": {}})"}
    },
              [](Container& scene) {
                  scene.Add<Notes>();
                  // SetHints() fires only where the signal is declared, so without this the test
                  // of the hints would hear nothing.
                  scene.Signals().Declare<SetHintStateSignal>();
              })
    {
    }

    // Leaves the notes empty, so each check sees only what came after the one before.
    std::string TakeNotes() { return std::exchange(scene.Get<Notes>().Text, {}); }
    float BlockerAlpha() { return popups.transform().Find("blocker")->object().Get<Image>().Tint().A; }
    bool IsAnythingRunning() { return attentions.HasAnyActiveAttention(AttentionLayers::Home); }
};

struct Hints {
    // Starts as true, so a false shows that the signal really came.
    bool AreOn = true;

    void OnSetHintState(const SetHintStateSignal& signal) { AreOn = signal.IsEnabled; }
};

// Otherwise a player who touches a button twice would get two popups.
TEST(PopupManager, KeepsTheTouchesOffWhileItMakesAPopup)
{
    PopupScene it;
    const auto& touches = it.scene.Get<EventSystem>();
    it.popups.Show("large");
    // Half of the 0.2 s that LargePopup takes to be made.
    it.Wait(0.1s);
    EXPECT_FALSE(touches.IsEnabled());
    EXPECT_TRUE(it.WaitUntil([&] { return touches.IsEnabled(); }));
    EXPECT_EQ(it.Seen(), "blocker large ");
    // The game may end while it makes another one.
    it.popups.Show("large");
    // The first "large" is still open, so the loader has to make a second one, and the test ends
    // in the midst of that.
    it.Wait(0.1s);
    EXPECT_FALSE(touches.IsEnabled());
}

TEST(PopupManager, PutsTheShadeBehindTheTopmost)
{
    PopupScene it;
    Hints hints;
    it.scene.Signals().Subscribe(&hints, &Hints::OnSetHintState);
    it.Show("shop", NotedData{.Name = "a"});
    it.Wait(0.2s);
    EXPECT_EQ(it.TakeNotes(), "a opens, a shown, ");
    it.Show("info", NotedData{.Name = "b", .Properties = {.BlockerAlpha = 0.9f}});
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "shop blocker info ");
    EXPECT_FLOAT_EQ(it.BlockerAlpha(), 0.9f);

    // Together with the 0.2 s above, "info" has been open for 0.5 s, long enough for it to take
    // the back key.
    it.Wait(0.3s);
    InputQueue::PressKey(Key::Escape);
    it.Wait(0.2s);
    InputQueue::ReleaseKey(Key::Escape);
    EXPECT_EQ(it.Seen(), "blocker shop ");
    // The shade has moved below "shop" and taken on that popup's alpha instead of the 0.9 of
    // "info".
    EXPECT_FLOAT_EQ(it.BlockerAlpha(), 0.4f);
    // One popup is still open, so the hints stay off.
    EXPECT_FALSE(hints.AreOn);
    it.TouchBlocker();
    // The second touch comes while "shop" is already closing, and must not add another "a closed"
    // to the notes.
    it.TouchBlocker();
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "");
    EXPECT_EQ(it.TakeNotes(), "b opens, b shown, b closed, a closed, ");
    EXPECT_TRUE(hints.AreOn);
}

TEST(PopupManager, GivesTimeToReadOnlyWhatIsNew)
{
    PopupScene it;
    const auto goBack = [&] {
        InputQueue::PressKey(Key::Escape);
        it.Wait(0.05s);
        InputQueue::ReleaseKey(Key::Escape);
        it.Wait(0.05s);
    };
    it.Show("shop");
    it.Show("info");
    it.Wait(0.5s);
    // The second press of an impatient player doesn't close both.
    goBack();
    // Comes 0.1 s after the first press, within the 0.2 s for which "shop" takes no answer once
    // "info" has gone.
    goBack();
    EXPECT_EQ(it.Seen(), "blocker shop ");
    // Now 0.25 s have passed since the first press, so the next one counts.
    it.Wait(0.05s);
    goBack();
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "");

    Popup& old = it.Show("shop");
    it.Wait(0.5s);
    it.Show("info");
    Launch(old.Dismiss());
    // The pause of 0.2 s that the dismissal of "shop" gives to "info" can be over by now. Yet
    // "info" is new and must stay: closing another popup mustn't shorten the time to read it.
    it.Wait(0.25s);
    goBack();
    EXPECT_EQ(it.Seen(), "blocker info ");
}

TEST(PopupManager, ASwipeBesideAPopupDoesntCloseIt)
{
    PopupScene it;
    it.Show("shop");
    it.Wait(0.5s);
    const Vec2 place = Screen::Size() / 2.0f;
    const auto touch = [&](float slip) {
        InputQueue::Press(1, place);
        it.Wait(0.05s);
        InputQueue::Move(1, place + Screen::Size() * Vec2(0, slip));
        it.Wait(0.05s);
        InputQueue::Release(1);
        it.Wait(0.5s);
    };
    // A slip of 0.1 of the screen's height is more than the blocker's limit of 0.04, so it counts
    // as a swipe; the 0.02 below is still a tap.
    touch(0.1f);
    EXPECT_EQ(it.Seen(), "blocker shop ");
    touch(0.02f);
    EXPECT_EQ(it.Seen(), "");
}

TEST(PopupManager, QueuesWhatNobodyAskedFor)
{
    PopupScene it;
    const auto queue = [&](const char* id, AttentionPriorities priority) {
        const Task<> queued = it.popups.ShowAsync(
            id, NotedData{
                    .Properties = {.ShowType = AttentionShowType::Default, .Priority = priority}
        });
        // The task ends once the popup is queued, so the next call surely comes after it in the
        // queue.
        EXPECT_TRUE(it.WaitUntil([&] { return queued.IsFinished(); }));
    };
    it.Show("shop");
    queue("info", AttentionPriorities::DefaultPopup);
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "blocker shop ");
    it.TouchBlocker();
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "blocker info ");
    it.TouchBlocker();
    it.Wait(0.2s);

    // If nothing else runs, popups that are queued together open by priority.
    queue("info", AttentionPriorities::EpisodeFinished);
    // Queued last but shown first: the priority decides, not the order of the calls.
    queue("shop", AttentionPriorities::Reward);
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "blocker shop ");
}

TEST(PopupManager, ClosesWhatIsNotYetThere)
{
    PopupScene it;
    Popup& slow = it.Show("shop", NotedData{.Name = "slow", .PreShow = 1s});
    it.Wait(0.2s);
    Launch(slow.Dismiss());
    // A second dismissal during the first must do no harm; "slow closed" is noted once. There is
    // no "shown", since the popup was dismissed within its PreShow of 1 s.
    Launch(slow.Dismiss());
    it.Wait(0.2s);
    EXPECT_EQ(it.TakeNotes(), "slow opens, slow closed, ");

    // The same popup is shown again before its first OnPreShow() has ended.
    EXPECT_EQ(&it.Show("shop", NotedData{.PreShow = 2s}), &slow);
    // The first PreShow would have ended 0.6 s after the second Show(). If it still had a say, the
    // popup would appear now, long before its own 2 s are over.
    it.Wait(1s);
    // The shade is there from the start of the opening, while the popup itself still waits for
    // OnPreShow().
    EXPECT_EQ(it.Seen(), "blocker ");
    it.Wait(1.2s);
    EXPECT_EQ(it.Seen(), "blocker shop ");
}

TEST(PopupManager, EndsWhatAShowingHasBegun)
{
    PopupScene it;
    Popup& busy = it.Show("busy");
    it.Wait(0.45s);
    EXPECT_EQ(it.TakeNotes(), "");
    // Cuts the showing short while its call, its tween and its closing are still to come.
    it.attentions.ClearLayer(AttentionLayers::Home);
    // The tween jumps to its end, but its OnComplete doesn't run, as the empty notes below show.
    EXPECT_FLOAT_EQ(busy.transform().Position().x, 100);
    EXPECT_EQ(&it.Show("busy"), &busy);
    // The new showing hasn't subscribed yet, so a "heard" could only come from the old one.
    it.Bus().Fire(ShowSlidingTextSignal{});
    // Whatever the first showing had left running would end within this time, and its CloseLater()
    // would close the popup of the second.
    it.Wait(0.5s);
    EXPECT_EQ(it.Seen(), "blocker busy ");
    EXPECT_EQ(it.TakeNotes(), "");
    it.Bus().Fire(ShowSlidingTextSignal{});
    it.Wait(0.3s);
    EXPECT_EQ(it.Seen(), "");
    EXPECT_EQ(it.TakeNotes(), "heard, called, moved, closed, ");
    // The popup is closed and lies in the cache, but must no longer listen.
    it.Bus().Fire(ShowSlidingTextSignal{});
    EXPECT_EQ(it.TakeNotes(), "");
}

TEST(PopupManager, ForgetsWhoHasGoneMeanwhile)
{
    PopupScene it;
    Container& level = it.scene.AddChild("level");
    {
        // Makes the level the current container, so GetPopup() takes it as the asker.
        const Container::Running running(&level);
        it.popups.Show("shop");
    }
    // Closed before the popup is ready: MakeFor() then returns it to the cache instead of showing
    // it with data from a level that has gone.
    level.Close();
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "");
}

TEST(PopupManager, GoesOnAfterErrors)
{
    PopupScene it;
    const Task<Popup*> missing = it.popups.ShowAsyncAndStart("nowhere");
    EXPECT_TRUE(it.WaitUntil([&] { return missing.IsFinished(); }));
    EXPECT_EQ(missing.Result(), nullptr);
    EXPECT_NE(it.log.Take().find("Couldn't load popup with id: nowhere"), std::string::npos);

    Popup& faulty = it.Show("shop", NotedData{.IsFaulty = true});
    it.Wait(0.2s);
    EXPECT_EQ(it.Seen(), "");
    // A popup that fails to open still counts as dismissed, so whoever waits for its end isn't
    // left waiting, and the queue goes on.
    EXPECT_TRUE(faulty.Dismissed().IsDone());
    EXPECT_FALSE(it.IsAnythingRunning());

    // The popup is used again, but hasn't had its turn yet.
    it.Show("info");
    Popup& waiting = it.Show("shop", NotedData{.Properties = {.ShowType = AttentionShowType::Default}});
    // The faulty popup went back to the cache and is handed out again.
    EXPECT_EQ(&waiting, &faulty);
    // MakeFor() has reset this. Otherwise the end of the earlier showing would pass for the end of
    // this one.
    EXPECT_FALSE(waiting.Dismissed().IsDone());
}

TEST(PopupManager, ForgetsNothingInAStormOfPopups)
{
    PopupScene it;
    // A fixed seed, so that a failure can be repeated.
    Random::Seed(5);
    std::vector<Popup*> shown;
    for (int i = 0; i < 1000; ++i) {
        const auto type = Random::Chance(0.3f) ? AttentionShowType::Default : AttentionShowType::UserInput;
        // Popups are reused, so the same pointer may be in the list many times. A dismissal below
        // may thus hit a popup that is open, still queued or long closed.
        shown.push_back(&it.Show(Random::Chance(0.5f) ? "shop" : "info",
                                 NotedData{.PreShow = Random::Chance(0.3f) ? 0.1s : 0s,
                                           .IsFaulty = Random::Chance(0.05f),
                                           .Properties = {.ShowType = type}}));
        for (int k = Random::Range(0, 4); k > 0; --k) {
            if (Random::Chance(0.3f))
                it.TouchBlocker();
            else
                Launch(shown[static_cast<std::size_t>(Random::Range(0, i + 1))]->Dismiss());
            // Shorter than the 0.1 s of ScaleOut(), so many steps fall into the midst of an
            // animation.
            if (Random::Chance(0.5f))
                it.Wait(0.03s);
        }
        if (Random::Chance(0.02f))
            it.attentions.ClearLayer(AttentionLayers::Home);
    }
    // Popups that still wait open one after another.
    for (int i = 0; i < 1000 && it.IsAnythingRunning(); ++i) {
        // May be ignored during a popup's pause, so the loop goes on until nothing runs. Its limit
        // keeps a popup that hangs from blocking the test.
        it.TouchBlocker();
        it.Wait(0.1s);
    }
    it.Wait(0.1s);
    EXPECT_FALSE(it.IsAnythingRunning());
    EXPECT_EQ(it.Seen(), "");
    EXPECT_TRUE(it.Get<EventSystem>().IsEnabled());

    // All that were made are free again, so showing as many makes no new one.
    const std::vector<Popup*> made = it.All();
    // Asks for each id as often as there are popups of it. If one had not been returned, the
    // loader would have to make another, and the count would grow.
    for (const Popup* popup : made)
        it.Show(popup->Id());
    EXPECT_EQ(it.All().size(), made.size());
}

} // namespace
} // namespace game
