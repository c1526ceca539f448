/*
 * Pays rewards into an account and changes its currencies and statistics. The Grant functions
 * build a Payment, which turns each reward pair into an amount and a thing, changes the account
 * and notes the gain in the result. What the player can't use goes back through Payment::Pay as
 * gold, so it is recorded like other gold. Spend and TakeBack work in the other direction, on the
 * same table of currencies. Ownership is read from the account at each step, so earlier payments
 * affect later ones.
 */
#include "server/economy.h"

#include <algorithm>
#include <cmath>

#include "backend/shared/rules.h"
#include "match/spells/spell_tree.h"
#include "player/hero_skins.h"
#include "server/draw.h"
#include "server/game_events.h"
#include "server/heroes.h"
#include "server/map.h"
#include "server/settings.h"
#include "server/spell_points.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using player::CharacterDefinition;
using player::EPlayerStatTypes;
using player::ERewardType;
using player::RewardDefinition;

namespace {

// Ties a reward type to its field in the wallet, its field in the result and the statistic of its
// spending, so that Payment::Pay, Spend and TakeBack agree on them. Without a statistic, Spend
// counts nothing.
constexpr struct Currency {
    ERewardType type;
    int Wallet::*owned;
    int BackendRewardResult::*granted;
    std::optional<EPlayerStatTypes> spent;
} currencies[] = {
    {ERewardType::SOFT_CURRENCY, &Wallet::softCurrency, &BackendRewardResult::softCurrency,
     EPlayerStatTypes::TotalSoftCurrencySpend},
    {ERewardType::HARD_CURRENCY, &Wallet::hardCurrency, &BackendRewardResult::hardCurrency,
     EPlayerStatTypes::TotalHardCurrencySpend},
    {ERewardType::CREDITS, &Wallet::credits, &BackendRewardResult::credits, EPlayerStatTypes::TotalCreditsSpend},
    {ERewardType::UNLOCK_TOKENS, &Wallet::unlockTokens, &BackendRewardResult::unlockTokens, std::nullopt},
};

const Currency& CurrencyOf(ERewardType type) {
    const auto found = std::ranges::find(currencies, type, &Currency::type);
    if (found == std::end(currencies)) throw engine::Error(engine::EnumName(type) + " is no currency");
    return *found;
}

// Decides in Count between keeping the highest value and adding up. A new statistic is a sum
// unless it is listed here.
bool IsRecord(EPlayerStatTypes statistic) {
    using enum EPlayerStatTypes;
    constexpr EPlayerStatTypes records[] = {AreaUnlocked,    StageUnlocked,   SpellLevelReached,  HeroLevelReached,
                                            HeroRankReached, EndgameProgress, HighestScoreReached};
    return std::ranges::count(records, statistic) > 0;
}

void AddTo(int& total, int amount) { total = rules::Sum(total, amount); }

// Pays one reward to an account. Things that the player can't use are replaced by gold.
struct Payment {
    void Pay(const player::RewardPair& pair);
    void Pay(ERewardType type, int amount, const app::ADefinition* named);

    void ScoreCurrency(ERewardType type, int amount);
    void PayGold(int count, int goldEach);
    void PayRunes(int amount, const CharacterDefinition* character);
    void PayKeys(int amount, const CharacterDefinition* character);
    void PaySkinFragments(int amount, const player::SkinDefinition* skin);
    void PayEmote(const player::EmoteDefinition* emote);

    const CharacterDefinition* NextLockedHero() const;
    const player::SkinDefinition* DrawMissingSkin() const;
    bool IsOwned(const app::ADefinition* thing) const { return server::IsOwned(account, thing); }

