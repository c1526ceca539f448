/*
 * Drives Send through the real connection against a server in the same process and checks what
 * goes over the wire, in which order, how often, and what the player sees when it fails. The
 * fixture logs in, then hooks the transport: each request is noted in `sent`, and `forcedResult`,
 * once set, replaces the server's answer. Time is game time that passes only while a test awaits
 * something or runs frames, so requests stay open until then and long time-outs cost little real
 * time. Further tests cover the start of the embedded server, service addresses, bindings and the
 * offline connection.
 */
#include <fstream>

#include "app/context/application_signals.h"
#include "backend/connection_info.h"
#include "backend/devices.h"
#include "backend/network_config.h"
#include "backend/network_service.h"
#include "backend/offline_connection.h"
#include "backend/shared/envelope.h"
#include "engine/recorded_log.h"
#include "engine/test_world.h"
#include "sdk/native_plugin.h"
#include "server/call.h"

namespace quintara::backend {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using testing::ElementsAre;
using testing::IsEmpty;
using EKind = EHttpErrorCode;
using EOutcome = TransferResult::EState;

class ConnectionTest : public testing::Test, protected Devices {
protected:
    // The hook is installed after the login, so the requests of the login are not in `sent`.
    // Network and popups are already bound here, since members are initialised before the
    // constructor's body runs.
    ConnectionTest() {
        Login();
        network.intercept = [this](const HttpRequest& request, TransferResult& result) {
            // Such a request is neither counted nor given the forced result. It comes at a moment
            // the tests do not control and would upset their exact lists and counts.
            if (request.path.ends_with(routes.getFriendList.path)) return;  // the chat asks for it once it is connected
            sent.push_back(request);
            if (forcedResult) result = *forcedResult;
        };
    }

    std::vector<std::string> SentPaths() const {
        std::vector<std::string> paths;
        for (const HttpRequest& request : sent) paths.push_back(request.path);
        return paths;
    }
    // Seals the text with the envelope key that the client uses, so the client can open the answer
    // and has to judge the JSON inside it.
    static TransferResult Sealed(int status, std::string_view json) {
        return {.answer = {status, Base64Serializer(GetServerKeys().envelope).Seal(json)}};
    }

    // Leaves the failure to the test. Without it a failed request may open a popup, and the tests
    // that expect none would fail.
    static constexpr EFailureHandler quietly = EFailureHandler::None;

