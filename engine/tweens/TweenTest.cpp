/*
 * Runs tweens and sequences through whole frames of fixed length and checks what the objects,
 * callbacks and awaiting tasks show. The tests build a Stage, which holds a container with two
 * objects and a Director. Callbacks and tasks leave notes with the Director, and Take returns and
 * empties them, so one string tells both what happened and in which order. Time passes only in
 * Run, so notes found before it come from the calls just made.
 */
#include "engine/tweens/Tween.h"

#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "engine/tasks/Task.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// Notes what happens on the stage and when.
class Director {
public:
    // Tween and name come by value: a suspended coroutine keeps its own copies, while a reference
    // to a temporary would dangle when it resumes.
    Task<> Await(Tween tween, std::string name)
    {
        co_await tween;
        Note(name);
    }
    Task<> AwaitOr(Tween tween, Cancellation cancellation, std::string name)
    {
        co_await tween.Or(cancellation);
        Note(name);
    }
    // Renews the source from within the cancellation that woke it. The source is held by reference
    // and has to outlive the task.
    Task<> AwaitOrRenew(Tween tween, CancellationSource& source)
    {
        co_await tween.Or(source.Token());
        source.Renew();
    }
    // Shows the next text on the same label as soon as the last one has gone.
    Task<> Replace(Transform& label, Tween tween)
    {
        co_await tween;
        label.ScaleTo(7, 1s);
        Note("next");
    }

    void Note(const std::string& note) { _notes += note + ";"; }
    std::string Take() { return std::exchange(_notes, {}); }

private:
    std::string _notes;
};

struct Stage {
    // Comes first, since members are initialized in the order of their declaration and the others
    // are made in it.
    Container container{"stage"};
    Director& director = container.Create<Director>();
    Transform& actor = Object::Make(container, "actor").transform();
    Transform& other = Object::Make(container, "other").transform();

    Stage() { container.Open(); }

    void Run(int frames = 1, Seconds each = 100ms)
    {
        for (int i = 0; i < frames; ++i)
            Frame::Run(each);
    }
    Tween::Action Note(const std::string& note)
    {
        return [this, note] { director.Note(note); };
    }
    float X() const { return actor.LocalPosition().x; }
};

TEST(Tween, MovesInItsFirstFrameAndReadsItsStartAfterTheDelay)
{
    Stage it;
    it.actor.LocalMoveXTo(10, 1s, Ease::Linear);
    it.Run();
    EXPECT_FLOAT_EQ(it.X(), 1);
    it.Run(9);
    EXPECT_EQ(it.X(), 10);

    // The first frame stays within the delay of 150ms. The second is 50ms into the move, a quarter
    // of 200ms: from 20, read only now, to 0 that gives 15.
    Tween tween = it.actor.LocalMoveXTo(0, 200ms, Ease::Linear).SetDelay(150ms).OnStart(it.Note("start"));
    it.Run();
    it.actor.SetLocalPosition({20, 0, 0});
    it.Run();
    EXPECT_EQ(it.director.Take(), "start;");
    EXPECT_FLOAT_EQ(it.X(), 15);
    EXPECT_FLOAT_EQ(tween.Progress(), 0.25f);
    Time::SetScale(0);
    it.Run(3);
    Time::SetScale(1);
    EXPECT_FLOAT_EQ(it.X(), 15);
    it.Run(2);
    EXPECT_FALSE(tween.IsPlaying());
}

TEST(Tween, TheOneMadeLaterWritesLastAndAxesDontDisturbEachOther)
{
    Stage it;
    it.actor.LocalMoveXTo(10, 1s);
    // Reaches -1 in the second frame. The longer move writes the same axis in that frame too, but
    // earlier, so -1 stays; once this tween has ended, the longer one carries on to 10.
    it.actor.LocalMoveXTo(-1, 100ms).SetDelay(100ms);
    it.actor.LocalMoveYTo(5, 200ms);
    it.Run(2);
    EXPECT_EQ(it.actor.LocalPosition(), Vec3(-1, 5, 0));
    it.Run(8);
    EXPECT_EQ(it.X(), 10);
}

TEST(Tween, KillWakesAwaitersWithinTheCallAndCompleteJumpsToTheEnd)
{
    Stage it;
    Tween move = it.actor.LocalMoveXTo(10, 1s, Ease::Linear).OnComplete(it.Note("complete"));
    move.OnKill(it.Note("kill"));
    Launch(it.director.Await(move, "awaited"));
    it.Run();
    move.Kill();
    // The callback runs first, then the awaiting task, both before Kill returns.
    EXPECT_EQ(it.director.Take(), "kill;awaited;");
    EXPECT_FLOAT_EQ(it.X(), 1);

    move = it.actor.LocalMoveXTo(10, 1s).SetDelay(1s).OnComplete(it.Note("complete"));
    Launch(it.director.Await(move, "awaited"));
    move.Complete();
    EXPECT_EQ(it.director.Take(), "complete;awaited;");
    EXPECT_EQ(it.X(), 10);
    // An ended tween suspends no task.
    Launch(it.director.Await(move, "straight on"));
    EXPECT_EQ(it.director.Take(), "straight on;");
}

