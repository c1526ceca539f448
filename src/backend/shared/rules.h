#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <span>
#include <vector>

namespace quintara::app {
class ADefinition;
}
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
}

// What the game works out ahead of an answer, and the server works out for the answer. Both call these functions, so a
// prediction equals its answer. They take definitions and numbers, and use no service and no user.
namespace quintara::backend::rules {

constexpr int maxHeroKeys = 5;  // free keys fill a hero up to this
constexpr int spellDeckCount = 3;
constexpr int emoteSlotCount = 5;
constexpr int maxIdleStacks = 2;
constexpr int idleStackSeconds = 6 * 60 * 60;
constexpr int dailyChestWins = 5;
constexpr int dailyChestRestSeconds = 24 * 60 * 60;
constexpr int freeSkipSeconds = 300;  // the end of a quest is free to skip
constexpr float questAdBonus = 0.1f;
constexpr float drawBossDamage = 0.9f;
constexpr float maxBossDamage = 0.999f;

int Saturated(std::int64_t number);  // the nearest 32-bit number
int Sum(int a, int b);               // stops at the ends of the range

// Spells. A locked spell has level 0.
const match::SpellUpgradeCost* UpgradeCost(const match::SpellCategoryDefinition& category, int level);  // or null
bool IsUpgradeAllowed(int spellLevel, int heroLevel);  // not when the spell is two levels ahead of its hero
bool IsSpellReached(const match::SpellTreeSpell& slot, const player::AreaDefinition& area);
int UnlockCost(const match::SpellCategoryDefinition& category, int spellUnlockCounter);  // in unlock tokens
int InventorySize(const match::SpellCategoryDefinition& category, int level);  // it is full with so many spell points
// That the points would reach.
int TheoreticalLevel(const match::SpellCategoryDefinition& category, int level, int spellPoints);
std::vector<const match::SpellCategoryDefinition*> DeckCategories(const match::SpellTreeDefinition& tree);  // by slot

struct ConvertedPoints {
    const match::SpellCategoryDefinition* category;
    int spellPoints;
};
int ConversionTokens(std::span<const ConvertedPoints> entries);  // 0 without entries, otherwise at least 1

// Heroes
struct Experience {
    int level, xp;
};
Experience AddXp(const player::CharacterLevelDefinition& levels, Experience before, int addedXp);  // one level at most
int Rank(const player::GameDatabase& database, int elo);

// Puts an emote into a slot that exists. If the emote is in the deck already, the two slots change places.
template<class Emote> void PlaceEmote(std::vector<Emote>& deck, int slot, const Emote& emote) {
    if (const auto current = std::ranges::find(deck, emote); current != deck.end()) *current = deck[slot];
    deck[slot] = emote;
}

// Quests. A bonus is the share by which the amounts grow.
float SupportBonus(int heroLevel);
float QuestBonus(std::span<const int> supportHeroLevels, bool hasAdBonus);
int SkipPrice(const player::RewardDefinition& quest, int secondsLeft);  // in hard currency

// The shop. A package has nothing to sell to a player who owns all heroes, skins or emotes that it holds.
bool IsSoldOut(const player::RewardDefinition& package, const std::function<bool(const app::ADefinition*)>& isOwned);

// Clans
constexpr int maxClanMembers = 30;
constexpr int clanLeaderLevel = 3, clanOfficerLevel = 2;  // both edit the clan and change the levels below their own
constexpr int kickedClanLevel = -1;
bool IsClanLevelChangeAllowed(int ownLevel, int memberLevel, int newLevel);

// Sharing spell points in a clan. The event pass doubles the request size and the cap of the income.
bool MayAskForPoints(const match::SpellCategoryDefinition& category, int level, int spellPoints, int heroLevel);
int SharingLimit(int authoredLimit, bool hasEventPass);
bool ReachesSharingCap(int receivedIncome, int income, int cap);  // such a share is refused

// Matches
const player::RewardDefinition* OpponentReward(const player::AreaDefinition& area, int heroLevel,
                                               int opponentLevel);  // or null
bool IsReadyForBoss(const player::AreaDefinition& area, int stageId, int stagePoints);
float BossDamage(float bossHealthShare);  // of a lost fight: from 0 to maxBossDamage

int EventScore(int scorePerAction, int actionCount);  // never below 0

}
