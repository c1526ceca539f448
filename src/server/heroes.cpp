/*
 * Manages a player's heroes: unlocking and levelling them, their spells and spell decks, emotes,
 * skins, elo and rank. The handlers for requests first resolve the hero through RequireHero or
 * FindUnlockedHero, then check the whole request against the character's definition, and only then
 * take the price and change the account. Locked heroes are stored too, with a level below 1, and
 * UnlockHero turns them into playable ones. Level, elo and rank are linked: AddXp calls SetElo
 * after a new level, and SetElo raises the highest rank and the team bonus. AdaptDecks brings
 * stored decks back in line with the spell trees.
 */
#include "server/heroes.h"

#include <algorithm>

#include "app/context/find_by_id.h"
#include "backend/shared/rules.h"
#include "match/spells/spell_tree.h"
#include "player/hero_skins.h"
#include "player/shared/match_categories.h"
#include "server/economy.h"
#include "server/map.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using player::CharacterDefinition;
using player::EPlayerStatTypes;

namespace {

// Takes the hero's id as text, while FindUnlockedHero takes the character's number. A locked hero
// is refused like an unknown one. The reference leads into the account's list, so don't keep it
// while heroes are added.
BackendHero& RequireHero(Call& call, const std::string& id) {
    auto& heroes = call.Caller().heroes;
    const auto hero = std::ranges::find(heroes, id, &BackendHero::id);
    Require(hero != heroes.end() && hero->level >= 1, EBackendErrorCode::NotExisting);
    return *hero;
}

void SetHero(Call& call, const BackendString& body) {
    const BackendHero& chosen = RequireHero(call, body.value);
    // Compares addresses, so exactly the chosen hero ends up active. A refused request changes
    // nothing, which keeps the one active hero that ActiveHero relies on.
    for (BackendHero& hero : call.Caller().heroes) hero.active = &hero == &chosen;
}

void SetEmote(Call& call, const decltype(routes.setEmote)::Body& body) {
    const auto [characterId, emoteId, slot] = body;
    BackendHero* const hero = FindUnlockedHero(call.Caller(), characterId);
    Require(hero, EBackendErrorCode::NotExisting);
    // The emote must belong to this character and also be owned by the player; the wallet holds
    // the emotes of all his heroes.
    Require(app::FindById(CharacterOf(call, *hero).emotes, emoteId) &&
            std::ranges::count(call.Caller().wallet.emotes, emoteId));
    Require(slot >= 0 && slot < std::ssize(hero->deckEmoteIds));
    rules::PlaceEmote(hero->deckEmoteIds, slot, emoteId);
}

void SetSkin(Call& call, const StringIntPair& body) {
    BackendHero& hero = RequireHero(call, body.valueOne);
    Require(std::ranges::count(hero.skinIds, body.valueTwo));
    hero.skinDefinitionId = body.valueTwo;
}

BackendUser UpgradeSpell(Call& call, const StringIntPair& body) {
    Account& account = call.Caller();
    BackendHero& hero = RequireHero(call, body.valueOne);
    // The slot comes from the character's tree and holds the rules; the spell is the player's own
    // copy with level and points. Both must exist.
    const match::SpellTreeSpell* const slot = CharacterOf(call, hero).spellTree->GetSpellSlot(body.valueTwo);
    BackendSpell* const spell = FindSpell(hero, body.valueTwo);
    Require(slot && spell, EBackendErrorCode::NotExisting);
    const match::SpellUpgradeCost* const cost = rules::UpgradeCost(*slot->spell->category, spell->level);
    // Without a cost there is no further upgrade. The points belong to this spell, and the hero's
    // level limits how far it may go.
    Require(cost && spell->spellPoints >= cost->spellPoints && rules::IsUpgradeAllowed(spell->level, hero.level));

    Spend(account, player::ERewardType::SOFT_CURRENCY, cost->softCurrency);
    spell->spellPoints -= cost->spellPoints;
    // Keeps a total of what went into the spell, since spellPoints only has what is left.
    spell->spentSpellPoints += cost->spellPoints;
    ++spell->level;
    Count(account, EPlayerStatTypes::SpellUpgraded);
    // Read after the increase, so it reports the new level.
    Count(account, EPlayerStatTypes::SpellLevelReached, spell->level);
    // May raise the hero's level and with it his elo, so the answer is built afterwards.
    AddXp(call, account, hero, cost->xpForHero);
    return ToBackendUser(call, account);
}

BackendRewardResult UnlockSpellWithTokens(Call& call, const StringIntPair& body) {
    Account& account = call.Caller();
    BackendHero& hero = RequireHero(call, body.valueOne);
    const match::SpellTreeSpell* const slot = CharacterOf(call, hero).spellTree->GetSpellSlot(body.valueTwo);
    // A spell that the hero already has is refused too, so a repeated request isn't charged again.
    Require(slot && !FindSpell(hero, body.valueTwo), EBackendErrorCode::NotExisting);
    Require(slot->status == match::ESpellSlotState::RELEASED && rules::IsSpellReached(*slot, AreaOf(call, account)));
    // The price depends on how many spells this hero has unlocked with tokens before, so the
    // counter goes up only after paying. UnlockSpell leaves it alone, and default spells don't
    // raise it.
    Spend(account, player::ERewardType::UNLOCK_TOKENS,
          rules::UnlockCost(*slot->spell->category, hero.spellUnlockCounter));
    ++hero.spellUnlockCounter;
    UnlockSpell(account, hero, *slot);
    // The game remembers named spells, so that it doesn't call this one new again when a reward brings points for it.
    return {.user = ToBackendUser(call, account), .spellSlotRewardsList = {{hero.heroDefinitionId, slot->id}}};
}

// Only further fragments can be bought; the first one must come from a reward.
BackendRewardResult BuySkinFragment(Call& call, const BackendBuySkinFragmentRequest& body) {
    Account& account = call.Caller();
    const BackendHero& hero = RequireHero(call, body.heroId);
    const player::SkinDefinition* const skin = CharacterOf(call, hero).GetSkin(body.skinId, false);
    Require(skin && skin->isPurchaseable && !std::ranges::count(hero.skinIds, body.skinId));
    const auto owned = std::ranges::find(hero.skinIdToFragments, body.skinId, &BackendSkinIdFragmentPair::skinId);
    // No entry means that no reward has brought a fragment of this skin yet.
    Require(owned != hero.skinIdToFragments.end());
    // Nobody can buy more than the skin still needs: with 20 of 50 fragments, 1 to 30 are
    // accepted.
    Require(body.amount >= 1 && body.amount <= skin->requiredFragments - owned->fragments);
    // Multiplied in 64 bits, because the product may not fit an int: 100,000 fragments at 50,000
    // would be 5,000,000,000. Saturated brings it back into range.
    Spend(account, player::ERewardType::CREDITS, rules::Saturated(std::int64_t{body.amount} * skin->pricePerFragment));
    BackendRewardResult result;
    Grant(call, account, player::ERewardType::SKIN_FRAGMENT, body.amount, result, skin);
    result.user = ToBackendUser(call, account);
    return result;
}

// Only points from rewards that allow it can be converted, and only once.
BackendRewardResult ConvertSpellPoints(Call& call, const decltype(routes.convertSpellPoints)::Body& body) {
    Account& account = call.Caller();
    Require(CollectionOf(call, account).HasLockedSpell());  // the tokens would be of no use
    std::vector<rules::ConvertedPoints> converted;
    for (const auto& [heroId, slotId, points] : body.value) {
        BackendHero& hero = RequireHero(call, heroId);
        const match::SpellTreeSpell* const slot = CharacterOf(call, hero).spellTree->GetSpellSlot(slotId);
        BackendSpell* const spell = FindSpell(hero, slotId);
        Require(slot && spell, EBackendErrorCode::NotExisting);
        Require(std::ranges::count(body.value, slotId, &BackendSpellConversionData::spellSlotDefinitionId) == 1);
        // A slot that no reward has made convertible starts at 0, and the check below then refuses
        // any amount.
        int& offered = account.wallet.convertiblePoints[slotId];
        // Points must be both convertible and still unspent, since an upgrade may have used some
        // of them.
        Require(points >= 1 && points <= offered && points <= spell->spellPoints);
        // Lowering this along with the spell's own points is what keeps them from being converted
        // a second time.
        offered -= points;
        spell->spellPoints -= points;
        converted.push_back({slot->spell->category, points});
    }
    Require(!converted.empty());
    BackendRewardResult result;
    // The tokens are worked out once from the whole list, not separately for each spell.
    Grant(call, account, player::ERewardType::UNLOCK_TOKENS, rules::ConversionTokens(converted), result);
    result.user = ToBackendUser(call, account);
    return result;
}

// The place in the deck decides the category. For the categories A, A, B the deck a1, a2, b1 is
// complete, while a1, b1, a2 has the wrong order and a1, a1, b1 has a spell twice. Every spell
// must also be unlocked.
bool IsCompleteDeck(BackendHero& hero, const match::SpellTreeDefinition& tree, const std::vector<int>& slotIds) {
    const auto categories = rules::DeckCategories(tree);
    // Has to come first, because the loop uses the same index for both lists.
    if (slotIds.size() != categories.size()) return false;
    for (std::size_t i = 0; i < slotIds.size(); ++i) {
        const match::SpellTreeSpell* const slot = tree.GetSpellSlot(slotIds[i]);
        if (!slot || !FindSpell(hero, slot->id) || slot->spell->category != categories[i]) return false;
        if (std::ranges::count(slotIds, slot->id) != 1) return false;
    }
    return true;
}

void SetSelectedSpells(Call& call, const decltype(routes.setSelectedSpells)::Body& body) {
    const auto& [heroId, deckIndex, slotIds] = body;
    BackendHero& hero = RequireHero(call, heroId);
    auto& decks = hero.spellTree.spellDecks;
    Require(deckIndex >= 0 && deckIndex < std::ssize(decks));
    // The first deck is open to everyone, the others need the feature.
    Require(deckIndex == 0 || HasFeature(call, call.Caller(), app::EFeatures::MULTI_DECKS));
    Require(IsCompleteDeck(hero, *CharacterOf(call, hero).spellTree, slotIds));
    decks[deckIndex].spellSlotDefinitionIds = slotIds;
}

std::vector<int> DefaultDeck(const match::SpellTreeDefinition& tree) {
    // A place that no default spell claims stays -1. A default index beyond the deck makes at()
    // throw.
    std::vector<int> deck(rules::DeckCategories(tree).size(), -1);
    for (const match::SpellTreeSpell& slot : tree.spells) {
        if (slot.defaultSlotIndex >= 0) deck.at(slot.defaultSlotIndex) = slot.id;
    }
    return deck;
}

// Keeps the order of the spells within each category. Free slots are filled with default spells, last ones first.
std::vector<int> Rearranged(BackendHero& hero, const match::SpellTreeDefinition& tree, std::vector<int> slotIds) {
    const auto defaults = DefaultDeck(tree);
    // Drops spells that the hero doesn't have, and with them empty places, since -1 is no spell.
    std::erase_if(slotIds, [&](int id) { return !FindSpell(hero, id); });
    // Defaults stand behind the player's own choice, so they are used only where that runs out.
    // They aren't checked for being unlocked; AdaptDecks unlocks them beforehand.
    slotIds.insert(slotIds.end(), defaults.rbegin(), defaults.rend());
    std::vector<int> deck;
    for (const match::SpellCategoryDefinition* category : rules::DeckCategories(tree)) {
        // Takes the first candidate of the category that isn't in the deck yet. For A, A, B with
        // the old spells b1, a2 and the defaults a1, a3, b2 the result is a2, a3, b1. The search
        // must succeed, so the default deck needs a fitting spell for every place.
        deck.push_back(*std::ranges::find_if(slotIds, [&](int id) {
            const match::SpellTreeSpell* const slot = tree.GetSpellSlot(id);
            return slot && slot->spell->category == category && !std::ranges::count(deck, id);
        }));
    }
    return deck;
}

void UnlockDefaultSpells(Account& account, BackendHero& hero, const match::SpellTreeDefinition& tree) {
    for (const match::SpellTreeSpell& slot : tree.spells) {
        if (slot.defaultSlotIndex >= 0) UnlockSpell(account, hero, slot);
    }
}

}