    // Bound to the transport of the first start. Restart assigns a new one to the device, which
    // this reference would not follow.
    EmbeddedTransport& network = *Current().network;
    std::vector<std::string>& popups = Current().popups;
    std::vector<HttpRequest> sent;
    std::optional<TransferResult> forcedResult;
};

// Each row forces one result and names the failure it gives at once, or `repeated` if the request
// is tried again. A queued post is repeated in fewer cases than a GET or a parallel request: after
// status 500 the post fails after one try, while the others are sent four times.
TEST_F(ConnectionTest, RepeatsOnlyWhatIsSafeToRepeat) {
    using ECause = TransferResult::ECause;
    const auto status = [](int code) { return TransferResult{.answer = {code}}; };
    // An empty optional stands for a request that is sent again until its tries are used up.
    constexpr std::optional<EKind> repeated;
    const struct {
        TransferResult result;
        std::optional<EKind> queuedPost, getOrParallel;
    } cases[] = {
        {status(400), EKind::OutOfSync, EKind::OutOfSync},
        {status(403), EKind::Forbidden, EKind::Forbidden},
        {status(404), EKind::NotFound, EKind::NotFound},
        {status(417), EKind::NotYetReady, EKind::NotYetReady},
        {status(440), EKind::MultipleDevices, EKind::MultipleDevices},
        {status(301), EKind::Error, EKind::Error},
        {status(501), EKind::Error, EKind::Error},
        {status(429), repeated, repeated},
        {status(503), repeated, repeated},
        {status(500), EKind::Error, repeated},
        {{.answer = {500}, .gatewayError = "ServiceUnavailableException"}, repeated, repeated},
        {status(502), EKind::TimeOut, repeated},
        {status(504), EKind::TimeOut, repeated},
        {{EOutcome::Error}, EKind::ServerNotReachable, EKind::ServerNotReachable},
        {{.state = EOutcome::Error, .cause = ECause::BrokenConnection}, repeated, repeated},
        {{.state = EOutcome::Error, .cause = ECause::UnknownAddress}, repeated, repeated},
        {{EOutcome::ConnectionTimedOut}, repeated, repeated},
        {{EOutcome::TimedOut}, EKind::TimeOut, repeated},
        {{EOutcome::Aborted}, EKind::Aborted, repeated},
    };
    for (const auto& c : cases) {
        // The distance from the start of the array is the row number, which names the failing case
        // in the output.
        SCOPED_TRACE(&c - cases);
        forcedResult = c.result;
        const auto expect = [&](const engine::Promise<>& request, std::optional<EKind> kind) {
            const BackendException failure = AwaitFailure(request);
            // Decides how a request ends once its tries are used up. If no try can have reached
            // the server, it was not reachable; otherwise, as after four answers with 503, the
            // outcome is unknown and counts as a time-out.
            const bool wasNeverSent =
                c.result.state == EOutcome::ConnectionTimedOut || c.result.cause == ECause::UnknownAddress;
            // A status is reported only when it ended the request itself. Four answers with 503
            // end as a time-out with status -1, a single 404 keeps its 404.
            const bool hasStatus = kind && c.result.state == EOutcome::Finished;
            EXPECT_EQ(failure.httpErrorCode, kind.value_or(wasNeverSent ? EKind::ServerNotReachable : EKind::TimeOut));
            EXPECT_EQ(failure.httpStatusCode, hasStatus ? c.result.answer.status : -1);
            EXPECT_EQ(failure.isAddressUnknown, c.result.cause == ECause::UnknownAddress);
            // One sending without repetition, or the first and three repeats. The exchange also
            // empties the list for the next request.
            EXPECT_EQ(std::exchange(sent, {}).size(), kind ? 1u : 4u);
        };
        expect(Send(routes.updateTutorialProgress, {1, 0}, {.onFailure = quietly}), c.queuedPost);
        expect(Send(routes.abortMatch, {.onFailure = quietly}), c.getOrParallel);
        expect(Send(routes.updateCorvalAttributes, {""}, {.onFailure = quietly}), c.getOrParallel);
    }
    EXPECT_THAT(popups, IsEmpty());

    // The result of the last row is still forced. It would be repeated for this route, so a single
    // sending shows that the option overrules the default of three.
    AwaitFailure(Send(routes.abortMatch, {.onFailure = quietly, .retryCount = 0}));
    EXPECT_EQ(sent.size(), 1u);
}

TEST_F(ConnectionTest, ARequestThatMayHaveArrivedCountsAsSent) {
    // The answer to the first try is lost, and from then on the network is down, so the repeats
    // cannot connect. The first try may still have acted on the server, so the failure must be a
    // time-out and not an unreachable server.
    network.answersToLose = 1;
    network.intercept = [&](auto&, auto&) { network.isDown = true; };
    const auto failure = AwaitFailure(Send(routes.updateTutorialProgress, {1, 0}, {.onFailure = quietly}));
    EXPECT_EQ(failure.httpErrorCode, EKind::TimeOut);
}

TEST_F(ConnectionTest, AGameThatClosesSendsWhatStillWaitsOnce) {
    // Keeps the first request on the wire while the other two wait behind it. No frame runs in
    // this test, so the signal alone has to send them.
    network.delay = 5;
    Send(routes.updateTutorialProgress, {5, 0});
    Send(routes.setName, {"Ada", true});
    Send(routes.updateDeviceInfo, {});
    // The signal comes twice, and the second one must find nothing left to send.
    for (int scene = 0; scene < 2; ++scene) GetSignal<app::ApplicationQuitSignal>().Dispatch();
    EXPECT_THAT(SentPaths(), ElementsAre("/user/updateTutorialProgress", "/user/setname", "/user/updatedeviceinfo"));
}

TEST_F(ConnectionTest, QueuedRequestsGoOneByOneAndParallelOnesAtOnce) {
    const auto connection = GetService<IBackendConnetion>();
    network.delay = 1;
    network.answersToLose = 1;
    // The follow-up request is made only when the first one is answered. It therefore joins the
    // queue behind getUser, as the last list of paths shows.
    Send(routes.updateTutorialProgress, {5, 0}).Done([] { Send(routes.updateDeviceInfo, {}); });
    const auto user = Send(routes.getUser);
    Send(routes.updateCorvalAttributes, {""});
    // getUser waits for the queued post before it, while the parallel request does not.
    EXPECT_THAT(SentPaths(), ElementsAre("/user/updateTutorialProgress", "/user/updatecorvalattributes"));

    const engine::Promise<> idle[] = {connection->WhenNoOpenRequests(), connection->WhenNoOpenRequests()};
    EXPECT_EQ(Await(user).tutorialProgress, 5);
    // The user has arrived, but the request made by the callback is still open. Waiting for
    // idleness thus includes requests that were added after the promise was handed out, and both
    // promises resolve together.
    EXPECT_TRUE(idle[0].IsPending());
    Await(idle[0]);
    EXPECT_FALSE(idle[1].IsPending());
    // The post appears twice because its first answer was lost. getUser goes out only after the
    // repeat is answered, which is why it already sees progress 5.
    EXPECT_THAT(SentPaths(), ElementsAre("/user/updateTutorialProgress", "/user/updatecorvalattributes",
                                         "/user/updateTutorialProgress", "/user/get", "/user/updatedeviceinfo"));
}

TEST_F(ConnectionTest, ARequestWhoseAnswerIsLostActsOnce) {
    const player::User& user = player::LocalUser();
    // The cheat is used because its effect adds up: if a repeat were carried out again, the gold
    // would show it.
    server->SetAccountLevel(user.playerTag, "DEVELOPER");
    const int gold = Await(Send(routes.getUser)).softCurrency;
    sent.clear();
    // Three lost answers use up the three repeats, so the fourth sending is the last that can
    // succeed. The server gets the request up to four times but may add 10 only once.
    network.answersToLose = 3;
    Await(Send(routes.cheat, {"getSoftCurrency", {"10"}}));
    EXPECT_EQ(sent.size(), 4u);
    EXPECT_EQ(Await(Send(routes.getUser)).softCurrency, gold + 10);

    Await(Send(routes.cheat, {"getSoftCurrency", {"10"}}));
    EXPECT_EQ(Await(Send(routes.getUser)).softCurrency, gold + 20) << "an equal request is no repetition";
    EXPECT_THAT(popups, IsEmpty());
}

TEST_F(ConnectionTest, ARefusalCarriesTheServersCode) {
    const auto refusal = [&] { return AwaitFailure(Send(routes.setName, {" ", false}, {.onFailure = quietly})); };
    EXPECT_TRUE(refusal().HasBackendErrorCode(EBackendErrorCode::Empty));
    // A code the game does not know and an answer that is not sealed at all both leave the failure
    // without a backend code, instead of breaking the handling of it.
    for (const auto& result : {Sealed(400, R"({"errorCode":"Novel"})"), TransferResult{.answer = {400, "<html>"}}}) {
        forcedResult = result;
        EXPECT_FALSE(refusal().HasBackendErrorCode());
    }
}

TEST_F(ConnectionTest, AServerThatIsDownSlowOrTalksNonsenseGivesOnePopup) {
    const RecordedLog log;
    // Returns the popups of one request and empties the list, so each check sees just its own.
    const auto popupsOfRequest = [&] {
        AwaitFailure(Send(routes.getUser, {.withIndicator = true}));
        return std::exchange(popups, {});
    };
    network.isDown = true;
    EXPECT_THAT(popupsOfRequest(), ElementsAre("ErrorService-Error-262"));
    network.isDown = false;

    // Longer than any try waits. Four tries of 10 seconds each give the 40 seconds expected below,
    // well inside the two minutes after which RunUntil gives up.
    network.delay = 1000;
    const double start = engine::The<engine::Clock>().SecondsSinceStart();
    EXPECT_THAT(popupsOfRequest(), ElementsAre("ErrorService-Error-257"));
    EXPECT_NEAR(engine::The<engine::Clock>().SecondsSinceStart() - start, 4 * 10, 0.2);
    network.delay = 0;

    // From outside to inside: no proper answer, text that is not sealed and holds an invalid byte,
    // then sealed texts that are broken JSON, null, an array, and an object with a word where a
    // number belongs. Each must end in the same single popup.
    for (const auto& nonsense : {TransferResult{}, TransferResult{.answer = {200, "<html>{0}\xff"}}, Sealed(200, "{"),
                                 Sealed(200, "null"), Sealed(200, "[]"), Sealed(200, R"({"softCurrency":"many"})")}) {
        forcedResult = nonsense;
        EXPECT_THAT(popupsOfRequest(), ElementsAre("ErrorService-Error-271"));
    }
    AwaitFailure(Send(routes.getUser, {.onFailure = EFailureHandler::Log}));
    AwaitFailure(Send(routes.getUser, {.onFailure = EFailureHandler::Warn}));
    EXPECT_THAT(popups, IsEmpty());

    // The real server answers again, which shows that the failures before left the connection
    // usable.
    forcedResult.reset();
    EXPECT_EQ(Await(Send(routes.getUser, {.withIndicator = true})).tag, player::LocalUser().playerTag);
}

TEST_F(ConnectionTest, AFullDiskIsNamedUntilThereIsRoom) {
    const RecordedLog log;
    const auto run = [&](server::Store::Sql sql) {
        server->WithAccount(player::LocalUser().playerId.id, [&](server::Call& call) { call.store.Run(sql); });
    };
    run("CREATE TABLE filler (content)");
    // Makes each change of an account need about 100,000 bytes more. Otherwise a new name could
    // fit into pages the database already has, and the limit below would not be felt.
    run("CREATE TRIGGER growth AFTER UPDATE ON accounts BEGIN INSERT INTO filler VALUES (zeroblob(100000)); END");
    // SQLite does not set this limit below the current size, so the value 1 freezes the database
    // at the size it has now.
    run("PRAGMA max_page_count = 1");  // as many as there are
    const auto failure = AwaitFailure(Send(routes.setName, {"Ada", true}));
    EXPECT_THAT(failure.what(), testing::HasSubstr("disk is full"));
    EXPECT_THAT(popups, ElementsAre("ErrorService-UnusableData"));
    // Raising the limit is all the repair there is: the same request must then succeed without a
    // restart.
    run("PRAGMA max_page_count = 1000000");
    EXPECT_EQ(Await(Send(routes.setName, {"Ada", true})).valueTwo, "Ada");
}

TEST_F(ConnectionTest, WithoutANetworkNothingIsSent) {
    engine::The<sdk::NativePlugin>().isConnected = false;
    const auto request = Send(routes.getUser, {.withIndicator = true});
    // The popup is there before a frame has run, so the check for a network happens inside Send
    // and not on the way to the server.
    EXPECT_THAT(popups, ElementsAre("ErrorService-Error-256"));
    EXPECT_EQ(AwaitFailure(request).httpErrorCode, EKind::NoNetworkConnection);
    EXPECT_THAT(sent, IsEmpty());

    EXPECT_FALSE(GetService<NetworkService>()->InternetReachable(true, false));
    EXPECT_EQ(popups.size(), 2u);
}

TEST_F(ConnectionTest, ADeveloperCanPretendToBeOffline) {
    // Switches the pretence on and off again. Unlike a network that is really missing, it opens no
    // popup for the same arguments.
    for (const bool isMocked : {true, false}) {
        GetService<NetworkService>()->MockOfflineConnection(isMocked);
        EXPECT_EQ(GetService<NetworkService>()->InternetReachable(true, false), !isMocked);
    }
    EXPECT_THAT(popups, IsEmpty());
}

// One post and one parallel request are on the wire, and getUser waits in the queue. After 29
// seconds in the background nothing changes; after 75 both open transfers are aborted.
TEST_F(ConnectionTest, HalfAMinuteInTheBackgroundAbortsWhatIsOnTheWire) {
    network.delay = 5;
    const auto post = Send(routes.updateTutorialProgress, {1, 0}, {.onFailure = quietly});
    const auto waiting = Send(routes.getUser);
    const auto parallel = Send(routes.updateCorvalAttributes, {""});
    GetSignal<app::GameFromBackgroundSignal>().Dispatch(engine::TimeSpan::FromSeconds(29));
    // Gives an abort the time to show, so that the pending post really means that none happened.
    Frames(2);
    EXPECT_TRUE(post.IsPending());

    GetSignal<app::GameFromBackgroundSignal>().Dispatch(engine::TimeSpan::FromSeconds(75));
    EXPECT_EQ(AwaitFailure(post).httpErrorCode, EKind::Aborted);
    Await(waiting);
    Await(parallel);
    // The post was sent once and not repeated, getUser once, and the parallel request twice,
    // because an aborted one of that kind is sent again.
    EXPECT_EQ(sent.size(), 4u);
}

TEST_F(ConnectionTest, TheVersionIsOneSegmentAndNamesNoUser) {
    // The slashes and the question mark must be encoded, or the suffix would add segments or start
    // a query. The letter ä becomes its two UTF-8 bytes, C3 and A4.
    AwaitFailure(Send(routes.version, {.onFailure = quietly, .withoutUser = true, .pathSuffix = "1.0/../x?ä"}));
    EXPECT_THAT(SentPaths(), ElementsAre("/version/1.0%2F..%2Fx%3F%C3%A4"));
    EXPECT_EQ(sent[0].Header(NetworkTypes::CUSTOMHEADER_USER_ID), "");
}

// Talks to the transport directly, without the connection and its repeats, so a test sees the
// plain result of one request. The world is a member and therefore exists before the constructor's
// body asks for the application.
struct GameWithServer {
    explicit GameWithServer(const std::filesystem::path& folder) {
        engine::The<engine::Application>().SetDataFolder(folder);
    }
    TransferResult CheckVersion() {
        const HttpRequest request{.path = "/version/" + engine::The<engine::Application>().Version(),
                                  .headers = {{"x-api-key", GetServerKeys().api}}};
        std::optional<TransferResult> result;
        GetTransport().Send({.request = request}, [&](const TransferResult& answer) { result = answer; });
        EXPECT_FALSE(result) << "the answer comes in a later frame";
        // One frame has to be enough. If no answer has come by then, value() throws and the test
        // fails.
        world.Frames(1);
        return result.value();
    }

