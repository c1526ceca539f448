#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "engine/time.h"
#include "sdk/stand_in.h"

// The three services of the general analytics SDK: events, crash reports and remote values.
namespace quintara::sdk {

struct AnalyticsParameter {
    std::string name;
    std::variant<std::string, std::int64_t, double, bool, std::vector<std::string>> value;
};

// Appends an event to a stand-in's file as a line of JSON.
void AppendEvent(const char* file, const std::string& name, const std::vector<AnalyticsParameter>& parameters);

// Appends each event to its file as a line of JSON.
class Analytics : public StandIn {
public:
    static constexpr const char* file = "analytics.jsonl";

    enum class EDependencyStatus { Available, UnavailableDisabled, UnavailableOther };
    void CheckDependencies(engine::Callback<EDependencyStatus> onResult);  // checks all three services

    void LogEvent(const std::string& name, const std::vector<AnalyticsParameter>& parameters) {
        AppendEvent(file, name, parameters);
    }
    void SetUser(const std::string& userId, std::vector<AnalyticsParameter> properties);

    EDependencyStatus dependencyStatus = EDependencyStatus::Available;
};

// Appends each exception to its file as a line of JSON, with the keys and the last 100 log lines.
class CrashReports {
public:
    static constexpr const char* file = "crash-reports.jsonl";

    void Log(std::string line);
    void RecordException(const std::string& description);

    std::string userId;
    std::map<std::string, std::string> keys;

private:
    std::deque<std::string> lines;
};

// Fetches its values from a file with a JSON object of texts, if there is one.
class RemoteValues : public StandIn {
public:
    static constexpr const char* file = "remote-values.json";

    enum class ETaskResult { Completed, Canceled, Faulted };
    enum class EFetchStatus { Success, Pending, Throttled, Error };

    void Fetch(engine::Callback<ETaskResult> onFinished);
    EFetchStatus LastFetchStatus() const { return lastFetchStatus; }
    void ActivateFetched() { active = fetched; }
    const std::map<std::string, std::string>& Values() const { return active; }

    EFetchStatus fetchResult = EFetchStatus::Success;
    engine::DateTime throttledUntil;

private:
    EFetchStatus ReadFile();

    EFetchStatus lastFetchStatus = EFetchStatus::Pending;
    std::map<std::string, std::string> fetched, active;
};

}
