#pragma once

#include <string>

#include "backend/request.h"
#include "player/player_stores.h"

// The requests about the player's account, version and device.
namespace quintara::backend {

// Fails with status 400 if the game's version is too old.
namespace CheckVersionRequest {
engine::Promise<> SendRequest(bool withIndicator, EFailureHandler onFailure = EFailureHandler::Default);
}

// An empty user id creates a new account. The caller applies the answer.
namespace LoginUserBackendRequest {
engine::Promise<BackendLoginResponse> SendRequest(const std::string& userId, const std::string& language,
                                                  bool withIndicator,
                                                  EFailureHandler onFailure = EFailureHandler::Default);
}

// The caller registers the user update and applies the answer.
namespace GetUserBackendRequest {
engine::Promise<BackendUser> SendRequest(bool withIndicator, EFailureHandler onFailure = EFailureHandler::Default);
}

// Looks for the account that is linked to a platform account. The user id of the answer is empty if there is none.
namespace GetUserByAccountBackendRequest {
engine::Promise<player::CloudData> SendRequest(const std::string& googleId, const std::string& gameCenterId,
                                               const std::string& facebookId, bool withIndicator,
                                               EFailureHandler onFailure = EFailureHandler::Default);
}

// `type` is "googleId", "gcId" or "facebookEmail", for which the value is the secret of a platform account, or "email".
namespace UpdateUserAccountBackendRequest {
engine::Promise<> SendRequest(const std::string& type, const std::string& value, bool withIndicator);
}

namespace UpdateDeviceInfoBackendRequest {
engine::Promise<> SendRequest(const BackendUserDeviceInfo& deviceInfo, bool withIndicator);
}

namespace UpdateUserAttributesBackendRequest {
engine::Promise<> SendRequest(const std::string& userAttributes, bool withIndicator);
}

}
