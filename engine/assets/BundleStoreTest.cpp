/*
 * Tests BundleStore with real archives. Shelf packs them into a temporary folder and holds a store
 * in a container with a frame clock, so each test starts with an empty store. The tests load a
 * bundle, at once or over frames, look at what can be found, and compare the caught log with what
 * they expect. Taking the log also empties it, so each check sees only the lines since the one
 * before.
 */
#include "engine/assets/BundleStore.h"

#include "engine/Frame.h"
#include "engine/assets/BundleIndex.h"
#include "engine/data/Archive.h"
#include "engine/data/Json.h"
#include "engine/runtime/FrameClock.h"
#include "engine/scene/Transform.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/testing/TemporaryFolder.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#define QOI_NO_STDIO
#include <qoi.h>

namespace engine {
namespace {

using Path = std::filesystem::path;

// The order of the members matters: the store is made in the container, and the clock is declared
// before the container so that it outlives it.
struct Shelf {
    testing::TemporaryFolder folder;
    testing::CaughtLog log;
    FrameClock clock;
    Container container;
    BundleStore& store = container.Add<BundleStore>();

    explicit Shelf(FrameClock::Mode mode = FrameClock::Mode::Virtual) : clock(mode)
    {
        // Has to be there before Open, as the store gets its _frameClock injected.
        container.AddExisting(clock);
        container.Open();
    }

    // A bundle with the files and an 8 x 4 pixel atlas of two pictures.
    Path Make(const std::string& name, const std::map<std::string, std::string>& files, int version = 1)
    {
        // The folder has a suffix because the archive itself takes the plain name. Files from an
        // earlier Make with the same name are still in it and are packed again.
        const Path content = folder / (name + "_content");
        std::filesystem::create_directories(content);
        const std::vector<std::uint8_t> pixels(8 * 4 * 4, 255);
        const qoi_desc facts{.width = 8, .height = 4, .channels = 4, .colorspace = QOI_SRGB};
        int size = 0;
        // qoi_encode allocates with malloc, so the picture has to be released with free.
        const std::unique_ptr<void, decltype(&std::free)> picture(qoi_encode(pixels.data(), &facts, &size),
                                                                  &std::free);
        // The first picture is the left half of the atlas, as X and Y stay 0, and the second is
        // the right half. The sheet has the bundle's name as its key.
        const BundleIndex index{
            .Version = version,
            .Atlases = {{.File = "0.qoi", .Width = 8, .Height = 4}},
            .Pictures = {{.Key = name + "_1", .Width = 4, .Height = 4},
                        {.Key = name + "_2", .X = 4, .Width = 4, .Height = 4, .PixelsPerUnit = 2}},
            .Sheets = {{.Key = name, .Pictures = {name + "_1", name + "_2"}}}
        };
        EXPECT_TRUE(WriteFile(content / "0.qoi", {static_cast<char*>(picture.get()), std::size_t(size)}));
        EXPECT_TRUE(WriteFile(content / BundleIndex::FileName, ToJson(index)));
        // Written last, so that a test can replace "0.qoi" or the index with a broken one.
        for (const auto& [file, text] : files)
            EXPECT_TRUE(WriteFile(content / file, text));
        EXPECT_TRUE(Archive::Pack(content, folder / name));
        return folder / name;
    }

