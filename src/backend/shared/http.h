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
constexpr std::string_view CUSTOMHEADER_REQUEST_ID = "x-request-id";      // a retry has the id of the first attempt
constexpr std::string_view CUSTOMHEADER_GAME_VERSION = "x-game-version";  // only for requests that open a link
constexpr std::string_view PATH_ROOMS = "/rooms";
constexpr std::string_view PATH_CHAT = "/chat";
constexpr std::string_view HEADER_CONTENT_TYPE = "Content-Type";
constexpr std::string_view HEADER_CONTENT_TYPE_JSON = "application/json";
constexpr std::string_view HEADER_ACCEPT_LANGUAGE = "Accept-Language";  // only at the login
constexpr std::string_view HEADER_ACCEPT_ENCODING = "Accept-Encoding";
constexpr std::string_view ENCODING_GZIP = "gzip, identity";
}

// An HTTP request, either for a socket or for the embedded server.
struct HttpRequest {
    // Ignores the case of the name; empty if there is no such header.
    std::string_view Header(std::string_view name) const;

    EHttpMethodType method = EHttpMethodType::GET;
    std::string path;  // percent-encoded, with its leading slash: "/user/login"
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;
};

struct HttpAnswer {
    int status = 200;
    std::string body;
    std::string storeError;  // why the server could not use its database; stays within the process
};

}
