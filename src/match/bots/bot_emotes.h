#pragma once

#include "engine/routine.h"
#include "match/players/match_emotes.h"

namespace quintara::match {

class BotDefinition;
struct DamageBlockVO;
struct DamageResult;
struct MatchResultVO;

// Shows emotes for a bot: a greeting, and comments on damage, blocked spells and the end of the match.
class BotEmotes : public virtual engine::Living {
public:
    using EmoteContext = player::EmoteDefinition::EmoteContext;

    BotEmotes(QuintaraPlayer* player, const BotDefinition& definition) : player(player), definition(definition) {}

    void Start();
    void Stop();  // an emote that is already waiting still appears

private:
    void ShowEmote(EmoteContext context, float chance);
    engine::Routine RunShowEmote(EmoteContext context, float delay);

    void OnDamageTaken(const DamageResult& damage);
    void OnSpellBlocked(const DamageBlockVO& block);
    void OnMatchFinished(const MatchResultVO& result);

    QuintaraPlayer* const player;
    const BotDefinition& definition;
    float chattiness = 1;
    int lastRequest = 0;  // a newer request cancels the one that waits
};

}
