/*
 * Plays fingers and a mouse wheel on a canvas and compares what the components were told, word by
 * word and in order. Pad, Piece and Bag write each event into one shared log, and TouchScene hands
 * out and empties that log after each step. An expected text therefore holds just the events since
 * the step before, and an empty one means that nobody was told anything.
 */
#include "engine/ui/EventSystem.h"

#include "engine/testing/Touchscreen.h"
#include "engine/ui/Image.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// One log for all components of a scene, so the order between different objects shows as well.
struct Notes : std::string {};

class Noting : public RectComponent {
protected:
    // Makes entries such as "button down; ".
    void Note(const char* what) { _notes += object().Name() + " " + what + "; "; }

private:
    Notes& _notes = inject;
};

class Pad : public Noting,
            public IPointerDown,
            public IPointerUp,
            public IPointerClick,
            public IPointerEnter,
            public IPointerExit {
public:
    void OnPointerDown(PointerEvent&) override { Note("down"); }
    void OnPointerUp(PointerEvent&) override { Note("up"); }
    void OnPointerClick(PointerEvent&) override { Note("click"); }
    void OnPointerEnter(PointerEvent&) override { Note("enter"); }
    void OnPointerExit(PointerEvent&) override { Note("exit"); }
};
REGISTER_COMPONENT(Pad);

// Can be dragged while it isn't stuck, and lets go when it is told to.
class Piece : public Noting, public IBeginDrag, public IDrag, public IEndDrag {
public:
    void OnBeginDrag(PointerEvent& event) override
    {
        Note("begin");
        // Keeps a handle to the finger's event, which is empty once that finger's press is over.
        Finger = event;
        event.IsDragging = !IsStuck;
    }
    void OnDrag(PointerEvent& event) override
    {
        Note("drag");
        transform().SetPosition(Vec3(event.Position, 0));
    }
    void OnEndDrag(PointerEvent&) override { Note("end"); }
    // Works from outside the handlers, but just between the begin and the end of a drag, while
    // Finger is set.
    void CancelDrag() { Finger->DragTarget = {}; }

    bool IsStuck = false;
    Handle<PointerEvent> Finger;
};
REGISTER_COMPONENT(Piece);

// Gives whoever presses it a piece.
class Bag : public Noting, public IPotentialDrag, public IDrag {
public:
    void OnPotentialDrag(PointerEvent& event) override
    {
        Note("press");
        event.DragTarget = Content->object();
        // Begins the drag with the press, so the piece gets no OnBeginDrag and no threshold
        // applies.
        event.IsDragging = true;
    }
    // Without an IDrag the bag wouldn't be found as a drag target, and so wouldn't get
    // OnPotentialDrag. An entry from here would mean that the piece wasn't handed over.
    void OnDrag(PointerEvent&) override { Note("drag"); }

    Piece* Content = nullptr;
};
REGISTER_COMPONENT(Bag);

struct TouchScene : testing::Touchscreen {
    TouchScene()
    {
        // Before any component is made, because Noting gets its log injected.
        container.AddExisting(notes);
        container.Open();
    }

    template <class T> T& Add(const char* name, Transform& parent, Vec2 position, Vec2 size)
    {
        auto& component = Object::Make<T>(container, name, &parent);
        // Graphics let touches through unless they are told to take them.
        component.object().template Add<Image>().SetTouchTarget(true);
        component.Rectangle().SetSize(size);
        component.transform().SetPosition(Vec3(position, 0));
        return component;
    }

    // Empties the log too, so a step whose result isn't compared leaves nothing behind for the
    // next one.
    std::string Taken() { return std::exchange(static_cast<std::string&>(notes), {}); }
    std::string Run()
    {
        Frame::Run(16ms);
        return Taken();
    }
    std::string Press(int finger, Vec2 position)
    {
        Touchscreen::Press(finger, position);
        return Taken();
    }
    std::string Move(int finger, Vec2 position)
    {
        Touchscreen::Move(finger, position);
        return Taken();
    }
    std::string Release(int finger)
    {
        Touchscreen::Release(finger);
        return Taken();
    }

    Notes notes;
};

TEST(EventSystem, ClicksTheInnermostThatIsPressedAndReleased)
{
    TouchScene it;
    Pad& panel = it.Add<Pad>("panel", it.canvas->transform(), {50, 50}, {80, 80});
    it.Add<Pad>("button", panel.transform(), {50, 50}, {20, 20});

    // Both are entered, from the inside to the outside, but the press stops at the first handler.
    EXPECT_EQ(it.Press(1, {50, 50}), "button enter; panel enter; button down; ");
    EXPECT_EQ(it.Release(1), "button up; button click; button exit; panel exit; ");

    // Sliding off and back is still a click, lifting elsewhere isn't.
    it.Press(1, {50, 50});
    // The finger is still over the panel, so the panel hears nothing.
    EXPECT_EQ(it.Move(1, {50, 80}), "button exit; ");
    EXPECT_EQ(it.Move(1, {50, 51}), "button enter; ");
    it.Move(1, {150, 50});
    // No exits here: the move before had already left both.
    EXPECT_EQ(it.Release(1), "button up; ");
}