    // The Grant functions fill these fields by position, so a change of their order must be made
    // there too.
    Call& call;
    Account& account;
    BackendRewardResult& result;
    const player::SpellpointRewardDetailsDefinition* spellPointDetails = nullptr;
    QuestParty party;
    bool isOfEvent = false;  // rewards of an event pass don't count for events
};

void Payment::Pay(const player::RewardPair& pair) {
    using enum ERewardType;
    // A chance of 0.25 pays if the draw is below 0.25. A chance of 1 or more pays without using up
    // a random number.
    if (pair.chance < 1 && call.random.Float(0, 1) >= pair.chance) return;
    const auto whole = [](double value) { return rules::Saturated(std::llround(value)); };
    // A minimum below 0 counts as 0. If 15 is drawn between 10 and 20 and the bonus is 0.25, the
    // amount below becomes 15 * 1.25 = 18.75, rounded to 19.
    int amount = DrawBetween(call.random, std::max(whole(pair.minValue), 0), whole(pair.maxValue));
    // For these two types the amount is a number of single payments. The bonus leaves it alone,
    // and a negative maximum means exactly one.
    if (pair.rewardType != MAP_REWARD && pair.rewardType != EMOTE)
        amount = whole(amount * (1.0 + party.bonus));
    else if (pair.maxValue < 0)
        amount = 1;

    // Prefers things that the player doesn't own. If all weights are 0, each candidate is equally likely.
    std::vector<const player::DefinedReward*> candidates;
    for (const player::DefinedReward& candidate : pair.definedRewards) candidates.push_back(&candidate);
    const auto isOfNoUse = [&](const auto* candidate) { return IsOwned(candidate->definition); };
    const bool isCollectable =
        pair.rewardType == HERO_RUNES || pair.rewardType == SKIN_FRAGMENT || pair.rewardType == EMOTE;
    // If the player owns them all, the list stays whole, and the method for the type turns the
    // drawn thing into gold.
    if (isCollectable && !std::ranges::all_of(candidates, isOfNoUse)) std::erase_if(candidates, isOfNoUse);
    const auto* named = DrawByWeight(call.random, candidates, &player::DefinedReward::weight);
    if (!named) named = DrawEvenly(call.random, candidates);
    // If the pair names nothing, null is passed on. Runes, skin fragments and emotes then choose a
    // thing themselves, and keys go to all unlocked heroes.
    Pay(pair.rewardType, amount, named ? named->definition : nullptr);
}

void Payment::Pay(ERewardType type, int amount, const app::ADefinition* named) {
    using enum ERewardType;
    // Ends gold payments for a remainder of 0. It also guarantees the amount of at least 1 that
    // PayRunes and PaySkinFragments need, because std::clamp requires that its lower bound, 1, is
    // not above the upper one.
    if (amount <= 0) return;
    switch (type) {
        case SOFT_CURRENCY:
        case HARD_CURRENCY:
        case CREDITS:
        case UNLOCK_TOKENS:
            // PayGold comes back to this case with SOFT_CURRENCY, so the collection must find gold
            // of use at any time, or the calls would never end.
            if (!CollectionOf(call, account).IsOfUse(type, nullptr)) {
                return PayGold(amount, type == CREDITS ? Economy().goldPerCredit : Economy().goldPerUnlockToken);
            }
            AddTo(account.wallet.*CurrencyOf(type).owned, amount);
            // Gold that replaces a thing passes here too, so it also counts as earned currency.
            if (!isOfEvent) ScoreCurrency(type, amount);
            return AddTo(result.*CurrencyOf(type).granted, amount);
        case PREMIUM_SCORE:
            return AddTo(account.wallet.premiumScore, amount);
        case EVENT_PASS:
            // Extends a running pass and restarts an expired one. If now is 1000, an amount of 600
            // moves an end of 1500 to 2100, and an end of 400 to 1600.
            account.wallet.eventPassEndsAt = std::max(account.wallet.eventPassEndsAt, call.now) + amount;
            return AddTo(result.eventPassDuration, amount);
        case STAGE_POINTS:
            AddTo(result.stagePoints, amount);
            return AddStagePoints(call, account, amount, result);
        case SPELL_POINTS:
            return PaySpellPoints(call, account, {amount, named, spellPointDetails, party.mainHeroId}, result);
        case HERO_RUNES:
            // Casting null or a definition of another class gives null, which means that no hero
            // is named.
            return PayRunes(amount, dynamic_cast<const CharacterDefinition*>(named));
        case HERO_KEYS:
            return PayKeys(amount, dynamic_cast<const CharacterDefinition*>(named));
        case SKIN_FRAGMENT:
            return PaySkinFragments(amount, dynamic_cast<const player::SkinDefinition*>(named));
        case EMOTE:
            // Paid one at a time, so that each draw sees the emotes just added. Of a named emote
            // that is new, the first copy is added and the others become gold.
            for (int i = 0; i < amount; ++i) PayEmote(dynamic_cast<const player::EmoteDefinition*>(named));
            return;
        case MAP_REWARD:
            for (int i = 0; i < amount; ++i)
                PlaceReward(call, account, dynamic_cast<const RewardDefinition*>(named), result);
            return;
        case NONE:
            return;
    }
}

void Payment::ScoreCurrency(ERewardType type, int amount) {
    if (type != ERewardType::SOFT_CURRENCY && type != ERewardType::HARD_CURRENCY) return;
    const auto currency = type == ERewardType::SOFT_CURRENCY ? player::ECurrency::SOFT : player::ECurrency::HARD;
    ScoreAction(call, account, player::GameAction::CurrencyEarned(currency, amount));
}

void Payment::PayGold(int count, int goldEach) {
    // Multiplies in 64 bits, because the product of two ints may not fit into an int.
    Pay(ERewardType::SOFT_CURRENCY, rules::Saturated(std::int64_t{count} * goldEach), nullptr);
}

void Payment::PayRunes(int amount, const CharacterDefinition* character) {
    if (!character) character = NextLockedHero();
    if (!character || IsOwned(character)) return PayGold(amount, Economy().goldPerRune);
    BackendHero& hero = FindOrAddHero(account, *character);
    // With 45 of 50 runes, a payment of 20 uses 5 and turns 15 into gold. At least 1 is used, so
    // that a hero who has enough runes but is still locked gets unlocked below.
    const int used = std::clamp(character->runesToUnlock - hero.runes, 1, amount);
    hero.runes += used;
    result.heroDefinitionIdToRunesList.push_back({character->Id(), used});
    if (hero.runes >= character->runesToUnlock) UnlockHero(call, account, *character);
    PayGold(amount - used, Economy().goldPerRune);
}

// Without a named hero, every unlocked hero below the limit gets the full amount, not a share.
// Gold is paid only if no hero took a key: if the limit leaves a single hero room for 2 of 5 keys,
// the other 3 lapse.
void Payment::PayKeys(int amount, const CharacterDefinition* character) {
    bool isTaken = false;
    for (BackendHero& hero : account.heroes) {
        const int keys = std::min(amount, rules::maxHeroKeys - hero.keys);
        if (hero.level < 1 || keys <= 0 || (character && character->Id() != hero.heroDefinitionId)) continue;
        hero.keys += keys;
        result.heroDefinitionIdToKeyAmount.push_back({hero.heroDefinitionId, keys});
        isTaken = true;
    }
    if (!isTaken) PayGold(amount, Economy().goldPerKey);
}

void Payment::PaySkinFragments(int amount, const player::SkinDefinition* skin) {
    if (!skin) skin = DrawMissingSkin();
    const auto* const character = skin ? call.database.characterDatabase.GetCharacterForSkin(*skin) : nullptr;
    // Also reached with no skin at all, when none is left to draw.
    if (!character || IsOwned(skin)) return PayGold(amount, Economy().goldPerSkinFragment);
    BackendHero& hero = FindOrAddHero(account, *character);
    auto& all = hero.skinIdToFragments;
    auto entry = std::ranges::find(all, skin->Id(), &BackendSkinIdFragmentPair::skinId);
    // The insertion makes the old iterator invalid, so the returned one replaces it.
    if (entry == all.end()) entry = all.insert(entry, {skin->Id(), 0});
    const int used = std::clamp(skin->requiredFragments - entry->fragments, 1, amount);
    entry->fragments += used;
    // An owned skin has been ruled out above, so its id is added only once.
    if (entry->fragments >= skin->requiredFragments) hero.skinIds.push_back(skin->Id());
    result.skinFragments.push_back({character->Id(), skin->Id(), used});
    PayGold(amount - used, Economy().goldPerSkinFragment);
}

void Payment::PayEmote(const player::EmoteDefinition* emote) {
    if (!emote) {
        // This is a copy, because the next line removes entries that the database must keep.
        auto pool = call.database.emoteDatabase.emotes;
        std::erase_if(pool, [&](const auto* one) { return one->excludeFromRewardPool || IsOwned(one); });
        emote = DrawEvenly(call.random, pool);
    }
    // Pays the price of a single emote, since the caller repeats the call for each one.
    if (!emote || IsOwned(emote)) return PayGold(1, Economy().goldPerEmote);
    account.wallet.emotes.push_back(emote->Id());
    result.emotes.push_back(emote->Id());
}

// Takes the locked hero of the player's area with the highest unlockPriority. On a tie, the one
// listed first wins.
const CharacterDefinition* Payment::NextLockedHero() const {
    auto locked = AreaOf(call, account).playableCharacters;
    std::erase_if(locked, [&](const CharacterDefinition* character) { return IsOwned(character); });
    return locked.empty() ? nullptr : std::ranges::max(locked, {}, &CharacterDefinition::unlockPriority);
}

// Considers only skins of unlocked heroes that the player's score allows. A weight of 0 or less
// keeps a skin out of this draw, though a reward can still name it.
const player::SkinDefinition* Payment::DrawMissingSkin() const {
    std::vector<const player::SkinDefinition*> missing;
    for (const CharacterDefinition* character : call.database.characterDatabase.characters) {
        if (!IsOwned(character)) continue;
        std::ranges::copy_if(character->skins, std::back_inserter(missing), [&](const auto* skin) {
            return !IsOwned(skin) && skin->minStagePoints <= Score(call, account);
        });
    }
    return DrawByWeight(call.random, missing, &player::SkinDefinition::weight);
}

}

