#pragma once

#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "backend/shared/wire_holders.h"
#include "engine/life.h"
#include "sdk/analytics.h"

namespace quintara::match {
enum class EMatchTypes;
}

// The game's interface to crash reports, analytics events and remote configuration. Calls before Initialize, or before
// the services are ready, are kept in a bounded buffer, and dropped if the services are unavailable. Only for the main
// thread; log lines of other threads are reported in the next frame.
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

// Starts the services, listens to the log, and keeps the keys of crash reports up to date. Only the first call has an
// effect.
void Initialize(std::unique_ptr<IImpl> substitute = nullptr);

void SetValue(const std::string& key, const std::string& value);  // a key for all later crash reports
void Log(const std::string& log);
void LogException(const std::exception& exception);
void LogEvent(const std::string& name, const Parameters& parameters = {});
RemoteConfig GetConfig();  // null until the services are ready
std::string GetEnvironment();
void UpdateMatchInfo(match::EMatchTypes matchType, const std::string& matchId);

}
