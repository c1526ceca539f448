/*
 * Runs the cheats that testers and developers call to change their own account. `BindCheats` binds
 * the route to `RunCheat`, which looks the name up in the table `cheats`, compares the caller's
 * level, and passes the entry's function a `Cheating`. Through it, the function reads its text
 * parameters and changes the account, either directly or with the game's own functions such as
 * `Grant` and `AddXp`. At the end the timers are advanced, and the reply is the text that the
 * cheat left in `answer` or, without one, the whole user.
 */
#include <algorithm>
#include <limits>
#include <sstream>

#include "app/context/find_by_id.h"
#include "backend/shared/rules.h"
#include "engine/text.h"
#include "match/spells/spell_tree.h"
#include "player/progress_definitions.h"
#include "player/shared/match_categories.h"
#include "player/user.h"
#include "server/draw.h"
#include "server/economy.h"
#include "server/events.h"
#include "server/game_events.h"
#include "server/heroes.h"
#include "server/map.h"
#include "server/match_rewards.h"
#include "server/settings.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using player::CharacterDefinition;
using player::EAccountLevels;
using player::ERewardType;

namespace {

// Turns a failed search into the refusal `NotExisting`, so that callers can go on with a reference
// and need no null check of their own.
template<class T> T& Existing(T* found) {
    Require(found, EBackendErrorCode::NotExisting);
    return *found;
}

// One call of a cheat. If a parameter is missing or invalid, the request is refused.
struct Cheating {
    const std::string& Text(std::size_t index) const {
        Require(index < parameters.size());
        return parameters[index];
    }
    // Negative numbers are refused unless the caller lowers `least`: "-5" passes with a range of
    // -1000 to 1000, but not with the default. A text that isn't a number is refused too and never
    // read as 0.
    int Number(std::size_t index, int least = 0, int most = std::numeric_limits<int>::max()) const {
        const auto number = engine::ParseNumber<int>(Text(index));
        Require(number && *number >= least && *number <= most);
        return *number;
    }
    // Only these two exact spellings pass. "true" or "1" is refused, not taken for false.
    bool Flag(std::size_t index) const {
        Require(Text(index) == "True" || Text(index) == "False");
        return Text(index) == "True";
    }
    // Takes the name of the enum's member, not its number.
    template<class Enum> Enum Member(std::size_t index) const {
        const auto member = engine::EnumFromName<Enum>(Text(index));
        Require(member.has_value());
        return *member;
    }

    // By default, the first parameter is the hero.
    const CharacterDefinition& Character(std::size_t index = 0) const {
        return Existing(call.database.characterDatabase.GetCharacter(Number(index)));
    }
    // Unlike `Character`, this needs a hero that the player has unlocked. It refers to the entry
    // in the account itself, so changes to it last, and `ClearKeys` can compare addresses.
    BackendHero& Hero() const { return Existing(FindUnlockedHero(account, Number(0))); }
    // Searches only the skins of the hero in the first parameter, so a skin of another hero is
    // refused.
    const player::SkinDefinition& Skin() const { return Existing(app::FindById(Character().skins, Number(1))); }

    void Pay(ERewardType type, int amount, const app::ADefinition* named = nullptr) {
        Grant(call, account, type, amount, result, named);
    }

