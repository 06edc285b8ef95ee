/*
 * Checks templates from the reading of their content to copies, opened containers and errors. The
 * components here write each hook into one Notes string that the Workshop owns and its container
 * injects, so a test compares the order of calls as text. Taking the notes with std::exchange
 * empties them for the next step. Frame::Run() moves the time on, and what waits for a frame shows
 * only after it.
 */
#include "engine/scene/Template.h"

#include "engine/Frame.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Transform.h"
#include "engine/tasks/Task.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using Json = nlohmann::ordered_json;

// A type of its own, by which the container can tell it from other strings.
struct Notes : std::string {};

enum class Mood { Calm, Angry };

// Shows that fields can stand in a plain struct, here as the entries of a list. "amount" may be
// left out and is 1 then.
struct Bet {
    int Amount = field("amount", 1);
    Sprite& Icon = field("icon");
};

class ILamp {
public:
    virtual bool IsLit() const = 0;

protected:
    ~ILamp() = default;
};

class Lamp : public Component, public ILamp {
public:
    bool IsLit() const override { return true; }
};
// The interface is named as well, since the field "light" of Clock asks for an ILamp and not for a
// Lamp.
REGISTER_COMPONENT(Lamp, ILamp);

// Has a field of many kinds and notes each hook. Only "hand", a reference without a default, must
// be given: the kitchen test below leaves out all the others.
class Clock : public Component, public Tickable {
public:
    void Awake() override { _notes += "awake;"; }
    void Start() override { _notes += "start;"; }
    void OnEnable() override { _notes += "on;"; }
    void OnDisable() override { _notes += "off;"; }
    void OnDestroy() override { _notes += "gone;"; }
    void Tick() override { _notes += "tick;"; }

    Task<> Wait()
    {
        co_await NextFrame();
        _notes += "waited;";
    }

    Notes& _notes = inject;
    Transform& Hand = field("hand");
    ILamp* Light = field("light");
    std::vector<Bet> Bets = field("bets");
    std::vector<Transform*> Marks = field("marks");
    Seconds Duration = field("duration", 0.25s);
    Mood Temper = field("temper", Mood::Calm);
    Color Tint = field("tint", White);
    Ease Motion = field("motion", Ease());
};
REGISTER_COMPONENT(Clock);

// The container is declared last and so destroyed first, while the notes and the sprite that its
// components refer to still exist. For the same reason each test declares its Workshop before its
// templates.
struct Workshop : AssetSource {
    Notes notes;
    Sprite coin;
    Container container;

    Workshop() { container.AddExisting(notes); }
    void* FindAsset(TypeTag type, std::string_view key) override
    {
        // The pointer that is returned carries no type, so the type has to match as well as the
        // key.
        return type == TagOf<Sprite>() && key == "coin" ? &coin : nullptr;
    }
};

// The first bet leaves out its amount to get the default, and the lamp is inactive to show that
// references reach such objects too.
const char* const clockText = R"json({
    "Clock": {
        "hand": "face/hand", "light": "lamp", "marks": ["face", "face/hand"],
        "bets": [{"icon": "coin"}, {"amount": 3, "icon": "coin"}],
        "duration": 0.5, "temper": "Angry", "tint": "#FF0000", "motion": "InBack(2)"
    },
    "children": {
        "face": {"children": {"hand": {"Transform": {"position": [1, 2]}}}},
        "lamp": {"active": false, "Lamp": {}}
    }
})json";

// Makes two copies, since a reference that led into the other copy would go unnoticed with one.
TEST(Template, CopiesHaveTheirOwnPartsAndValues)
{
    Workshop it;
    const Template clocks("clock", Json::parse(clockText), it);
    Clock& first = clocks.Make<Clock>(it.container);
    Clock& clock = clocks.Make<Clock>(it.container);

    EXPECT_EQ(clock.Hand.LocalPosition(), Vec3(1, 2, 0));
    EXPECT_EQ(&clock.Hand, clock.transform().Find("face/hand"));
    EXPECT_NE(&clock.Hand, &first.Hand);
    EXPECT_TRUE(clock.Light->IsLit());
    EXPECT_EQ(clock.Marks, (std::vector<Transform*>{clock.transform().Find("face"), &clock.Hand}));
    ASSERT_EQ(clock.Bets.size(), 2u);
    EXPECT_EQ(clock.Bets[0].Amount, 1);
    EXPECT_EQ(clock.Bets[1].Amount, 3);
    EXPECT_EQ(&clock.Bets[1].Icon, &it.coin);
    EXPECT_EQ(clock.Duration, 0.5s);
    EXPECT_EQ(clock.Temper, Mood::Angry);
    EXPECT_EQ(clock.Tint, (Color{1, 0, 0, 1}));
    // Easing in with "back" first swings below 0, which tells it from a plain ease.
    EXPECT_LT(clock.Motion(0.2f), 0);
}

TEST(Template, HooksFollowTheObjectsState)
{
    Workshop it;
    const Template clocks("clock", Json::parse(clockText), it);
    Clock& clock = clocks.Make<Clock>(it.container);
    Frame::Run(16ms);
    // Start() and the first Tick() both come within the first frame.
    EXPECT_EQ(std::exchange(it.notes, {}), "awake;on;start;tick;");

    clock.object().SetActive(false);
    Frame::Run(16ms);
    clock.object().SetActive(true);
    Frame::Run(16ms);
    // The frame without the object adds no "tick;", and switching it on again brings neither
    // "awake;" nor "start;" a second time.
    EXPECT_EQ(std::exchange(it.notes, {}), "off;on;tick;");

    // Its tasks go with it, and handles to it read as none.
    const Handle<Object> handle = clock.object();
    Launch(clock.Wait());
    clock.object().Destroy();
    // Destroy() leaves the object there until the next frame has run, so the handle still holds.
    EXPECT_TRUE(handle);
    Frame::Run(16ms);
    EXPECT_FALSE(handle);
    Frame::Run(16ms);
    // The waiting task still resumes in the frame that ends the object, between "off;" and
    // "gone;". The second frame shows that nothing follows.
    EXPECT_EQ(it.notes, "off;waited;gone;");
}