TEST(Tween, KillingATargetSparesWhatItsAwaitersStart)
{
    Stage it;
    // Replace starts another scaling of the actor in the middle of Kill. That one must live, while
    // the move, made before the call, must end without having moved anything.
    Launch(it.director.Replace(it.actor, it.actor.ScaleTo(2, 1s)));
    it.actor.LocalMoveXTo(1, 1s);
    it.other.ScaleTo(2, 100ms);
    Tween::Kill(&it.actor);
    EXPECT_EQ(it.director.Take(), "next;");
    EXPECT_TRUE(Tween::IsTweening(&it.actor));
    it.Run(10);
    EXPECT_EQ(it.actor.LocalScale().x, 7);
    EXPECT_EQ(it.X(), 0);
    EXPECT_EQ(it.other.LocalScale().x, 2);
    EXPECT_FALSE(Tween::IsTweening(&it.actor));
}

TEST(Tween, CompletingATargetRunsItsCallbacksUnlessTheyAreSkipped)
{
    Stage it;
    for (const auto callbacks : {Tween::Callbacks::Run, Tween::Callbacks::Skip}) {
        // The pass before leaves the scale at 3, which would hide a Complete that does nothing.
        it.actor.SetLocalScale(1);
        Launch(it.director.Await(it.actor.ScaleTo(3, 1s).OnComplete(it.Note("complete")), "awaited"));
        Tween::Complete(&it.actor, callbacks);
        EXPECT_EQ(it.actor.LocalScale().x, 3);
        EXPECT_EQ(it.director.Take(), callbacks == Tween::Callbacks::Run ? "complete;awaited;" : "awaited;");
    }
}

TEST(Tween, CancellingAWaitKillsTheTween)
{
    Stage it;
    CancellationSource source;
    Tween move = it.actor.LocalMoveXTo(10, 1s);
    Launch(it.director.AwaitOr(move, source.Token(), "cancelled"));
    Launch(it.director.Await(move, "killed"));
    source.Cancel();
    EXPECT_FALSE(move.IsPlaying());
    // The plain awaiter was launched second but resumes first: the kill wakes it before the
    // cancelled task goes on.
    EXPECT_EQ(it.director.Take(), "killed;cancelled;");
}

TEST(Tween, CancellingKillsAllEvenIfTheFirstTaskRenewsTheSource)
{
    Stage it;
    CancellationSource source;
    const Tween move = it.actor.LocalMoveXTo(10, 1s), grow = it.other.ScaleTo(2, 1s);
    // Both tasks wait on one source. The first to resume renews it while Cancel is still at work,
    // and the second tween has to be killed all the same.
    Launch(it.director.AwaitOrRenew(move, source));
    Launch(it.director.AwaitOrRenew(grow, source));
    source.Cancel();
    EXPECT_FALSE(move.IsPlaying());
    EXPECT_FALSE(grow.IsPlaying());
}

TEST(Tween, ClosingItsContainerIsSilent)
{
    Stage it;
    Container& scene = it.container.AddChild("scene");
    Transform& extra = Object::Make(scene, "extra").transform();
    Tween move = extra.LocalMoveXTo(1, 1s).OnKill(it.Note("kill"));
    Launch(it.director.Await(move, "never"));
    // Spans the scene and the stage outside it. Its 100ms are over well within the three frames
    // below, so a missing note shows that it never completed.
    Tween both = it.actor.ScaleTo(2, 100ms).With(extra.ScaleTo(2, 100ms)).OnComplete(it.Note("never"));
    it.actor.LocalMoveXTo(3, 100ms);

    scene.Close();
    EXPECT_FALSE(move.IsPlaying());
    {
        // The code that closes it may go on.
        const Container::Running running(&scene);
        extra.LocalMoveXTo(1, 10ms).OnComplete(it.Note("never"));
        // A pause has no target that could tie it to the scene; it belongs there because the scene
        // is the running container.
        Tween::Pause(200ms).OnComplete(it.Note("never"));
    }
    it.Run(3);
    EXPECT_EQ(it.director.Take(), "");
    EXPECT_EQ(it.X(), 3);
    EXPECT_FALSE(both.IsPlaying());
}

