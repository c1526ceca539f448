/*
 * Passes user, keys, logs, exceptions and events on to the Firebase SDK. Two members select the
 * path: before the dependency check `tempStorage` collects the calls, after a success
 * `isInitialized` sends them on directly, and after a failure neither is set, so calls have no
 * effect. OnDependenciesChecked makes this switch, replays the buffer and then fetches the remote
 * config.
 */
#include "platform/crashlytics_impl.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "engine/world.h"

namespace quintara::platform::FirebaseController {

using engine::The;

static core::IBrendixLogger& ControllerLog() { return core::Logger<"FirebaseController">(); }

template<class T> static void Buffer(std::deque<T>& items, T item) {
    // Items are added one at a time through here, so comparing for equality is enough. Item 1001
    // pushes out the first, and the size stays at 1000.
    if (items.size() == CrashlyticsImpl::maxBufferedItems) items.pop_front();
    items.push_back(std::move(item));
}

void CrashlyticsImpl::Initialize() {
    The<sdk::Analytics>().CheckDependencies(engine::Bind<&CrashlyticsImpl::OnDependenciesChecked>(this));
}

void CrashlyticsImpl::OnDependenciesChecked(sdk::Analytics::EDependencyStatus status) {
    // Taking the buffer out ends the buffering for both outcomes. It also keeps HandOver's calls
    // from writing to the containers that it is reading.
    const auto buffer = std::exchange(tempStorage, std::nullopt);
    if (status != sdk::Analytics::EDependencyStatus::Available) {
        ControllerLog().LogError("Failed to initialize firebase!");
        return ControllerLog().LogException("FirebaseException", "Firebase dependency resolving failed: {0}", status);
    }
    // Must be set before HandOver, which uses the public methods. They would otherwise drop
    // everything, as the buffer is already gone.
    isInitialized = true;
    HandOver(*buffer);
    ControllerLog().LogInfo("Firebase initialized!");
    The<sdk::RemoteValues>().Fetch(engine::Bind<&CrashlyticsImpl::OnFetchFinished>(this));
}

void CrashlyticsImpl::HandOver(const TempStorage& buffer) {
    // User and keys go first, so they are in place when the stored exceptions are recorded.
    if (!buffer.UserId.empty()) SetUser(buffer.UserId);
    for (const auto& [key, value] : buffer.Values) SetKeyValue(key, value);
    for (const auto& line : buffer.LogEntries) Log(line);
    for (const auto& description : buffer.Exceptions) LogException(description);
    for (const auto& [name, parameters] : buffer.Events) LogEvent(name, parameters);
}

void CrashlyticsImpl::OnFetchFinished(sdk::RemoteValues::ETaskResult result) {
    using Values = sdk::RemoteValues;
    auto& logger = ControllerLog();
    if (result == Values::ETaskResult::Canceled) logger.LogError("RemoteConfig fetch canceled.");
    if (result == Values::ETaskResult::Faulted) logger.LogError("RemoteConfig fetch failed.");
    if (result == Values::ETaskResult::Completed) logger.LogInfo("RemoteConfig fetch successful.");
    auto& values = The<Values>();
    // The result above is only logged. What happens next depends on the status of the last fetch,
    // and fetched values are activated only on success.
    switch (values.LastFetchStatus()) {
        case Values::EFetchStatus::Success:
            return values.ActivateFetched();
        case Values::EFetchStatus::Pending:
            return logger.LogWarning("Still waiting for fetched remote config!");
        case Values::EFetchStatus::Throttled:
            return logger.LogError("Fetch throttled until {0}", values.throttledUntil);
        case Values::EFetchStatus::Error:
            return logger.LogError("RemoteConfig fetch failed!");
    }
}

void CrashlyticsImpl::SetUser(const std::string& userId) {
    if (isInitialized) The<sdk::CrashReports>().userId = userId;
    if (tempStorage) tempStorage->UserId = userId;
}

void CrashlyticsImpl::SetKeyValue(const std::string& key, const std::string& value) {
    if (isInitialized) The<sdk::CrashReports>().keys[key] = value;
    if (!tempStorage) return;
    auto& values = tempStorage->Values;
    // A known key is overwritten in place: setting a key to 1 and then to 2 leaves one pair with
    // 2. The search is linear.
    const auto known = std::ranges::find(values, key, [](const auto& pair) { return pair.first; });
    if (known != values.end())
        known->second = value;
    else
        values.emplace_back(key, value);
}

void CrashlyticsImpl::Log(const std::string& log) {
    if (isInitialized) The<sdk::CrashReports>().Log(log);
    if (tempStorage) Buffer(tempStorage->LogEntries, log);
}

void CrashlyticsImpl::LogException(const std::string& description) {
    if (isInitialized) {
        ControllerLog().LogDebug("Logging exception to crashlytics: {0}", description);
        The<sdk::CrashReports>().RecordException(description);
    } else if (tempStorage) {
        ControllerLog().LogDebug("Storing exception in temp storage: {0}", description);
        Buffer(tempStorage->Exceptions, description);
    }
}

void CrashlyticsImpl::LogEvent(const std::string& name, const Parameters& parameters) {
    if (isInitialized) {
        The<sdk::Analytics>().LogEvent(name, parameters);
    } else if (tempStorage) {
        ControllerLog().LogDebug("Storing event in temp storage: {0}", name);
        // The braces work because the item type is deduced from the container alone.
        Buffer(tempStorage->Events, {name, parameters});
    }
}

RemoteConfig CrashlyticsImpl::GetConfig() const {
    // No value means that Firebase isn't ready or has failed. After a successful check the list
    // reflects what the SDK holds at that moment, even if the fetch is still running.
    if (!isInitialized) return std::nullopt;
    std::vector<backend::BackendStringPair> pairs;
    for (const auto& [key, value] : The<sdk::RemoteValues>().Values()) pairs.push_back({key, value});
    return pairs;
}

}