    Call& call;
    Account& account;
    const std::vector<std::string>& parameters;
    BackendRewardResult result;
    std::string answer;  // empty: the answer is the user
};

// The first parameter can change the amount; a negative amount is taken away.
template<ERewardType currency, int usualAmount> void GetCurrency(Cheating& c) {
    // The least value is one above the smallest int, because the negation of the smallest int
    // would overflow.
    const int amount = c.parameters.empty() ? usualAmount : c.Number(0, -std::numeric_limits<int>::max());
    if (amount < 0) Spend(c.account, currency, -amount);
    c.Pay(currency, amount);
}

// NPCs are left out either way. The flag selects either the developers' heroes or all others, so
// `unlockHeroes`, which testers can call, gives no developer heroes.
template<bool ofDevelopers> void UnlockHeroes(Cheating& c) {
    for (const CharacterDefinition* character : c.call.database.characterDatabase.characters) {
        if (!character->isNpc && character->isDevCharacter == ofDevelopers) UnlockHero(c.call, c.account, *character);
    }
}

void UnlockSpellsOf(Cheating& c, BackendHero& hero) {
    for (const match::SpellTreeSpell& slot : CharacterOf(c.call, hero).spellTree->spells) {
        // Slots in any other state stay locked, even for developers.
        const bool isOut =
            slot.status == match::ESpellSlotState::RELEASED || slot.status == match::ESpellSlotState::EVENT_POOL;
        if (isOut) UnlockSpell(c.account, hero, slot);
    }
}

void UnlockAllSpells(Cheating& c) {
    for (BackendHero& hero : c.account.heroes) {
        // An entry in `heroes` doesn't mean that the hero is unlocked, because `UnlockSkin` can
        // add one just to hold a skin. Such heroes get no spells here.
        if (hero.level >= 1) UnlockSpellsOf(c, hero);
    }
}

// The amount goes to each spell that the hero already has, not to all together: with the
// parameters "7" and "50", hero 7 with three spells gets 150 points in total. Spells that he lacks
// are passed over.
void GetSpellPoints(Cheating& c) {
    const int amount = c.parameters.size() > 1 ? c.Number(1) : 100;
    for (const match::SpellTreeSpell& slot : c.Character().spellTree->spells) {
        if (FindSpell(c.Hero(), slot.id)) c.Pay(ERewardType::SPELL_POINTS, amount, slot.spell);
    }
}

void ResetSpellSharing(Cheating& c) {
    c.account.clan.sharingIncome = 0;
    c.account.clan.sharingResetAt = c.call.now;
}

void ResetSpellRequest(Cheating& c) {
    c.account.clan.nextRequestAt = c.call.now;
    // A running request isn't erased; only its end is moved to the current time.
    if (auto& request = c.account.clan.request) request->endsAt = c.call.now;
}

// Works for heroes that the player doesn't have yet, since the entry is added if needed. The
// search before adding keeps each skin in the list once, however often the cheat is called.
void UnlockSkin(Cheating& c, const CharacterDefinition& character, const player::SkinDefinition& skin) {
    auto& owned = FindOrAddHero(c.account, character).skinIds;
    if (!std::ranges::count(owned, skin.Id())) owned.push_back(skin.Id());
}

void UnlockAllSkins(Cheating& c) {
    for (const CharacterDefinition* character : c.call.database.characterDatabase.characters) {
        if (character->isNpc || character->isDevCharacter) continue;
        for (const player::SkinDefinition* skin : character->skins) UnlockSkin(c, *character, *skin);
    }
}

void UnlockEmotes(Cheating& c) {
    // This is a copy of the list, so replacing it with a single emote below leaves the database
    // unchanged. Emotes that the player owns are passed over, and a second call grants nothing.
    auto emotes = c.call.database.emoteDatabase.emotes;
    if (!c.parameters.empty()) emotes = {&Existing(app::FindById(emotes, c.Number(0)))};
    for (const player::EmoteDefinition* emote : emotes) {
        if (!std::ranges::count(c.account.wallet.emotes, emote->Id())) c.Pay(ERewardType::EMOTE, 1, emote);
    }
}

void ClearKeys(Cheating& c) {
    for (BackendHero& hero : c.account.heroes) {
        // Without parameters the keys of all heroes are cleared. The test for that must come
        // first, because `Hero` refuses a request that has no first parameter.
        if (c.parameters.empty() || &hero == &c.Hero()) hero.keys = 0;
    }
}

// Adds just the XP that is missing for the next level: if 500 are required and the hero has 320,
// he gets 180. The lower limit of 0 keeps a hero with more XP than required from losing any.
// `MaxHeroLevel` repeats this and relies on each call raising the level.
void LevelUpHero(Cheating& c) {
    const int required = c.Character().levelDefinition->GetRequiredXp(c.Hero().level);
    AddXp(c.call, c.account, c.Hero(), std::max(required - c.Hero().xp, 0));
}

void MaxHeroLevel(Cheating& c) {
    while (c.Hero().level < c.Character().levelDefinition->MaximalCharacterLevel()) LevelUpHero(c);
}

// The second parameter is a difference in ranks. From rank 5, "-2" looks for rank 3 and sets the
// elo at which the first category with a ranking of at least 3 begins. This needs categories in
// rising order. A rank below all of them ends in the first category, one above all of them in the
// last. The limits of 1000 keep the sum far from an overflow.
void ChangeHeroRank(Cheating& c) {
    const int wanted = rules::Rank(c.call.database, c.Hero().elo) + c.Number(1, -1000, 1000);
    const auto& categories = c.call.database.matchCategoryDatabase->matchCategoryDefinitions;
    const auto found = std::ranges::find_if(categories, [&](const auto* one) { return one->ranking >= wanted; });
    SetElo(c.call, c.account, c.Hero(), (found == categories.end() ? categories.back() : *found)->minElo);
}

// If the player stands in front of a boss, the match is against the boss.
template<match::EMatchResults outcome> void PlayMatch(Cheating& c) {
    // No match is played: a report that has only the outcome goes straight to `PayMatch`, and its
    // result is the answer instead of the user.
    const BackendMatchPlayer player = ToMatchPlayer(c.call, c.account);
    const auto type = IsReadyForBoss(c.call, c.account) ? match::EMatchTypes::BossMatch : match::EMatchTypes::BotMatch;
    c.answer =
        engine::ToJson(PayMatch(c.call, c.account, type, {c.account.id, player, Report{outcome}}, {.player = player}));
}

// The last area has no next one, so the request is refused there. The target is read before the
// loop, because `AreaOf` gives another area as soon as the player has arrived. Going stage by
// stage enters each stage on the way.
void NextArea(Cheating& c) {
    const player::AreaDefinition& next = Existing(AreaOf(c.call, c.account).nextArea);
    while (c.account.progress.areaId != next.Id()) EnterNextStage(c.call, c.account, c.result);
}

// If no area up to the end of the chain is an endgame, `NextArea` refuses the request at the last
// one, and the loop can't run forever.
void UnlockEndgame(Cheating& c) {
    while (!AreaOf(c.call, c.account).isEndgame) NextArea(c);
}

// An area without a boss is refused before anything is paid. The amount is the largest int, so
// that it suffices whatever number of points the stage needs.
void UnlockBossStage(Cheating& c) {
    Require(AreaOf(c.call, c.account).areaBoss, EBackendErrorCode::NotExisting);
    c.Pay(ERewardType::STAGE_POINTS, std::numeric_limits<int>::max());
}

// Quests that are not started yet are started with the active hero.
void FinishQuests(Cheating& c) {
    // Empty slots and quests that take no heroes are passed over. The heroes must be assigned
    // before the end is set, because a missing end is what marks a quest as not started. Nothing
    // is paid here; the quests are only due now.
    for (auto& [id, placed] : c.account.progress.slots) {
        if (!placed || placed->heroSlots.empty()) continue;
        if (!placed->endsAt) placed->assignedHeroes = {ActiveHero(c.account).heroDefinitionId};
        placed->endsAt = c.call.now;
    }
}

void GetInstantReward(Cheating& c) {
    // A copy, so that erasing from it doesn't touch the database. It is only the reserve for when
    // `DrawReward` finds no chest: then one of all unconditional rewards is drawn with equal
    // chances, and if that gives none either, the request is refused.
    auto chests = c.call.database.rewardDefinitions;
    std::erase_if(chests, [](const auto* reward) { return reward->conditionType != player::EConditionType::NONE; });
    const auto* const chest = DrawReward(c.call, c.account, player::EConditionType::NONE);
    c.Pay(ERewardType::MAP_REWARD, 1, &Existing(chest ? chest : DrawEvenly(c.call.random, chests)));
}

// Answers with what was granted instead of the user, so that the drawn contents can be seen.
void GetReward(Cheating& c) {
    c.answer = engine::ToJson(Grant(c.call, c.account, Existing(c.call.database.GetRewardDefinition(c.Number(0)))));
}

// With 0 seconds, the next stack is due by the time `RunCheat` advances the timers. The callers
// keep `stacks` below `rules::maxIdleStacks`, so there is still a stack to wait for.
void SetIdleReward(Cheating& c, int stacks, int secondsLeft) {
    c.account.timers.idleStacks = stacks;
    c.account.timers.nextIdleStackAt = c.call.now + secondsLeft;
}

// Dates the last collection back by the whole rest, which makes the rest end now: with a rest of
// 1000 seconds at time 5000, the chest counts as collected at 4000. The callers pass 0 wins to
// start over, or all required wins to finish the chest.
void SetDailyChest(Cheating& c, int wins) {
    c.account.timers.dailyChestCollectedAt = c.call.now - rules::dailyChestRestSeconds;
    c.account.timers.dailyChestWins = wins;
}

void ResetAdTimer(Cheating& c) {
    c.account.timers.nextAdChestAt = c.call.now;
    for (AdOffer& offer : c.account.timers.adOffers) offer.readyAt = c.call.now;
}

void AddFriendBonusScore(Cheating& c) {
    int& score = c.account.timers.friendBonusScore;
    score = rules::Sum(score, Economy().friendBonusPerWin);
}

// Raises the score to the highest tier of the area and never lowers it: a score of 40 with tiers
// at 30, 60 and 100 becomes 100, while 120 stays 120. The mark of collection must go as well, or
// the bonus would still count as taken.
void UnlockFriendBonus(Cheating& c) {
    Timers& timers = c.account.timers;
    for (const auto* tier : AreaOf(c.call, c.account).GetRewards(player::EConditionType::FRIENDBONUS_REWARD)) {
        timers.friendBonusScore = std::max(timers.friendBonusScore, tier->friendBonusDetails->minScore);
    }
    timers.isFriendBonusCollected = false;
}

void UnlockFeature(Cheating& c) {
    const int feature = static_cast<int>(c.Member<app::EFeatures>(0));
    if (!std::ranges::count(c.account.progress.features, feature)) c.account.progress.features.push_back(feature);
}

// Replaces both numbers of the statistic; nothing is added to the old ones.
void SetPlayerStat(Cheating& c) {
    const Statistic statistic{c.Number(1), c.Number(2)};
    c.account.statistics[c.Member<player::EPlayerStatTypes>(0)] = statistic;
}

void ClearSeasonRewards(Cheating& c) {
    const int clearsAll = c.Flag(0);  // if false, only rewards that the player has already received
    // Bound as 1, the flag makes the condition true for all places of the account; as 0, it leaves
    // the decision to `is_rewarded`.
    c.call.store.Run("DELETE FROM season_places WHERE account = ? AND (? OR is_rewarded = 1)",
                     {c.account.id, clearsAll});
}

// The second parameter has the values of the action as "key=value;key=value".
void CaptureGameAction(Cheating& c) {
    player::GameAction action{c.Member<player::EGameActionType>(0), 1};
    std::istringstream pairs(c.Text(1));
    // "a=1;b=2" gives two values, and an empty text gives none. Only the first "=" of a pair
    // separates, so "a=b=c" sets a to "b=c". If a key occurs twice, the later value stays. A piece
    // without "=" refuses the request before anything is scored.
    for (std::string pair; std::getline(pairs, pair, ';');) {
        const std::size_t equals = pair.find('=');
        Require(equals != std::string::npos);
        action.parameters[pair.substr(0, equals)] = pair.substr(equals + 1);
    }
    ScoreAction(c.call, c.account, action);
    c.answer = engine::ToJson(BackendEventList{RunningEvents(c.call)});
}

void ResetEventRewards(Cheating& c) {
    // This is the function for a `Call`, chosen by the type of the first argument, not a
    // recursion.
    ResetEventRewards(c.call, c.Text(0));
    c.answer = engine::ToJson(BackendEventList{RunningEvents(c.call)});
}

// The parameters are a reward type, an optional hero, an amount, and a text that no type uses yet.
void AddUserModification(Cheating& c) {
    using enum ERewardType;
    const auto type = c.Member<ERewardType>(0);
    // The size is tested before the new entry is added, so an account holds ten modifications at
    // most through this cheat.
    Require(type != NONE && type != SPELL_POINTS && c.account.modifications.size() < 10);
    const int hero = c.Text(1).empty() ? -1 : c.Character(1).Id();
    c.account.modifications.push_back({c.Text(0), hero, c.Number(2, 1, 1000000)});
    c.Text(3);
}

// `run` is a plain function pointer, so the lambdas in the table can't capture anything and get
// all they need from `Cheating`.
struct Cheat {
    std::string_view name;
    EAccountLevels leastLevel;
    void (*run)(Cheating& c);
};

constexpr auto tester = EAccountLevels::TESTER, developer = EAccountLevels::DEVELOPER;

// The names are what the request sends. The search takes the first match, so a second entry of the
// same name would never run.
constexpr Cheat cheats[] = {
    {"unlockHeroes", tester, UnlockHeroes<false>},
    {"unlockSpells", tester, UnlockAllSpells},
    {"unlockAllSkins", tester, UnlockAllSkins},
    {"unlockEmotes", tester, UnlockEmotes},
    {"clearKeys", tester, ClearKeys},

    {"getSoftCurrency", developer, GetCurrency<ERewardType::SOFT_CURRENCY, 100000>},
    {"getHardCurrency", developer, GetCurrency<ERewardType::HARD_CURRENCY, 10000>},
    {"getCredits", developer, GetCurrency<ERewardType::CREDITS, 10000>},
    {"getUnlockTokens", developer, GetCurrency<ERewardType::UNLOCK_TOKENS, 1000>},
    {"addRenamingTokens", developer, [](Cheating& c) { ++c.account.wallet.renamingTokens; }},
    {"setPremiumScore", developer, [](Cheating& c) { c.account.wallet.premiumScore = c.Number(0); }},
    {"setEventPass", developer, [](Cheating& c) { c.account.wallet.eventPassEndsAt = c.call.now + c.Number(0); }},
    {"getReward", developer, GetReward},

    {"unlockHero", developer, [](Cheating& c) { UnlockHero(c.call, c.account, c.Character()); }},
    {"unlockDevHeroes", developer, UnlockHeroes<true>},
    {"getRunes", developer, [](Cheating& c) { c.Pay(ERewardType::HERO_RUNES, c.Number(1), &c.Character()); }},
    {"getKeys", developer, [](Cheating& c) { c.Pay(ERewardType::HERO_KEYS, rules::maxHeroKeys); }},
    {"levelUpHero", developer, LevelUpHero},
    {"maxHeroLevel", developer, MaxHeroLevel},
    {"changeHeroRank", developer, ChangeHeroRank},
    {"unlockSpellsForHero", developer, [](Cheating& c) { UnlockSpellsOf(c, c.Hero()); }},
    {"getSpellPoints", developer, GetSpellPoints},
    {"resetSpellSharing", developer, ResetSpellSharing},
    {"resetSpellRequest", developer, ResetSpellRequest},
    {"unlockSkin", developer, [](Cheating& c) { UnlockSkin(c, c.Character(), c.Skin()); }},
    {"getSkinFragmentForActiveHero", developer, [](Cheating& c) { c.Pay(ERewardType::SKIN_FRAGMENT, 1, &c.Skin()); }},

    {"winMatch", developer, PlayMatch<match::EMatchResults::Victory>},
    {"loseMatch", developer, PlayMatch<match::EMatchResults::Defeat>},
    {"setVictoryBonus", developer,
     [](Cheating& c) { c.account.progress.teamBonus = static_cast<float>(c.Number(0, 0, 1000)); }},
    {"unlockNextStage", developer, [](Cheating& c) { Require(EnterNextStage(c.call, c.account, c.result)); }},
    {"unlockBossStage", developer, UnlockBossStage},
    {"nextArea", developer, NextArea},
    {"unlockEndgame", developer, UnlockEndgame},
    {"unlockFeature", developer, UnlockFeature},
    {"getQuest", developer, [](Cheating& c) { c.Pay(ERewardType::MAP_REWARD, 1); }},
    {"finishQuests", developer, FinishQuests},
    {"getInstantReward", developer, GetInstantReward},

    {"resetFreeSpellbookPackage", developer, [](Cheating& c) { SetIdleReward(c, rules::maxIdleStacks - 1, 0); }},
    {"setIdleRewardCooldown", developer,
     [](Cheating& c) { SetIdleReward(c, c.Number(0, 0, rules::maxIdleStacks - 1), c.Number(1)); }},
    {"resetFreeKeysPackage", developer, [](Cheating& c) { c.account.timers.freeKeysAt = c.call.now; }},
    {"resetWinCountReward", developer, [](Cheating& c) { SetDailyChest(c, 0); }},
    {"finishWinCountReward", developer, [](Cheating& c) { SetDailyChest(c, rules::dailyChestWins); }},
    {"resetAdTimer", developer, ResetAdTimer},
    {"addFriendBonusScore", developer, AddFriendBonusScore},
    {"unlockFriendBonus", developer, UnlockFriendBonus},

    {"increasePlayerStat", developer, SetPlayerStat},
    {"setTutorialProgress", developer, [](Cheating& c) { c.account.identity.tutorialProgress = c.Number(0, -1); }},
    {"setLogLevel", developer, [](Cheating& c) { c.account.identity.logLevel = c.Number(0, 0, 4); }},
    {"setPapertrailEnabled", developer, [](Cheating& c) { c.account.identity.isRemoteLogEnabled = c.Flag(0); }},
    {"addUserModification", developer, AddUserModification},

    {"increaseEventScore", developer,
     [](Cheating& c) {
         c.Flag(2);  // checks the parameter but ignores it: a bought score counts like any other
         c.answer = engine::ToJson(RaiseEventScore(c.call, c.Text(0), c.Number(1, 1)));
     }},
    {"registerEventScoreFail", developer,
     [](Cheating& c) { c.answer = engine::ToJson(LoseInEvent(c.call, c.Text(0))); }},
    {"captureGameAction", developer, CaptureGameAction},
    {"resetEventRewards", developer, ResetEventRewards},
    {"clearEvents", developer, [](Cheating& c) { ForgetGameEvents(c.call, c.account); }},
    {"clearSeasonRewards", developer, ClearSeasonRewards},
};

// An unknown name or too low a level is refused before anything changes. A tester can thus call
// `clearKeys` for all heroes, but needs the developer level to name a single one.
AnyRecord RunCheat(Call& call, const BackendCheatData& body) {
    Account& account = call.Caller();
    // A level that can't be read counts as `DEFAULT`. The comparison below relies on the enum
    // being ordered by rising rights.
    const auto level = engine::EnumFromName<EAccountLevels>(account.identity.level).value_or(EAccountLevels::DEFAULT);
    const auto cheat = std::ranges::find(cheats, body.cheat, &Cheat::name);
    Require(cheat != std::end(cheats));
    // Testers can only change everything at once, without parameters.
    Require(level >= (body.parameters.empty() ? cheat->leastLevel : developer));
    Cheating cheating{call, account, body.parameters};
    cheat->run(cheating);
    // Must follow the cheat and precede `ToBackendUser`, so that times which the cheat has set to
    // now already take effect in the user sent back. Texts in `answer` were written before this
    // step.
    AdvanceTimers(call, account);
    return {cheating.answer.empty() ? engine::ToJson(ToBackendUser(call, account)) : cheating.answer};
}

}

void BindCheats(Handlers& handlers) { handlers.Bind(routes.cheat, RunCheat); }

}
