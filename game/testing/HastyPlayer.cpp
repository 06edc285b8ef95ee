/*
 * Drives a game by chance through its models and scenes instead of touches, then checks that the
 * server has kept up. Act starts from the map and picks one action; a level that it plays leads
 * back there. Progress gathers what the device knows under the server's names, and FindDifference
 * holds it against the record that the server shows.
 */
#include "testing/HastyPlayer.h"

#include "app/persistence/DatabaseManager.h"
#include "app/startup/SceneManager.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LevelSignals.h"
#include "economy/CommonModel.h"
#include "economy/GameStateModel.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Json.h"
#include "level_scene/GameSceneController.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "online/ServerManager.h"
#include "online/ServerPlayerModel.h"
#include "online/commands/SaveCommand.h"
#include "testing/GameServer.h"

#include <fmt/format.h>

namespace game {

void HastyPlayer::Act()
{
    WaitFor(SceneType::Meta);
    // Two of six draws win a level; losing, leaving, building and buying get one each. The same
    // seed gives the same draws with any standard library, which the distributions of <random>
    // don't promise.
    switch (_random() % 6) {
    case 0:
    case 1:
        return PlayLevel(LevelEnd::Won);
    case 2:
        return PlayLevel(LevelEnd::Lost);
    case 3:
        return PlayLevel(LevelEnd::Left);
    case 4:
        return Build();
    default:
        return BuyBooster();
    }
}

void HastyPlayer::WaitFor(SceneType scene)
{
    // Throws rather than returns, so that no later step acts in the wrong scene.
    if (!_game.RunUntilIn(scene))
        throw std::runtime_error("The player can't go on.");
    // The loading view fades.
    _game.RunFrames(20);
}

void HastyPlayer::PlayLevel(LevelEnd end)
{
    // Comes before the attempt to load, and stays even if that is refused.
    _game.Scene().Get<PlayerInventoryModel>().Energy.Increment(10);
    // Refused while the server brings another progress.
    if (!_game.Scenes().TryLoadScene(SceneType::Game))
        return;
    WaitFor(SceneType::Game);
    auto& scene = _game.Scene().Get<GameSceneController>();
    // This belongs to the level that is open. The loop below therefore checks after each frame
    // that the game is still in it before it reads the state again.
    const auto& status = *scene.FindInLevel<LevelStatusData>();
    for (int i = 0; i < 1200 && status.State() != LevelState::Playing; ++i) {
        _game.RunFrames(1);
        // The server has brought another progress.
        if (_game.Scenes().LoadingState() != SceneLoadingState::InGame)
            return;
    }
    // Losing and leaving fire the same signal and differ only in the reason.
    if (end == LevelEnd::Won)
        _game.CollectAllGoals();
    else
        scene.FindInLevel<SignalBus>()->Fire(
            LevelLostSignal{end == LevelEnd::Lost ? LoseReason::OutOfMoves : LoseReason::Quit});
    // The result isn't needed: the wait that follows throws if the map doesn't come.
    _game.Scenes().TryLoadScene(SceneType::Meta);
    WaitFor(SceneType::Meta);
}

// Opens the first locked tile and stops there, so one call builds at most one. The tile's cost is
// added beforehand, so the player needn't have saved it up. With no locked tile nothing happens
// and nothing is given.
void HastyPlayer::Build()
{
    const auto& map = _game.Scene().Get<MapData>();
    for (const TileData& tile : map.Tiles())
        if (map.GetTileStatus(tile.tileIndex) == TileStatus::Locked) {
            _game.Scene().Get<PlayerInventoryModel>().Money.Increment(tile.Cost);
            _game.Scene().Get<EpisodeProgress>().UnlockTile(tile.tileIndex);
            return;
        }
}

void HastyPlayer::BuyBooster()
{
    auto& inventory = _game.Scene().Get<PlayerInventoryModel>();
    // Ten coins for one booster, drawn from the first four ids.
    inventory.Coin.Decrement(10);
    inventory.InGameBooster(PlayerInventoryModel::InGameBoosterIds[_random() % 4]).Increment(1);
    // Launched but not awaited: the method returns before the server has answered, so frames have
    // to run before the two sides are compared.
    Launch(_game.Scene().Get<ServerManager>().Execute<BoosterSaveCommand>());
}

namespace {

// Leaves out until when the boosters are free: for those that aren't, that is the present time.
nlohmann::ordered_json CountsOf(nlohmann::ordered_json boosters)
{
    // The list was passed by value, so the caller's own keeps its expiry times.
    for (nlohmann::ordered_json& booster : boosters)
        booster.erase("boosterExpiry");
    return boosters;
}

} // namespace

// The names have to be those of the server's record, as FindDifference looks them up there. Models
// that turn into text are parsed again, so that they are compared as values and not as strings.
nlohmann::ordered_json HastyPlayer::Progress()
{
    Container& scene = _game.Scene();
    const auto& model = scene.Get<CommonModel>();
    const auto& inventory = scene.Get<PlayerInventoryModel>();
    // There may be no record of the current episode yet; then episodeData is null.
    const auto city = _game.Get<DatabaseManager>().User().Find<EpisodeStatusData>(model.CurrentEpisode());
    return {
        {"coin",             inventory.Coin.Get()                                                     },
        {"money",            inventory.Money.Get()                                                    },
        {"xp",               inventory.XP.Get()                                                       },
        {"level",            model.CurrentLevelIndex()                                                },
        {"episodeId",        model.CurrentEpisode()                                                   },
        {"winStreak",        model.CurrentWinStreak()                                                 },
        {"inGameBoosters",   Json::parse(ToJson(inventory.GetInGameBoosterNetworkModel()))            },
        {"preLevelBoosters", CountsOf(Json::parse(ToJson(inventory.GetPreLevelBoosterNetworkModel())))},
        {"episodeData",      city ? Json(ToJson(*city)) : Json()                                      },
    };
}

std::string HastyPlayer::FindDifference(GameServer& server)
{
    using nlohmann::ordered_json;
    ordered_json known =
        ordered_json::parse(server.Order("show " + _game.Scene().Get<ServerPlayerModel>().AccountId()));
    // The expiry times go from this side as they do in Progress(), or the boosters would differ by
    // them.
    known["preLevelBoosters"] = CountsOf(known["preLevelBoosters"]);
    const ordered_json progress = Progress();
    // Goes by the device's names, so whatever else the server shows is ignored. A name that the
    // server lacks counts as null, which matches an episode without a record. Only the first
    // difference is told.
    for (const auto& [name, value] : progress.items())
        if (known.value(name, ordered_json()) != value)
            return fmt::format("{} is {} on the device and {} on the server.", name, value.dump(),
                               known.value(name, ordered_json()).dump());
    return {};
}

} // namespace game
