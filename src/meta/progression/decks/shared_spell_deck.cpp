/*
 * Builds the shareable form of a deck from two sources: a hero of the local player or the profile
 * of a player or bot. FromHero passes the active deck on to FromHeroDeck, which finds the hero
 * through the owner of the deck's spell tree.
 */
#include "meta/progression/decks/shared_spell_deck.h"

#include "core/messaging/global_context.h"
#include "match/bots/bot_definition_service.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "player/player_profile.h"

namespace quintara::meta {

SharedSpellDeck SharedSpellDeck::FromHero(const player::Hero& hero) { return FromHeroDeck(hero.ActiveDeck()); }

SharedSpellDeck SharedSpellDeck::FromHeroDeck(const player::HeroSpellDeck& deck) {
    const player::Hero& hero = *deck.SpellTree().owner;
    // The name is that of the local user, whoever owns the hero. isBossBot is not set here and
    // keeps its default, false.
    SharedSpellDeck shared{.playerName = player::LocalUser().PlayerName(),
                           .heroDefinitionId = hero.Definition().Id(),
                           .heroLevel = hero.level,
                           .skinDefinitionId = hero.ActiveSkin().Id()};
    for (const auto& spell : deck.GetCardDeck()) shared.cards.Add(spell->Level(), spell->SpellDefinition());
    return shared;
}

SharedSpellDeck SharedSpellDeck::FromProfile(const player::IPlayerProfile& profile) {
    const auto bots = core::GlobalContext::GetService<match::BotDefintionService>();
    // The rating is only looked up for bots, so a human player with the rating of a boss is not
    // marked as one.
    return {.playerName = profile.PlayerName(),
            .heroDefinitionId = profile.CharacterDefinitionId(),
            .heroLevel = profile.CharacterLevel(),
            .skinDefinitionId = profile.SkinId(),
            .isBossBot = profile.PlayerType() == match::EPlayerTypes::Bot && bots->IsBossBot(profile.Elo()),
            .cards = profile.Deck()};
}

}
