/*
 * Picks bot definitions and turns them into a `BotConfig`, the complete setup of one opponent. The
 * pickers search the arena bots by spell tree, hero, rating or area, and some fall back to a
 * random bot. `CreateBotConfig` then compares the player's power with that of the bot's match
 * category, and `GetStrength` derives separate ratings for level, skill and deck from the result.
 * The boss variant builds on the same path and adds the user's progress against the boss of the
 * area.
 */
#include "match/bots/bot_definition_service.h"

#include <algorithm>
#include <cmath>

#include "app/services/random_generator.h"
#include "core/collections/list_tools.h"
#include "core/messaging/global_context.h"
#include "engine/random.h"
#include "match/bots/bot_definitions.h"
#include "match/bots/bot_participants.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_database_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/match_categories.h"
#include "ui/localization/localization_service.h"

namespace quintara::match {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using engine::The;

static const std::vector<const BotDefinition*>& Bots() { return player::Database().botDatabase->arenaBots; }
template<class... A> static std::string Text(std::string_view key, const A&... parameters) {
    return GetService<ui::LocalizationService>()->GetText(key, parameters...);
}

// Shuffles a copy, since the database's own list is shared and constant. Taking the first fitting
// bot from it gives each fitting bot the same chance.
static std::vector<const BotDefinition*> ShuffledBots() {
    auto bots = Bots();
    The<engine::Random>().Shuffle(bots);
    return bots;
}

// An area id that the database doesn't know leads to the first area.
static const player::AreaDefinition* CurrentArea() {
    const int areaId = GetModel<player::IGameState>()->User()->areaDefinitionId.Value();
    const auto* area = player::Database().GetAreaDefinition(areaId);
    return area ? area : player::Database().firstArea;
}

const BotDefinition* BotDefintionService::GetRandomBot() const {
    return GetService<app::RandomGenerator>()->GetRandom(Bots());
}

// Only bots with the player's spell tree compete, and on a tie the earlier one in the list wins.
// If no bot has that tree, a random one is returned, whatever its tree.
const BotDefinition* BotDefintionService::GetAppropriatedBotByPlayer(const QuintaraPlayer& player) const {
    const SpellCardDeck deck = player.PlayerProfile().Deck();
    const auto countSharedSpells = [&](const BotDefinition& bot) {
        int count = 0;
        for (const auto& card : deck) {
            const SpellDefinition* spell = card->SpellDefinition();
            // A card without a spell counts as 0. Copies multiply: two of a spell in both decks
            // count as 4.
            count += spell ? std::ranges::count(bot.deck, spell) : 0;
        }
        return count;
    };
    const BotDefinition* best = nullptr;
    // Below any real count, so that a bot with the right tree is accepted even if it shares no
    // spell.
    int bestCount = -1;
    for (const BotDefinition* bot : Bots()) {
        if (*bot->botCharacter->spellTree != *player.TheCharacterDefinition().spellTree) continue;
        const int count = countSharedSpells(*bot);
        if (count <= bestCount) continue;
        best = bot;
        bestCount = count;
    }
    return best ? best : GetRandomBot();
}

// Has no fallback, unlike the other pickers: without a fitting bot the caller gets null.
const BotDefinition* BotDefintionService::GetAppropriateBotByCharacter(const player::CharacterDefinition* character,
                                                                       int elo) const {
    if (!character) return nullptr;
    for (const BotDefinition* bot : ShuffledBots()) {
        if (*bot->botCharacter == *character && bot->deckElo <= elo) return bot;
    }
    return nullptr;
}

// A negative rating is treated as 0, and a null area skips the area test. If no bot passes, the
// random fallback ignores both conditions.
const BotDefinition* BotDefintionService::GetAppropriatedBot(const player::AreaDefinition* area, int heroElo) const {
    for (const BotDefinition* bot : ShuffledBots()) {
        if (bot->GetDeckElo() <= std::max(heroElo, 0) && (!area || bot->IsMetIn(*area))) return bot;
    }
    return GetRandomBot();
}

const BotDefinition* BotDefintionService::GetAppropriateBotForLocalPlayer() const {
    return GetAppropriatedBot(CurrentArea(), GetModel<player::IGameState>()->User()->heroStorage.ActiveHero()->elo);
}

std::string BotDefintionService::GetFallbackName() const {
    return core::SelectRandomEntry(player::Database().botDatabase->arenaBotFallbackNames);
}

float BotDefintionService::GetCategoryPowerLevelByElo(int elo) const {
    return player::Database().matchCategoryDatabase->GetMatchCategory(elo).botPowerLevel;
}

// Without randomness the category's power is just cut to a whole number, so 7.6 gives level 7, and
// at least 1.
int BotDefintionService::GetPowerLevelByElo(int elo, bool capToMaxLevel) const {
    float deviationSum = 0;
    return GetPowerLevelByElo(elo, deviationSum, 0, capToMaxLevel);
}

// `deviationSum` carries the error of the levels handed out so far, and the next level makes up
// for it. With a power of 7.6 and no randomness, the first bot gets 7 and leaves -0.6; the second
// gets 7.6 + 0.6 = 8.2, so 8, and leaves -0.2. Start a group with 0.
int BotDefintionService::GetPowerLevelByElo(int elo, float& deviationSum, float randomness, bool capToMaxLevel) const {
    const float power = GetCategoryPowerLevelByElo(elo);
    const float range = std::max(power * randomness, 0.0f);
    float deviation = range;
    // Keeps the draw closest to zero out of three, so small deviations are more frequent than
    // large ones. With a range of 0 nothing is drawn and the deviation stays 0.
    for (int i = 0; i < 3 && range > 0; ++i) {
        const float drawn = The<engine::Random>().Float(-range, range);
        if (std::abs(drawn) < std::abs(deviation)) deviation = drawn;
    }
    const int level = static_cast<int>(power + (deviation - deviationSum));
    deviationSum += static_cast<float>(level) - power;
    // Without the cap the upper bound is the level itself, raised to 1 because `std::clamp` needs
    // bounds in the right order.
    return std::clamp(level, 1, capToMaxLevel ? MaxLevel : std::max(level, 1));
}

// The spell average can only raise the result above the hero's level. Cards of level 8 with weight
// 1 and level 5 with weight 3 give 23 / 4 = 5.75: a hero of level 5 counts as 5.75, one of level 6
// stays at 6. A deck without weights counts as the hero's level, which also avoids a division by
// zero.
float BotDefintionService::GetProfilePowerLevel(const player::IPlayerProfile& profile, bool doIncludeSpellLevel) {
    const auto heroLevel = static_cast<float>(profile.CharacterLevel());
    if (!doIncludeSpellLevel) return heroLevel;
    int sum = 0, weights = 0;  // weighted by the category's level
    for (const auto& card : profile.Deck()) {
        if (!card->SpellDefinition()) continue;
        const int weight = card->SpellDefinition()->category->level;
        sum += card->Level() * weight;
        weights += weight;
    }
    return weights == 0 ? heroLevel : std::max(static_cast<float>(sum) / static_cast<float>(weights), heroLevel);
}

// An ordinary bot may lead by 1.5 to 1.9 levels, depending on the fraction of the player's power.
// A player at 5.0 has a reach of 6.9, so a bot at 8 exceeds it by 1.1. Independently of the
// player, all power above `MaxLevel` counts as excess: a bot at 16 yields at least 1.
float BotDefintionService::GetBossBotPowerCorrection(float playerPower, float botPower) {
    const float reach = std::max(std::trunc(playerPower) + 1.9f, playerPower + 1.5f);
    return std::max({botPower - reach, botPower - MaxLevel, 0.0f});
}

// Uses the player's own rating for the bot, so the opponent's power comes from the player's match
// category.
std::shared_ptr<BotConfig> BotDefintionService::CreateBotConfig(const player::IPlayerProfile& profile,
                                                                int eloModifier) const {
    return CreateBotConfig(profile, nullptr, profile.Elo(), eloModifier);
}

namespace {

// The ratings that a bot plays with. A definition with its own rating always uses that one; the other bots adapt to the
// player.
struct BotStrength {
    int powerElo, skillElo, deckElo;
    float deckRandomness = 0;
    float handicapAdjustment = 0;
    bool isStrong = false;
    bool isBoss = false;  // its power level is above `MaxLevel`
};

// The further the bot leads, the less random its deck and the lower its handicap. With the player
// at 5 and the bot at 8, the lead is 3: the randomness is 1 / 12, the adjustment -3, and the bot
// is strong but no boss. Up to a lead of 0.25 the randomness stays at 1.
BotStrength GetStrength(float playerPower, int elo) {
    const auto& categories = *player::Database().matchCategoryDatabase;
    const float botPower = categories.GetMatchCategory(elo).botPowerLevel;
    const float lead = std::max(botPower - playerPower, 0.0f);
    const float correction = BotDefintionService::GetBossBotPowerCorrection(playerPower, botPower);
    BotStrength strength{elo, elo, elo, 1 / std::max(4 * lead, 1.0f), -lead, correction > 0.00001f};
    strength.isBoss = strength.isStrong && botPower > BotDefintionService::MaxLevel;
    if (!strength.isBoss) return strength;

    const auto minEloOf = [&](float power) {
        const auto* category = categories.GetMatchCategoryByPower(power);
        return (category ? category : categories.matchCategoryDefinitions.front())->minElo;
    };
    // A boss trades deck for level. With the bot at 16 and the player at 10, the correction is
    // 4.1, so the level is looked up at a power of 20.1 and the deck at 11.9. The skill rating
    // stays as it was.
    strength.powerElo = minEloOf(botPower + correction);
    strength.deckElo = minEloOf(botPower - correction);
    strength.deckRandomness = 0;
    return strength;
}

}

std::shared_ptr<BotConfig> BotDefintionService::CreateBotConfig(const player::IPlayerProfile& profile,
                                                                const BotDefinition* bot, int botElo,
                                                                int eloModifier) const {
    if (!bot) bot = GetAppropriateBotForLocalPlayer();
    if (!bot) throw engine::Error("The game has no bots");
    const player::CharacterDefinition& hero = *bot->botCharacter;
    // A fixed rating keeps the defaults of the other fields: no deck randomness, no handicap
    // adjustment, neither strong nor boss.
    const BotStrength strength = bot->elo < 0 ? GetStrength(GetProfilePowerLevel(profile, false), botElo)
                                              : BotStrength{bot->elo, bot->elo, bot->elo};
    const auto config = std::make_shared<BotConfig>();
    config->botDefinition = bot;
    config->characterDefinitionId = hero.Id();
    // Not capped, as a boss has to get above `MaxLevel`.
    config->characterLevel = GetPowerLevelByElo(strength.powerElo);
    config->botPowerElo = strength.powerElo;
    config->elo = strength.skillElo;
    config->handicapAdjustment = strength.handicapAdjustment;
    config->isStrongBot = strength.isStrong;
    config->chattinessMultiplier = strength.isStrong ? 0 : 1;
    config->areaId = profile.AreaId();
    config->seed = GetService<app::RandomGenerator>()->GenerateSeed();
    // `eloModifier` affects only the deck; level and skill were settled without it.
    config->deck = GetService<SpellDatabaseService>()->GetBotDeck(*bot, strength.deckElo + eloModifier,
                                                                  strength.skillElo, strength.deckRandomness);
    config->emoteDeck = GetService<player::EmoteService>()->GetDefaultBotEmoteDeck();
    const bool hasBossSkin = strength.isBoss && hero.bossSkin;
    config->skinId = (hasBossSkin ? hero.bossSkin : bot->GetRandomHeroSkin())->Id();
    const std::vector<std::string>& names = player::Database().botDatabase->arenaBotFallbackNames;
    if (!strength.isStrong)
        // Excludes the player's own name, because new players get theirs from the same list.
        config->playerName = core::SelectRandomEntry(names, profile.PlayerName());
    else if (strength.isBoss)
        config->playerName = Text(hero.details.bossName);
    else
        config->playerName = Text("strong_bot_name", Text(hero.details.characterName));
    return config;
}

// Each earlier attack of the user lowers the rating of the boss's deck by 33, so three attacks
// take off 99. The damage stored for the user is passed on as the damage at the match's start. The
// hero's name replaces the one that `CreateBotConfig` chose.
std::shared_ptr<BotConfig> BotDefintionService::CreateBossBotConfig() const {
    constexpr int eloPerAttack = -33;
    const player::User& user = *GetModel<player::IGameState>()->User();
    const player::UserProfile profile(user);
    const BotDefinition* const boss = CurrentArea()->areaBoss;
    if (!boss) return CreateBotConfig(profile, 0);
    const auto config = CreateBotConfig(profile, boss, boss->elo, eloPerAttack * user.areaBossAttacks.Value());
    config->playerName = Text(boss->botCharacter->details.characterName);
    config->matchStartDamage = user.areaBossDamage.Value();
    return config;
}

}
