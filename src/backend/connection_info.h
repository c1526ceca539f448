#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "backend/connection.h"
#include "backend/shared/client_config.h"
#include "core/messaging/binding.h"

namespace quintara::backend {

// One service of the backend. The first segment of a request's path is the name of its service.
struct AwsServiceInfo {
    std::string GetUri(std::string_view path) const;  // stage and path replace the path of the endpoint

    std::string service;
    std::string endpoint;  // "https://example.org:8443"
    std::string stage;     // "" and "/" mean no stage
    std::string apiKey;
};

// The addresses of the services and the headers of requests. They come from the server's published configuration, so
// that the game's data contains no addresses or keys.
class AwsConnectionInfo : public core::IModel {
public:
    explicit AwsConnectionInfo(const ClientConfig& config);  // a single server has all services of the route table

    void AddServiceInfo(AwsServiceInfo info);  // throws if there is already a service with this name
    const AwsServiceInfo* GetServiceInfo(std::string_view service) const;  // null if there is none

    std::string GetUri(const BackendRequest& request) const;  // empty if the service is unknown
    void AddHeaders(const BackendRequest& request, HttpRequest& to) const;

    std::string aesKey;
    std::string contentType{NetworkTypes::HEADER_CONTENT_TYPE_JSON};
    std::string stage, region;  // not part of URIs; matchmaking uses `stage` for rooms

private:
    std::vector<AwsServiceInfo> serviceInfos;
};

}
