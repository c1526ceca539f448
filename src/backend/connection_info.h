#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "backend/connection.h"
#include "backend/shared/client_config.h"
#include "core/messaging/binding.h"

namespace quintara::backend {

// One service of the backend. A request belongs to the service that the first segment of its path names.
struct AwsServiceInfo {
    std::string GetUri(std::string_view path) const;  // the stage and the path replace the endpoint's own path

    std::string service;
    std::string endpoint;  // "https://example.org:8443"
    std::string stage;     // "" and "/" are none
    std::string apiKey;
};

// Where requests go, and which headers they carry. It is made from what the server has published, so that no address or
// key is part of the game's data.
class AwsConnectionInfo : public core::IModel {
public:
    explicit AwsConnectionInfo(const ClientConfig& config);  // one server has all services of the route table

    void AddServiceInfo(AwsServiceInfo info);                              // throws when its name is taken
    const AwsServiceInfo* GetServiceInfo(std::string_view service) const;  // null when there is none

    std::string GetUri(const BackendRequest& request) const;  // empty when its service is unknown
    void AddHeaders(const BackendRequest& request, HttpRequest& to) const;

    std::string aesKey;
    std::string contentType{NetworkTypes::HEADER_CONTENT_TYPE_JSON};
    std::string stage, region;  // not part of any URI; matchmaking tells rooms the stage

private:
    std::vector<AwsServiceInfo> serviceInfos;
};

}