bool IsOwned(Account& account, const app::ADefinition* thing) {
    if (dynamic_cast<const CharacterDefinition*>(thing)) return FindUnlockedHero(account, thing->Id());
    if (dynamic_cast<const player::EmoteDefinition*>(thing))
        return std::ranges::count(account.wallet.emotes, thing->Id());
    // Anything else is looked up among the skins of all heroes. Null is not owned.
    return thing && std::ranges::any_of(account.heroes, [&](const BackendHero& hero) {
               return std::ranges::count(hero.skinIds, thing->Id()) > 0;
           });
}

// The collection reads the account through references held by its lambdas, so it must not outlive
// the account.
rules::Collection CollectionOf(const Call& call, Account& account) {
    const auto spellLevel = [&account](const CharacterDefinition& character, const match::SpellTreeSpell& slot) {
        BackendHero* const hero = FindUnlockedHero(account, character.Id());
        const BackendSpell* const spell = hero ? FindSpell(*hero, slot.id) : nullptr;
        // A spell counts as level 0 while its hero is locked or doesn't have it.
        return spell ? rules::TheoreticalLevel(*slot.spell->category, spell->level, spell->spellPoints) : 0;
    };
    return {call.database.characterDatabase,
            [&account](const app::ADefinition* thing) { return IsOwned(account, thing); }, spellLevel};
}