    TestWorld world;
};

TEST(EmbeddedTransport, StartsItsServerOnceTheDataFolderIsWhole) {
    const ScratchFolder folder;
    const auto file = folder.path / "backend.db", copy = folder.path / "copy";
    std::string keyOfServer;
    {
        // The inner block ends the first game before its database is moved, so that the file is no
        // longer in use.
        GameWithServer game(folder.path);
        EXPECT_EQ(game.CheckVersion().answer.status, 200);
        keyOfServer = KeyOfServer("record");
    }
    rename(file, copy);
    // Takes the place of the database with 5000 bytes that are none. The server must refuse to
    // start and leave the file as it is, which the size check confirms.
    std::ofstream(file) << std::string(5000, 'x');

    GameWithServer game(folder.path);
    testing::internal::CaptureStderr();
    EXPECT_THAT(game.CheckVersion().message, testing::HasSubstr(file));
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("The backend cannot start"));
    EXPECT_EQ(file_size(file), 5000u);
    // The same game continues with the real file. A failed start is thus not final: the next
    // request tries again, and the key is the one from the first run.
    rename(copy, file);
    EXPECT_EQ(game.CheckVersion().answer.status, 200);
    EXPECT_EQ(KeyOfServer("record"), keyOfServer);
    // The game above still holds the folder, so a second one on it must be turned away.
    EXPECT_THAT(GameWithServer(folder.path).CheckVersion().message, testing::HasSubstr("in use"));
}

