/*
 * Tests the packer from outside: each test writes a small content folder, packs it and compares
 * the names of packed bundles and the texts of problems. Several load the packed bundles as a game
 * would and look at the assets. The components and checks registered first play the part of the
 * game, since the packer runs whatever rules are registered. Atlases are tested on their own, with
 * pictures made in memory. Kitchen holds the folders, and a test may pack several times to see
 * what is done again.
 */
#include "tools/pack/Packer.h"

#include "engine/animation/Animation.h"
#include "engine/assets/BundleStore.h"
#include "engine/assets/ContentCheck.h"
#include "engine/container/Container.h"
#include "engine/scene/Transform.h"
#include "engine/testing/TemporaryFolder.h"
#include "engine/text/Localization.h"
#include "tools/pack/Atlas.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>

namespace tools {
namespace {

using engine::BundleStore;
using engine::Sprite;
using engine::SpriteSheet;
using engine::Template;

// A drawing without empty borders, 8 by 8 units in size, which the tests have drawn at other
// sizes.
constexpr const char* redSquare =
    R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8" width="8" height="8"><rect width="8" height="8" fill="#f00"/></svg>)";

// Waits for the event "open" of the clip "boil". A template with a Lid therefore passes only if
// its animation raises that event in that clip.
class Lid : public engine::Component {
public:
    void Clap() {}

private:
    engine::AwaitedEvent _open = engine::awaited("boil:open");
};
// The name makes the method callable from an animation, as "lid:Clap" for the child "lid".
REGISTER_COMPONENT(Lid).With("Clap", &Lid::Clap);

// Checks as in a game's own components and data.
class Spoon : public engine::Component {
public:
    void CheckContent(engine::ContentCheck& check) override
    {
        // The default length of 10 passes; the tests set 30 to be refused.
        if (_length > 20)
            check.Refuse("{} is too long", _length);
        // Holds if the template "pot" has a Lid, which may sit on one of its children.
        check.Expect<Lid>("pot");
    }

private:
    // The packer provides no collaborators.
    engine::Clock& _clock = engine::inject;

    int _length = engine::field("length", 10);
    // Both are keys, so a name that leads to nothing is a problem. The empty default lets a Spoon
    // leave them out.
    engine::KeyOf<engine::TextAsset> _recipe = engine::field("recipe", "");
    engine::KeyOf<engine::Term> _name = engine::field("name", "");
};
REGISTER_COMPONENT(Spoon);

// Refers to another template, so that an error in that template reaches those who show it.
class Oven : public engine::Component {
    Template& _dish = engine::field("dish");
};
REGISTER_COMPONENT(Oven);

void CheckMenu(engine::ContentCheck& check)
{
    // Content without a menu is fine, because most tests here have none.
    if (const auto* const menu = check.Find<engine::TextAsset>("menu"); menu != nullptr && menu->Text.empty())
        check.Refuse("there is nothing on it");
}
REGISTER_CHECK(CheckMenu);

// The lists that the game makes of what obstacles tell about themselves.
struct Icons {
    explicit Icons(const engine::AssetFile&) {}
};
// Packer::Check looks up an asset type for each file by its ending, so the lists that obstacles
// add need one here.
REGISTER_ASSET(Icons, ".goals.json");
struct Levels {
    explicit Levels(const engine::AssetFile&) {}
};
REGISTER_ASSET(Levels, ".obstacles.json");

// The folders of one test: "content" is written by hand, "bundles" and "products" are filled by
// the packer. They last as long as the object, so calls of Pack build on each other.
struct Kitchen {
    engine::testing::TemporaryFolder folder;

    Kitchen() { std::filesystem::create_directories(folder / "content/bundles"); }

    void Write(const Path& file, std::string_view content)
    {
        const Path path = folder / "content" / file;
        std::filesystem::create_directories(path.parent_path());
        WriteFile(path, content);
    }

