#include "match/players/player_match_participant.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "engine/error.h"
#include "match/effects/player_health.h"
#include "match/engine/match_store.h"
#include "match/spells/spell_card.h"
#include "player/game_database.h"
#include "player/player_profile.h"

namespace quintara::match {

// A profile may come from another device. It is refused if this device doesn't know all of its spells, because the
// devices would then deal different cards, or if its levels are impossible.
static void CheckStrength(const player::IPlayerProfile& profile) {
    constexpr int highestLevel = 50;  // no player can reach it, and much higher levels overflow the match's numbers
    const SpellCardDeck deck = profile.Deck();
    const auto isTooStrong = [](const auto& card) { return card->Level() > highestLevel; };
    if (profile.CharacterLevel() <= highestLevel && !deck.HasUnknownSpells() && std::ranges::none_of(deck, isTooStrong))
        return;
    throw engine::Error(engine::Format("Nobody can play with the hero or the deck of {0}", profile.PlayerName()));
}

QuintaraPlayer* PlayerMatchParticipant::Create(MatchStore& store) {
    const auto& heroes = core::GlobalContext::GetModel<player::GameDatabaseModel>()->Database().characterDatabase;
    const auto* hero = heroes.GetCharacter(profile->CharacterDefinitionId());
    if (!hero) throw engine::Error(engine::Format("There is no hero {0}", profile->CharacterDefinitionId()));
    CheckStrength(*profile);

    const int hitPoints = hero->GetHealthPoints(profile->CharacterLevel());
    const PlayerHealthConfig health =
        startHealth ? startHealth->GetHealthConfig(hitPoints) : PlayerHealthConfig{hitPoints, hitPoints};
    return store.Make<QuintaraPlayer>(
        QuintaraPlayer::Config{shared_from_this(), hero, seed, isLocalPlayer, health.health, health.maxHealth});
}

}
