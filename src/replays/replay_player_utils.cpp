/*
 * Chooses the texts and the rank that describe a player. The name, the hero name and the subtitle
 * of a bot depend on IsStrongBot: a strong bot's name is already the boss name of its hero, so the
 * hero name stays empty. If the hero is unknown, the methods fall back to the profile's name or to
 * an empty text.
 */
#include "replays/replay_player_utils.h"

#include "core/messaging/global_context.h"
#include "match/bots/bot_definition_service.h"
#include "match/modes/game_mode.h"
#include "player/game_database.h"
#include "player/player_profile.h"
#include "player/shared/match_categories.h"

namespace quintara::replays {

using ui::LocalizedText;
using ui::SharedText;

// Null if this version of the game doesn't know the hero.
static const player::CharacterDefinition* HeroOf(const player::IPlayerProfile& player) {
    return player::Database().characterDatabase.GetCharacter(player.CharacterDefinitionId());
}

bool ReplayPlayerUtils::IsStrongBot(const player::IPlayerProfile& player) {
    const auto bots = core::GlobalContext::GetService<match::BotDefintionService>();
    // Both conditions are needed, as a human can have the same Elo as a boss bot.
    return player.PlayerType() == match::EPlayerTypes::Bot && bots->IsBossBot(player.Elo());
}

SharedText ReplayPlayerUtils::GetPlayerName(const player::IPlayerProfile& player) {
    const auto* const hero = HeroOf(player);
    if (hero && IsStrongBot(player)) return LocalizedText(hero->details.bossName);
    return ui::PlayerText(player.PlayerName());
}

SharedText ReplayPlayerUtils::GetHeroName(const player::IPlayerProfile& player) {
    const auto* const hero = HeroOf(player);
    if (!hero || IsStrongBot(player)) return ui::EmptyText();
    return LocalizedText(hero->details.characterName);
}

SharedText ReplayPlayerUtils::GetSubtitle(const player::IPlayerProfile& player, match::EMatchTypes matchType) {
    // The clan comes first, even for a bot.
    if (player.ClanInfo().hasClan) return ui::PlayerText(player.ClanInfo().name);
    if (player.PlayerType() == match::EPlayerTypes::Human) return LocalizedText("label_noClan_replayDetails");
    // Only players that aren't human get here. In a boss match, they have the boss title whatever
    // their Elo.
    if (matchType == match::EMatchTypes::BossMatch) return LocalizedText("label_areaBoss_title");
    return LocalizedText(IsStrongBot(player) ? "label_strongBot_title" : "label_bot_title");
}

int ReplayPlayerUtils::GetRank(const player::IPlayerProfile& player) {
    return player::Database().matchCategoryDatabase->GetMatchCategory(player.Elo()).ranking;
}

}