    // The packed bundles, then the problems.
    std::vector<std::string> Pack()
    {
        Problems problems;
        // Each call makes a new packer, so what it knows of earlier packings comes from the
        // folders alone. The one known obstacle is "honey" with the id 72.
        std::vector<std::string> result =
            Packer({.Content = folder / "content",
                    .Bundles = folder / "bundles",
                    .Products = folder / "products",
                    .Synthesizer = {}},
                   [](std::string_view name) { return name == "honey" ? std::optional(72) : std::nullopt; })
                .Pack(problems);
        for (std::string problem : problems.All()) {
            const std::string place = (folder / "content/bundles/").string();
            // The folder's name differs from run to run, so it is cut off to let the tests compare
            // whole texts.
            if (problem.starts_with(place))
                problem.erase(0, place.size());
            result.push_back(problem);
        }
        return result;
    }
};

using Names = std::vector<std::string>;

// Goes through the life of two bundles: packed, left alone, changed and taken away.
TEST(Packer, PacksWhatHasChanged)
{
    Kitchen it;
    it.Write("drawings/square.svg", redSquare);
    // The three pictures come from one drawing: one plain, one with another colour and a texture
    // of its own, and one cut into two halves.
    it.Write("bundles/board/pieces.pictures.json", R"({
        "height": 16, "pixelsPerUnit": 16,  // a cell
        "pictures": {
            "red": "drawings/square",
            "blue": {"from": "drawings/square | recolour 0 10 240", "height": 4, "alone": true},
            "half": {"from": "drawings/square", "grid": [2, 1]}
        }
    })");
    it.Write("bundles/board/piece.json",
             R"({"RectTransform": {}, "children": {"shadow": {}, "face": {"Slider": {"fill": "/face"}}}})");
    it.Write("bundles/episode/bundle.json", R"({"delivery": "updated"})");
    // The hero uses a template of the other bundle, takes its "shadow" away and adds a "hat".
    it.Write("bundles/episode/hero.json",
             R"({"children": {"left": {"use": "piece", "children": {"shadow": null, "+hat": {}}}}})");
    EXPECT_EQ(it.Pack(), (Names{"board", "episode"}));
    // Nothing has changed, so the state of the first packing spares the second.
    EXPECT_EQ(it.Pack(), Names());

    engine::Container container;
    BundleStore& store = container.Add<BundleStore>();
    container.Open();
    ASSERT_TRUE(store.LoadNow("board", it.folder / "bundles/board"));
    ASSERT_TRUE(store.LoadNow("episode", it.folder / "bundles/episode"));
    // 16 pixels at 16 pixels a unit make one unit.
    EXPECT_EQ(store.Find<Sprite>("red")->WorldSize(), engine::Vec2(1, 1));
    EXPECT_EQ(store.Find<engine::Texture>("blue")->Width(), 4);
    // "red" isn't marked as "alone", so there is no texture under its name, only the sprite.
    EXPECT_EQ(store.Find<engine::Texture>("red"), nullptr);
    // A grid of two columns and one row cuts 16 by 16 pixels into halves of 8 by 16.
    EXPECT_EQ(store.Find<SpriteSheet>("half")->Sprites.at(1)->Size, engine::Vec2(8, 16));
    const engine::Transform& hero = store.Find<Template>("hero")->Make(container).transform();
    EXPECT_EQ(hero.Find("left/shadow"), nullptr);
    EXPECT_NE(hero.Find("left/face"), nullptr);
    EXPECT_NE(hero.Find("left/hat"), nullptr);

    const auto version = [&] {
        // The first entry belongs to "episode", because the catalog leaves out shipped bundles.
        return ReadJson(it.folder / "bundles/client_catalog.json")["Entries"][0]["BuiltInVersion"].get<int>();
    };
    const int before = version();
    it.Write("bundles/episode/level_00012.txt", "Soup");
    EXPECT_EQ(it.Pack(), (Names{"episode"}));
    // This holds even if both packings fall into the same second, because the version is at least
    // the last one plus 1.
    EXPECT_GT(version(), before);
    it.Write("build_data.json", R"({"IsDevBuild": true})");
    // The facts about the build are no part of a bundle, so nothing is packed, but the file with
    // the facts is written anew.
    EXPECT_EQ(it.Pack(), Names());
    // The number of the build is the newest version of a bundle, here that of "episode", and 12
    // comes from "level_00012.txt".
    EXPECT_EQ(ReadJson(it.folder / "bundles/build_data.json"),
              (Json{
                  {"IsDevBuild",      true     },
                  {"BuildNumber",     version()},
                  {"MaxLevelInBuild", 12       }
    }));
    EXPECT_TRUE(std::filesystem::exists(it.folder / "bundles/server/episode"));

