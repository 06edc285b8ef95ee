#include "app/AppServices.h"
#include "app/Signals.h"
#include "app/persistence/Prefs.h"
#include "app/startup/BaseSceneController.h"
#include "app/startup/Scenes.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/rewards/RewardStage.h"
#include "economy/rewards/RewardTooltipManager.h"
#include "economy/rewards/RewardVisual.h"
#include "engine/Frame.h"
#include "engine/SignalBus.h"
#include "engine/data/Json.h"
#include "engine/runtime/Application.h"

#include <cstdlib>
#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <string_view>

namespace {

using namespace game;

std::vector<Reward> shownRewards;
bool isTooltip = false;

// Hands the rewards to the player again and again, as soon as he sees the map.
class Gallery : public Initializable {
public:
    void Initialize() override
    {
        _prefs.SetInt("CurrentLevelIndex", 5);
        _bus.Subscribe(this, &Gallery::OnSceneChanged);
        _bus.Subscribe(this, &Gallery::OnTopSceneChanged);
    }

private:
    void OnTopSceneChanged(const TopSceneChangedSignal& signal) { _scene = signal.CurrentTopScene; }
    void OnSceneChanged(const SceneChangedSignal& signal)
    {
        if (signal.Next == SceneType::Meta)
            Launch(Show());
    }

    Task<> Show()
    {
        auto& show = *_scene->Find<RewardDistributeSystem>();
        for (;;) {
            co_await Delay(1s);
            if (isTooltip) {
                _scene->Find<RewardTooltipManager>()->ShowTooltip(shownRewards,
                                                                  _scene->Find<RewardStage>()->Rectangle());
                co_await Delay(3s);
                continue;
            }
            _scene->Find<RewardManager>()->GiveRewards(shownRewards, {}, Grant::Unclaimed);
            auto rewards = show.DistributeRewards(shownRewards, {.Scale = 1.5f});
            for (const auto& reward : rewards) {
                reward.RewardVisual->AnimateSpawn(reward.SpawnPoint);
                co_await Delay(80ms);
            }
            co_await Delay(1s);
            co_await show.CollectRewards(std::move(rewards));
        }
    }

    SignalBus& _bus = inject;
    UserPrefs& _prefs = inject;

    BaseSceneController* _scene = nullptr;
};

void Fill(Container& process)
{
    BindAppServices(process);
    BindScenes(process);
    process.Add<Gallery>();
}

} // namespace

// Shows how rewards come out and fly to where they are counted:
//     rewards coin 250 xp 3 hammer 1 --headless --frames 400 --picture-at 200-400/10:strip.png
//     rewards --tooltip coin 250 xp 3 ...
//                              shows a tooltip that lists them
// What follows the rewards is as for the game.
int main(int count, char** arguments)
try {
    int next = 1;
    if (count > 1 && std::string_view(arguments[1]) == "--tooltip") {
        isTooltip = true;
        ++next;
    }
    for (; next + 1 < count && !std::string_view(arguments[next]).starts_with("-"); next += 2)
        shownRewards.push_back(nlohmann::json{
            {"reward_type", arguments[next]               },
            {"amount",      std::atoi(arguments[next + 1])}
        }
                                   .get<Reward>());
    arguments[next - 1] = arguments[0];
    return Run({.Title = "Rewards", .Fill = &Fill}, count - next + 1, arguments + next - 1);
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
