/*
 * Tests how tasks start, wait, fail and end by having a cook write notes, which are compared with
 * the expected text. Kitchen holds the container that makes the cook, and Run() moves the frames
 * on by hand, 10 ms each unless told otherwise. Take() empties the notes, so an expectation covers
 * only what happened since the last one.
 */
#include "engine/tasks/Task.h"

#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/testing/CaughtLog.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// Writes down what its tasks do.
class Cook {
public:
    // The token is taken by value, so the frame's own copy can still be asked after the wait, even
    // if the source is gone.
    Task<> Boil(Seconds duration, const Cancellation cancellation = Cancellation::None())
    {
        Note("fill");
        co_await Delay(duration, cancellation);
        Note(cancellation.IsCancelled() ? "spilt" : "boiled");
    }
    Task<> Stir(int times)
    {
        for (; times > 0; --times) {
            co_await Delay(40ms, Cancellation::None(), Phase::FixedStep);
            Note("stirred");
        }
    }
    Task<int> Count(int eggs)
    {
        co_await NextFrame();
        co_return eggs;
    }
    Task<> Burn()
    {
        co_await NextFrame();
        throw std::runtime_error("burnt");
    }
    Task<> Taste()
    {
        const auto isSalty = [spoons = 0]() mutable {
            // Fails on the third check; the two before it only say that the pot isn't salty yet.
            return ++spoons > 2 ? throw std::runtime_error("the pot is empty") : false;
        };
        try {
            co_await Until(isSalty);
        } catch (const std::runtime_error&) {
            Note("hungry");
            throw;
        }
    }
    Task<> Serve()
    {
        co_await Boil(20ms);
        Note(std::to_string(co_await Count(3)) + " eggs");
        try {
            co_await Burn();
        } catch (const std::runtime_error& error) {
            Note(error.what());
        }
    }
    Task<> Await(Completion& completion, std::string name)
    {
        // The guard's note follows the name, since locals are destroyed when the body ends.
        struct Guard {
            Cook& cook;
            ~Guard() { cook.Note("clean"); }
        } guard{*this};
        co_await completion;
        Note(name);
    }
    // The table is cleared by the guest who is served first.
    Task<> Close(Container& container, Completion& completion)
    {
        co_await completion;
        Note("close");
        container.Close();
        Note("still here");
        co_await NextFrame();
        Note("never");
    }

    std::string Take() { return std::exchange(_notes, {}); }
    void Note(std::string note) { _notes += note + ";"; }

private:
    std::string _notes;
};

struct Kitchen {
    Container container{"kitchen"};
    Cook& cook = container.Create<Cook>();

    void Run(int frames, Seconds each = 10ms)
    {
        for (int i = 0; i < frames; ++i)
            Frame::Run(each);
    }
};

TEST(Task, StartsAtOnceAndRunsThroughFinishedOnes)
{
    Kitchen kitchen;
    // Keeping the task, unlike Launch(), lets the test ask at the end whether it is finished.
    const Task<> serve = kitchen.cook.Serve();
    EXPECT_EQ(kitchen.cook.Take(), "fill;");

    kitchen.Run(1);
    EXPECT_EQ(kitchen.cook.Take(), "");
    kitchen.Run(1);
    EXPECT_EQ(kitchen.cook.Take(), "boiled;");
    // Count() ends in the third frame and Burn() begins there, so its error comes in the fourth.
    kitchen.Run(2);
    EXPECT_EQ(kitchen.cook.Take(), "3 eggs;burnt;");
    EXPECT_TRUE(serve.IsFinished());
}

TEST(Task, DelaysDontCountTheirFirstFrameAndStandStillInAPause)
{
    Kitchen kitchen;
    Launch(kitchen.cook.Boil(0ms));
    EXPECT_EQ(kitchen.cook.Take(), "fill;");
    kitchen.Run(1);
    EXPECT_EQ(kitchen.cook.Take(), "boiled;");

    Launch(kitchen.cook.Boil(10ms));
    // Five frames pass without any game time, so the 10 ms are still to come. The scale isn't part
    // of the kitchen and has to be set back for the tests that follow.
    Time::SetScale(0);
    kitchen.Run(5);
    Time::SetScale(1);
    EXPECT_EQ(kitchen.cook.Take(), "fill;");
    kitchen.Run(1);
    EXPECT_EQ(kitchen.cook.Take(), "boiled;");
}

TEST(Task, DelaysInFixedStepsDontDependOnTheFrames)
{
    Kitchen kitchen;
    Launch(kitchen.cook.Stir(3));
    kitchen.Run(1, 30ms);
    EXPECT_EQ(kitchen.cook.Take(), "");
    // Now 90 ms have passed, which hold two delays of 40 ms. The third ends at 120 ms, within the
    // four frames that follow.
    kitchen.Run(1, 60ms);
    EXPECT_EQ(kitchen.cook.Take(), "stirred;stirred;");
    kitchen.Run(4);
    EXPECT_EQ(kitchen.cook.Take(), "stirred;");
}