// Null for a hero that is missing as well as for one that is still locked.
BackendHero* FindUnlockedHero(Account& account, int characterId) {
    const auto hero = std::ranges::find(account.heroes, characterId, &BackendHero::heroDefinitionId);
    return hero != account.heroes.end() && hero->level >= 1 ? &*hero : nullptr;
}

// The game reads a hero's decks only when it sees the hero for the first time, so locked heroes already need their
// default decks.
BackendHero& FindOrAddHero(Account& account, const CharacterDefinition& character) {
    const auto found = std::ranges::find(account.heroes, character.Id(), &BackendHero::heroDefinitionId);
    if (found != account.heroes.end()) return *found;

    BackendHero& hero = account.heroes.emplace_back();
    // The text id is the character's number, so both ways to look up a hero lead to the same one.
    hero.id = std::to_string(character.Id());
    hero.heroDefinitionId = character.Id();
    hero.skinDefinitionId = character.defaultSkin->Id();
    hero.skinIds = {hero.skinDefinitionId};
    for (const player::EmoteDefinition* emote : character.defaultEmoteDeck) hero.deckEmoteIds.push_back(emote->Id());
    // Gives every hero the same number of places, with -1 for an empty one; surplus default emotes
    // are cut off.
    hero.deckEmoteIds.resize(rules::emoteSlotCount, -1);

    hero.spellTree.spellTreeDefinitionId = character.spellTree->Id();
    hero.spellTree.spellDecks.assign(rules::spellDeckCount, {DefaultDeck(*character.spellTree)});
    return hero;
}