TEST(Tween, ADestroyedTargetEndsItsTweensButHoldsNobodyUp)
{
    Stage it;
    Tween move = it.other.LocalMoveXTo(10, 1s).OnComplete(it.Note("complete")).OnKill(it.Note("kill"));
    Launch(it.director.Await(move, "awaited"));
    const int mood = 0;
    // The target is now mood, which serves only as an address. The tween still changes the other
    // object, so destroying that ends it too.
    Tween fade = it.other.ScaleTo(0, 1s).SetTarget(&mood);
    it.other.object().DestroyNow();
    EXPECT_FALSE(move.IsPlaying() || fade.IsPlaying());
    EXPECT_EQ(it.director.Take(), "");
    it.Run();
    EXPECT_EQ(it.director.Take(), "awaited;");
}

TEST(Tween, LoopsRestartSwingBackOrGoOn)
{
    // Positions after each 100ms frame of two 200ms loops. The fourth number is where a third loop
    // would begin; the check reads the fifth in its place, where the tween really ends. Restart is
    // thus back at 0 after the second frame but stays at 2 after the last.
    const struct {
        Loop loop;
        float x[5];
    } cases[] = {
        {Loop::Restart,     {1, 0, 1, 0, 2}},
        {Loop::Yoyo,        {1, 2, 1, 0, 0}},
        {Loop::Incremental, {1, 2, 3, 4, 4}},
    };
    for (const auto& [loop, x] : cases) {
        Stage it;
        Tween move = it.actor.LocalMoveXTo(2, 200ms, Ease::Linear).SetLoops(2, loop);
        EXPECT_EQ(move.Duration(), 400ms);
        for (int i = 0; i < 4; ++i) {
            it.Run();
            // The last moment of a loop is the first of the next, but for the very last.
            EXPECT_NEAR(it.X(), i == 3 ? x[4] : x[i], 1e-5f) << static_cast<int>(loop) << " " << i;
        }
        EXPECT_FALSE(move.IsPlaying());
    }
}

TEST(Tween, PunchesAndShakesComeBackAndTurnsGoTheShortWay)
{
    Stage it;
    it.actor.PunchScale(Vec3(0.5f), 500ms);
    it.other.ShakePosition(
        {
            .Strength = {2, 2, 0, 0},
              .Vibrato = 30
    },
        500ms);
    it.actor.SetRotation(170);
    it.actor.RotateTo(-170, 400ms, Ease::Linear);
    it.other.RotateBy(720, 400ms, Ease::Linear);
    float widest = 0, furthest = 0;
    for (int i = 0; i < 30; ++i) {
        it.Run(1, 20ms);
        widest = std::max(widest, it.actor.LocalScale().x);
        furthest = std::max(furthest, std::abs(it.other.LocalPosition().x));
        // Ten frames of 20ms are half of the 400ms. From 170 to -170 the short way is 20 degrees,
        // so half of it leads to 180, which may also read as -180. Half of 720 is 360, as full
        // turns are kept.
        if (i == 9) {
            EXPECT_NEAR(std::abs(it.actor.LocalAngles().z), 180, 1e-3f);
            EXPECT_NEAR(it.other.LocalAngles().z, 360, 1e-3f);
        }
    }
    EXPECT_GT(widest, 1.3f);
    EXPECT_GT(furthest, 0.3f);
    EXPECT_EQ(it.actor.LocalScale(), Vec3(1));
    EXPECT_EQ(it.other.LocalPosition(), Vec3(0));
    EXPECT_EQ(it.other.LocalAngles().z, 720);
}

TEST(Tween, PathsGoThroughTheirPointsAtAnEvenSpeed)
{
    Stage it;
    const Vec3 points[] = {
        {1, 0, 0},
        {4, 0, 0},
    };
    it.actor.MoveAlong(points, 400ms, Ease::Linear);
    // The path from 0 over 1 to 4 is 4 long, so each of the four frames covers 1. With equal time
    // for both stretches the first frame would end at 0.5.
    for (const float x : {1, 2, 3, 4}) {
        it.Run();
        EXPECT_NEAR(it.X(), x, 0.01f);
    }
    EXPECT_EQ(it.X(), 4);
}

TEST(Sequence, PlaysItsPartsAtTheirTimes)
{
    Stage it;
    Sequence sequence;
    // Join starts the scaling together with the move, at 0. The interval lasts from 200ms to
    // 300ms, then comes the call, and the way back ends at 500ms. Insert puts its part at 250ms,
    // inside the interval, and so adds nothing to the duration.
    sequence.Append(it.actor.LocalMoveXTo(2, 200ms, Ease::Linear).OnComplete(it.Note("there")))
        .Join(it.other.ScaleTo(3, 100ms))
        .AppendInterval(100ms)
        .AppendCall(it.Note("call"))
        .Append(it.actor.LocalMoveXTo(0, 200ms, Ease::Linear))
        .Insert(250ms, it.other.ScaleTo(1, 50ms))
        .OnComplete(it.Note("complete"));
    EXPECT_EQ(sequence.Duration(), 500ms);

    it.Run(2);
    EXPECT_EQ(it.X(), 2);
    EXPECT_EQ(it.other.LocalScale().x, 3);
    EXPECT_EQ(it.director.Take(), "there;");
    it.Run(2);
    EXPECT_NEAR(it.X(), 1, 1e-5f);
    EXPECT_EQ(it.other.LocalScale().x, 1);
    EXPECT_EQ(it.director.Take(), "call;");
    it.Run();
    EXPECT_EQ(it.X(), 0);
    EXPECT_EQ(it.director.Take(), "complete;");
}

