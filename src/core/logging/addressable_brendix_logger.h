/*
 * Passes the text of the addressables on to the logger named "Addressables", as debug lines.
 */
#pragma once

#include "app/contracts/addressables_logger.h"
#include "core/logging/log_manager.h"

namespace quintara::core {

class AddressableBrendixLogger : public app::ILogger {
public:
    void Log(std::string_view text) override { LogManager::GetLogger("Addressables").LogDebug(text); }
};

}