void AdaptDecks(Call& call, Account& account) {
    for (BackendHero& hero : account.heroes) {
        const auto* const character = call.database.characterDatabase.GetCharacter(hero.heroDefinitionId);
        // A character that the database doesn't have is left as stored.
        if (!character) continue;
        const match::SpellTreeDefinition& tree = *character->spellTree;
        // Must come before the decks are checked, because Rearranged fills gaps with default
        // spells and expects them to be unlocked.
        if (hero.level >= 1) UnlockDefaultSpells(account, hero, tree);
        for (BackendSpellDeck& deck : hero.spellTree.spellDecks) {
            auto& slotIds = deck.spellSlotDefinitionIds;
            if (hero.level < 1)
                slotIds = DefaultDeck(tree);
            else if (!IsCompleteDeck(hero, tree, slotIds))
                slotIds = Rearranged(hero, tree, slotIds);
        }
    }
}

// The pointer leads into the hero's list of spells, so it may become invalid when UnlockSpell adds
// one.
BackendSpell* FindSpell(BackendHero& hero, int slotId) {
    auto& spells = hero.spellTree.spellSlots;
    const auto spell = std::ranges::find(spells, slotId, &BackendSpell::spellSlotDefinitionId);
    return spell == spells.end() ? nullptr : &*spell;
}

