/*
 * Writes analytics events and crash reports as lines of JSON, each stamped with the UTC time, and
 * loads remote values from a JSON file. BeginLine opens the object, the caller adds its members,
 * and EndLine closes it and appends the text through Files, so the two belong together.
 * CrashReports keeps its log lines in memory until an exception is recorded. Fetched remote values
 * stay apart from the active ones until ActivateFetched copies them.
 */
#include "sdk/analytics.h"

#include "engine/description.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/world.h"
#include "sdk/files.h"

namespace quintara::sdk {

template<class T> static void WriteMember(engine::JsonWriter& json, std::string_view name, const T& value) {
    json.Key(name);
    engine::Codec<T>::Write(value, json);
}

static engine::JsonWriter BeginLine() {
    engine::JsonWriter json;
    json.BeginObject();
    WriteMember(json, "time", engine::Format("{0:yyyy-MM-dd HH:mm:ss}", engine::The<engine::Clock>().UtcNow()));
    return json;
}

static void EndLine(engine::JsonWriter& json, const char* file) {
    json.EndObject();
    engine::The<Files>().AppendLine(file, json.Take());
}

void AppendEvent(const char* file, const std::string& name, const std::vector<AnalyticsParameter>& parameters) {
    engine::JsonWriter json = BeginLine();
    WriteMember(json, "event", name);
    json.Key("parameters");
    json.BeginObject();
    for (const auto& parameter : parameters) {
        // The visitor is instantiated for each alternative of the variant, so the type that the
        // parameter holds selects the Codec.
        std::visit([&](const auto& value) { WriteMember(json, parameter.name, value); }, parameter.value);
    }
    json.EndObject();
    EndLine(json, file);
}

void Analytics::CheckDependencies(engine::Callback<EDependencyStatus> onResult) {
    Later([this, onResult] { onResult(dependencyStatus); });
}

void Analytics::SetUser(const std::string& userId, std::vector<AnalyticsParameter> properties) {
    properties.insert(properties.begin(), {"userId", userId});
    AppendEvent(file, "set_user", properties);
}

void CrashReports::Log(std::string line) {
    // Makes room before adding, so that at most 100 lines are kept: the 101st call drops the first
    // line.
    if (lines.size() == 100) lines.pop_front();
    lines.push_back(std::move(line));
}

void CrashReports::RecordException(const std::string& description) {
    engine::JsonWriter json = BeginLine();
    WriteMember(json, "exception", description);
    WriteMember(json, "user", userId);
    WriteMember(json, "keys", keys);
    WriteMember(json, "log", std::vector(lines.begin(), lines.end()));
    EndLine(json, file);
}

void RemoteValues::Fetch(engine::Callback<ETaskResult> onFinished) {
    Later([this, onFinished] {
        // The file is read only if the preset result is Success. Any other status is passed on,
        // and Pending still counts as Completed.
        lastFetchStatus = fetchResult == EFetchStatus::Success ? ReadFile() : fetchResult;
        const bool hasFailed = lastFetchStatus == EFetchStatus::Throttled || lastFetchStatus == EFetchStatus::Error;
        onFinished(hasFailed ? ETaskResult::Faulted : ETaskResult::Completed);
    });
}

RemoteValues::EFetchStatus RemoteValues::ReadFile() {
    try {
        // Parsing into a local map leaves the earlier fetched values untouched when the JSON is
        // broken.
        std::map<std::string, std::string> values;
        engine::FromJson(values, engine::The<Files>().Read(file).value_or("{}"), file);
        fetched = std::move(values);
        return EFetchStatus::Success;
    } catch (const std::exception& error) {
        engine::Log::Warning("{0}", error.what());
        return EFetchStatus::Error;
    }
}

}