// The constructor alone has to find these faults, so no copy is made. A place is written as the
// template's name, "/" before each child, "." before component and field and the index of a list
// entry in brackets. Where "hand" is "", it means the object's own Transform, which leaves just
// the fault in question.
TEST(Template, SaysWhatIsWrongAndWhere)
{
    Workshop it;
    const struct {
        const char* content;
        const char* message;
    } cases[] = {
        {R"({"Clok": {}})",                                       "x: there is no component 'Clok'"                },
        {R"({"Clock": {}})",                                      "x.Clock: 'hand' is missing"                     },
        {R"({"Clock": {"hand": "", "colour": 1}})",               "x.Clock: there is no field 'colour'"            },
        {R"({"children": {"a": {"Clock": {"hand": "b"}}}})",      "x/a.Clock.hand: there is no 'b' on that path"   },
        {R"({"Clock": {"hand": "", "light": ""}})",               "x.Clock.light: '' has no ILamp"                 },
        {R"({"Clock": {"hand": "", "bets": [{"icon": "pie"}]}})",
         "x.Clock.bets[0].icon: there is no Sprite 'pie'"                                                          },
        {R"({"Clock": {"hand": "", "temper": "Mild"}})",          "x.Clock.temper: it has to be the name of a Mood"},
        {R"({"Clock": {"hand": "", "tint": "red"}})",
         "x.Clock.tint: 'red' is no colour: write #RRGGBB or #RRGGBBAA"                                            },
    };
    for (const auto& [content, message] : cases) {
        try {
            const Template broken("x", Json::parse(content), it);
            ADD_FAILURE() << content;
        } catch (const std::exception& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

// A service that needs a component of the template, the opposite direction to a component that
// needs a service.
class Cook : public Initializable {
public:
    void Initialize() override { _notes += "cook;"; }

private:
    Notes& _notes = inject;
    Clock& _clock = inject;
};

class KitchenInstaller : public Installer {
public:
    void Install(Container& container) override
    {
        // Binds the Clock of this very copy, which is how the Cook gets it.
        container.AddExisting(_clock);
        container.Add<Cook>();
    }

private:
    Clock& _clock = field("clock");
};
REGISTER_COMPONENT(KitchenInstaller, Installer);

TEST(Template, OpensAContainerWhoseServicesAndComponentsKnowEachOther)
{
    Workshop it;
    it.container.Open();
    const Template kitchen("kitchen", Json::parse(R"({
        "KitchenInstaller": {"clock": "clock"},
        "children": {"clock": {"Clock": {"hand": ""}}}
    })"),
                           it);
    Container& scene = it.container.AddChild("kitchen");
    kitchen.Open(scene);
    // The Clock is awake and enabled before the Cook is initialized, so a service can rely on the
    // components it gets.
    EXPECT_EQ(std::exchange(it.notes, {}), "awake;on;cook;");

    scene.Close();
    Frame::Run(16ms);
    // The scene closes before its first frame, so there is neither "start;" nor "tick;".
    EXPECT_EQ(it.notes, "off;gone;");
}

// Can't be made in the test below, because no Cook is bound there.
class Waiter : public Component {
    Cook& _cook = inject;
};
REGISTER_COMPONENT(Waiter);

TEST(Template, LeavesNothingOfACopyThatCannotBeMade)
{
    Workshop it;
    it.container.Open();
    // The Clock stands on the root and could be made by itself; it is the child that fails.
    const Template table("table", Json::parse(R"({
        "Clock": {"hand": "hand"},
        "children": {"waiter": {"Waiter": {}}, "hand": {}}
    })"),
                         it);
    try {
        table.Make(it.container);
        ADD_FAILURE();
    } catch (const std::logic_error& error) {
        EXPECT_NE(std::string(error.what()).find("needs a Cook"), std::string::npos);
    }
    // The same holds for a component that is added to an object by hand.
    EXPECT_THROW(Object::Make(it.container, "waiter").Add<Waiter>(), std::logic_error);
    Frame::Run(16ms);
    // Without "awake;" and "gone;" it is plain that the Clock beside the failed Waiter never came
    // to life, not even in the following frame.
    EXPECT_EQ(it.notes, "");
}

// Which fields it asks for depends on IsAngry, so two copies of one template can ask differently.
class Moody : public Component {
    static float AskFirst() { return IsAngry ? field("anger", 1.0f) : 0; }

    float _anger = AskFirst();
    float _patience = field("patience", 1.0f);

public:
    // Static, because the fields are asked for while the object is being constructed, before a
    // test could set anything on it.
    inline static bool IsAngry = false;
    float Patience() const { return _patience + _anger; }
};
REGISTER_COMPONENT(Moody);

// Otherwise "anger" would get the value of "patience".
TEST(Template, RefusesFieldsThatAreAskedForOutOfTurn)
{
    Workshop it;
    it.container.Open();
    const Template cook("cook", Json::parse(R"({"Moody": {"patience": 5}})"), it);
    EXPECT_EQ(cook.Make<Moody>(it.container).Patience(), 5);
    // The template was read when "patience" was the first field asked for. Now "anger" comes in
    // its place.
    Moody::IsAngry = true;
    EXPECT_THROW(cook.Make(it.container), std::logic_error);
}

} // namespace
} // namespace engine