const BackendHero& ActiveHero(const Account& account) {
    const auto hero = std::ranges::find_if(account.heroes, &BackendHero::active);
    if (hero == account.heroes.end()) throw engine::NullReferenceError("active hero");
    return *hero;
}

// The cast is allowed because the account itself isn't const here; it saves a second copy of the
// search.
BackendHero& ActiveHero(Account& account) { return const_cast<BackendHero&>(ActiveHero(std::as_const(account))); }

const CharacterDefinition& CharacterOf(const Call& call, const BackendHero& hero) {
    const CharacterDefinition* const character = call.database.characterDatabase.GetCharacter(hero.heroDefinitionId);
    Require(character, EBackendErrorCode::NotExisting);
    return *character;
}

BackendHero& UnlockHero(Call& call, Account& account, const CharacterDefinition& character) {
    BackendHero& hero = FindOrAddHero(account, character);
    // A repeated unlock changes nothing, so keys, elo and statistics aren't reset or counted
    // twice.
    if (hero.level >= 1) return hero;
    // Has to be set before SetElo, which uses the level minus one as an index.
    hero.level = 1;
    hero.runes = 0;  // the game recognises an unlock by the used-up runes
    hero.keys = character.startKeys;
    // Set before SetElo, so that the ranks up to the starting one don't add to the team bonus.
    hero.highestReachedRank = rules::Rank(call.database, character.startElo);
    SetElo(call, account, hero, character.startElo);
    UnlockDefaultSpells(account, hero, *character.spellTree);
    for (const player::EmoteDefinition* emote : character.defaultEmoteDeck) {
        // The wallet lists each emote once, and the player may already own this one.
        if (!std::ranges::count(account.wallet.emotes, emote->Id())) account.wallet.emotes.push_back(emote->Id());
    }
    Count(account, EPlayerStatTypes::HeroUnlocked);
    Count(account, EPlayerStatTypes::HeroLevelReached, hero.level);
    return hero;
}

