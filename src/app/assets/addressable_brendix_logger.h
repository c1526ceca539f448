/*
 * Forwards each log line of the asset handles to the "Addressables" logger at debug level.
 */
#pragma once

#include "app/assets/addressables_logger.h"
#include "core/logging/log_manager.h"

namespace quintara::app {

class AddressableBrendixLogger : public ILogger {
public:
    void Log(std::string_view text) override { core::Logger<"Addressables">().LogDebug(text); }
};

}
