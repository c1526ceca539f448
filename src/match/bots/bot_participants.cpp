#include "match/bots/bot_participants.h"

#include <algorithm>
#include <cmath>

#include "app/services/random_generator.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_definitions.h"
#include "match/bots/bot_model.h"
#include "match/effects/player_health.h"
#include "match/engine/match_store.h"
#include "match/players/player_id_generator.h"
#include "player/character_definition.h"
#include "player/hero_skins.h"
#include "ui/localization/localization_service.h"

namespace quintara::match {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

QuintaraPlayer* ABotMatchParticipant::CreatePlayer(MatchStore& store, const BotDefinition& bot, int hitPoints,
                                                   int maxHitPoints) {
    auto* const player = store.Make<QuintaraPlayer>(
        QuintaraPlayer::Config{shared_from_this(), bot.botCharacter, profile.seed, false, hitPoints, maxHitPoints});
    GetSignal<AttachBotToPlayerSignal>().Dispatch(player, bot);
    return player;
}

QuintaraPlayer* BotMatchParticipant::Create(MatchStore& store) {
    const auto bots = GetService<BotDefintionService>();
    profile = *config;
    if (!profile.botDefinition) profile.botDefinition = bots->GetAppropriateBotForLocalPlayer();
    if (!profile.botDefinition) throw engine::Error("The game has no bots");
    const BotDefinition& bot = *profile.botDefinition;
    const player::CharacterDefinition& hero = *bot.botCharacter;
    if (profile.playerName.empty()) profile.playerName = bots->GetFallbackName();
    if (profile.skinId < 0) profile.skinId = bot.GetRandomHeroSkin()->Id();
    profile.characterDefinitionId = hero.Id();
    profile.emoteDeck = GetService<player::EmoteService>()->GetDefaultBotEmoteDeck();
    core::Logger<BotMatchParticipant>().LogDebug("[BotMatchParticipant]: Bot Level {0}, Elo: {1}, HandicapAdjust:{2}",
                                                 profile.characterLevel, profile.elo, profile.handicapAdjustment);

    const float level = config->isStrongBot ? bots->GetCategoryPowerLevelByElo(config->botPowerElo)
                                            : static_cast<float>(profile.characterLevel);
    const int hitPoints = hero.GetHealthPoints(level);
    PlayerHealthConfig health =
        startHealth ? startHealth->GetHealthConfig(hitPoints) : PlayerHealthConfig{hitPoints, hitPoints};
    if (config->matchStartDamage > 0) {
        const float share = std::max(1 - config->matchStartDamage, 0.0f);
        health.health = static_cast<int>(std::nearbyint(share * static_cast<float>(health.maxHealth)));
    }
    return CreatePlayer(store, bot, health.health, health.maxHealth);
}

QuintaraPlayer* TutorialBotMatchParticipant::Create(MatchStore& store) {
    const player::CharacterDefinition& hero = *definition.botCharacter;
    profile = {};
    profile.playerId = GetService<PlayerIdGenerator>()->GenerateId();
    for (const SpellDefinition* spell : definition.deck) profile.deck.Add(1, spell);
    profile.characterLevel = 1;
    profile.characterDefinitionId = hero.Id();
    profile.playerName = GetService<ui::LocalizationService>()->GetText(hero.details.characterName);
    profile.emoteDeck = GetService<player::EmoteService>()->GetDefaultBotEmoteDeck();
    profile.botDefinition = &definition;
    profile.skinId = definition.GetRandomHeroSkin()->Id();
    return CreatePlayer(store, definition, definition.hitpoints, definition.hitpoints);
}

}
