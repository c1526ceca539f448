#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>

#include "engine/log.h"

namespace quintara::app {

// Sends each line of the console to a log server, so that the device of a chosen player can be observed. Each line is
// one UDP datagram in the format of RFC 3164. Nothing is sent before the player's tag is known. The lines are not
// encrypted, so the log must not contain secrets.
class PapertrailLogger {
public:
    static constexpr int defaultPort = 14834;

    // Created on first use, and disabled then. The first use must be on the game's thread.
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

    std::mutex mutex;  // protects the members below
    std::string host;
    int port = defaultPort;
    bool hasWarned = false;
    double nextTry = 0;
    std::shared_ptr<Connection> connection;
    std::string playerTag;
};

}
