#pragma once

#include <deque>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/firebase_controller.h"

namespace quintara::platform::FirebaseController {

// Buffers all calls until the dependency check has finished. Then it delivers them, or drops them if the check has
// failed.
class CrashlyticsImpl : public IImpl {
public:
    static constexpr std::size_t maxBufferedItems = 1000;  // of each kind; the oldest are dropped first

    void Initialize() override;
    void SetUser(const std::string& userId) override;
    void SetKeyValue(const std::string& key, const std::string& value) override;
    void Log(const std::string& log) override;
    void LogException(const std::string& description) override;
    void LogEvent(const std::string& name, const Parameters& parameters) override;
    RemoteConfig GetConfig() const override;

private:
    struct TempStorage {
        std::string UserId;
        std::vector<std::pair<std::string, std::string>> Values;
        std::deque<std::string> LogEntries, Exceptions;
        std::deque<std::pair<std::string, Parameters>> Events;
    };

    void OnDependenciesChecked(sdk::Analytics::EDependencyStatus status);
    void HandOver(const TempStorage& buffer);
    void OnFetchFinished(sdk::RemoteValues::ETaskResult result);

    std::optional<TempStorage> tempStorage = TempStorage();
    bool isInitialized = false;
};

}
