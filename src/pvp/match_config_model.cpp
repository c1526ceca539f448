/*
 * Picks the connection settings of a match type: from the loaded config for `PvPMatch` and the
 * four patient types, otherwise the PvP defaults of a fresh `app::MatchConfig`.
 */
#include "pvp/match_config_model.h"

#include "match/modes/game_mode.h"

namespace quintara::pvp {

app::ConnectionSetup MatchConfigModel::GetMatchConfig(match::EMatchTypes matchType) const {
    using enum match::EMatchTypes;
    if (config && matchType == PvPMatch) return config->pvpConfig;
    const bool isPatient =
        matchType == FriendMatch || matchType == BossMatch || matchType == BotMatch || matchType == ClanTrainingMatch;
    return config && isPatient ? config->botConfig : app::MatchConfig().pvpConfig;
}

}
