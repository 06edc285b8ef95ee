#include "testing/TestBoard.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/LastPlayedLevelData.h"
#include "board/items/RemainingMoveMeritocracyData.h"
#include "board/level/IGoalPanel.h"
#include "board/level/Level.h"
#include "board/level/LevelServices.h"
#include "board/level/LevelTry.h"
#include "board/transactions/LevelSettleData.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/SignalBus.h"
#include "engine/Template.h"
#include "mechanics/IItemTemplates.h"
#include "mechanics/PossibleMatchData.h"
#include "testing/TestItem.h"
#include "testing/TestProcess.h"
#include "ui/audio/AudioManager.h"
#include "ui/settings/SettingsModel.h"

#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace game {

namespace {

const char* ClassOf(int itemId)
{
    switch (itemId) {
    case ItemId::IceBox:
        return "TestWideItem";
    case ItemId::Jam:
        return "TestSpreadingItem";
    case ItemId::CandyStick:
        return "TestHiderItem";
    case ItemId::EmptySpreadingItem:
        return "EmptySpreadingItem";
    case ItemId::StaticProxyItem:
        return "StaticProxyItem";
    default:
        return "TestItem";
    }
}

class TestTemplates : public IItemTemplates {
public:
    Task<> Load(std::vector<int> itemIds) override
    {
        struct : AssetSource {
            void* FindAsset(TypeTag, std::string_view) override { return nullptr; }
        } noAssets;
        for (const int id : itemIds) {
            nlohmann::ordered_json content;
            content[ClassOf(id)] = {
                {"itemId",       id      },
                {"visualParent", ""      },
                {"visualRoot",   "visual"}
            };
            content["VisualParent"] = nlohmann::ordered_json::object();
            content["children"]["visual"]["VisualRoot"] = nlohmann::ordered_json::object();
            _templates.try_emplace(id, "item", content, noAssets);
        }
        co_return;
    }
    const Template& Get(int itemId) const override { return _templates.at(itemId); }

private:
    std::map<int, Template> _templates;
};

class TestGoalPanel : public IGoalPanel {
public:
    Vec3 GetCollectPosition(int) const override { return {0, 10, 0}; }
    bool IsGoalVisuallyCompleted(int) const override { return false; }
};

} // namespace

struct TestBoard::Scene {
    TestProcess process{&BindAudio};
    Container& container = process.AddScene();

    Scene()
    {
        // There are none.
        process.Get<SettingsModel>().Toggle(Setting::Sound);
        DeclareLevelSignals(container);
        container.Add<GameplayAreaOffset>();
        container.Add<LastPlayedLevelData>();
        container.Add<RemainingMoveMeritocracyData>();
        container.Add<TestGoalPanel, IGoalPanel>();
        container.Add<TestTemplates, IItemTemplates>();
        container.Open();
    }
};

TestBoard::TestBoard(const DrawnLevel& level) : _scene(std::make_unique<Scene>()), _data(level.Parse())
{
    Random::Seed(level.Seed);
    _level = &_scene->container.AddChild("level");
    _level->AddExisting(Object::Make(*_level, "level").transform());
    AddLevelServices(*_level);
    _level->Open();
    Launch(Get<Level>().Load(_data, {.LevelNo = 5}));
    Get<Level>().Start();
}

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
    RunUntil([this] {
        return Get<LevelSettleData>().IsSettled &&
               Get<PossibleMatchData>().State == PossibleMatchData::SearchState::Ready;
    });
}

template <class Condition> void TestBoard::RunUntil(Condition condition)
{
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
