/*
 * Feeds a replaceable crash-report implementation with the game's state, its log lines and its
 * exceptions. Initialize picks the implementation, starts it, registers the log reporter and then
 * subscribes handlers to the game's signals. The handlers turn models and signal arguments into
 * short texts and pass them through SetValue, while log lines from any thread reach the same
 * implementation through LogReporter. The chosen implementation, the background times and the
 * memory readings live in one shared State, so the free functions carry no state of their own.
 */
#include "platform/firebase_controller.h"

#include <cmath>
#include <deque>
#include <thread>

#include "app/context/application_signals.h"
#include "app/context/vellmora_game_context.h"
#include "app/services/debug_signals.h"
#include "core/logging/log_handler.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "engine/main_thread.h"
#include "match/modes/game_mode.h"
#include "match/modes/match_configuration_model.h"
#include "match/records/replay_source.h"
#include "meta/shop/shop_signals.h"
#include "platform/crashlytics_impl.h"
#include "player/area_signals.h"
#include "player/game_state.h"
#include "pvp/match_loader_signals.h"
#include "ui/localization/localization_service.h"

namespace quintara::platform::FirebaseController {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetSignal;
using engine::Bind;
using engine::Format;
using engine::The;

namespace {

// Bounds the history behind MainDialog_Memory, and with it the length of that value.
constexpr std::size_t maxMemoryReadings = 20;

struct State {
    std::unique_ptr<IImpl> impl = std::make_unique<CrashlyticsImpl>();
    bool isInitialized = false;
    float timeToBackground = 0, timeFromBackground = 0;  // seconds since the start of the program
    std::deque<int> memoryFlow;                          // in megabytes, the newest first
};

// Looks the implementation up on each call, because Initialize may replace it. Don't keep the
// reference across Initialize: assigning the substitute destroys the former object.
IImpl& Impl() { return *The<State>().impl; }

// The log is shared by all worlds and threads. This class reports only the lines of the world in which it was created.
class LogReporter : public core::ICrashReporter {
public:
    // The field initializers run before this body, so world, mainThread and thread are already set
    // when the first line can arrive. The creating thread becomes the one on which reports are
    // made.
    LogReporter() {
        core::LogManager::Handler().AddCrashReporter(*this);
        // The handler outlives a single world, so the reporter has to leave it before its own
        // world ends; otherwise the handler would go on calling a destroyed object.
        world.BeforeEnd([this] { core::LogManager::Handler().RemoveCrashReporter(*this); });
    }

    void Log(const std::string& line) override { Report(&IImpl::Log, line); }
    void RecordException(const std::string& description) override { Report(&IImpl::LogException, description); }

private:
    // Takes the implementation's method as a pointer, so that log lines and exceptions share the
    // same checks for thread, recursion and world.
    void Report(void (IImpl::*report)(const std::string&), const std::string& text) {
        // The posted function holds a copy of the text, since the caller's string may be gone by
        // the time it runs. It captures no reporter and calls the implementation directly, without
        // the checks below.
        if (std::this_thread::get_id() != thread) return mainThread.Post([report, text] { (Impl().*report)(text); });
        // Drops lines written while a report is under way, which would otherwise recurse without
        // end, and lines logged outside any world or in another one.
        if (isReporting || !engine::World::HasCurrent() || &engine::World::Current() != &world) return;
        isReporting = true;  // the implementation may log, too
        (Impl().*report)(text);
        isReporting = false;
    }