TEST(Sequence, LoopsStartFromWhereTheyBegan)
{
    for (const Loop loop : {Loop::Restart, Loop::Yoyo}) {
        Stage it;
        it.actor.LocalMoveXTo(2, 100ms, Ease::Linear)
            .Then(it.actor.ScaleTo(3, 100ms, Ease::Linear))
            .Then(Tween::Call(it.Note("call")))
            .SetLoops(3, loop);
        // 250ms in all, 50ms into the second loop of 200ms. Restart plays it forward: x is halfway
        // to 2 and the scale back at 1. Yoyo plays it backward and stands at 150ms: x is still 2
        // and the scale halfway between 1 and 3.
        it.Run(1, 50ms);
        it.Run(2);
        const bool isYoyo = loop == Loop::Yoyo;
        EXPECT_NEAR(it.X(), isYoyo ? 2 : 1, 1e-5f);
        EXPECT_NEAR(it.actor.LocalScale().x, isYoyo ? 2 : 1, 1e-5f);
        it.Run(4);
        EXPECT_FALSE(Tween::IsTweening(&it.actor));
        EXPECT_EQ(it.actor.LocalScale().x, 3);
        // A backward loop makes no call, so Yoyo calls in its first and third loop only.
        EXPECT_EQ(it.director.Take(), isYoyo ? "call;call;" : "call;call;call;");
    }
}

TEST(Sequence, GoesWithWhatItAnimates)
{
    Stage it;
    // With both scalings killed only the call is left, which doesn't keep the sequence going: it
    // ends and wakes its task without making the call.
    Launch(it.director.Await(
        it.actor.ScaleTo(2, 1s).Then(it.actor.ScaleTo(1, 1s)).Then(Tween::Call(it.Note("never"))), "one"));
    Tween both = it.actor.LocalMoveXTo(5, 1s).With(it.other.LocalMoveXTo(5, 1s));
    Launch(it.director.Await(both, "both"));
    it.Run();
    Tween::Kill(&it.actor);
    EXPECT_EQ(it.director.Take(), "one;");
    EXPECT_TRUE(both.IsPlaying());
    Tween::Kill(&it.other);
    EXPECT_EQ(it.director.Take(), "both;");

    Tween endless = it.actor.ScaleTo(2, 1s).Then(it.actor.ScaleTo(1, 1s)).SetLoops(Endless);
    // 2.5s, in the middle of the second round of 2s. Complete goes to the end of a round, where
    // the scale is 1.
    it.Run(25);
    EXPECT_TRUE(endless.IsPlaying());
    endless.Complete();
    EXPECT_EQ(it.actor.LocalScale().x, 1);
}

// The callbacks end their own tween, the sequence around it and another tween of the same target,
// all while a frame is being run.
TEST(Tween, CallbacksMayEndAnything)
{
    Stage it;
    Container& scene = it.container.AddChild("scene");
    Transform& extra = Object::Make(scene, "extra").transform();
    Tween self = it.actor.ScaleTo(2, 1s);
    self.OnUpdate([&] { self.Kill(); });
    Tween sequence =
        extra.ScaleTo(2, 100ms).OnComplete([&] { scene.Close(); }).Then(Tween::Call(it.Note("never")));
    Tween first = it.other.ScaleTo(2, 1s);
    it.other.LocalMoveXTo(1, 100ms).OnComplete([&] { Tween::Kill(&it.other); });
    it.Run(2);
    EXPECT_FALSE(self.IsPlaying() || sequence.IsPlaying() || first.IsPlaying());
    EXPECT_EQ(it.director.Take(), "");

    // Its first frame is longer than many of its loops.
    Tween spin = it.actor.RotateBy(90, 10ms).SetLoops(Endless).OnStart([&] { Tween::Complete(&it.actor); });
    // The frame of 100ms has room for ten loops of 10ms. Completing the tween as it starts must
    // stop them and leave it at the end of one loop, at 90.
    it.Run();
    EXPECT_FALSE(spin.IsPlaying());
    EXPECT_EQ(it.actor.LocalAngles().z, 90);
    EXPECT_THROW(it.actor.ScaleTo(2, 1s).With(it.other.ScaleTo(2, 1s).SetLoops(Endless)), std::logic_error);
}

} // namespace
} // namespace engine
