/*
 * Tests how the game and the server bear each other's failures: bodies that make no sense, damaged
 * or refused answers, other certificates and expired tokens. Two tests see to it that secrets stay
 * out of the log and the support file. Each test plays on to level 12 with the fixture ServerTest
 * and runs frames until what it has started is finished. Where something might be damaged,
 * progress is read before and after and compared.
 */
#include "app/BuildData.h"
#include "app/startup/SceneManager.h"
#include "engine/data/Archive.h"
#include "engine/net/HttpClient.h"
#include "engine/testing/LoopbackServer.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "online/commands/LoginCommand.h"
#include "online/support/SupportChatController.h"
#include "testing/ServerTest.h"

namespace game {
namespace {

using engine::testing::LoopbackServer;
using nlohmann::ordered_json;

TEST_F(ServerTest, AnswersWhateverItIsSent)
{
    PlayOn(12);
    const auto& player = Get<ServerPlayerModel>();
    const std::string progress = server.Order("show " + player.AccountId());
    // Bodies that are no JSON, have the wrong type somewhere, or hold numbers out of range: 1e999
    // is more than a double can hold, and 1e30 more than a signed 64-bit integer, which ends near
    // 9.2e18.
    const struct {
        const char *Path, *Body;
    } requests[] = {
        {"gsm/api/v1/save-game",       "{nonsense"                                                                },
        {"gsm/api/v1/save-game",       "[]"                                                                       },
        {"gsm/api/v1/save-game",       "7"                                                                        },
        {"gsm/api/v1/save-game",       R"({"gameStateModel": []})"                                                },
        {"gsm/api/v1/save-game",
         R"({"gameStateModel": {"coin": 1, "level": 99, "inventoryVersion": 1e999}})"                             },
        {"gsm/api/v1/save-game",
         R"({"gameStateModel": {"coin": 1, "level": 99, "inventoryVersion": Infinity}})"                          },
        {"gsm/api/v1/save-game",       R"({"gameStateModel": {"coin": 1, "level": "99", "inventoryVersion": 99}})"},
        {"gsm/api/v1/level-win",       R"({"clientTime": "", "inventoryVersion": 1e30})"                          },
        {"gsm/api/v1/level-win",       R"([1])"                                                                   },
        {"lops/api/v1/save",           R"({"name": "cake", "details": "[]"})"                                     },
        {"lops/api/v1/save",           R"({"name": {}, "details": "{}"})"                                         },
        {"pv/api/v1/purchase/consume", R"({"transactionId": {}, "consumptionTime": []})"                          },
        {"pv/api/v1/purchase/consume", R"({"transactionId": 99999999999999999999, "consumptionTime": ""})"        },
        {"ls/api/v1/save",             "no form"                                                                  },
    };
    for (const auto& [path, body] : requests) {
        SCOPED_TRACE(fmt::format("{} {}", path, body));
        // Goes past ServerManager, which would parse the body first and add its stamp. The account
        // and the token are the player's real ones, so the 400 is about the body alone.
        const Task<HttpResponse> sending = game.Get<HttpClient>().Send({
            .Method = HttpMethod::Post,
            .Address =
                fmt::format("{}/{}?accountId={}", game.Get<BuildData>().GameServer, path, player.AccountId()),
            .Headers = {{"Content-Type", "application/json"}, {"authorization", player.BearerToken()}},
            .Body = body,
            .Certificate = game.Get<BuildData>().ServerCertificate
        });
        ASSERT_TRUE(game.WaitUntil([&] { return sending.IsFinished(); }));
        EXPECT_EQ(sending.Result().Status, 400) << sending.Result().Error;
    }
    EXPECT_EQ(server.Order("show " + player.AccountId()), progress);
}

TEST_F(ServerTest, IsLeftOutOfTheSupportFile)
{
    PlayOn(12);
    Get<SupportChatController>().OpenSupportChat();
    ASSERT_TRUE(game.Click("help", "content/save"));
    const std::filesystem::path file = game.folders.Data / "support.zip";
    ASSERT_TRUE(game.WaitUntil([&] { return exists(file); }));
    const std::optional<Archive> archive = Archive::Open(file);
    ASSERT_TRUE(archive);
    std::string all;
    for (const std::string& name : archive->Names())
        all += archive->Read(name).value();
    // An empty archive would pass the search for secrets as well. These two lines show that the
    // file was really filled.
    EXPECT_NE(all.find("backend_id: " + Get<ServerPlayerModel>().AccountId()), std::string::npos);
    EXPECT_NE(all.find("level: 12"), std::string::npos);
    for (const std::string& secret : secrets)
        EXPECT_EQ(all.find(secret), std::string::npos);
}

TEST_F(ServerTest, IsNotQuotedWhereALoginCannotBeRead)
{
    PlayOn(12);
    // The answer breaks off within the token, so it is no JSON. There is no comma or brace behind
    // the token either, where Readable() could stop, so that has to drop everything to the end.
    const LoopbackServer other([](const LoopbackServer::Request&) -> LoopbackServer::Answer {
        return {.Body = R"({"accountId": "7", "Token": "open sesame)"};
    });
    game.Get<BuildData>().GameServer = other.Address("");
    secrets.insert("sesame");
    const Task<std::optional<LoginResponse>> login = Get<ServerManager>().Execute<LoginCommand>();
    ASSERT_TRUE(game.WaitUntil([&] { return login.IsFinished(); }));
    EXPECT_FALSE(login.Result());
    EXPECT_NE(lines.find("can't be read"), std::string::npos);
}

TEST_F(ServerTest, LetsThePlayerGoOnWhateverItAnswers)
{
    PlayOn(12);
    const ordered_json before = HastyPlayer(game, 1).Progress();
    for (const char* trouble :
         {"401", "403", "500", "empty", "html", "cut", "half", "nonsense", "level", "episode", "coins"})
        for (const char* endpoint : {"login", "save-game", "load"}) {
            SCOPED_TRACE(fmt::format("{} {}", trouble, endpoint));
            errors.clear();
            server.Order(fmt::format("trouble {} {}", trouble, endpoint));
            // A player with a valid token sends no login, so the damaged one would never be asked
            // for. The comparison needs the string_view, since two plain pointers would be
            // compared by address.
            if (endpoint == std::string_view("login"))
                Get<ServerPlayerModel>().RemoveTokensFromCache();
            const bool isSaved = Save();
            const Task<std::optional<std::string>> city = Get<IEpisodeBackup>().Load();
            ASSERT_TRUE(game.WaitUntil([&] { return city.IsFinished(); }));
            // The body of a save's answer isn't read, so damage causes no error.
            EXPECT_TRUE(errors != "" || (isSaved && endpoint == std::string_view("save-game")));
            // If a damaged answer had called for a refresh, these frames would give it the chance
            // to begin.
            game.RunFrames(2);
            EXPECT_FALSE(game.Scenes().IsRefreshingProgress());
        }
    server.Order("trouble");
    EXPECT_EQ(HastyPlayer(game, 1).Progress(), before);
    EXPECT_TRUE(Save());
    WaitUntilSaved();
    EXPECT_EQ(FindDifference(), "");

    // With these certificates the server isn't trusted, as if another one answered at its address.
    game.Get<BuildData>().ServerCertificate = "/etc/ssl/certs/ca-certificates.crt";
    // Errors of the rounds above must not pass for the one about the certificate.
    errors.clear();
    EXPECT_FALSE(Save());
    EXPECT_NE(errors.find("certificate"), std::string::npos) << errors;
}

TEST_F(ServerTest, GetsEachRequestWhoseTokenHasExpired)
{
    PlayOn(12);
    // The account stays, but its tokens end.
    const std::string account = Get<ServerPlayerModel>().AccountId();
    server.Order("join " + account + " " + account);
    // The delay keeps both saves under way at once, with the same old token. ServerManager repeats
    // a refused request once after a new login, and the second save must not throw away the token
    // that the first has got.
    server.Order("delay 0.1");
    const Task<bool> first = Get<ServerManager>().Execute<SaveCommand>();
    const Task<bool> second = Get<ServerManager>().Execute<SaveCommand>();
    ASSERT_TRUE(game.WaitUntil([&] { return first.IsFinished() && second.IsFinished(); }));
    EXPECT_TRUE(first.Result());
    EXPECT_TRUE(second.Result());
}

} // namespace
} // namespace game