TEST(Task, ErrorsThatNobodyAwaitsAreLogged)
{
    Kitchen kitchen;
    testing::CaughtLog log;
    // The link is gone when Launch() returns, so Finish() finds nobody to pass the error to.
    Launch(kitchen.cook.Burn());
    kitchen.Run(1);
    EXPECT_EQ(log.Take(), "burnt\n");
}

TEST(Task, AConditionThatFailsEndsItsWaitWithTheError)
{
    Kitchen kitchen;
    testing::CaughtLog log;
    Launch(kitchen.cook.Taste());
    kitchen.Run(1);
    EXPECT_EQ(kitchen.cook.Take(), "");
    kitchen.Run(3);
    EXPECT_EQ(kitchen.cook.Take(), "hungry;");
    EXPECT_EQ(log.Take(), "the pot is empty\n");
}

TEST(Task, CancellingEndsWaitsQuietlyAndWithinTheCall)
{
    Kitchen kitchen;
    CancellationSource source;
    Launch(kitchen.cook.Boil(1s, source.Token()));
    // No frame runs in between: Cancel() itself resumes the task.
    source.Cancel();
    EXPECT_EQ(kitchen.cook.Take(), "fill;spilt;");

    {
        // The source is destroyed while the task still waits, which must not end the wait.
        const CancellationSource passing;
        Launch(kitchen.cook.Boil(1s, passing.Token()));
    }
    EXPECT_EQ(kitchen.cook.Take(), "fill;");
}

TEST(Task, StoppingIsSilentAndReachesOnlyWhatLiesBelow)
{
    Kitchen kitchen;
    kitchen.container.Open();
    Container& room = kitchen.container.AddChild("room");
    Cook& helper = room.Create<Cook>();
    Completion done;
    Launch(kitchen.cook.Await(done, "outer"));
    Launch(helper.Await(done, "inner"));

    room.Stop();
    done.Complete();
    EXPECT_EQ(kitchen.cook.Take(), "outer;clean;");
    EXPECT_EQ(helper.Take(), "");

    // New tasks run after Stop().
    Launch(helper.Boil(0ms));
    kitchen.Run(1);
    EXPECT_EQ(helper.Take(), "fill;boiled;");
}

TEST(Task, ATaskMayCloseItsOwnContainer)
{
    Kitchen kitchen;
    kitchen.container.Open();
    Container& room = kitchen.container.AddChild("room");
    // A guard in the frame writes to the cook, so he has to outlive it.
    Cook& cook = room.Create<Cook>();
    Completion done;
    Launch(cook.Close(room, done));
    Launch(cook.Await(done, "too late"));
    Launch(kitchen.cook.Await(room.Closed(), "gone"));

    // The tasks go on in the order in which they came, so Close() shuts the room before the second
    // one has its turn, and that one must no longer be resumed. Close() itself runs on to its next
    // wait, which never ends in a closed container.
    done.Complete();
    EXPECT_EQ(cook.Take(), "close;still here;");
    // Closed() completes in the next frame, not within the call of Close().
    EXPECT_EQ(kitchen.cook.Take(), "");
    kitchen.Run(1);
    EXPECT_EQ(kitchen.cook.Take(), "gone;clean;");
}

Task<> Stir(Cook& cook)
{
    co_await NextFrame();
    cook.Note("stirred");
}

Task<> StirTwice()
{
    // Set by the first call that gets this far. The call without a container throws while its
    // promise is made, before the body runs.
    static Container* const owner = Container::Current();
    EXPECT_NE(owner, nullptr);
    co_await NextFrame();
}

TEST(Task, FreeFunctionsBelongToTheirFirstArgumentOrTheirCaller)
{
    Kitchen kitchen;
    Launch(Stir(kitchen.cook));
    // The task's container stopped being the current one at its first wait, so the next call has
    // none to fall back on.
    EXPECT_EQ(Container::Current(), nullptr);
    EXPECT_THROW(Launch(StirTwice()), std::logic_error);
    const Container::Running running(&kitchen.container);
    Launch(StirTwice());
    kitchen.Run(1);
    EXPECT_EQ(kitchen.cook.Take(), "stirred;");
}

TEST(Task, PhasesComeInTheirOrder)
{
    Kitchen kitchen;
    const auto note = [](Cook& cook, Phase phase, std::string name) -> Task<> {
        co_await NextFrame(phase);
        cook.Note(name);
    };
    // Launched out of order, so that only the phases can explain the order of the notes.
    Launch(note(kitchen.cook, Phase::EndOfFrame, "end"));
    Launch(note(kitchen.cook, Phase::LateUpdate, "late"));
    Launch(note(kitchen.cook, Phase::EndOfUpdate, "end of update"));
    Launch(note(kitchen.cook, Phase::Update, "update"));
    Launch(note(kitchen.cook, Phase::PreUpdate, "pre"));
    kitchen.Run(1);
    EXPECT_EQ(kitchen.cook.Take(), "pre;update;end of update;late;end;");
}

} // namespace
} // namespace engine
