/*
 * Tests how a container wires its services, in which order it runs their hooks and when it ends
 * them. The test classes write what happens to them into a journal, which they get injected like
 * any other collaborator, and the tests compare its entries.
 */
#include "engine/container/Container.h"

#include "engine/Frame.h"
#include "engine/testing/CaughtLog.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// A type of its own, so that it can be bound and injected by its tag. The inherited constructors
// allow lists of expected entries.
struct Journal : std::vector<std::string> {
    using std::vector<std::string>::vector;
};

class Kitchen;

// Chef and kitchen need each other.
class Chef : public Initializable, public Tickable, public Disposable {
public:
    void Initialize() override { _journal.push_back("chef ready"); }
    void Tick() override { _journal.push_back("chef ticks"); }
    void Dispose() override { _journal.push_back("chef goes"); }

    Kitchen& Place() { return _kitchen; }

private:
    Journal& _journal = inject;
    Kitchen& _kitchen = inject;
};

class IOven {
public:
    virtual int Heat() const = 0;

protected:
    ~IOven() = default;
};

class Oven : public IOven {
public:
    int Heat() const override { return 200; }
};

class Kitchen : public Initializable, public Disposable {
public:
    void Initialize() override { _journal.push_back("kitchen ready"); }
    void Dispose() override { _journal.push_back("kitchen closes"); }

    Chef& Cook() { return _chef; }
    IOven& Stove() { return _oven; }
    Oven* Spare() { return _spare; }

private:
    Journal& _journal = inject;
    Chef& _chef = inject;
    IOven& _oven = inject;
    Oven* _spare = inject;
};

// The journal is declared first and so outlives the container, whose services still write to it in
// Dispose().
struct House {
    Journal journal;
    Container container{"house"};

    House() { container.AddExisting(journal); }
};

TEST(Container, WiresCirclesInterfacesAndCreatedObjects)
{
    House house;
    Chef& chef = house.container.Add<Chef>();
    Kitchen& kitchen = house.container.Add<Kitchen>();
    house.container.Add<Oven, IOven>();
    house.container.Open();

    EXPECT_EQ(&chef.Place(), &kitchen);
    EXPECT_EQ(&kitchen.Cook(), &chef);
    EXPECT_EQ(kitchen.Stove().Heat(), 200);
    // This makes a second kitchen, which gets the same chef as the service did.
    EXPECT_EQ(&house.container.Create<Kitchen>().Cook(), &chef);
}

TEST(Container, HooksRunInOrderAndBackwards)
{
    House house;
    {
        Container rooms(house.container, "rooms");
        rooms.Add<Chef>();
        rooms.Add<Kitchen>(Order{-1});
        rooms.Add<Oven, IOven>();
        rooms.Open();
    }
    // The order -1 puts the kitchen's hook before the chef's. Disposal goes by construction
    // instead: chef, kitchen and oven were made in that order, so the kitchen closes before the
    // chef goes.
    EXPECT_EQ(house.journal, (Journal{"kitchen ready", "chef ready", "kitchen closes", "chef goes"}));
}

TEST(Container, MissingCollaborators)
{
    Container container("empty");
    container.Add<Chef>();
    try {
        container.Open();
        FAIL();
    } catch (const MissingCollaborator& error) {
        // The kitchen is missing as well, but the journal is the chef's first field and so the
        // first to be asked for.
        EXPECT_STREQ(error.what(),
                     "Chef needs a Journal, but neither 'empty' nor a container above it has one.");
    }
}

class Waiter : public Initializable {
public:
    void Initialize() override { (*_journal).push_back("waiter comes"); }

private:
    Journal* _journal = inject;
};

TEST(Container, LazyServicesAreMadeWhenAskedFor)
{
    House house;
    house.container.AddLazy<Waiter>();
    house.container.Open();
    EXPECT_TRUE(house.journal.empty());

    house.container.Get<Waiter>();
    // The second call finds the waiter already made, so the journal gets one entry only.
    house.container.Get<Waiter>();
    EXPECT_EQ(house.journal, Journal{"waiter comes"});
}

TEST(Container, ClosingEndsTicksAtOnceAndObjectsAtTheEndOfTheFrame)
{
    House house;
    house.container.Open();
    Container& room = house.container.AddChild("room");
    room.Add<Oven, IOven>();
    room.Add<Kitchen>();
    room.Add<Chef>();
    room.Open();
    Frame::Run(16ms);
    house.journal.clear();

    room.Close();
    // Closing alone disposes nothing. The next frame does, and the missing "chef ticks" below
    // shows that the room no longer ticked.
    EXPECT_TRUE(house.journal.empty());
    Frame::Run(16ms);
    EXPECT_EQ(house.journal, (Journal{"chef goes", "kitchen closes"}));
}

class Grumbler : public Tickable {
public:
    void Tick() override { throw std::runtime_error("the soup is cold"); }
};

TEST(Container, WhatFailsInEveryFrameHoldsUpNothingElse)
{
    testing::CaughtLog log;
    House house;
    // Added first, so it throws before the chef has its turn.
    house.container.Add<Grumbler>();
    house.container.Add<Oven, IOven>();
    house.container.Add<Kitchen>();
    house.container.Add<Chef>();
    house.container.Open();
    house.journal.clear();

    Frame::Run(16ms);
    EXPECT_EQ(house.journal, Journal{"chef ticks"});
    EXPECT_EQ(log.Take(), "the soup is cold\n");
}

} // namespace
} // namespace engine