    std::filesystem::remove_all(it.folder / "content/bundles/episode");
    // No bundle has changed, but there is one fewer than in the state. Therefore the packer goes
    // on to remove the file.
    EXPECT_EQ(it.Pack(), Names());
    EXPECT_FALSE(std::filesystem::exists(it.folder / "bundles/episode"));
}

TEST(Packer, FollowsTheDrawingsThatOthersShow)
{
    Kitchen it;
    it.Write("drawings/pin.svg", redSquare);
    // The wall shows another drawing and a picture of an installed package, the latter by its
    // plain name and with a set in front.
    it.Write("drawings/wall.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8">
        <image x="2" width="4" href="drawings/pin | recolour 0 10 240"/>
        <image width="2" href="teapot"/><image y="4" width="2" href="set/teapot"/></svg>)");
    it.Write("node_modules/fluentui-emoji/icons/modern/teapot.svg", redSquare);
    it.Write("bundles/kitchen/wall.pictures.json",
             R"({"height": 8, "pictures": {"wall": "drawings/wall | furnish"}})");
    it.Write("bundles/pantry/jar.txt", "Jam");
    EXPECT_EQ(it.Pack(), (Names{"kitchen", "pantry"}));
    EXPECT_EQ(it.Pack(), Names());

    std::string round(redSquare);
    // Replacing no characters inserts the text: the rectangle gets round corners. Only the wall
    // names this drawing, so the change has to be followed through it.
    it.Write("drawings/pin.svg", round.replace(round.find("/></svg>"), 0, " rx=\"4\""));
    // The pantry shows no drawing and isn't packed again.
    EXPECT_EQ(it.Pack(), Names{"kitchen"});
    std::filesystem::remove(it.folder / "content/drawings/pin.svg");
    // The problem names the list that wanted the picture, although the missing drawing is one that
    // the wall shows. No bundle is named, because packing ends after the problem.
    EXPECT_EQ(it.Pack(), Names{"kitchen/wall.pictures.json: wall: there is no drawing 'drawings/pin'"});
}

TEST(Packer, GivesPlayersNothingThatIsForDevelopers)
{
    Kitchen it;
    it.Write("bundles/menu/menu.txt", "Soup");
    it.Write("bundles/tools/bundle.json", R"({"developers": true})");
    it.Write("bundles/tools/hammer.txt", "Bang");
    it.Write("build_data.json", R"({"IsDevBuild": true})");
    EXPECT_EQ(it.Pack(), (Names{"menu", "tools"}));
    it.Write("build_data.json", "{}");
    // The menu is as before, so nothing is packed. The bundle of tools is no longer in the list,
    // and its file goes.
    EXPECT_EQ(it.Pack(), Names());
    EXPECT_TRUE(std::filesystem::exists(it.folder / "bundles/menu"));
    EXPECT_FALSE(std::filesystem::exists(it.folder / "bundles/tools"));
}

// Two drawings in one file, so that a change of one can be told from a change of the other. The
// pot has two parts and two poses; the plate has a single part without a name.
constexpr std::string_view pot = R"(
from kit.drawing import Drawing

def pot():
    d = Drawing('pot', 32, 32, cell=32)
    d.part('body').block(4, 12, 24, 16, 2, '#ff0000')
    d.part('lid', pivot=(28, 12)).block(2, 8, 28, 4, 2, '#0000ff')
    d.pose('closed')
    d.pose('open', lid=(40, 0, -4))
    return d

def plate():
    return Drawing('plate', 32, 32).part('').oval(16, 16, 14, 14, '#ff0000')
)";

