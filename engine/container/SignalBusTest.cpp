/*
 * Tests which subscribers a signal reaches, in which order, and when subscriptions end. Restaurant
 * sets up a parent and a child container, where just the parent declares DishReady, and two
 * guests. The handlers write to one shared string, so comparing it checks both who was called and
 * in what order.
 */
#include "engine/container/SignalBus.h"

#include "engine/container/Container.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct DishReady {
    std::string Name;
};

class Guest {
public:
    explicit Guest(std::string name = "guest") : _name(std::move(name)) {}

    void Eat(const DishReady& dish) { Heard += _name + " eats " + dish.Name + ";"; }
    void Leave(const DishReady&)
    {
        Heard += _name + " leaves;";
        Bus->Unsubscribe(this);
        if (Friend != nullptr)
            Bus->Unsubscribe(Friend);
    }
    void Look() { Heard += _name + " looks;"; }

    static inline std::string Heard;
    SignalBus* Bus = nullptr;
    Guest* Friend = nullptr;

private:
    std::string _name;
};

struct Restaurant {
    Container house{"house"};
    Container room{house, "room"};
    Guest anna{"Anna"}, ben{"Ben"};

    Restaurant()
    {
        Guest::Heard.clear();
        house.Signals().Declare<DishReady>();
    }
};

TEST(SignalBus, ReachesTheDeclaringContainerAndThoseBelowInOrder)
{
    Restaurant it;
    it.room.Signals().Subscribe(&it.anna, &Guest::Eat);
    it.house.Signals().Subscribe<DishReady>(&it.ben, &Guest::Look);
    // The room finds the channel in house, which holds Anna's subscription first although it was
    // made through another bus than Ben's.
    it.room.Signals().Fire(DishReady{"soup"});
    EXPECT_EQ(Guest::Heard, "Anna eats soup;Ben looks;");

    // A nearer declaration is another signal.
    Guest::Heard.clear();
    Container cellar(it.room, "cellar");
    cellar.Signals().Declare<DishReady>();
    // The cellar's own channel is found first, and it has no subscribers.
    cellar.Signals().Fire(DishReady{"wine"});
    EXPECT_EQ(Guest::Heard, "");
}

TEST(SignalBus, HandlersMayUnsubscribeThemselvesAndOthers)
{
    Restaurant it;
    SignalBus& bus = it.house.Signals();
    it.anna.Bus = &bus;
    it.anna.Friend = &it.ben;
    bus.Subscribe(&it.anna, &Guest::Leave);
    bus.Subscribe(&it.ben, &Guest::Eat);
    // Anna ends Ben's subscription before his turn, so he never eats the soup, and the cake finds
    // nobody.
    bus.Fire(DishReady{"soup"});
    bus.Fire(DishReady{"cake"});
    EXPECT_EQ(Guest::Heard, "Anna leaves;");

    // Already ended, so this must do nothing.
    bus.Unsubscribe(&it.ben, &Guest::Eat);
}

TEST(SignalBus, SubscriptionsEndWithTheContainerTheyWereMadeThrough)
{
    Restaurant it;
    {
        // No container made Anna, so her subscription ends with table, though the channel belongs
        // to house.
        Container table(it.room, "table");
        table.Signals().Subscribe(&it.anna, &Guest::Eat);
        it.house.Signals().Subscribe(&it.ben, &Guest::Eat);
    }
    it.house.Signals().Fire(DishReady{"soup"});
    EXPECT_EQ(Guest::Heard, "Ben eats soup;");
}

TEST(SignalBus, Undeclared)
{
    Container container("street");
    Guest guest;
    EXPECT_FALSE(container.Signals().TryFire(DishReady{}));
    EXPECT_THROW(container.Signals().Subscribe(&guest, &Guest::Eat), std::logic_error);
}

} // namespace
} // namespace engine
