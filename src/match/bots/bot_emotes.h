#pragma once

#include "engine/routine.h"
#include "match/players/match_emotes.h"

namespace quintara::match {

class BotDefinition;
struct DamageBlockVO;
struct DamageResult;
struct MatchResultVO;

// A bot greets, and comments on what happens to it: more often the weaker its opponent feels.
class BotEmotes : public virtual engine::Living {
public:
    using EmoteContext = player::EmoteDefinition::EmoteContext;

    BotEmotes(QuintaraPlayer* player, const BotDefinition& definition) : player(player), definition(definition) {}

    void Start();
    void Stop();  // one that is on its way still comes

private:
    void ShowEmote(EmoteContext context, float chance);
    engine::Routine RunShowEmote(EmoteContext context, float delay);

    void OnDamageTaken(const DamageResult& damage);
    void OnSpellBlocked(const DamageBlockVO& block);
    void OnMatchFinished(const MatchResultVO& result);

    QuintaraPlayer* const player;
    const BotDefinition& definition;
    float chattiness = 1;
    int lastRequest = 0;  // a later one takes the place of one that waits
};

}
