#include "match/players/contracts/player_match_participant.h"

#include "core/messaging/global_context.h"
#include "engine/error.h"
#include "match/effects/contracts/player_health.h"
#include "match/engine/contracts/match_store.h"
#include "match/spells/contracts/spell_card.h"
#include "player/contracts/game_database.h"
#include "player/contracts/player_profile.h"

namespace quintara::match {

QuintaraPlayer* PlayerMatchParticipant::Create(MatchStore& store) {
    const auto& heroes = core::GlobalContext::GetModel<player::GameDatabaseModel>()->Database().characterDatabase;
    const auto* hero = heroes.GetCharacter(profile->CharacterDefinitionId());
    if (!hero) throw engine::Error(engine::Format("There is no hero {0}", profile->CharacterDefinitionId()));
    if (profile->Deck().HasUnknownSpells()) {  // the other device may know them, and would deal them
        throw engine::Error(engine::Format("The deck of {0} has unknown spells", profile->PlayerName()));
    }

    const int hitPoints = hero->GetHealthPoints(profile->CharacterLevel());
    const PlayerHealthConfig health =
        startHealth ? startHealth->GetHealthConfig(hitPoints) : PlayerHealthConfig{hitPoints, hitPoints};
    return store.Make<QuintaraPlayer>(
        QuintaraPlayer::Config{shared_from_this(), hero, seed, isLocalPlayer, health.health, health.maxHealth});
}

}
