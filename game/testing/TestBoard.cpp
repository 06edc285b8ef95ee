/*
 * Runs a level without the game around it and lets tests step it and read it as text. The
 * constructors build a Scene, which supplies either bare templates made from JSON here or the
 * shipped ones, then parse the drawn level, load it into a child container and start it. After
 * that nothing moves until Run, Settle or FindMoves runs frames. Draw and At read the level's data
 * directly, so they show the state after the last frame.
 */
#include "testing/TestBoard.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/IGoalPanel.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelServices.h"
#include "board/level/LevelTry.h"
#include "board/level/RemainingMoveMeritocracyData.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/animation/Animation.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "mechanics/IItemTemplates.h"
#include "mechanics/PossibleMatchData.h"
#include "specials/enhanced/EnhancedSignals.h"
#include "testing/ShippedTemplates.h"
#include "testing/TestItem.h"
#include "testing/TestProcess.h"
#include "ui/audio/AudioManager.h"
#include "ui/settings/SettingsModel.h"

#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace game {

namespace {

using Json = nlohmann::ordered_json;

// Items and effects without a look.
class TestTemplates : public IItemTemplates, public AssetSource {
public:
    // Load reads this when it builds a template, so it must be set before the items are loaded.
    bool HasRealSpecialItems = false;

    Task<> Load(std::vector<int> itemIds) override
    {
        for (const int id : itemIds) {
            Json item{
                {"visualParent", ""      },
                {"visualRoot",   "visual"}
            };
            Json visual{
                {"VisualRoot", Json::object()}
            };
            // Real special items need an animator and an effect for being zapped; the clips come
            // from FindAsset.
            if (IsRealSpecialItem(id)) {
                item["zappedEffect"] = "zapped";
                item["animator"] = "visual";
                visual["Animator"]["animation"] = "clips";
            }
            const Json content{
                {ClassOf(id),    item                },
                {"VisualParent", Json::object()      },
                {"children",     {{"visual", visual}}}
            };
            // An id that is loaded again keeps its first template. Nodes of a std::map don't move,
            // so references from Get stay valid when more items are added.
            _templates.try_emplace(id, "item", content, *this);
        }
        co_return;
    }
    // Throws std::out_of_range for an id that hasn't been loaded.
    const Template& Get(int itemId) const override { return _templates.at(itemId); }
    const Template* FindEffect(std::string_view) const override { return &_effect; }

private:
    bool IsRealSpecialItem(int id) const { return HasRealSpecialItems && ItemId::IsSpecialItemOrCombo(id); }

    // Chooses the item's class in three steps. The ids of the first switch get their class whether
    // special items are real or not. Of the rest, those that aren't real special items become a
    // TestItem. So a Rocket is a "TestItem" on a plain board and a "Rocket" on a real one.
    const char* ClassOf(int id) const
    {
        switch (id) {
        case ItemId::IceBox:
            return "TestWideItem";
        case ItemId::Jam:
            return "TestSpreadingItem";
        case ItemId::Biscuit1:
            return "TestTileableItem";
        case ItemId::CandyStick:
            return "TestHiderItem";
        case ItemId::EmptySpreadingItem:
            return "EmptySpreadingItem";
        case ItemId::StaticProxyItem:
            return "StaticProxyItem";
        default:
            break;
        }
        if (!IsRealSpecialItem(id))
            return "TestItem";
        switch (id) {
        case ItemId::Rocket:
        case ItemId::SingleAxisRocketHorizontal:
        case ItemId::SingleAxisRocketVertical:
        case ItemId::RocketRocket:
        case ItemId::TNTRocket:
            return "Rocket";
        case ItemId::TNT:
        case ItemId::SmallTNT:
        case ItemId::TNTTNT:
            return "TNT";
        case ItemId::Discoball:
            return "Discoball";
        case ItemId::DiscoballDiscoball:
            return "DiscoballDiscoball";
        default:
            // Real special items that aren't named above all end here.
            return "Helibomb";
        }
    }

    // The name is ignored: a request for an Animation gets the same clips, and other types get
    // null.
    void* FindAsset(TypeTag type, std::string_view) override
    {
        return type == TagOf<Animation>() ? &_clips : nullptr;
    }

    std::map<int, Template> _templates;
    // The clips are empty but for the two pops, which raise "explode" at 0.2 s, so about 12 frames
    // of 1/60 s after they begin.
    Animation _clips{"clips", Json::parse(R"json({"clips": {
        "idle": {}, "creation": {}, "pre_level_creation": {}, "struck": {}, "slide": {},
        "pop": {"events": [[0.2, "explode"]]}, "enhanced_pop": {"events": [[0.2, "explode"]]}
    }})json"),
                     *this};
    Template _effect{"effect", Json::parse(R"json({
        "Effect": {"visualParent": ""}, "VisualParent": {},
        "ParticleSystem": {"effect": {"bursts": [{}], "duration": 0.1, "life": 0.2}}
    })json"),
                     *this};
};

