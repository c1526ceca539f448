#pragma once

#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "backend/shared/wire_holders.h"
#include "engine/life.h"
#include "sdk/analytics.h"

namespace quintara::match {
enum class EMatchTypes;
}

// The game's one entry to crash reports, analytics events and remote configuration. What comes before the services are
// ready, or before Initialize, waits in a bounded buffer; if they are unavailable, it is dropped.
// For the main thread. What other threads log reaches the crash reports with the next frame.
namespace quintara::platform::FirebaseController {

using Parameters = std::vector<sdk::AnalyticsParameter>;
using RemoteConfig = std::optional<std::vector<backend::BackendStringPair>>;

class IImpl : public virtual engine::Living {
public:
    virtual void Initialize() = 0;
    virtual void SetUser(const std::string& userId) = 0;
    virtual void SetKeyValue(const std::string& key, const std::string& value) = 0;
    virtual void Log(const std::string& log) = 0;
    virtual void LogException(const std::string& description) = 0;
    virtual void LogEvent(const std::string& name, const Parameters& parameters) = 0;
    virtual RemoteConfig GetConfig() const = 0;
};

// For builds without the services: writes each call to the log.
class EditorImpl : public IImpl {
public:
    void Initialize() override {}
    void SetUser(const std::string& userId) override;
    void SetKeyValue(const std::string& key, const std::string& value) override;
    void Log(const std::string& log) override;
    void LogException(const std::string& description) override;
    void LogEvent(const std::string& name, const Parameters& parameters) override;
    RemoteConfig GetConfig() const override { return std::nullopt; }
};

// Starts the services, takes the log's reports, and keeps the keys of the crash reports current. Only the first call
// counts.
void Initialize(std::unique_ptr<IImpl> substitute = nullptr);

void SetValue(const std::string& key, const std::string& value);  // for the crash reports that follow
void Log(const std::string& log);
void LogException(const std::exception& exception);
void LogEvent(const std::string& name, const Parameters& parameters = {});
RemoteConfig GetConfig();  // none until the services are ready
std::string GetEnvironment();
void UpdateMatchInfo(match::EMatchTypes matchType, const std::string& matchId);

}
