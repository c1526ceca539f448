#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>

#include "engine/log.h"

namespace quintara::app {

// Sends each line that reaches the console to a log collector, so that a chosen player's device can be followed: one
// UDP datagram a line, in the layout of RFC 3164. It sends nothing before there is a player whose tag it can name.
// The lines travel in the clear, which is one more reason to log no secret.
class PapertrailLogger {
public:
    static constexpr int defaultPort = 14834;

    // Made on first use, switched off. The first use belongs to the game's thread.
    static PapertrailLogger& Instance();

    bool IsEnabled() const { return isEnabled; }
    void SetIsEnabled(bool enabled) { isEnabled = enabled; }

    // Without a host nothing is sent.
    void SetReceiver(std::string newHost, int newPort = defaultPort);

private:
    struct Connection;

    PapertrailLogger();
    void HandleEngineLog(std::string_view text, engine::ELogType type);
    void Send(std::string_view text, engine::ELogType type);
    void Connect();

    const std::thread::id gameThread = std::this_thread::get_id();
    std::atomic<bool> isEnabled = false;

    std::mutex mutex;  // for all that follows
    std::string host;
    int port = defaultPort;
    bool hasWarned = false;
    double nextTry = 0;
    std::shared_ptr<Connection> connection;
    std::optional<std::string> playerTag;
};

}
