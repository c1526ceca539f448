/*
 * Finds the service for a request by the first segment of its path and builds the URI and headers
 * from that service's data. The constructor derives the services from the route table and gives
 * them all the same address and API key. GetUri and AddHeaders then share the lookup in
 * GetServiceInfo.
 */
#include "backend/connection_info.h"

#include <algorithm>

#include "backend/shared/routes.h"
#include "core/logging/log_manager.h"
#include "ui/localization/languages.h"

namespace quintara::backend {

// "user/login" gives "user"; a path without a slash is returned whole.
static std::string_view ServiceOf(std::string_view path) { return path.substr(0, path.find('/')); }

std::string AwsServiceInfo::GetUri(std::string_view path) const {
    // The search starts behind the double slash of the scheme, so the cut is made after host and
    // port. An endpoint without a path is kept whole. Stage "live" and path "user/login" then add
    // "/live/user/login".
    std::string uri = endpoint.substr(0, endpoint.find('/', endpoint.find("//") + 2)) + "/";
    if (!stage.empty() && stage != "/") uri += stage + "/";
    return uri += path;
}

AwsConnectionInfo::AwsConnectionInfo(const ClientConfig& config) : aesKey(config.keys.envelope) {
    for (const RouteInfo& route : routes.all) {
        const std::string service(ServiceOf(route.path));
        // Many routes can share a service, and AddServiceInfo would throw on the second one.
        if (GetServiceInfo(service)) continue;
        AddServiceInfo({.service = service, .endpoint = config.address, .apiKey = config.keys.api});
    }
}

void AwsConnectionInfo::AddServiceInfo(AwsServiceInfo info) {
    if (GetServiceInfo(info.service)) throw engine::Error("There are two backend services '" + info.service + "'");
    serviceInfos.push_back(std::move(info));
}

const AwsServiceInfo* AwsConnectionInfo::GetServiceInfo(std::string_view service) const {
    const auto info = std::ranges::find(serviceInfos, service, &AwsServiceInfo::service);
    // Points into the vector, so it must not be kept across a call of AddServiceInfo.
    return info == serviceInfos.end() ? nullptr : &*info;
}

std::string AwsConnectionInfo::GetUri(const BackendRequest& request) const {
    if (const auto* const info = GetServiceInfo(ServiceOf(request.path))) return info->GetUri(request.path);
    core::Logger<AwsConnectionInfo>().LogError("Can not find service for {0}", ServiceOf(request.path));
    return {};
}

void AwsConnectionInfo::AddHeaders(const BackendRequest& request, HttpRequest& to) const {
    using namespace NetworkTypes;
    to.headers.emplace_back(HEADER_ACCEPT_ENCODING, ENCODING_GZIP);
    if (const auto* const info = GetServiceInfo(ServiceOf(request.path))) {
        to.headers.emplace_back(CUSTOMHEADER_AWS_API_KEY, info->apiKey);
    }
    to.headers.emplace_back(CUSTOMHEADER_USER_ID, request.userId);
    to.headers.emplace_back(CUSTOMHEADER_DEVICE_ID, request.deviceId);
    to.headers.emplace_back(HEADER_CONTENT_TYPE, contentType);
    if (request.path == routes.login.path) to.headers.emplace_back(HEADER_ACCEPT_LANGUAGE, ui::DeviceLanguageTag());
}

}
