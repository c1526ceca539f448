#pragma once

#include <string_view>

namespace quintara::app {

// Pages outside the game.
namespace UrlConstants {

constexpr std::string_view AndroidStore = "https://quintara.example/store/android";
constexpr std::string_view iOS_Store = "https://quintara.example/store/ios";
constexpr std::string_view PrivacyPolicy = "https://quintara.example/privacy";
constexpr std::string_view TermsOfService = "https://quintara.example/terms";

}

}
