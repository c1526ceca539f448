/*
 * Each function copies one address constant into a string and hands it to the application, without
 * waiting for a result.
 */
#pragma once

#include <string>

#include "app/services/url_constants.h"
#include "engine/application.h"
#include "engine/world.h"

// The pages open in the device's browser.
namespace quintara::meta {

inline void ShowPrivacyPolicy() {
    engine::The<engine::Application>().OpenUrl(std::string(app::UrlConstants::PrivacyPolicy));
}

inline void ShowTermsOfService() {
    engine::The<engine::Application>().OpenUrl(std::string(app::UrlConstants::TermsOfService));
}

}