TEST(AwsServiceInfo, TheStageAndThePathReplaceThePathOfTheEndpoint) {
    // The path "/old" of the endpoint has to vanish in each case. An empty stage and a lone slash
    // add no segment, so no double slash appears.
    const auto uri = [](const char* stage) {
        return AwsServiceInfo{"user", "https://host:1/old", stage}.GetUri("user/get");
    };
    EXPECT_EQ(uri(""), "https://host:1/user/get");
    EXPECT_EQ(uri("/"), "https://host:1/user/get");
    EXPECT_EQ(uri("live"), "https://host:1/live/user/get");
}

class LateService : public core::IService {};

TEST(BindServiceCommand, BindsTheServiceForAsLongAsTheContextIsInstalled) {
    const TestWorld world;
    const auto isBound = [] { return core::GlobalContext::Services().HasBinding<LateService>(); };
    const auto bind = [] { BindServiceCommand<LateService>().Execute(std::make_shared<LateService>(), "Menu"); };
    core::GameContext menu("Menu");
    core::GlobalContext::InstallContext(menu);
    // The service is bound to the context by its name: it goes when the context is uninstalled,
    // and binding to a name that is not installed throws.
    bind();
    EXPECT_TRUE(isBound());
    core::GlobalContext::UninstallContext("Menu");
    EXPECT_FALSE(isBound());
    EXPECT_THROW(bind(), engine::Error);
}

