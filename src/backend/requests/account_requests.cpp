/*
 * Fills in the bodies and options of the account, version and device requests and leaves the
 * transfer to Send. Requests that fetch something or check the version let the caller choose the
 * failure handler. The three updates log an error instead, though a refusal because of another
 * device is still reported in the menu. In either case the returned promise is rejected.
 */
#include "backend/requests/account_requests.h"

#include "app/context/definition.h"
#include "backend/requests/match_requests.h"
#include "meta/shop/shop_service.h"
#include "platform/firebase_controller.h"
#include "sdk/product_analytics.h"

namespace quintara::backend {

// The version travels in the path: for a replay version "1.4" the path ends in "/1.4". The retry
// count and timeout given here replace those of the connection.
engine::Promise<> CheckVersionRequest::SendRequest(bool withIndicator, EFailureHandler onFailure) {
    return Send(routes.version, {.withIndicator = withIndicator,
                                 .onFailure = onFailure,
                                 .retryCount = 1,
                                 .timeout = 15,
                                 .withoutUser = true,
                                 .pathSuffix = app::GameVersion::ReplayVersion()});
}

engine::Promise<BackendLoginResponse> LoginUserBackendRequest::SendRequest(const std::string& userId,
                                                                           const std::string& language,
                                                                           bool withIndicator,
                                                                           EFailureHandler onFailure) {
    BackendLoginRequestData body{userId, language,
                                 core::GlobalContext::GetService<meta::IShopService>()->StoreAsString()};
    body.sessionId = engine::The<sdk::ProductAnalytics>().SessionId();
    // Without a remote configuration the field keeps its default and the login goes ahead.
    if (auto values = platform::FirebaseController::GetConfig()) body.remoteConfig = std::move(*values);
    body.lastMatch = LastMatchResult::Find();
    // The count of 0 replaces the connection's own. A login with an empty user id creates an
    // account, so sending it repeatedly could create more than one.
    return Send(routes.login, body, {.withIndicator = withIndicator, .onFailure = onFailure, .retryCount = 0});
}

engine::Promise<BackendUser> GetUserBackendRequest::SendRequest(bool withIndicator, EFailureHandler onFailure) {
    // The options are filled by position, so this depends on the indicator and the handler being
    // the first two fields of RequestOptions. With the default handler, a failure on this path
    // demands a reload.
    return Send(routes.getUser, {withIndicator, onFailure});
}

engine::Promise<player::CloudData> GetUserByAccountBackendRequest::SendRequest(const std::string& googleId,
                                                                               const std::string& gameCenterId,
                                                                               const std::string& facebookId,
                                                                               bool withIndicator,
                                                                               EFailureHandler onFailure) {
    // The user id header stays empty, as the lookup goes by the three platform ids. Parse runs
    // after the failure handler has been attached, so an exception from it rejects the returned
    // promise without reaching that handler.
    return Send(routes.getByAccount, {googleId, gameCenterId, facebookId},
                {.withIndicator = withIndicator, .onFailure = onFailure, .retryCount = 0, .withoutUser = true})
        .Then(&player::CloudData::Parse);
}

// Both values are strings and fill the body by position, so swapping them would still compile.
engine::Promise<> UpdateUserAccountBackendRequest::SendRequest(const std::string& type, const std::string& value,
                                                               bool withIndicator) {
    return Send(routes.updateAccount, {type, value}, {withIndicator, EFailureHandler::Log});
}

engine::Promise<> UpdateDeviceInfoBackendRequest::SendRequest(const BackendUserDeviceInfo& deviceInfo,
                                                              bool withIndicator) {
    return Send(routes.updateDeviceInfo, deviceInfo, {withIndicator, EFailureHandler::Log});
}

// The attributes go into the body as one string field, whereas the device info above is itself the
// body.
engine::Promise<> UpdateUserAttributesBackendRequest::SendRequest(const std::string& userAttributes,
                                                                  bool withIndicator) {
    return Send(routes.updateCorvalAttributes, {userAttributes}, {withIndicator, EFailureHandler::Log});
}

}