class TestPanel : public IGoalPanel, public IEnhancedMeter {
public:
    Vec3 GetMeterPosition() const override { return {0, 10, 0}; }
    Vec3 GetCollectPosition(int) const override { return {0, 10, 0}; }
    Task<> PlayGoalCompletedTickAnimation(int, Vec2) override { return {}; }
};

} // namespace

// Holds the process and the scene container that the level's container is put into. The
// constructors differ in the templates they add, which must happen before Open opens the
// container.
struct TestBoard::Scene {
    TestProcess process{&BindAudio};
    Container& container = process.AddScene();

    explicit Scene(SpecialItems specialItems)
    {
        container.Add<TestTemplates, IItemTemplates>();
        Open();
        // Set after Open but still in time, as TestBoard makes and loads its level after the Scene
        // is complete.
        container.Get<TestTemplates>().HasRealSpecialItems = specialItems == SpecialItems::Real;
    }

    explicit Scene(Content)
    {
        container.Add<ShippedTemplates, IItemTemplates>();
        Open();
    }

    void Open()
    {
        // There are no sounds.
        process.Get<SettingsModel>().Toggle(Setting::Sound);
        DeclareLevelSignals(container);
        container.Add<GameplayAreaOffset>();
        container.Add<LastPlayedLevelData>();
        container.Add<RemainingMoveMeritocracyData>();
        container.Add<TestPanel, IGoalPanel, IEnhancedMeter>();
        container.Open();
    }
};

TestBoard::TestBoard(const DrawnLevel& level, SpecialItems specialItems)
    : TestBoard(level, std::make_unique<Scene>(specialItems))
{
}

TestBoard::TestBoard(const DrawnLevel& level, Content content)
    : TestBoard(level, std::make_unique<Scene>(content))
{
}

TestBoard::TestBoard(const DrawnLevel& level, std::unique_ptr<Scene> scene)
    : _scene(std::move(scene)), _data(level.Parse())
{
    // Seeded before the level exists, so that loading and playing draw the same random numbers
    // each time for the same seed.
    Random::Seed(level.Seed);
    _level = &_scene->container.AddChild("level");
    _level->AddExisting(Object::Make(*_level, "level").transform());
    AddLevelServices(*_level);
    _level->Open();
    // Start follows without a frame in between, so the load must be finished when Launch returns.
    // Both kinds of templates help with that, as their Load doesn't suspend.
    Launch(Get<Level>().Load(_data, {.LevelNo = 5, .IsEnhancedUnlocked = true}));
    Get<Level>().Start();
}

// Defined here, where Scene is a complete type, as the unique_ptr needs it to delete one.
TestBoard::~TestBoard() = default;

void TestBoard::Run(int frames)
{
    for (int i = 0; i < frames; ++i)
        Frame::Run(FrameTime);
}

void TestBoard::Settle()
{
    RunUntil([this] { return Get<LevelSettleData>().IsSettled; });
}

void TestBoard::FindMoves()
{
    // Both must hold after the same frame: moves found while the board is still moving don't
    // count.
    RunUntil([this] {
        return Get<LevelSettleData>().IsSettled &&
               Get<PossibleMatchData>().State == PossibleMatchData::SearchState::Ready;
    });
}

template <class Condition> void TestBoard::RunUntil(Condition condition)
{
    // 3600 frames, a minute at the usual FrameTime. A frame runs before the first check, so a
    // swipe made just before has a chance to unsettle the board. On a timeout the exception
    // carries the drawing, to show where the board got stuck.
    constexpr int longest = 60 * 60;
    for (int i = 0; i < longest; ++i) {
        Run();
        if (condition())
            return;
    }
    throw std::runtime_error("The board doesn't come to rest:\n" + Draw());
}

void TestBoard::Remove(const GridIndex& cell)
{
    Get<Level>().RemoveItemDataAndDespawn(At(cell));
}

PopSource TestBoard::Cause()
{
    // The transaction is made at the first call and kept, so all pops that a test causes belong to
    // the same one.
    if (_cause == nullptr)
        _cause = &Get<TransactionManager>().CreateTransaction<PopTransaction>();
    return PopSource(*_cause);
}

std::string TestBoard::Draw(int layer)
{
    std::string drawing;
    const LevelData& levelData = Get<LevelData>();
    for (int y = 0; y < levelData.Height(); ++y) {
        for (int x = 0; x < levelData.Width(); ++x) {
            const int id = levelData[{x, y, layer}].Id;
            // Null cells are drawn like empty ones. Rows follow y from 0 and each ends with a line
            // break, so a board 3 wide and 2 high gives 8 characters.
            drawing += ToLetter(id == ItemId::Null ? ItemId::Empty : id);
        }
        drawing += '\n';
    }
    return drawing;
}

const ItemData& TestBoard::At(const GridIndex& cell)
{
    return Get<LevelData>()[cell];
}

} // namespace game
