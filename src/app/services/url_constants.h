#pragma once

#include <string_view>

namespace quintara::app {

// Pages that are not part of the game's screens.
namespace UrlConstants {

// The game's pages in the app stores, which `sdk::Store::ShowAppPage` shows.
constexpr std::string_view AndroidStore = "https://quintara.example/store/android";
constexpr std::string_view iOS_Store = "https://quintara.example/store/ios";

// Files among the assets, one per language: "legal/privacy.de.html".
constexpr std::string_view PrivacyPolicy = "legal/privacy";
constexpr std::string_view TermsOfService = "legal/terms";

}

}