TEST(Packer, TakesWhatCodeDraws)
{
    Kitchen it;
    it.Write("drawings/kitchen/pot.py", pot);
    it.Write("bundles/board/pot.drawings.json", R"(["pot"])");
    // The template and the clips that come from the drawing are used like those written by hand:
    // the lid gets a component, "boil" is added and "open" is taken away.
    it.Write("bundles/board/pot.json", R"({"use": "drawings/pot", "children": {"lid": {"Lid": {}}}})");
    it.Write("bundles/board/pot_clips.animation.json",
             R"({"use": "drawings/pot_clips", "clips": {"boil": {"events": [[1, "open"]]}, "open": null}})");
    it.Write("bundles/goals/goals.pictures.json",
             R"({"height": 16, "pictures": {"goal": "drawings/pot open"}})");
    it.Write("bundles/table/plates.drawings.json", R"(["plate"])");
    ASSERT_EQ(it.Pack(), (Names{"board", "goals", "table"}));

    engine::Container container;
    BundleStore& store = container.Add<BundleStore>();
    container.Open();
    ASSERT_TRUE(store.LoadNow("board", it.folder / "bundles/board"));
    ASSERT_TRUE(store.LoadNow("goals", it.folder / "bundles/goals"));
    EXPECT_EQ(store.Find<Sprite>("pot_body")->Size, engine::Vec2(27, 19));
    // The pot is 32 units high, and the list asks for 16 pixels with the whole pot in its pose
    // "open".
    EXPECT_EQ(store.Find<Sprite>("goal")->Size, engine::Vec2(16, 16));
    const engine::Transform& lid = *store.Find<Template>("pot")->Make(container).transform().Find("lid");
    // The lid's pivot (28, 12) lies 12 to the right of the centre (16, 16) and 4 above it. With a
    // cell of 32 this makes 12 / 32 = 0.375 and 4 / 32 = 0.125.
    EXPECT_EQ(lid.LocalPosition(), engine::Vec3(0.375f, 0.125f, 0));
    const auto* clips = store.Find<engine::Animation>("pot_clips");
    EXPECT_GE(clips->FindClip("closed"), 0);
    // FindClip gives a negative number for a clip that isn't there.
    EXPECT_LT(clips->FindClip("open"), 0);
    EXPECT_TRUE(clips->RaisesEvent("open", "boil"));

    std::string green(pot);
    // This changes `green` itself, on which the next two steps build.
    it.Write("drawings/kitchen/pot.py", green.replace(green.find("#0000ff"), 7, "#00ff00"));
    // The board and the goals show the pot. The table shows only the plate from the same file,
    // which looks as before.
    EXPECT_EQ(it.Pack(), (Names{"board", "goals"}));
    it.Write("drawings/kitchen/pot.py", green + "# A lid of brass would be nice.\n");
    // The new comment changes the hash of the drawings, but not what they show, so no bundle
    // differs.
    EXPECT_EQ(it.Pack(), Names());
    // A lid without a colour leaves an empty picture, which is a problem and not a bundle.
    it.Write("drawings/kitchen/pot.py", green.replace(green.find("#00ff00"), 7, "none"));
    EXPECT_EQ(it.Pack(), (Names{"board: 'pot_lid' is drawn, but shows nothing"}));
}

TEST(Packer, SaysWhatIsWrongAndWhere)
{
    const struct {
        std::map<const char*, const char*> files;
        const char* problem;
    } cases[] = {
        {{{"a/x.json", "{\n  \"active\": tru\n}"}},
         "a/x.json:2:16: syntax error while parsing value - invalid literal; last read: '\"active\": "
         "tru<U+000A>'"                                                                                                                                            },
        {{{"a/x.json", R"({"children": {"b": {}, "b": {}}})"}},                                        "a/x.json: 'b' comes twice"                                 },
        {{{"a/x.json", "{}"}, {"b/x.json", "{}"}},                                                     "'x' comes twice: in a and in b"                            },
        {{{"a/x.json", R"({"children": {"b": {"Clok": {}}}})"}},
         "a/x.json: x/b: there is no component 'Clok'"                                                                                                             },
        {{{"a/x.json", R"({"SpriteRenderer": {"sprite": "pie"}})"}},
         "a/x.json: x.SpriteRenderer.sprite: there is no Sprite 'pie'"                                                                                             },
        {{{"a/x.json", R"({"use": "y"})"}},                                                            "a/x.json: there is no template 'y' to use"                 },
        {{{"a/x.json", R"({"use": "y"})"}, {"a/y.json", R"({"children": {"b": {"use": "x"}}})"}},
         "a/x.json: 'x' comes to use itself"                                                                                                                       },
        {{{"a/x-y.txt", ""}},                                                                          "a: 'x-y' has to be letters, digits and underscores"        },
        {{{"a/x.sounds.json", "[1]"}},                                                                 "a/x.sounds.json: [json.exception.type_error"               },
        {{{"a/x.docx", ""}},                                                                           "a/x.docx: nothing reads files of this kind"                },
        {{{"a/l.pictures.json", R"({"pictures": {"pie": "drawings/pie"}})"}},
         "a/l.pictures.json: pie: there is no drawing 'drawings/pie'"                                                                                              },
        {{{"a/l.pictures.json", R"({"pictures": {"pie": {"heigth": 3}}})"}, {"a/pie.svg", redSquare}},
         "a/l.pictures.json: pie: there is no setting 'heigth'"                                                                                                    },
        {{{"a/a.drawings.json", R"(["pie"])"}},                                                        "a/a.drawings.json: pie: there is no drawing 'drawings/pie'"},
    };
    for (const auto& [files, problem] : cases) {
        // A new folder for each case keeps the files of one from causing problems in the next.
        Kitchen it;
        for (const auto& [file, content] : files)
            it.Write(Path("bundles") / file, content);
        const std::vector<std::string> result = it.Pack();
        // The beginning is enough, because some texts go on in the words of the JSON library, and
        // other problems may stand beside the one that is looked for.
        EXPECT_TRUE(
            std::ranges::any_of(result, [&](const std::string& line) { return line.starts_with(problem); }))
            << problem << "\n"
            << testing::PrintToString(result);
    }
}

