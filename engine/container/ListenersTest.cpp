/*
 * Tests that callbacks can be added and removed while they are being called, and that they end
 * with their owner or container. Ear changes the list from within its own handler, while Count is
 * a plain struct whose callback ends with the container that made it.
 */
#include "engine/container/Listeners.h"

#include "engine/Frame.h"
#include "engine/scene/Object.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct Count {
    void Hear() { ++Heard; }
    int Heard = 0;
};

struct Ear : Component {
    void Hear()
    {
        ++Heard;
        if (Next != nullptr)
            Told->Add(Next, &Ear::Hear);
        Told->Remove(this, &Ear::Hear);
    }

    Listeners<>* Told = nullptr;
    Ear* Next = nullptr;
    int Heard = 0;
};
REGISTER_COMPONENT(Ear);

TEST(Listeners, MayChangeWhileTheyAreTold)
{
    Container container;
    Listeners<> told;
    Ear& first = Object::Make<Ear>(container, "first");
    Ear& second = Object::Make<Ear>(container, "second");
    first.Told = second.Told = &told;
    first.Next = &second;

    told.Add(&first, &Ear::Hear);
    // Visits just first, who adds second and removes itself. The second call reaches second, the
    // third nobody, so both counts stay at 1.
    told.Tell();
    EXPECT_EQ(first.Heard, 1);
    EXPECT_EQ(second.Heard, 0);
    told.Tell();
    told.Tell();
    EXPECT_EQ(first.Heard, 1);
    EXPECT_EQ(second.Heard, 1);
}

TEST(Listeners, EndWithTheirObjectOrContainer)
{
    Container outer;
    outer.Open();
    Container& level = outer.AddChild("level");
    Count& service = level.Add<Count>();
    level.Open();
    Ear& ear = Object::Make<Ear>(outer, "ear");
    Listeners<> told;
    int calls = 0;
    told.Add(&service, &Count::Hear);
    told.Add(&ear, &Ear::Hear);
    {
        const Container::Running running(&level);
        told.Add([&] { ++calls; });
    }

    // Ends ear's callback alone. The service and the lambda, which is tied to level because level
    // was current, still hear: 1 + 1 = 2.
    ear.object().DestroyNow();
    told.Tell();
    EXPECT_EQ(service.Heard + calls, 2);
    level.Close();
    told.Tell();
    EXPECT_EQ(service.Heard + calls, 2);
    Frame::Run(16ms);
    told.Tell();
}

} // namespace
} // namespace engine
