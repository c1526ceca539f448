#pragma once

#include <vector>

#include "app/features/feature_service.h"
#include "server/call.h"

namespace quintara::server {

// Gives a new account its start amounts, its hero and its first stage.
void SetUpAccount(Call& call, Account& account);

// Works out what time has brought since the account was last saved.
void CatchUp(Call& call, Account& account);

// A name that a player has typed, without the spaces around it. Refuses one that breaks the rules for names.
std::string CheckName(const std::string& typed);

int Score(const Call& call, const Account& account);  // the place on the map, by which players are ranked
bool HasFeature(const Call& call, const Account& account, app::EFeatures feature);  // of those that areas unlock

// What other players may see of an account.
backend::BackendPlayerScore ToBackendScore(const Call& call, const Account& account);
backend::BackendPublicProfile ToBackendProfile(const Account& account);  // without the matches

// Always the whole user, but for the matches, which only the login's answer adds: the game knows each later one.
backend::BackendUser ToBackendUser(Call& call, const Account& account);

// The entries of assets/server/ that each login carries.
std::vector<backend::BackendConfig> ClientConfigs();

}
