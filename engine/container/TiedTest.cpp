/*
 * Tests that callbacks and tasks end with the object they belong to, and that one failing callback
 * doesn't stop the next. Each case of the first test ties a guest to a bus and to a list of
 * listeners, lets it go, and then expects silence from both. Cook's coroutines check what
 * EndWork() and TakeOverWork() do to tasks that wait for a frame.
 */
#include "engine/container/Tied.h"

#include "engine/Frame.h"
#include "engine/container/Listeners.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/tasks/Task.h"
#include "engine/testing/CaughtLog.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct BellRang {};

class IGuest {
public:
    virtual void Hear() { ++Heard; }

    static inline int Heard = 0;

protected:
    ~IGuest() = default;
};
struct Visitor final : IGuest, Owner {};
struct Resident final : Component, IGuest {};
REGISTER_COMPONENT(Resident);

struct Scene {
    Container house{"house"};
    Container room{house, "room"};
    Listeners<> door;

    template <class T> void Invite(T* guest)
    {
        house.Signals().Subscribe<BellRang>(guest, &T::Hear);
        door.Add(guest, &T::Hear);
    }
};

TEST(Tied, EndsWithTheObjectForWhichItWasMade)
{
    // In the first case the temporary holder lives until the end of the statement, so the Visitor
    // is gone once Invite() has returned.
    const struct {
        const char* name;
        void (*comeAndGo)(Scene& it);
    } cases[] = {
        {"an object whose holder ends it",
         [](Scene& it) { it.Invite(it.room.CreateOwned<Visitor>().get()); }},
        {"a component, also of another container than the bus",
         [](Scene& it) {
             auto& resident = Object::Make<Resident>(it.room, "resident");
             it.Invite(&resident);
             resident.object().DestroyNow();
         }                                                                 },
        {"one that is only known by its interface",
         [](Scene& it) {
             auto& resident = Object::Make<Resident>(it.room, "resident");
             // IGuest isn't an Owner, so Tied has to look for one with dynamic_cast at run time.
             it.Invite(static_cast<IGuest*>(&resident));
             resident.object().DestroyNow();
         }                                                                 },
    };
    for (const auto& [name, comeAndGo] : cases) {
        SCOPED_TRACE(name);
        Scene it;
        it.house.Signals().Declare<BellRang>();
        IGuest::Heard = 0;
        comeAndGo(it);
        it.house.Signals().Fire(BellRang{});
        it.door.Tell();
        EXPECT_EQ(IGuest::Heard, 0);
    }
}

TEST(Tied, AFaultSpoilsNothingElse)
{
    testing::CaughtLog log;
    Listeners<> told;
    int heard = 0;
    told.Add([] { throw std::runtime_error("A fault of the test."); });
    told.Add([&] { ++heard; });
    // Run() logs the exception and returns, so the second callback is still called.
    told.Tell();
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(log.Take(), "A fault of the test.\n");
}

struct Cook : Owner {
    Task<> Stir()
    {
        co_await NextFrame();
        Notes += "stirs ";
    }
    Task<> Close()
    {
        co_await CleanUp();
        Notes += "closes ";
    }
    Task<> CleanUp()
    {
        co_await NextFrame();
        // Runs inside CleanUp(), which Close() awaits, so both go on, while Stir() is destroyed
        // before it can write its note.
        EndWork();
        co_await NextFrame();
        Notes += "is clean ";
    }

    std::string Notes;
};

TEST(Owner, EndsItsWorkExceptForTheTaskThatDoesIt)
{
    Container kitchen;
    auto& cook = kitchen.Create<Cook>();
    Launch(cook.Close());
    Launch(cook.Stir());
    for (int i = 0; i < 5; ++i)
        Frame::Run(16ms);
    EXPECT_EQ(cook.Notes, "is clean closes ");

    Owner lasting;
    Launch(cook.Stir());
    // Now cook has no work left to end, and Stir() finishes in the next frame. It still writes to
    // cook.Notes, so cook has to be alive.
    lasting.TakeOverWork(cook);
    cook.EndWork();
    Frame::Run(16ms);
    EXPECT_EQ(cook.Notes, "is clean closes stirs ");
}

} // namespace
} // namespace engine