BackendSpell& UnlockSpell(Account& account, BackendHero& hero, const match::SpellTreeSpell& slot) {
    // Makes the call repeatable: an unlocked spell keeps its level and points, and nothing is
    // counted.
    if (BackendSpell* const spell = FindSpell(hero, slot.id)) return *spell;
    // Default spells come with the hero and don't count as unlocked by the player.
    if (slot.defaultSlotIndex < 0) Count(account, EPlayerStatTypes::SpellsUnlocked);
    Count(account, EPlayerStatTypes::SpellLevelReached, slot.spell->startLevel);
    return hero.spellTree.spellSlots.emplace_back(
        BackendSpell{.spellSlotDefinitionId = slot.id, .level = slot.spell->startLevel});
}

void AddXp(Call& call, Account& account, BackendHero& hero, int xp) {
    const auto after = rules::AddXp(*CharacterOf(call, hero).levelDefinition, {hero.level, hero.xp}, xp);
    hero.xp = after.xp;
    // Stores the new level and compares it with the old one in one step. Several levels gained at
    // once are counted as a single level-up.
    if (after.level == std::exchange(hero.level, after.level)) return;
    Count(account, EPlayerStatTypes::HeroLevelUp);
    Count(account, EPlayerStatTypes::HeroLevelReached, hero.level);
    // Looks pointless with the same elo, but the new level may have a higher minimum, which SetElo
    // applies.
    SetElo(call, account, hero, hero.elo);
}

bool SetElo(Call& call, Account& account, BackendHero& hero, int elo) {
    const auto& least = CharacterOf(call, hero).levelDefinition->minEloPerLevel;
    // Elo never falls below the minimum for the hero's level. With the minimums 0, 100, 200, level
    // 2 gives 100, and levels from 3 on use the last entry. The level must be at least 1.
    hero.elo = std::max(elo, least.empty() ? 0 : least[std::min<std::size_t>(hero.level, least.size()) - 1]);
    const int rank = rules::Rank(call.database, hero.elo);
    // Must be decided before the loop, which raises highestReachedRank up to the rank.
    const bool isNewHighest = rank > hero.highestReachedRank;
    // Pays the bonus for every rank passed, not just the last: from 4 to 6 it adds those of 5 and
    // 6. The highest rank never falls, so regaining a lost rank adds nothing.
    while (hero.highestReachedRank < rank) {
        const auto* const category =
            call.database.matchCategoryDatabase->GetMatchCategoryByRank(++hero.highestReachedRank);
        if (category) account.progress.teamBonus += static_cast<float>(category->teamBonusIncrease);
    }
    Count(account, EPlayerStatTypes::HeroRankReached, rank);
    return isNewHighest;
}

void BindHeroes(Handlers& handlers) {
    handlers.Bind(routes.setHero, SetHero);
    handlers.Bind(routes.setEmote, SetEmote);
    handlers.Bind(routes.setSkin, SetSkin);
    handlers.Bind(routes.upgradeSpell, UpgradeSpell);
    handlers.Bind(routes.convertSpellPoints, ConvertSpellPoints);
    handlers.Bind(routes.setSelectedSpells, SetSelectedSpells);
    handlers.Bind(routes.unlockSpellWithTokens, UnlockSpellWithTokens);
    handlers.Bind(routes.buySkinFragment, BuySkinFragment);
}

}