TEST(EventSystem, DragsBeyondAThreshold)
{
    TouchScene it;
    Piece& piece = it.Add<Piece>("piece", it.canvas->transform(), {50, 50}, {20, 20});
    it.Add<Pad>("button", piece.transform(), {50, 50}, {10, 10});

    it.Press(1, {50, 50});
    // Within the threshold, and still on the button.
    EXPECT_EQ(it.Move(1, {50.5f, 50}), "");
    // The finger leaves the button before the piece follows it. The button is released early
    // because the drag belongs to another object.
    EXPECT_EQ(it.Move(1, {60, 50}), "button exit; piece begin; button up; piece drag; ");
    EXPECT_FLOAT_EQ(piece.transform().Position().x, 60);
    // The piece has carried its button under the finger, which enters it at the last look. There
    // is no click after a drag.
    EXPECT_EQ(it.Release(1), "button enter; piece end; button exit; ");

    piece.IsStuck = true;
    it.Press(1, {60, 50});
    // The refused drag leaves the button pressed, so its release comes with the lifted finger.
    EXPECT_EQ(it.Move(1, {70, 50}), "button exit; piece begin; ");
    // The piece isn't asked a second time.
    EXPECT_EQ(it.Move(1, {80, 50}), "");
    EXPECT_EQ(it.Release(1), "button up; ");
}

TEST(EventSystem, AHandlerGivesTheDragToAnother)
{
    TouchScene it;
    Bag& bag = it.Add<Bag>("bag", it.canvas->transform(), {50, 50}, {20, 20});
    Piece& piece = it.Add<Piece>("piece", it.canvas->transform(), {150, 50}, {20, 20});
    bag.Content = &piece;

    EXPECT_EQ(it.Press(1, {50, 50}), "bag press; ");
    // Too short for a drag that has to pass the threshold.
    EXPECT_EQ(it.Move(1, {50.5f, 50}), "piece drag; ");
    EXPECT_EQ(it.Release(1), "piece end; ");
    // A tap is enough.
    piece.transform().SetPosition({150, 50, 0});
    // The piece was put back because it would lie over the bag and catch this press itself.
    it.Press(1, {50, 50});
    EXPECT_EQ(it.Release(1), "piece end; ");

    // A second finger takes the piece away from the first.
    it.Press(1, {150, 50});
    it.Move(1, {160, 50});
    piece.CancelDrag();
    EXPECT_EQ(it.Press(2, {50, 50}), "bag press; ");
    // The first finger is still down but has no target any more.
    EXPECT_EQ(it.Move(1, {170, 50}), "");
    EXPECT_EQ(it.Move(2, {60, 50}), "piece drag; ");
    EXPECT_EQ(it.Release(1), "");
    EXPECT_EQ(it.Release(2), "piece end; ");
    // It belonged to the first finger, as the second one began its drag without OnBeginDrag.
    EXPECT_FALSE(piece.Finger);
}

TEST(EventSystem, EndsWhatIsBegunWhenItIsSwitchedOffOrItsObjectGoes)
{
    TouchScene it;
    Pad& button = it.Add<Pad>("button", it.canvas->transform(), {50, 50}, {20, 20});

    it.Press(1, {50, 50});
    it.events.SetEnabled(false);
    // Switching off takes effect in the next frame, and gives no click although the finger is on
    // the button.
    EXPECT_EQ(it.Run(), "button up; button exit; ");
    it.events.SetEnabled(true);
    // This finger was forgotten when the system was off.
    EXPECT_EQ(it.Release(1), "");

    it.Press(1, {50, 50});
    InputQueue::Cancel(1);
    EXPECT_EQ(it.Run(), "button up; button exit; ");

    it.Press(1, {50, 50});
    button.object().SetActive(false);
    // The disabled button is left at once but stays pressed.
    EXPECT_EQ(it.Run(), "button exit; ");
    button.object().Destroy();
    // After Destroy() the button still gets its release, whereas after DestroyNow() below the
    // handle is empty and nobody is told.
    EXPECT_EQ(it.Release(1), "button up; ");

    Pad& other = it.Add<Pad>("other", it.canvas->transform(), {50, 50}, {20, 20});
    it.Press(1, {50, 50});
    other.object().DestroyNow();
    EXPECT_EQ(it.Release(1), "");
}

TEST(EventSystem, PinchesWithTheMouseWheelWhereNoCanvasIs)
{
    TouchScene it;
    it.Add<Pad>("button", it.canvas->transform(), {50, 50}, {20, 20});
    // Turns the wheel by one notch and returns how many fingers there are two frames later.
    const auto turn = [&](Vec2 position) {
        InputQueue::TurnWheel({.Position = position, .Notches = 1});
        it.Run();
        it.Run();
        return Input::Touches().size();
    };
    EXPECT_EQ(turn({50, 50}), 0u);
    // On the board two fingers would move pieces.
    Input::SetMultiTouch(false);
    EXPECT_EQ(turn({150, 50}), 0u);
    Input::SetMultiTouch(true);
    EXPECT_EQ(turn({150, 50}), 2u);

    std::vector<float> gaps;
    // Goes on until the pinch has taken its fingers away, and notes how far apart they are in each
    // frame.
    for (; !Input::Touches().empty(); it.Run()) {
        ASSERT_EQ(Input::Touches().size(), 2u);
        gaps.push_back(Input::Touches()[1].Position.x - Input::Touches()[0].Position.x);
        // A finger that ends could click what is under it.
        for (const Touch& touch : Input::Touches())
            EXPECT_NE(touch.Phase, TouchPhase::Ended);
    }
    ASSERT_GT(gaps.size(), 5u);
    EXPECT_GT(gaps.back(), gaps.front() + 2);
}

} // namespace
} // namespace engine