TEST_F(ConnectionTest, TheOfflineConnectionAnswersFromItsCreators) {
    // Knows one kind of answer only. A second creator for the same route throws, and a route
    // without one fails as not found.
    JsonRequestHandler handler;
    handler.AddCollectMapRewardResponseCreator();
    EXPECT_THROW(handler.AddCollectMapRewardResponseCreator(), engine::Error);
    const auto offline = std::make_shared<DevOfflineBackendConnection>(handler);
    // The core context has already bound the real connection, which has to go before the offline
    // one can take its place for Send.
    core::GlobalContext::Services().Unbind(engine::TypeKey::Of<IBackendConnetion>());
    core::GlobalContext::Services().Bind<IBackendConnetion>(offline);
    const auto collect = [] { return Send(routes.collectMapReward, {"slot"}, {.onFailure = quietly}); };

    EXPECT_FALSE(collect().IsPending());
    EXPECT_EQ(AwaitFailure(Send(routes.getUser, {.onFailure = quietly})).httpErrorCode, EKind::NotFound);
    // Three tries of 30 seconds make 90. A delay of 60 fits into that and one of 100 does not,
    // while both stay below the 120 seconds that RunUntil allows.
    offline->requestDelay = 60;
    EXPECT_NO_THROW(Await(collect())) << "the time-out is 30 seconds for each of three tries";
    offline->requestDelay = 100;
    EXPECT_THROW(Await(collect()), std::runtime_error);

    offline->failConnection = true;
    offline->Connect([](bool isConnected) { EXPECT_FALSE(isConnected); });
    EXPECT_EQ(AwaitFailure(collect()).httpErrorCode, EKind::ServerNotReachable);
    // The transport of the fixture saw none of these requests, so the answers came from the
    // creators alone.
    EXPECT_THAT(sent, IsEmpty());
}

}
}
