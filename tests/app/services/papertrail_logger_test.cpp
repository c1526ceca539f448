/*
 * Checks the logger that sends log lines over UDP. The fixture opens a socket on this machine,
 * points the logger to it and reads the datagrams; a line passes from LogManager to
 * PapertrailLogger, which first needs permission, a player with a tag and a reachable network.
 * Network overrides the check for the last of these and counts the requests.
 */
#include "app/services/papertrail_logger.h"

#include <gmock/gmock.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/udp.hpp>

#include "backend/network_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"

namespace quintara::app {

using core::EBrendixLogType;
using core::IBrendixLogger;
namespace GlobalContext = core::GlobalContext;
namespace LogManager = core::LogManager;
namespace {

using boost::asio::ip::udp;
using testing::IsEmpty;
using testing::MatchesRegex;

class Network : public backend::NetworkService {
public:
    bool InternetReachable(bool, bool) override {
        ++requests;
        // Logs from within the check, which the logger itself makes while it handles a line;
        // without a guard the two would call each other without end.
        LogManager::GetLogger("Network").LogInfo("Online: {0}", isOnline);
        return isOnline;
    }

    bool isOnline = true;
    int requests = 0;
};

class PapertrailTest : public testing::Test {
protected:
    PapertrailTest() {
        // Keeps the console log out of the test's output until the destructor ends the capture.
        testing::internal::CaptureStderr();
        state->User()->playerTag = "TAG1";
        GlobalContext::Models().Bind(state);
        GlobalContext::Services().Bind<backend::NetworkService>(network);
        LogManager::SetConsoleLogEnabled(true);
        LogManager::SetLogLevel(EBrendixLogType::Debug);
        papertrail.SetReceiver("127.0.0.1", receiver.local_endpoint().port());
        papertrail.SetIsEnabled(true);
    }
    ~PapertrailTest() override {
        // The logger and the log settings are global and outlive the fixture, so they are set back
        // for the tests that follow.
        papertrail.SetIsEnabled(false);
        papertrail.SetReceiver("");
        LogManager::SetConsoleLogEnabled(false);
        LogManager::SetLogLevel(LogManager::DefaultLogLevel);
        testing::internal::GetCapturedStderr();
    }

    // A datagram to the same machine has arrived when the sender's call returns, so this needs no waiting.
    std::string Received() {
        if (receiver.available() == 0) return "";
        std::string datagram(receiver.available(), ' ');
        receiver.receive(boost::asio::buffer(datagram));
        return datagram;
    }

    engine::World world;
    engine::World::Use use{world};
    boost::asio::io_context context;
    // Port 0 lets the system choose a free one, which the constructor passes on to the logger.
    udp::socket receiver{context, udp::endpoint(boost::asio::ip::make_address("127.0.0.1"), 0)};
    std::shared_ptr<player::IGameState> state = std::make_shared<player::IGameState>();
    std::shared_ptr<Network> network = std::make_shared<Network>();
    PapertrailLogger& papertrail = PapertrailLogger::Instance();
    IBrendixLogger& logger = LogManager::GetLogger("Shop");
};

TEST_F(PapertrailTest, SendsEachLineAsADatagramOfItsSeverity) {
    const std::string moment = "[A-Z][a-z][a-z] [0-9][0-9] [0-9][0-9]:[0-9][0-9]:[0-9][0-9]";
    const std::string time = "[0-9][0-9]:[0-9][0-9]:[0-9][0-9]";
    logger.LogWarning("closed");
    // The priority is 8 for the kind of sender plus the severity: a warning has 4, which gives 12.
    // The dots around Warning and Shop each match any one character.
    EXPECT_THAT(Received(), MatchesRegex("<12>" + moment + " QNT_Client TAG1 " + time + " .Warning. .Shop.: closed"));

    const struct {
        std::function<void()> log;
        std::string priority;
    } cases[] = {
        {[&] { logger.LogInfo(""); }, "<14>"},
        {[&] { logger.LogException("", engine::Error("")); }, "<11>"},
        {[] { engine::Log::Exception(engine::Error("")); }, "<10>"},
        {[] { engine::Log::Write(engine::ELogType::Assert, ""); }, "<15>"},
        {[&] { std::thread([&] { logger.LogError(""); }).join(); }, "<11>"},
    };
    for (const auto& c : cases) {
        c.log();
        EXPECT_EQ(Received().substr(0, 4), c.priority);
    }
    // Six lines have been sent and the network was asked once, so a good answer is kept.
    EXPECT_EQ(network->requests, 1);
}

TEST_F(PapertrailTest, KeepsQuietWithoutPermissionPlayerOrNetwork) {
    papertrail.SetIsEnabled(false);
    logger.LogInfo("off");
    papertrail.SetIsEnabled(true);
    GlobalContext::Models().Unbind(engine::TypeKey::Of<player::IGameState>());
    logger.LogInfo("nobody");
    EXPECT_EQ(network->requests, 0);

    GlobalContext::Models().Bind(state);
    state->User()->playerTag = "";
    logger.LogInfo("before the login");
    EXPECT_EQ(network->requests, 0);

    state->User()->playerTag = "TAG1";
    network->isOnline = false;
    logger.LogInfo("offline");
    EXPECT_THAT(Received(), IsEmpty());
    network->isOnline = true;
    // A bad answer is not kept, as this line gets through. The offline line was dropped, or it
    // would arrive first.
    logger.LogInfo("online");
    EXPECT_THAT(Received(), testing::EndsWith("online"));
}

TEST_F(PapertrailTest, WaitsAfterANameThatCannotBeResolved) {
    papertrail.SetReceiver(std::string(100, 'x'));  // too long for a name, so nobody is asked
    logger.LogInfo("");
    // The second line makes no further request, because the logger pauses after the failure.
    logger.LogInfo("");
    EXPECT_EQ(network->requests, 1);
}

}
}
