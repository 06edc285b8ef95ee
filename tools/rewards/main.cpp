/*
 * A small program that runs the game with an added Gallery, which plays reward effects over and
 * over once the map is reached. main() takes the mode and the pairs of reward and amount from the
 * command line, keeps them in two globals and passes the remaining arguments to Run(). The Gallery
 * learns of scenes through signals: one gives it the scene in which it finds services, the other
 * starts the endless Show() task. Each round of that task plays the one show that the mode
 * selects.
 */
#include "app/AppServices.h"
#include "app/Signals.h"
#include "app/persistence/Prefs.h"
#include "app/startup/BaseSceneController.h"
#include "app/startup/Scenes.h"
#include "board/level/LastPlayedLevelData.h"
#include "economy/RewardManager.h"
#include "economy/rewards/MetaLiveopsRewardTokenRewardVisual.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/rewards/RewardStage.h"
#include "economy/rewards/RewardTooltipManager.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/runtime/Application.h"
#include "meta/screens/LevelWonRewardsAttention.h"
#include "ui/attention/AttentionManager.h"
#include "ui/effects/DiceAndCookTokenEffect.h"
#include "ui/effects/UIEffectLoader.h"
#include "ui/effects/UIHitEffect.h"
#include "ui/effects/UIProgressTokenEffect.h"

#include <algorithm>
#include <cstdlib>
#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <string_view>

namespace {

using namespace game;

// main() fills both before Run(), and the Gallery only reads them. An empty mode stands for the
// plain show of rewards.
std::vector<Reward> shownRewards;
std::string_view mode;

// Shows them again and again, as soon as the player sees the map.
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
        // Has no end of its own. The delay at the start of each round separates the shows and
        // keeps the loop from spinning.
        for (;;) {
            co_await Delay(1s);
            if (mode == "--tooltip")
                co_await ShowTooltip();
            else if (mode == "--won")
                co_await ShowWonRewards();
            else if (mode == "--tokens")
                co_await ShowTokens();
            else
                co_await ShowRewards();
        }
    }

    Task<> ShowRewards()
    {
        Get<RewardManager>().GiveRewards(shownRewards, {}, Grant::Unclaimed);
        auto& show = Get<RewardDistributeSystem>();
        auto rewards = show.DistributeRewards(shownRewards, {.Scale = 1.5f});
        // The visuals appear one after another: with five rewards, the last comes 320 ms after the
        // first. After another second all are handed over to be collected, and `rewards` must not
        // be used any more.
        for (const auto& reward : rewards) {
            reward.RewardVisual->AnimateSpawn(reward.SpawnPoint);
            co_await Delay(80ms);
        }
        co_await Delay(1s);
        co_await show.CollectRewards(std::move(rewards));
    }

    Task<> ShowWonRewards()
    {
        Get<RewardManager>().GiveRewards(shownRewards, {}, Grant::Unclaimed);
        // The level's data gets the rewards before the attention is requested, so that they are
        // there when it looks for them.
        Get<LastPlayedLevelData>().Rewards = shownRewards;
        auto& attentions = Get<AttentionManager>();
        attentions.AddInTurn(attentions.RequestAttention<LevelWonRewardsAttention>());
        // Nothing here waits for the attention to finish, so a fixed time passes before the next
        // round.
        co_await Delay(4s);
    }

    Task<> ShowTooltip()
    {
        Get<RewardTooltipManager>().ShowTooltip(shownRewards, Get<RewardStage>().Rectangle());
        co_await Delay(3s);
    }

    Task<> ShowTokens()
    {
        const Vec3 middle = Get<RewardStage>().transform().Position();
        // Further out than the middle by 80% in x and 50% in y: a middle of (5, 4) gives (9, 6).
        const Vec3 button = middle + Vec3(0.8f * middle.x, 0.5f * middle.y, 0);
        auto& effects = Get<UIEffectLoader>();
        // Play and Collect are awaited, so the tokens come one by one. The hit at the button
        // isn't, and may still run when the next token begins.
        for (const char* const name :
             {"UIEpisodeProgressEffect", "CityTourProgressEffect", "IconicTastesProgressEffect"}) {
            auto& token = effects.GetEffect<UIProgressTokenEffect>(name);
            co_await token.Play(middle);
            co_await Delay(100ms);
            co_await token.Collect(button);
            effects.GetEffect<UIHitEffect>("UIProgressHitEffect").Play(button);
        }

        // Shows the token once for each multiplier, which has to be set before the visual is
        // updated.
        for (const int bet : {1, 3}) {
            Get<LastPlayedLevelData>().CurrentBetMultiplier = bet;
            auto& tokens =
                *Get<RewardVisualLoader>().GetRewardVisualPrefab<MetaLiveopsRewardTokenRewardVisual>(
                    RewardTypes::LiveopsRewardToken);
            tokens.UpdateVisual({RewardTypes::LiveopsRewardToken, 12});
            tokens.SetVisual(_bundles.Find<Sprite>("ticket"));
            tokens.transform().SetPosition(middle);
            co_await tokens.AnimateCollect(button);
        }

        co_await effects.GetEffect<DiceAndCookTokenEffect>("DiceAndCookTokenEffect")
            .Play({.Picture = _bundles.Find<Sprite>("tomato"),
                   .Amount = 40,
                   .Start = middle,
                   .Target = button});
    }

    // Looks in the current scene at each call, so it keeps no services of a scene that is gone. It
    // needs a TopSceneChangedSignal to have come first, and a scene that has the service, since
    // neither pointer is checked.
    template <class T> T& Get() { return *_scene->Find<T>(); }

    BundleStore& _bundles = inject;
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

constexpr const char* usage = R"(Shows how rewards come out and fly to where they are counted:

  rewards coin 250 xp 3 hammer 1 ...   The options below follow
  rewards --won money 900 xp 1 ...     Let them come out of the play button, as after a level
  rewards --tooltip coin 250 xp 3 ...  Show a tooltip that lists them
  rewards --tokens ...                 Show what flies to the map's progress and to live events

)";

} // namespace

int main(int count, char** arguments)
try {
    // Doesn't return here: "--help" is no mode and no reward, so it goes on to Run() with the
    // other options.
    if (count > 1 && arguments[1] == std::string_view("--help"))
        fmt::print("{}", usage);
    int next = 1;
    constexpr std::string_view modes[] = {"--won", "--tooltip", "--tokens"};
    if (count > 1 && std::ranges::find(modes, arguments[1]) != std::end(modes))
        mode = arguments[next++];
    // Takes pairs up to the first argument with a leading '-'. A last name without an amount is
    // left over for Run(), and an amount that is no number counts as 0.
    for (; next + 1 < count && arguments[next][0] != '-'; next += 2)
        shownRewards.push_back(nlohmann::json{
            {"reward_type", arguments[next]               },
            {"amount",      std::atoi(arguments[next + 1])}
        }
                                   .get<Reward>());
    // Puts the program's name right before the leftover arguments, so that they look like a normal
    // command line. In `rewards --won money 900 xp 1 --help`, next ends at 6, the name goes to
    // place 5, and Run() gets 7 - 6 + 1 = 2 arguments: the name and "--help".
    arguments[next - 1] = arguments[0];
    return Run({.Title = "Rewards", .Fill = &Fill}, count - next + 1, arguments + next - 1);
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
