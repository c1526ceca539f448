#pragma once

#include "core/logging/logger.h"

namespace quintara::startup {

// Registers exceptions that occur in normal play, such as a refused request. The log does not report them.
void RegisterIgnoredExceptions();

// Also saves the level as the device's option "userLogLevel".
void SetUserLogLevel(core::EBrendixLogType level);

// At login the account decides whether the log is written to the console. `KeepConsoleLogOn`, for the command line's
// option, overrides that.
void SetUserConsoleLog(bool isEnabled);
void KeepConsoleLogOn();

}
