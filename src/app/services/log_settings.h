#pragma once

#include "core/logging/logger.h"

namespace quintara::app {

// Tells the log which exceptions are part of normal play, such as a refused request. It does not report those.
void RegisterIgnoredExceptions();

// A new level is also kept as the device's option "userLogLevel".
void SetUserLogLevel(core::EBrendixLogType level);

// The account decides at login whether the log goes to the console, unless the command line has asked for the log.
void SetUserConsoleLog(bool isEnabled);
void KeepConsoleLogOn();

}
