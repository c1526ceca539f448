#pragma once

#include <string>
#include <vector>

#include "app/services/remote_config.h"
#include "engine/assets.h"

// The authored data that only the server reads, from assets/server/.
namespace quintara::server {

// Steps and waiting times. The amounts of rewards stand in the game's definitions.
struct EconomyDefinition : engine::Asset {
    static void Describe(engine::Description<EconomyDefinition>& d);

    int eloStep = 0;          // a win against an equal opponent brings half of it
    float teamBonusStep = 0;  // used up by a win
    int friendBonusPerWin = 0;
    int goldPerRune = 0, goldPerSkinFragment = 0, goldPerEmote = 0;  // paid in place of those that are of no use
    int adOfferSeconds = 0, adChestSeconds = 0, questBonusSeconds = 0, freeKeysSeconds = 0;
};

// What each login tells the game. An entry that is missing here leaves the game its defaults.
struct RemoteConfigDefinition : engine::Asset {
    static void Describe(engine::Description<RemoteConfigDefinition>& d);

    app::FeatureUnlockConfig features;
    app::MatchConfig matchConfig;
    app::PhotonConfig photonConfig;
};

const EconomyDefinition& Economy();
const RemoteConfigDefinition& RemoteConfig();

// What the server expects of these and of the game's database, beyond that each can be read.
std::vector<std::string> CheckServerData();

}
