#pragma once

#include "engine/callback.h"

namespace quintara::startup::UserAgreementController {

constexpr const char* playerPrefKey = "userAgreement-v2";
constexpr bool IS_ACTIVATED = false;  // while false, the agreement counts as accepted without a dialog

bool IsAccepted();
void RequestAgreement(engine::Callback<> onAccepted);  // the callback may come inside the call

}
