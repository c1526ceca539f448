#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace quintara::match {
class SpellCategoryDefinition;
class SpellTreeDefinition;
struct SpellTreeSpell;
struct SpellUpgradeCost;
}
namespace quintara::player {
class AreaDefinition;
class CharacterLevelDefinition;
class GameDatabase;
class RewardDefinition;
struct ShopPackageCost;
}

// Rules that the game uses to predict an answer, and the server to compute it. Because both call the same functions,
// the prediction equals the answer. The functions only use definitions and numbers, no services and no user.
namespace quintara::backend::rules {

constexpr int maxHeroKeys = 5;  // free keys only fill a hero up to this number
constexpr int spellDeckCount = 3;
constexpr int emoteSlotCount = 5;
constexpr int maxIdleStacks = 2;
constexpr int idleStackSeconds = 6 * 60 * 60;
constexpr int dailyChestWins = 5;
constexpr int dailyChestRestSeconds = 24 * 60 * 60;
constexpr int freeSkipSeconds = 300;  // skipping the last seconds of a quest is free
constexpr float questAdBonus = 0.1f;
constexpr float drawBossDamage = 0.9f;
constexpr float maxBossDamage = 0.999f;

int Saturated(std::int64_t number);  // the nearest 32-bit number
int Sum(int a, int b);               // limited to the range of int

// Spells. A locked spell has level 0.
const match::SpellUpgradeCost* UpgradeCost(const match::SpellCategoryDefinition& category, int level);  // or null
bool IsUpgradeAllowed(int spellLevel, int heroLevel);  // false if the spell is already two levels above its hero
bool IsSpellReached(const match::SpellTreeSpell& slot, const player::AreaDefinition& area);
int UnlockCost(const match::SpellCategoryDefinition& category, int spellUnlockCounter);  // in unlock tokens
// Number of spell points at which the inventory is full.
int InventorySize(const match::SpellCategoryDefinition& category, int level);
// The level that these points pay for. Each upgrade must leave at least one point.
int TheoreticalLevel(const match::SpellCategoryDefinition& category, int level, int spellPoints);
// Ordered by slot.
std::vector<const match::SpellCategoryDefinition*> DeckCategories(const match::SpellTreeDefinition& tree);

struct ConvertedPoints {
    const match::SpellCategoryDefinition* category;
    int spellPoints;
};
int ConversionTokens(std::span<const ConvertedPoints> entries);  // 0 without entries, otherwise at least 1

// Heroes
struct Experience {
    int level, xp;
};
// Increases the level by at most one.
Experience AddXp(const player::CharacterLevelDefinition& levels, Experience before, int addedXp);
int Rank(const player::GameDatabase& database, int elo);

// Puts an emote into an existing slot. If it is already in the deck, the two slots are swapped.
template<class Emote> void PlaceEmote(std::vector<Emote>& deck, int slot, const Emote& emote) {
    if (const auto current = std::ranges::find(deck, emote); current != deck.end()) *current = deck[slot];
    deck[slot] = emote;
}

// Quests. A bonus is the fraction by which the amounts increase.
float SupportBonus(int heroLevel);
float QuestBonus(std::span<const int> supportHeroLevels, bool hasAdBonus);
int SkipPrice(const player::RewardDefinition& quest, int secondsLeft);  // in hard currency

// Clans
constexpr int maxClanMembers = 30;
constexpr int clanLeaderLevel = 3, clanOfficerLevel = 2;  // both can edit the clan, and change levels below their own
constexpr int kickedClanLevel = -1;
bool IsClanLevelChangeAllowed(int ownLevel, int memberLevel, int newLevel);

// Sharing spell points in a clan. The event pass doubles the request size and the cap of the income.
bool MayAskForPoints(const match::SpellCategoryDefinition& category, int level, int spellPoints, int heroLevel);
int SharingLimit(int authoredLimit, bool hasEventPass);
bool ReachesSharingCap(int receivedIncome, int income, int cap);  // if true, sharing is refused

// Matches
const player::RewardDefinition* OpponentReward(const player::AreaDefinition& area, int heroLevel,
                                               int opponentLevel);  // or null
bool IsReadyForBoss(const player::AreaDefinition& area, int stageId, int stagePoints);
float BossDamage(float bossHealthShare);  // damage of a lost fight, from 0 to `maxBossDamage`

int EventScore(int scorePerAction, int actionCount);  // never below 0

std::string ShownPrice(const player::ShopPackageCost& cost);  // with its currency, such as "300 HardCurrency"

}