// The cake lacks its picture. The oven and the pie need the cake, and the kitchen needs the oven,
// so their errors only follow from the first and aren't told.
TEST(Packer, TellsOnlyOnceOfAMissingPicture)
{
    Kitchen it;
    it.Write("bundles/a/cake.json", R"({"SpriteRenderer": {"sprite": "cream"}})");
    it.Write("bundles/a/oven.json", R"({"Oven": {"dish": "cake"}})");
    it.Write("bundles/a/pie.json", R"({"use": "cake"})");
    it.Write("bundles/b/kitchen.json", R"({"children": {"oven": {"Oven": {"dish": "oven"}}}})");
    // The names of the bundles come first because they were packed; the problem was found only
    // when they were loaded.
    EXPECT_EQ(it.Pack(),
              (Names{"a", "b", "a/cake.json: cake.SpriteRenderer.sprite: there is no Sprite 'cream'"}));
}

TEST(Packer, RefusesChangesOfWhatIsNotThere)
{
    // Each case changes the children of a template that has a "lid" with a "knob". The first also
    // holds two changes that are allowed, so only "lid2" may be reported. The second makes two
    // mistakes, which come as one problem, joined by a semicolon.
    const std::pair<const char*, const char*> cases[] = {
        {R"("lid": {"children": {"knob": {"active": false}}}, "+spoon": {}, "lid2": null)",
         "big_pot: there is no child 'lid2' to be changed; a new one would be '+lid2'"                                               },
        {R"("lid": {"Lid": null, "children": {"nob": {}}})",
         "big_pot/lid: there is no 'Lid' to be taken away; "
         "big_pot/lid: there is no child 'nob' to be changed; a new one would be '+nob'"                                             },
        {R"("+lid": {})",                                                                   "big_pot: there is a child 'lid' already"},
        {R"("+spoon": {"children": {"+bowl": {}}})",
         "big_pot/spoon: all children are new here, '+bowl' needs no '+'"                                                            },
    };
    for (const auto& [children, problem] : cases) {
        Kitchen it;
        it.Write("bundles/a/pot.json", R"({"children": {"lid": {"children": {"knob": {}}}}})");
        // Doubled braces stand for single ones in the format, and the changes go into the
        // innermost pair.
        it.Write("bundles/a/big_pot.json", fmt::format(R"({{"use": "pot", "children": {{{}}}}})", children));
        // The list has no bundle names, because mistakes in templates are found while reading,
        // before anything is packed.
        EXPECT_EQ(it.Pack(), Names{"a/big_pot.json: " + std::string(problem)});
    }
}

