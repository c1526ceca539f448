#pragma once

#include <vector>

#include "app/features/feature_service.h"
#include "server/call.h"

namespace quintara::server {

// Gives a new account its initial currencies, hero and stage.
void SetUpAccount(Call& call, Account& account);

// Applies everything that has changed over time since the account was last saved.
void CatchUp(Call& call, Account& account);

// Returns a typed name without surrounding spaces. Refuses the request if the name breaks the rules.
std::string CheckName(const std::string& typed);

int Score(const Call& call, const Account& account);  // the position on the map, by which players are ranked
bool HasFeature(const Call& call, const Account& account, app::EFeatures feature);  // for features that areas unlock

// What other players may see of an account.
backend::BackendPlayerScore ToBackendScore(const Call& call, const Account& account);
backend::BackendPublicProfile ToBackendProfile(const Account& account);  // without matches

// The complete user except for the matches, which only the login's answer contains, because the game records later ones
// itself.
backend::BackendUser ToBackendUser(Call& call, const Account& account);

// The settings from assets/server/ that each login sends.
std::vector<backend::BackendConfig> ClientConfigs();

}