    int FramesOf(Task<bool> loading)
    {
        // A load that never ends gives 100 instead of hanging the test.
        int frames = 0;
        while (!loading.IsFinished() && ++frames < 100)
            Frame::Run(16ms);
        return frames;
    }
};

TEST(BundleStore, FindsAssetsByTheirKeyAndType)
{
    Shelf it;
    ASSERT_TRUE(it.store.LoadNow("die", it.Make("die", {
                                                           {"board.json",       R"({"children": {"cell": {}}})"},
                                                           {"prices.data.json", "[1]"                          }
    })));

    const Sprite* second = it.store.Find<Sprite>("die_2");
    ASSERT_NE(second, nullptr);
    EXPECT_EQ(second->Uv, (Rect{
                              {0.5f, 0},
                              {1,    1}
    }));
    // 4 pixels at 2 pixels per unit are 2 units.
    EXPECT_EQ(second->WorldSize(), Vec2(2, 2));
    EXPECT_EQ(second->texture->Width(), 8);
    EXPECT_EQ(it.store.Find<SpriteSheet>("die")->Sprites.at(1), second);
    EXPECT_EQ(it.store.Find<TextAsset>("prices")->Text, "[1]");
    EXPECT_EQ(it.store.Find<Template>("board")->Make(it.container).transform().ChildCount(), 1);
    EXPECT_EQ(it.store.Find<Template>("prices"), nullptr);
    // The sheet "die" counts as an asset, while the index and the atlas file have no keys.
    EXPECT_EQ(it.store.Keys("die"), (std::vector<std::string>{"board", "die", "die_1", "die_2", "prices"}));
    EXPECT_EQ(it.log.Take(), "");
}

TEST(BundleStore, LoadsWhileFramesGoOn)
{
    Shelf it;
    const Path file = it.Make("die", {});
    Task<bool> first = it.store.Load("die", file);
    // Joins the first load instead of reading the file again, so it ends together with it.
    Task<bool> second = it.store.Load("die", file);
    EXPECT_FALSE(it.store.HasKey("die"));
    // One frame after the reading has started and one after the only atlas.
    EXPECT_EQ(it.FramesOf(std::move(first)), 2);
    EXPECT_TRUE(second.IsFinished() && second.Result());
    EXPECT_TRUE(it.store.HasKey("die"));

    // Loading also works in real time.
    Shelf other(FrameClock::Mode::RealTime);
    Task<bool> loading = other.store.Load("cup", other.Make("cup", {}));
    // The number of frames depends on how fast the file is read, so it isn't checked here.
    while (!loading.IsFinished())
        Frame::Run(1ms);
    EXPECT_TRUE(loading.Result());
}

TEST(BundleStore, WhatWasFoundStaysAfterUnloading)
{
    Shelf it;
    const Path file = it.Make("die", {
                                         {"board.json", "{}"}
    });
    ASSERT_TRUE(it.store.LoadNow("die", file));
    const Sprite* sprite = it.store.Find<Sprite>("die_1");
    // Has to be found before the unloading: a template is made on demand, which needs the open
    // archive.
    const Template* board = it.store.Find<Template>("board");

    EXPECT_TRUE(it.store.Unload("die"));
    EXPECT_FALSE(it.store.Unload("die"));
    EXPECT_FALSE(it.store.HasKey("die_1"));
    // The texture is still there but has shrunk to its one transparent pixel.
    EXPECT_EQ(sprite->texture->Width(), 1) << "its pixels should have gone";
    board->Make(it.container);

    ASSERT_TRUE(it.store.LoadNow("die", file));
    // The version is the same, so the store reuses its objects and the old pointers show the new
    // pixels.
    EXPECT_EQ(it.store.Find<Sprite>("die_1"), sprite);
    EXPECT_EQ(it.store.Find<Template>("board"), board);
    EXPECT_EQ(sprite->texture->Width(), 8);

    // A newer version has assets of its own.
    it.store.Unload("die", BundleStore::Pictures::Keep);
    // Make overwrites the same archive file, so only the version tells the store that this is
    // another content.
    ASSERT_TRUE(it.store.LoadNow("die", it.Make("die", {}, /*version*/ 2)));
    EXPECT_NE(it.store.Find<Sprite>("die_1"), sprite);
    // Keep left the pixels alone, and the new version has a texture of its own.
    EXPECT_EQ(sprite->texture->Width(), 8);
}

TEST(BundleStore, GoesOnWithoutWhatIsBroken)
{
    Shelf it;
    const Path file = it.Make("die", {
                                         {"0.qoi", "qoif\xFF\xFF\xFF\xFF"},
                                         {"torn.json", R"({"children": )"},
                                         {"deep.json", std::string(1'000'000, '[')},
                                         {"wrong.json", R"({"Transform": {"colour": 1}})"},
                                         {"noise.wav", "no sound"},
                                         {"title.txt", "Simmer"}
    });
    ASSERT_TRUE(it.store.LoadNow("die", file));
    // Pictures and sounds are checked while the bundle loads. The broken templates are silent
    // until somebody asks for them.
    EXPECT_EQ(it.log.Take(), "die/0.qoi is no picture of the right size\n"
                             "die/noise.wav: The sound is neither OGG nor WAV.\n");
    EXPECT_EQ(it.store.Find<Template>("wrong"), nullptr);
    EXPECT_EQ(it.log.Take(), "die/wrong.json: wrong.Transform: there is no field 'colour'\n");
    EXPECT_EQ(it.store.Find<Template>("deep"), nullptr);
    EXPECT_EQ(it.log.Take(), "die/deep.json: it is nested too deeply\n");
    EXPECT_EQ(it.store.Find<Template>("torn"), nullptr);
    // The rest of the line is the JSON parser's own wording, so only its beginning is checked.
    EXPECT_NE(it.log.Take().find("die/torn.json: "), std::string::npos);
    EXPECT_EQ(it.store.Find<Template>("torn"), nullptr);
    EXPECT_EQ(it.log.Take(), "") << "one error is enough";
    EXPECT_EQ(it.store.Find<TextAsset>("title")->Text, "Simmer");
    EXPECT_NE(it.store.Find<Sprite>("die_1"), nullptr) << "it is only invisible";
}

TEST(BundleStore, RefusesWhatIsNoBundle)
{
    Shelf it;
    const std::string good = *ReadFile(it.Make("die", {}));
    // In "huge pictures" the 20 atlases would take 64 MiB each, 1280 MiB together. In "no atlas" a
    // picture refers to an atlas although the index lists none.
    const struct {
        const char* name;
        std::string content;
    } cases[] = {
        {"empty", ""},
        {"half", good.substr(0, good.size() / 2)},
        {"other data", std::string(10000, 'x')},
        {"no index", *ReadFile(it.Make("cup", {{"index.json", "{"}}))},
        {"huge pictures",
         *ReadFile(it.Make(
             "pot", {{"index.json",
               ToJson(BundleIndex{.Atlases = {20, {.File = "0.qoi", .Width = 4096, .Height = 4096}}})}}))},
        {"no atlas",
         *ReadFile(it.Make("mug", {{"index.json", R"({"version": 1, "pictures": [{"key": "a"}]})"}}))},
    };
    for (const auto& [name, content] : cases) {
        SCOPED_TRACE(name);
        ASSERT_TRUE(WriteFile(it.folder / "broken", content));
        // Drops what earlier steps have logged, so that the count below covers this load alone.
        it.log.Take();
        EXPECT_FALSE(it.store.LoadNow("broken", it.folder / "broken"));
        const std::string log = it.log.Take();
        EXPECT_NE(log.find("broken"), std::string::npos);
        EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
    }

    // The same key in another bundle.
    ASSERT_TRUE(it.store.LoadNow("die", it.folder / "die"));
    // The same file under another name, so all its keys are taken. The log names only the first in
    // alphabetical order, "die".
    EXPECT_FALSE(it.store.LoadNow("copy", it.folder / "die"));
    EXPECT_EQ(it.log.Take(), "copy can't be loaded: 'die' is also in die\n");
}

// Any damage to any part of the file is noticed or harmless.
TEST(BundleStore, SurvivesDamage)
{
    Shelf it;
    const std::string good = *ReadFile(it.Make("die", {
                                                          {"board.json", "{}"}
    }));
    for (std::size_t i = 0; i < good.size(); i += 7) {
        std::string content = good;
        // Flips a single bit. Steps of 7 bytes also change which one: byte 0 has bit 0 flipped,
        // byte 7 bit 7, byte 14 bit 6, so all eight get their turn.
        content[i] = static_cast<char>(content[i] ^ (1 << i % 8));
        ASSERT_TRUE(WriteFile(it.folder / "die", content));
        // A new store for each round, since the old one would know the version and reuse the
        // assets of an earlier round.
        Container container;
        BundleStore& store = container.Add<BundleStore>();
        container.Open();
        // Either result is fine. Asking for each key as a Template also makes "board", which
        // loading alone leaves unread.
        if (store.LoadNow("die", it.folder / "die"))
            for (const std::string& key : store.Keys("die"))
                store.Find<Template>(key);
    }
}

} // namespace
} // namespace engine
