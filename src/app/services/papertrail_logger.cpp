#include "app/services/papertrail_logger.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/udp.hpp>

#include "backend/network_service.h"
#include "core/logging/log_handler.h"
#include "core/messaging/global_context.h"
#include "player/game_state.h"

namespace quintara::app {

using boost::asio::ip::udp;
using engine::ELogType;

namespace {

constexpr double secondsBetweenTries = 60;  // if the host name cannot be resolved, each try blocks the thread that logs

constexpr std::string_view months[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                       "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

int Priority(ELogType type) {
    constexpr int userLevelMessages = 1 * 8;
    switch (type) {
        case ELogType::Exception:
            return userLevelMessages + 2;
        case ELogType::Error:
            return userLevelMessages + 3;
        case ELogType::Warning:
            return userLevelMessages + 4;
        case ELogType::Log:
            return userLevelMessages + 6;
        case ELogType::Assert:
            break;
    }
    return userLevelMessages + 7;
}

// Empty before the login.
std::string FindPlayerTag() {
    if (!engine::World::HasCurrent() || !core::GlobalContext::Models().HasBinding<player::IGameState>()) return "";
    return core::GlobalContext::GetModel<player::IGameState>()->User()->playerTag;
}

bool IsOnline() {
    return !core::GlobalContext::Services().HasBinding<backend::NetworkService>() ||
           core::GlobalContext::GetService<backend::NetworkService>()->InternetReachable(false, false);
}

}

struct PapertrailLogger::Connection {
    Connection(const std::string& host, int port) {
        boost::asio::connect(socket, udp::resolver(context).resolve(host, std::to_string(port)));
    }

    boost::asio::io_context context;
    udp::socket socket{context};
};

PapertrailLogger& PapertrailLogger::Instance() {
    // Never destroyed, because lines may be logged until the very end.
    static PapertrailLogger& instance = *new PapertrailLogger;
    return instance;
}

PapertrailLogger::PapertrailLogger() {
    engine::Log::AddMessageListener([this](std::string_view text, ELogType type) { HandleEngineLog(text, type); });
}

void PapertrailLogger::SetReceiver(std::string newHost, int newPort) {
    const std::lock_guard lock(mutex);
    host = std::move(newHost);
    port = newPort;
    nextTry = 0;
    connection = nullptr;
}

void PapertrailLogger::HandleEngineLog(std::string_view text, ELogType type) {
    thread_local bool isInside = false;  // checking whether the device is online logs a line itself
    if (!isEnabled || isInside) return;
    isInside = true;
    try {
        Send(text, type);
    } catch (const std::exception&) {
        // Sending is best effort: a failure must not disturb the code that logs.
    }
    isInside = false;
}

void PapertrailLogger::Send(std::string_view text, ELogType type) {
    const std::lock_guard lock(mutex);
    // The player's tag can only be read on the game's thread. Lines of other threads use the tag that was last found
    // there.
    if (std::this_thread::get_id() == gameThread) {
        playerTag = FindPlayerTag();
        if (!playerTag.empty() && !connection) Connect();
    }
    if (playerTag.empty() || !connection) return;

    const auto now = core::LogClock().LocalNow();
    const auto datagram = engine::Format("<{0}>{1} {2:dd HH:mm:ss} QNT_Client {3} {4}", Priority(type),
                                         months[now.GetParts().month - 1], now, playerTag, text);
    connection->socket.send(boost::asio::buffer(datagram));
}

void PapertrailLogger::Connect() {
    const double now = core::LogClock().SecondsSinceStart();
    if (host.empty()) {
        if (!std::exchange(hasWarned, true)) {
            engine::Log::Warning("The remote log is on, but assets/contexts/core.json names no host that receives it.");
        }
        return;
    }
    if (now < nextTry || !IsOnline()) return;
    nextTry = now + secondsBetweenTries;
    connection = std::make_shared<Connection>(host, port);
}

}