TEST(Packer, AsksTheGameForItsRules)
{
    Kitchen it;
    it.Write("bundles/a/spoon.json", R"({"Spoon": {"recipe": "soup", "name": "spoon_name"}})");
    it.Write("bundles/a/soup.txt", "Stir.");
    it.Write("bundles/a/a.texts.json", R"({"spoon_name": {"english": "Spoon"}})");
    // The pot has what a Spoon expects, a Lid, and the animation raises the event that the Lid
    // waits for.
    it.Write("bundles/a/pot.json",
             R"({"children": {"lid": {"Lid": {}}, "clips": {"Animator": {"animation": "boil"}}}})");
    it.Write("bundles/a/boil.animation.json", R"({"clips": {"boil": {"events": [[1, "open"]]}}})");
    EXPECT_EQ(it.Pack(), Names{"a"});

    it.Write("bundles/a/menu.txt", "");
    // Without its Lid the pot no longer fits the Spoon, wherever the Spoon is used.
    it.Write("bundles/a/pot.json", "{}");
    it.Write("bundles/a/table.json",
             R"({"children": {"spoon": {"Spoon": {"length": 30, "recipe": "soap", "name": "spoon"}}}})");
    // The spoon itself keeps its length of 10 and its good keys, so only the missing Lid is
    // reported for it. The one on the table also has a length of 30 and two wrong keys. The
    // comparison fixes the order of the problems as well.
    EXPECT_EQ(it.Pack(),
              (Names{"a", "CheckMenu: there is nothing on it", "spoon.Spoon: there is no Lid 'pot'",
                     "table/spoon.Spoon: 30 is too long", "table/spoon.Spoon: there is no Lid 'pot'",
                     "table/spoon.Spoon: there is no Term 'spoon'",
                     "table/spoon.Spoon: there is no TextAsset 'soap'"}));
}

TEST(Packer, ChecksWhatAnimationsNeedAndRaise)
{
    // A case without a problem has to pass. The others change either the track or the event of the
    // good one.
    const struct {
        const char* track;
        const char* event;
        const char* problem;
    } cases[] = {
        {"lid:rotation", "open",     nullptr                                                    },
        {"lid:rotation", "lid:Clap", "pot/lid: Lid waits for 'open', which 'boil' doesn't raise"},
        {"lid:rotation", "lid:Clop", "pot: 'boil' calls 'lid:Clop', which isn't there"          },
        {"cap:rotation", "open",     "pot: 'boil' moves 'cap:rotation', which isn't there"      },
        {"lid:alpha",    "open",     "pot: 'boil' moves 'lid:alpha', which isn't there"         },
    };
    for (const auto& [track, event, problem] : cases) {
        SCOPED_TRACE(problem == nullptr ? "good" : problem);
        Kitchen it;
        it.Write("bundles/a/pot.json",
                 R"({"Animator": {"animation": "boil"}, "children": {"lid": {"Lid": {}}}})");
        // The second clip raises "open" too, which mustn't satisfy the Lid: it waits for the event
        // in "boil".
        it.Write("bundles/a/boil.animation.json",
                 fmt::format(
                     R"({{"clips": {{"boil": {{"tracks": {{"{}": [[0, 0], [1, 1]]}}, "events": [[1, "{}"]]}},
                             "cool": {{"events": [[1, "open"]]}}}}}})",
                     track, event));
        const std::vector<std::string> result = it.Pack();
        // A wrong event can cause two problems, since the Lid then misses "open" as well, so the
        // expected one is searched for.
        EXPECT_NE(std::ranges::find(result, problem == nullptr ? "a" : problem), result.end())
            << testing::PrintToString(result);
        // Good content gives a single entry, the name of the bundle.
        EXPECT_EQ(result.size() > 1, problem != nullptr);
    }
}

