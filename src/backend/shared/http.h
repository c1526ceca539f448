#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace quintara::backend {

enum class EHttpMethodType { GET, POST, HEAD, PUT, DELETE, CONNECT, OPTIONS, TRACE, PATCH };

namespace NetworkTypes {
constexpr std::string_view CUSTOMHEADER_USER_ID = "x-brendix-user-id";
constexpr std::string_view CUSTOMHEADER_DEVICE_ID = "x-brendix-device-id";  // the installation's secret: never log it
constexpr std::string_view CUSTOMHEADER_AWS_API_KEY = "x-api-key";
constexpr std::string_view CUSTOMHEADER_REQUEST_ID = "x-request-id";      // a repetition has that of the first attempt
constexpr std::string_view CUSTOMHEADER_GAME_VERSION = "x-game-version";  // of a request that opens a link
constexpr std::string_view PATH_ROOMS = "/rooms";
constexpr std::string_view PATH_CHAT = "/chat";
constexpr std::string_view HEADER_CONTENT_TYPE = "Content-Type";
constexpr std::string_view HEADER_CONTENT_TYPE_JSON = "application/json";
constexpr std::string_view HEADER_ACCEPT_ENCODING = "Accept-Encoding";
constexpr std::string_view ENCODING_GZIP = "gzip, identity";
}

// A request as it travels, whether through a socket or to the server inside the game.
struct HttpRequest {
    std::string_view Header(std::string_view name) const;  // ignores the name's case; empty when there is none

    EHttpMethodType method = EHttpMethodType::GET;
    std::string path;  // percent-encoded, with its leading slash: "/user/login"
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;
};

struct HttpAnswer {
    int status = 200;
    std::string body;
};

}
