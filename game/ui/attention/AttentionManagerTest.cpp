/*
 * Checks the order in which attentions start, join, lock the touches and end. Each test builds its
 * own small scene around a real manager and queues attentions that write their names into one
 * shared string when they run or are cancelled. They stay active until the test completes them, so
 * the test alone decides when a turn ends. The helpers empty the string as they return it, so each
 * expected text covers only what has happened since the last one.
 */
#include "ui/attention/AttentionManager.h"

#include "app/Signals.h"
#include "engine/container/SignalBus.h"
#include "engine/testing/CaughtLog.h"
#include "engine/ui/EventSystem.h"
#include "ui/attention/CustomActionAttention.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace game {
namespace {

// Runs until it is told to end, and notes what happens to it by its name.
class Noted : public IAttention {
public:
    Task<> Run() override
    {
        *Notes += Properties.Name + " ";
        // Thrown after the name is noted, so the notes show that the attention did start before it
        // failed.
        if (Properties.Name == "fault")
            throw std::runtime_error("A fault of the test.");
        co_await Over;
    }
    AttentionProperties GetProperties() const override { return Properties; }
    void OnAttentionCancelled(Stage stage) override
    {
        *Notes += Properties.Name + (stage == Stage::Running ? " stopped " : " dropped ");
        // A cancelled attention completes its own wait too, so nothing keeps waiting for a test
        // that won't finish it.
        Over.Complete();
    }

    AttentionProperties Properties;
    // Has to be set before the attention is added, as both running and cancelling write through
    // it. Scene::Add does so.
    std::string* Notes = nullptr;
    Completion Over;
};

// The log is declared first, so it is there before the container is built and until after the
// container is gone.
struct Scene {
    engine::testing::CaughtLog log;
    Container container;
    EventSystem& events = container.Add<EventSystem>();
    AttentionManager& manager = container.Add<AttentionManager>();
    std::string notes;

    Scene()
    {
        container.Signals().Declare<TopSceneChangedSignal>();
        container.Add<TopScene>();
        container.Open();
    }