TEST(Atlas, HoldsEveryPictureWithItsEdgesAround)
{
    std::vector<Image> pictures;
    // The sizes run from 100 to 308 in width and from 120 to 362 in height. Each picture is filled
    // with its own number, which shows whose pixels lie at a place.
    for (int i = 0; i < 60; ++i) {
        Image& picture = pictures.emplace_back(100 + 13 * (i % 17), 120 + 11 * (i % 23));
        std::ranges::fill(picture.Pixels, static_cast<std::uint8_t>(i + 1));
    }
    // Nearly as wide as an atlas can take. Its pixels are 0, unlike those of the others.
    pictures.emplace_back(2040, 1500);

    std::size_t count = 0;
    const std::vector<Atlas> atlases = PackAtlases(pictures);
    EXPECT_LE(atlases.size(), 3u);
    for (const Atlas& atlas : atlases)
        for (const Atlas::Place& place : atlas.Places) {
            ++count;
            const Image& picture = pictures[place.Picture];
            // These are the outermost corners of the margin. They have the picture's value only if
            // its border was repeated all the way.
            for (const int x : {place.X - Atlas::Margin, place.X + picture.Width + Atlas::Margin - 1})
                for (const int y : {place.Y - Atlas::Margin, place.Y + picture.Height + Atlas::Margin - 1})
                    ASSERT_EQ(*atlas.image.At(x, y), picture.Pixels[0]);
        }
    // Together with the checks above, this shows that no picture was left out.
    EXPECT_EQ(count, pictures.size());

    // Five things of four parts, of which two and a half would fit.
    const std::vector<Image> parts(20, Image(600, 600));
    std::vector<std::string> things;
    // Dividing by 4 gives the parts 0 to 3 the name "0", the parts 4 to 7 the name "1", and so on
    // to "4".
    for (int i = 0; i < 20; ++i)
        things.push_back(std::to_string(i / 4));
    EXPECT_EQ(PackAtlases(parts).size(), 3u);
    for (const Atlas& atlas : PackAtlases(parts, things)) {
        // Parts with the same name stay together, so an atlas holds at most two whole things and
        // its count can be divided by four.
        EXPECT_LE(atlas.Places.size(), 8u);
        EXPECT_EQ(atlas.Places.size() % 4, 0u);
    }
    // A picture of 2048 pixels leaves no room for its margins, while the one of 2040 above still
    // fits.
    EXPECT_THROW(PackAtlases({Image(2048, 10)}), std::runtime_error);
}

// What other bundles need of an obstacle or an event stands in its own folder.
TEST(Packer, FillsOtherBundlesFromTheFolderOfWhatTheyShow)
{
    Kitchen it;
    it.Write("drawings/jar.svg", redSquare);
    it.Write("bundles/common/menu.txt", "Soup");
    it.Write("bundles/gameplay_common/words.texts.json", R"({"hello": {"english": "Hello"}})");
    // The folder "for_common" sends its files to the bundle "common", where the recipe is looked
    // for below.
    it.Write("bundles/item_honey/for_common/recipe.txt", "Stir");
    const auto pack = [&](const char* name, std::string_view obstacle) {
        const std::string file = "bundles/item_honey/" + std::string(name) + ".obstacle.json";
        it.Write(file, obstacle);
        const Names result = it.Pack();
        // The file goes after each packing, or the next call would still find the faulty one.
        std::filesystem::remove(it.folder / "content" / file);
        return result;
    };
    // The name is checked before the settings, so the empty object isn't mentioned.
    EXPECT_EQ(pack("hony", "{}"),
              (Names{"item_honey/hony.obstacle.json: there is no obstacle 'hony'; add it to "
                     "game/board/data/ItemId.cpp"}));
    EXPECT_EQ(pack("honey", R"({"level": 3, "icon": "drawings/jar", "name": {"english": "Honey"}})"),
              (Names{"item_honey/honey.obstacle.json: 'text' is missing"}));
    // The earlier tries ended while reading and wrote nothing, so all three bundles are packed for
    // the first time.
    EXPECT_EQ(pack("honey", R"({"level": 3, "icon": "drawings/jar", "name": {"english": "Honey"},
                                "text": {"english": "Lick it."}})"),
              (Names{"common", "gameplay_common", "item_honey"}));

    engine::Container container;
    BundleStore& store = container.Add<BundleStore>();
    container.Open();
    // The bundle of the honey stays unloaded: what is found has to come from the other two.
    ASSERT_TRUE(store.LoadNow("common", it.folder / "bundles/common"));
    ASSERT_TRUE(store.LoadNow("gameplay_common", it.folder / "bundles/gameplay_common"));
    EXPECT_NE(store.Find<engine::TextAsset>("recipe"), nullptr);
    // An icon for goals is 160 pixels high at 160 pixels a unit.
    EXPECT_EQ(store.Find<Sprite>("goal_honey")->WorldSize(), engine::Vec2(1, 1));
    // There is no "portrait" in the file, so the icon takes its place.
    EXPECT_NE(store.Find<Sprite>("next_honey"), nullptr);
    // The 72 is the id that Kitchen gives for "honey".
    EXPECT_TRUE(store.Find<engine::TextTable>("obstacles")->Terms.contains("tutorial_new_item_72"));
}

} // namespace
} // namespace tools
