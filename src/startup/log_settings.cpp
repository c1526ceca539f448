/*
 * Adjusts the log that the whole process shares: which exceptions it ignores, its level and its
 * console output. The level is also saved as an option, while the console switch lives only in
 * memory.
 */
#include "startup/log_settings.h"

#include "app/services/game_options_service.h"
#include "backend/exceptions.h"
#include "core/logging/log_handler.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/shared/clan_exceptions.h"

namespace quintara::startup {

void RegisterIgnoredExceptions() {
    static std::once_flag once;  // once per process, because the log is shared by all worlds
    std::call_once(once, [] {
        core::LogFilter& filter = core::LogManager::Filter();
        filter.AddIgnoredException<backend::BackendException>();
        filter.AddIgnoredException<backend::NoInternetException>();
        filter.AddIgnoredException<backend::TlsFatalAlertException>();
        filter.AddIgnoredException<player::UserCanceledException>();
    });
}

void SetUserLogLevel(core::EBrendixLogType level) {
    // An unchanged level returns early, so the option is not written either.
    if (core::LogManager::LogLevel() == level) return;
    core::LogManager::SetLogLevel(level);
    core::GlobalContext::GetService<app::GameOptionsService>()->SetOption("userLogLevel", static_cast<int>(level));
}

static bool isConsoleLogKeptOn = false;  // for the whole process, because the log is shared

// Once KeepConsoleLogOn has been called, passing false here still leaves the console log on.
void SetUserConsoleLog(bool isEnabled) { core::LogManager::SetConsoleLogEnabled(isEnabled || isConsoleLogKeptOn); }

void KeepConsoleLogOn() {
    isConsoleLogKeptOn = true;
    // Takes effect at once, without waiting for the next SetUserConsoleLog.
    core::LogManager::SetConsoleLogEnabled(true);
}

}