    Noted& Add(AttentionProperties properties)
    {
        // Properties and notes are filled in before the manager gets the attention, because adding
        // can already have effects: one that locks the input while queued does so at once, without
        // any processing.
        Noted& attention = manager.RequestAttention<Noted>();
        attention.Properties = std::move(properties);
        attention.Notes = &notes;
        manager.Add(attention);
        return attention;
    }
    std::string Process()
    {
        // Asks for the layer that is active now, so the helper still works after a test has
        // changed the layer.
        manager.ProcessQueue(manager.ActiveLayer());
        return std::exchange(notes, {});
    }
    std::string Finish(Noted& attention)
    {
        // No ProcessQueue() is needed here: the end of one attention makes the manager start the
        // next, and the returned notes show which.
        attention.Over.Complete();
        return std::exchange(notes, {});
    }
};

// Each case queues its attentions, processes once, then finishes the first active one. With "a",
// "b" and "c", where "a" and "c" share a parallel group, "a c " starts although "b" was added
// before "c". Finishing "a" then gives "", because "c" still runs and "b" has to wait for it.
TEST(AttentionManager, StartsWhatMayRunTogether)
{
    using enum AttentionShowType;
    using Group = AttentionGroup;
    using Priority = AttentionPriorities;

    const struct {
        const char* name;
        std::vector<AttentionProperties> added;
        const char* first;
        const char* afterTheFirst;
    } cases[] = {
        {"one after the other, as they came",                             {{.Name = "a"}, {.Name = "b"}, {.Name = "c"}}, "a ", "b "      },
        {"lower priorities first",
         {{.Name = "started", .Priority = Priority::BirthdayCakeStarted},
          {.Name = "won", .Priority = Priority::BirthdayCakeWon},
          {.Name = "lost", .Priority = Priority::BirthdayCakeLost}},
         "lost ",                                                                                                              "won "    },
        {"the player's own wishes before all others, and all at once",
         {{.Name = "a", .Priority = Priority::HQUnlock},
          {.Name = "popup", .ShowType = UserInput},
          {.Name = "shop", .ShowType = UserInput}},
         "popup shop ",                                                                                                        ""        },
        {"a parallel group side by side",
         {{.Name = "a", .Group = Group::LevelWonRewardsLiveops},
          {.Name = "b"},
          {.Name = "c", .Group = Group::LevelWonRewardsLiveops}},
         "a c ",                                                                                                               ""        },
        {"a group that isn't parallel in turn",
         {{.Name = "a", .Group = Group::MetaGameRewards}, {.Name = "b", .Group = Group::MetaGameRewards}},
         "a ",                                                                                                                 "b "      },
        {"no group without an id",
         {{.Name = "a", .Group = Group::DefaultParallel}, {.Name = "b", .Group = Group::DefaultParallel}},
         "a ",                                                                                                                 "b "      },
        {"a parallel one doesn't take along those of its id that aren't",
         {{.Name = "progress", .Group = Group::LiveOpsProgress},
          {.Name = "started", .Group = Group::LiveOpsStarted}},
         "progress ",                                                                                                          "started "},
    };

    for (const auto& [name, added, first, afterTheFirst] : cases) {
        SCOPED_TRACE(name);
        Scene scene;
        std::vector<Noted*> attentions;
        for (const AttentionProperties& properties : added)
            attentions.push_back(&scene.Add(properties));
        // Adding alone must not start anything.
        EXPECT_EQ(scene.notes, "");
        EXPECT_EQ(scene.Process(), first);
        // Takes the first of those that run. After "popup shop " that is the popup, so the shop is
        // still open and "a" stays in the queue.
        EXPECT_EQ(scene.Finish(*scene.manager.GetActiveAttention<Noted>(AttentionLayers::Home)),
                  afterTheFirst);
    }
}

// In the table above, one call starts "progress" and leaves "started" waiting. Here a second call
// finds "progress" already running and lets "started" in beside it, past "other", which came
// earlier but has no group.
TEST(AttentionManager, OthersJoinARunningParallelGroup)
{
    Scene scene;
    scene.Add({.Name = "progress", .Group = AttentionGroup::LiveOpsProgress});
    EXPECT_EQ(scene.Process(), "progress ");
    scene.Add({.Name = "other"});
    scene.Add({.Name = "started", .Group = AttentionGroup::LiveOpsStarted});
    EXPECT_EQ(scene.Process(), "started ");
}

TEST(AttentionManager, LayersWaitForEachOther)
{
    Scene scene;
    Noted& level = scene.Add({.Name = "level", .Layer = AttentionLayers::Game});
    // The active layer is still Home, so this call may only log. Had "level" started, its name
    // would still be in the notes that the next Process() returns as empty.
    scene.manager.ProcessQueue(AttentionLayers::Game);
    EXPECT_NE(scene.log.Take().find("requested layer is not currently active"), std::string::npos);
    EXPECT_EQ(scene.Process(), "");

    scene.manager.ChangeLayer(AttentionLayers::Game);
    EXPECT_EQ(scene.Process(), "level ");
    EXPECT_TRUE(scene.manager.HasAnyActiveAttention(AttentionLayers::Game));
    // An attention without a layer takes the active one.
    scene.Add({.Name = "next"});
    EXPECT_EQ(scene.Finish(level), "next ");
}

// Follows the lock through six changes. Neither of the first two attentions has a group, so
// "active" has to wait until "waiting" has ended.
TEST(AttentionManager, LocksTheTouches)
{
    Scene scene;
    std::string told;
    scene.manager.InputLocked.Add([&] { told += "locked "; });
    scene.manager.InputUnlocked.Add([&] { told += "unlocked "; });

    Noted& waiting = scene.Add({.Name = "waiting", .ShouldLockInputWhileInQueue = true});
    Noted& active = scene.Add({.Name = "active", .ShouldLockInputWhileActive = true});
    // Locked by "waiting" as soon as it was added, before anything was processed.
    EXPECT_FALSE(scene.events.IsEnabled());
    scene.Process();
    // "waiting" has left the queue, which ends its lock, and "active" locks only once it runs
    // itself.
    EXPECT_TRUE(scene.events.IsEnabled());
    scene.Finish(waiting);
    EXPECT_FALSE(scene.events.IsEnabled());

    // A popup has to be answered, whoever else is running.
    Noted& popup =
        scene.Add({.Name = "popup", .ShowType = AttentionShowType::UserInput, .RequiresInput = true});
    scene.Process();
    EXPECT_TRUE(scene.events.IsEnabled());
    // The popup only outweighed the lock of "active", which still runs, so the touches are locked
    // again.
    scene.Finish(popup);
    EXPECT_FALSE(scene.events.IsEnabled());
    scene.Finish(active);
    EXPECT_TRUE(scene.events.IsEnabled());
    // The listeners hear of changes only: adding "active" while the touches were already locked
    // gave no second "locked".
    EXPECT_EQ(told, "locked unlocked locked unlocked locked unlocked ");
}

TEST(AttentionManager, CancelsAWholeLayer)
{
    Scene scene;
    scene.Add({.Name = "a", .Group = AttentionGroup::Reward, .ShouldLockInputWhileActive = true});
    scene.Add({.Name = "b", .Group = AttentionGroup::Reward});
    scene.Add({.Name = "c"});
    scene.Process();

    scene.manager.ClearMetaLayers();
    // The running ones are cancelled first, the latest before the earlier, then the queue. That
    // "c" is dropped shows that the end of "a" and "b" didn't start it on the way.
    EXPECT_EQ(std::exchange(scene.notes, {}), "b stopped a stopped c dropped ");
    EXPECT_TRUE(scene.events.IsEnabled());
    EXPECT_FALSE(scene.manager.HasAnyActiveAttention(AttentionLayers::Home));
    // Clearing is no lasting stop: the layer takes and starts new attentions right away.
    scene.Add({.Name = "next"});
    EXPECT_EQ(scene.Process(), "next ");
}

TEST(AttentionManager, GoesOnAfterAnError)
{
    Scene scene;
    scene.Add({.Name = "fault", .ShouldLockInputWhileActive = true});
    scene.Add({.Name = "next"});
    // One call gives both names, because the fault ends its attention like a normal end does. The
    // error goes to the log and the touch lock is released.
    EXPECT_EQ(scene.Process(), "fault next ");
    EXPECT_NE(scene.log.Take().find("A fault of the test."), std::string::npos);
    EXPECT_TRUE(scene.events.IsEnabled());
}

TEST(AttentionManager, RunsAnyActionInItsTurn)
{
    Scene scene;
    Noted& first = scene.Add({.Name = "first"});
    auto& action = scene.manager.RequestAttention<CustomActionAttention>();
    // The action writes into the same notes, so its place in the order can be checked like that of
    // the others.
    action.SetData([&] { scene.notes += "action "; }, {.Priority = AttentionPriorities::CustomAction});
    scene.manager.Add(action);
    EXPECT_EQ(scene.Process(), "first ");
    EXPECT_EQ(scene.Finish(first), "action ");
}

} // namespace
} // namespace game