    engine::World& world = engine::World::Current();
    engine::MainThread& mainThread = The<engine::MainThread>();
    const std::thread::id thread = std::this_thread::get_id();
    bool isReporting = false;
};

float SecondsSinceStart() { return static_cast<float>(The<engine::Clock>().SecondsSinceStart()); }

void OnUserLoaded(const player::User& user) { Impl().SetUser(user.playerId.id); }

void OnUserUpdated(const player::User& user) {
    SetValue("UserTag", user.playerTag);
    SetValue("UserName", user.PlayerName());
    SetValue("Area", std::to_string(user.areaDefinitionId.Value()));
    SetValue("Stage", std::to_string(user.stageDefinitionId.Value()));
    SetValue("Tut", std::to_string(user.tutorialProgress.Value()));
    // Without an active hero the key is not written, so it keeps the value of the last hero that
    // was reported.
    if (const auto* hero = user.heroStorage.ActiveHero()) SetValue("Hero", std::to_string(hero->Definition().Id()));
    SetValue("LogLevel", engine::EnumName(user.logLevel));
    SetValue("AccountLevel", engine::EnumName(user.account.accountLevel));
}

void OnLanguageChanged() {
    SetValue("Lang", core::GlobalContext::GetService<ui::LocalizationService>()->GetCurrentLanguage()->smartLocaCode);
}

void OnGameStateUpdated() {
    SetValue("State", engine::EnumName(GetModel<player::IGameState>()->State()));
    SetValue("Reloads", std::to_string(GetModel<app::GameLoadModel>()->gameReloadCounter));
}

// DebugData::All refreshes both values, while RunningTime or MemoryFlow refreshes just its own.
// Each call that includes memory adds one reading to the history.
void OnReportDebugData(app::DebugData data) {
    if (data == app::DebugData::All || data == app::DebugData::RunningTime) {
        // Rounds to the nearest minute, with halves going up: 150 seconds are 2.5 minutes and give
        // "3 min".
        SetValue("TimeSinceStart", Format("{0} min", std::lround(SecondsSinceStart() / 60)));
    }
    if (data != app::DebugData::All && data != app::DebugData::MemoryFlow) return;
    constexpr std::size_t megabyte = 1024 * 1024;
    auto& memoryFlow = The<State>().memoryFlow;
    // Adding megabyte - 1 before the division rounds up, so a single used byte already counts as 1
    // and exactly 1048576 bytes still count as 1.
    memoryFlow.push_front(static_cast<int>((engine::GetMemoryUse().heapUsed + megabyte - 1) / megabyte));
    // One removal is enough, as each call adds just one reading: the 21st pushes out the oldest.
    if (memoryFlow.size() > maxMemoryReadings) memoryFlow.pop_back();
    std::string text;
    // Each reading is followed by a comma, the last one too. Readings of 98 and then 105 give
    // "105,98,".
    for (const int reading : memoryFlow) text += Format("{0},", reading);
    SetValue("MainDialog_Memory", text);
}

void OnShopInitialized() { SetValue("Shop", "initialized"); }

// Zero is the initial value of both times and stands for a moment that has not been recorded.
// Other times are rounded to whole seconds, so 0.3 gives "0" and not "N/A".
std::string MomentText(float seconds) { return seconds > 0 ? std::to_string(std::lround(seconds)) : "N/A"; }

void OnGameToBackground() {
    // Stored as well as reported, because OnGameFromBackground computes the time away from it.
    The<State>().timeToBackground = SecondsSinceStart();
    SetValue("Background", Format("IN BG (at {0})", MomentText(The<State>().timeToBackground)));
}

// Measures the absence with the same clock as OnGameToBackground and ignores the span that the
// signal delivers. Without an earlier move to the background the start is shown as "N/A" and the
// duration counts from the start of the program.
void OnGameFromBackground(engine::TimeSpan) {
    State& state = The<State>();
    state.timeFromBackground = SecondsSinceStart();
    const float away = state.timeFromBackground - state.timeToBackground;
    // Up to and including 60 seconds the duration is given in seconds, above that in rounded
    // minutes. Leaving at 100 and returning at 190 gives "RETURN: (100 -> 190 , after 2min)",
    // because 1.5 minutes round up.
    const std::string duration =
        away > 60 ? Format("{0}min", std::lround(away / 60)) : Format("{0}s", std::lround(away));
    SetValue("Background", Format("RETURN: ({0} -> {1} , after {2})", MomentText(state.timeToBackground),
                                  MomentText(state.timeFromBackground), duration));
}

// Gives an empty id both when no match configuration is bound and when the configuration has no
// id. The binding is checked first, so the model is requested only if it exists.
std::string ConfiguredMatchId() {
    if (!core::GlobalContext::Models().HasBinding<match::MatchConfigurationModel>()) return "";
    return GetModel<match::MatchConfigurationModel>()->matchId.value_or("");
}

// A replay is reported as such, not with the type of the match that it shows.
void OnMatchIntroStarting(const std::shared_ptr<const match::GameMode>& mode) {
    const auto* const source = mode->GetGameModule<match::IReplaySource>();
    // Either sign is enough for a replay: a replay source among the modules or the match type
    // itself.
    if (!source && mode->MatchType() != match::EMatchTypes::Replay) {
        return UpdateMatchInfo(mode->MatchType(), ConfiguredMatchId());
    }
    // The id stays empty if the mode has no source or the source holds no replay yet. The
    // configured match id is not used here.
    UpdateMatchInfo(match::EMatchTypes::Replay, source && source->Replay() ? source->Replay()->id : "");
}

core::IBrendixLogger& EditorLog() { return core::Logger<"FirebaseController">(); }

}

void Initialize(std::unique_ptr<IImpl> substitute) {
    State& state = The<State>();
    // Sets the flag and tests its old value in one step, so a repeated call neither starts the
    // implementation again nor adds the listeners twice. A substitute passed to such a call is
    // discarded.
    if (std::exchange(state.isInitialized, true)) return;
    // Must come before Initialize, so that only the implementation that stays in use is started.
    if (substitute) state.impl = std::move(substitute);
    state.impl->Initialize();
    // Creating the reporter registers it with the log. As this follows the implementation's start,
    // lines logged during that start are not forwarded.
    The<LogReporter>();
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(Bind<&OnUserLoaded>());
    GetSignal<player::UserUpdatedSignal>().AddListener(Bind<&OnUserUpdated>());
    GetSignal<ui::LanguageChangedSignal>().AddListener(Bind<&OnLanguageChanged>());
    GetSignal<player::GameStateUpdatedSignal>().AddListener(Bind<&OnGameStateUpdated>());
    GetSignal<app::ReportDebugDataSignal>().AddListener(Bind<&OnReportDebugData>());
    GetSignal<meta::ShopServiceInitialized>().AddListenerOnce(Bind<&OnShopInitialized>());
    GetSignal<app::GameToBackgroundSignal>().AddListener(Bind<&OnGameToBackground>());
    GetSignal<app::GameFromBackgroundSignal>().AddListener(Bind<&OnGameFromBackground>());
    GetSignal<pvp::MatchIntroStartingSignal>().AddListener(Bind<&OnMatchIntroStarting>());
}

void SetValue(const std::string& key, const std::string& value) { Impl().SetKeyValue(key, value); }
void Log(const std::string& log) { Impl().Log(log); }
void LogException(const std::exception& exception) { Impl().LogException(engine::ExceptionText(exception)); }
void LogEvent(const std::string& name, const Parameters& parameters) { Impl().LogEvent(name, parameters); }
RemoteConfig GetConfig() { return Impl().GetConfig(); }
std::string GetEnvironment() { return "Live"; }

// Uses one key for all matches, so a new match replaces the previous one.
void UpdateMatchInfo(match::EMatchTypes matchType, const std::string& matchId) {
    SetValue("LastMatchInfo", Format("{0} (ID={1})", matchType, matchId));
}

void EditorImpl::SetUser(const std::string& userId) { EditorLog().LogDebug("USer id: {0}", userId); }

void EditorImpl::SetKeyValue(const std::string& key, const std::string& value) {
    EditorLog().LogDebug("Key changed: {0} -> {1}", key, value);
}

// This line may come back through LogReporter, whose isReporting check then ends the loop.
void EditorImpl::Log(const std::string& log) { EditorLog().LogDebug("Log: {0}", log); }
void EditorImpl::LogException(const std::string& description) { EditorLog().LogDebug("Exception: {0}", description); }
// Writes just the name; the parameters do not appear in the log.
void EditorImpl::LogEvent(const std::string& name, const Parameters&) {
    EditorLog().LogDebug("Logging Event: {0}", name);
}

}