BackendRewardResult Grant(Call& call, Account& account, const RewardDefinition& reward, const QuestParty& party) {
    BackendRewardResult result{.definitionId = reward.Id()};
    Grant(call, account, reward, result, party);
    // Taken after all pairs are paid, so that the user shows the new balances.
    result.user = ToBackendUser(call, account);
    return result;
}

void Grant(Call& call, Account& account, const RewardDefinition& reward, BackendRewardResult& result,
           const QuestParty& party) {
    const bool isOfEvent = reward.conditionType == player::EConditionType::GAME_EVENT;
    // One Payment handles the pairs in their order, so a hero unlocked by one pair is already
    // owned for the next.
    Payment payment{call, account, result, reward.spellpointRewardDetails, party, isOfEvent};
    for (const player::RewardPair& pair : reward.rewardList) payment.Pay(pair);
}

void Grant(Call& call, Account& account, ERewardType type, int amount, BackendRewardResult& result,
           const app::ADefinition* named) {
    // Pays the amount as it is, without chance, draw or bonus. The event flag stays false, so
    // currency counts for events.
    Payment{call, account, result}.Pay(type, amount, named);
}

void Spend(Account& account, ERewardType type, int amount) {
    // Throws for a type that is no currency, before anything changes.
    const Currency& currency = CurrencyOf(type);
    int& owned = account.wallet.*currency.owned;
    // An amount of 0 is allowed even if the balance is negative.
    Require(amount == 0 || (amount > 0 && amount <= owned));
    owned -= amount;
    if (currency.spent) Count(account, *currency.spent, amount);
}

void TakeBack(Account& account, const BackendRewardResult& reward) {
    for (const Currency& currency : currencies) {
        int& owned = account.wallet.*currency.owned;
        // Taking 50 from a balance of 30 leaves 0 gold, but -20 of HARD_CURRENCY. Gold that
        // replaced a thing is in the result and is taken too, while heroes, skins and statistics
        // stay.
        owned = rules::Sum(owned, -(reward.*currency.granted));
        if (currency.type != ERewardType::HARD_CURRENCY) owned = std::max(owned, 0);
    }
}

void Count(Account& account, EPlayerStatTypes statistic, int amount) {
    int& counter = account.statistics[statistic].counter;
    // With a counter of 12 and an amount of 9, a record stays 12 and a sum becomes 21.
    counter = IsRecord(statistic) ? std::max(counter, amount) : rules::Sum(counter, amount);
}

const RewardDefinition* DrawReward(Call& call, const Account& account, player::EConditionType condition) {
    // Also null if no weight is positive: unlike in Payment::Pay, no even draw follows.
    return DrawByWeight(call.random, AreaOf(call, account).GetRewards(condition), &RewardDefinition::weight);
}

}
