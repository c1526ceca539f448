/*
 * Applies backend records to the live player objects and, in its last functions, converts spell
 * trees and map slots back into records. UpdateUser is the main path: identity, progress and
 * timers come first, then heroes, then map slots, because map rewards look up their assigned
 * heroes in the hero storage. Several parts of a record count as not sent when they are empty,
 * have no tag or are unset, and then the present data stays. UnsavedChoices is consulted for
 * decks, skins, emotes and assigned heroes, so that an answer does not undo a choice the backend
 * has not stored yet.
 */
#include "backend/answers/user_parser.h"

#include <algorithm>

#include "backend/answers/match_parser.h"
#include "backend/answers/parse_list.h"
#include "backend/requests/unsaved_choices.h"
#include "match/players/mana_definition.h"
#include "match/spells/owned_spell.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/reward_definitions.h"
#include "player/shared/clan.h"
#include "player/shared/player_stat.h"

namespace quintara::backend::NetworkParser {

using player::Database;

static core::IBrendixLogger& Log() { return core::Logger<"NetworkParser">(); }

static void LogUnknown(std::string_view what, int id) { Log().LogWarning("Skipped the unknown {0} {1}.", what, id); }

// Forms a union: nothing is removed and the present order is kept. The search also sees what was
// just appended, so a list of 1, 2 with the ids 2, 3, 3 becomes 1, 2, 3.
template<class T> static void AddMissing(std::vector<T>& list, const std::vector<int>& ids) {
    for (const int id : ids) {
        if (std::ranges::find(list, static_cast<T>(id)) == list.end()) list.push_back(static_cast<T>(id));
    }
}

// Keeps the present value if the name is empty or is not a name of the enum, so the caller needs
// no fallback.
template<class E> static void UpdateByName(E& value, const std::string& name) {
    if (name.empty()) return;
    const auto named = engine::EnumFromName<E>(name);
    if (!named) return Log().LogWarning("'{0}' is no {1}.", name, engine::SimpleName<E>());
    value = *named;
}

static void UpdateAccount(player::UserAccount& account, const BackendUser& record) {
    account.appleId = record.appleId;
    account.googleId = record.googleId;
    account.facebookId = record.facebookId;
    UpdateByName(account.accountLevel, record.accountLevel);
    UpdateByName(account.status, record.accountStatus);
}

void UpdatePublicProfile(player::PublicProfile& profile, const BackendPublicProfile& record) {
    // A record without a tag counts as not sent and must not blank the profile.
    if (record.tag.empty()) return;
    profile.tag = record.tag;
    profile.createdAtTimestamp = record.createdAtTimestamp;
    for (const BackendMatch& match : record.matchList) {
        // Matches are only ever added here. One that is already known by its id is neither parsed
        // again nor changed.
        if (profile.GetMatch(match.id)) continue;
        if (auto parsed = TryParseBackendMatch(match)) profile.matches.push_back(std::move(parsed));
    }
    for (const BackendPlayerStat& value : record.playerStatList) {
        // An unknown key is just logged, and a known type that the profile has no stat for is
        // passed over silently.
        const auto type = engine::EnumFromName<player::EPlayerStatTypes>(value.key);
        if (!type)
            Log().LogDebug("Can not find enum for key {0}", value.key);
        else if (player::PlayerStat* const stat = profile.GetStat(*type))
            stat->Update(value.counter, value.rewardCollected);
    }
}

void UpdateClan(player::User& user, const BackendClan& record) {
    if (record.tag.empty()) return;
    // Created only once. Later records update the same object, so code that holds the clan sees
    // the new values.
    if (!user.clan) user.clan = std::make_shared<player::Clan>();
    user.clan->Update(record);
}

static void UpdateFriendObject(player::Friend& target, const BackendFriend& record) {
    target.userVersion = record.userVersion;
    target.facebookId = record.facebookId;
    target.friendBonusTimeLeft.SetValue(record.friendBonusTimeLeft);
    target.friendBonusCollected.SetValue(record.friendBonusCollected);
    target.friendBonusScore.SetValue(record.friendBonusScore);  // set last, because its listeners read all three
}

std::shared_ptr<player::Friend> ParseBackendFriend(const BackendFriend& record, const BackendPlayerScore& score) {
    auto parsed = std::make_shared<player::Friend>(record.tag);
    parsed->score.Parse(score);
    // Set after Parse, so that the tag of the friend record wins over whatever Parse may have set.
    parsed->score.tag = record.tag;
    UpdateFriendObject(*parsed, record);
    return parsed;
}

std::vector<std::string> FriendTags() { return ParseList(player::LocalUser().friends.Value(), &player::Friend::Tag); }

static void RemoveFriends(Friends& friends, const std::vector<BackendFriend>& listed) {
    const auto current = friends.Value();  // a copy, because removing changes the list
    // This condition only controls the message. If A and B are known and B and C are listed, the
    // lengths are equal, yet A is still removed below.
    if (listed.size() < current.size()) {
        Log().LogDebug("Removing friends. Current friend list length is {0}, new friend list length is {1}",
                       current.size(), listed.size());
    }
    for (const auto& known : current | std::views::reverse) {
        const bool isListed = std::ranges::find(listed, known->Tag(), &BackendFriend::tag) != listed.end();
        if (isListed || known->Tag() == player::LocalUser().playerTag) continue;
        friends.Remove(known);
        Log().LogDebug("Removed friend '{0}' with tag: {1}", known->Name(), known->Tag());
    }
}

// The two lists of the record run in parallel: the score at index i belongs to the friend at index
// i. With three friends and two scores the third friend is skipped, but if already known he is not
// removed, because RemoveFriends looks only at the friend list.
void UpdateFriendList(Friends& friends, const BackendFriendList& record) {
    RemoveFriends(friends, record.friendList);
    for (std::size_t i = 0; i < record.friendList.size(); ++i) {
        const BackendFriend& listed = record.friendList[i];
        if (i >= record.scoreList.size()) {
            Log().LogWarning("Skipped the friend {0}, who has no score record.", listed.tag);
            continue;
        }
        const BackendPlayerScore& score = record.scoreList[i];
        const auto found = std::ranges::find(friends.Value(), listed.tag, &player::Friend::Tag);
        if (found == friends.Value().end()) {
            friends.Add(ParseBackendFriend(listed, score));
            continue;
        }
        // A copy of the shared pointer, which keeps the friend alive even if a listener of the
        // values set below changes the list.
        const auto known = *found;
        known->userVersion = listed.userVersion;
        known->facebookId = listed.facebookId;
        known->score.name.SetValue(score.name);
        known->score.score.SetValue(score.score);
    }
}

// Fills in levels and points only. Slots that the tree does not have are passed over, and spells
// that the record does not mention keep their values.
static void UpdateSpellTree(player::HeroSpellTree& tree, const BackendSpellTree& record) {
    for (const BackendSpell& values : record.spellSlots) {
        const auto spell = tree.GetSpellBySlotId(values.spellSlotDefinitionId);
        if (!spell) continue;
        spell->SetLevel(values.level);
        spell->paidSpellPoints = values.spentSpellPoints;
        spell->spellPoints = values.spellPoints;
    }
}

static void UpdateDecks(player::HeroDeckStorage& decks, const BackendSpellTree& record) {
    // Runs to the smaller of the two counts: with three decks here and two in the record, decks 0
    // and 1 are updated and the third stays as it is.
    for (int i = 0; i < std::min<int>(decks.DeckCount(), std::ssize(record.spellDecks)); ++i) {
        player::HeroSpellDeck& deck = *decks.GetSpellDeck(i);
        // Merge gets the key of this deck along with the backend's ids, so that a change still on
        // its way can take precedence over them.
        deck.Update(UnsavedChoices::Merge(UnsavedChoices::SpellsOf(deck), record.spellDecks[i].spellSlotDefinitionIds));
    }
}

void UpdateDecks(player::HeroStorage& storage, const std::vector<BackendHero>& heroes) {
    for (const BackendHero& record : heroes) {
        if (const auto* const hero = storage.GetHero(record.heroDefinitionId)) {
            UpdateDecks(hero->DeckStorage(), record.spellTree);
        }
    }
}

// If the game does not know the hero's spell tree, a new tree of the character is used.
static std::unique_ptr<player::HeroSpellTree> ParseBackendSpellTree(const BackendSpellTree& record,
                                                                    const player::CharacterDefinition& character) {
    // Only selects the definition. The levels and points of the record are filled in later by
    // UpdateSpellTree, which UpdateHero calls for new and known heroes alike.
    const auto* const definition =
        core::GlobalContext::GetService<match::SpellTreeDatabaseService>()->GetSpellTree(record.spellTreeDefinitionId);
    if (!definition) {
        Log().LogException("NullReferenceException",
                           "Failed to ParseBackendSpellTree: No spelltree found for SpellTreeDefinitionId={0}",
                           record.spellTreeDefinitionId);
        return std::make_unique<player::HeroSpellTree>(character.spellTree);
    }
    return std::make_unique<player::HeroSpellTree>(definition);
}

// The decks of the record are only used for a hero that is new. After that, only the player changes them.
static void UpdateHero(player::HeroStorage& storage, const BackendHero& record) {
    // Has to be read before the hero is added and gets its level, since those steps change what is
    // asked here. It differs from the HasHero check below: a locked placeholder from
    // UpdateLockedHeroes is already in the storage, but still counts as new when the player
    // receives the hero.
    const bool isNew = !storage.HasHeroUnlocked(record.heroDefinitionId);
    if (!storage.HasHero(record.heroDefinitionId)) {
        const auto* const character = Database().characterDatabase.GetCharacter(record.heroDefinitionId);
        if (!character) return LogUnknown("hero", record.heroDefinitionId);
        storage.AddHero(
            std::make_shared<player::Hero>(record.id, character, ParseBackendSpellTree(record.spellTree, *character)));
    }
    // Cannot be null: the hero was either there before or has just been added, and an unknown
    // character has already left the function.
    player::Hero& hero = *storage.GetHero(record.heroDefinitionId);
    // Also replaces the empty id of a placeholder, which turns it into the real hero without a new
    // object.
    hero.id = record.id;
    hero.level = record.level;
    hero.xp = record.xp;
    hero.runes.SetValue(record.runes);
    hero.keys = record.keys;
    hero.spellUnlockCounter = record.spellUnlockCounter;
    hero.elo = record.elo;
    hero.highestReachedRank = record.highestReachedRank;
    // Keeps skillElo from falling below elo: with an elo of 1200 and a skillElo of 1100, the hero
    // gets 1200.
    hero.skillElo = std::max(record.elo, record.skillElo);
    const auto fragments = ParseList(record.skinIdToFragments, [](const BackendSkinIdFragmentPair& pair) {
        return player::SkinFragments{pair.skinId, pair.fragments};
    });
    // Merge works on lists, so the single selected skin is wrapped in a list of one and taken out
    // again with front. This relies on the merged list not being empty.
    hero.skinStorage.SetData(record.skinIds, fragments,
                             UnsavedChoices::Merge(UnsavedChoices::SkinOf(hero), {record.skinDefinitionId}).front());
    UpdateSpellTree(hero.SpellTree(), record.spellTree);
    if (isNew) UpdateDecks(hero.DeckStorage(), record.spellTree);
    // While a change of this hero's emotes is awaited, the record may still hold the old deck, so
    // the local one is kept.
    if (!UnsavedChoices::IsAwaited(UnsavedChoices::EmotesOf(record.heroDefinitionId)))
        hero.emoteStorage.UpdateDeck(record.deckEmoteIds);
}

// Fills the storage up with placeholders of level 0 and without an id, so that playable heroes the
// player does not own can be found there too. Development characters and NPCs get none.
static void UpdateLockedHeroes(player::HeroStorage& storage) {
    for (const player::CharacterDefinition* character : Database().characterDatabase.GetCharacters()) {
        if (character->isDevCharacter || character->isNpc || storage.HasHero(character->Id())) continue;
        auto hero = std::make_shared<player::Hero>("", character);
        hero->level = 0;
        storage.AddHero(std::move(hero));
    }
}

static void UpdateHeroes(player::User& user, const BackendUser& record) {
    for (const BackendHero& hero : record.heroList) UpdateHero(user.heroStorage, hero);
    // Comes after the heroes of the record, or owned heroes would first be created as
    // placeholders. A record without heroes says nothing about them, so no placeholders are made
    // then.
    if (!record.heroList.empty()) UpdateLockedHeroes(user.heroStorage);
    // Unset means not sent and keeps the known emotes, whereas a list that is set but empty
    // replaces them.
    if (!record.unlockedEmotes) return;
    user.emoteIds = *record.unlockedEmotes;
    // Runs after the heroes were updated, so that a hero unlocked by this same record gets the
    // emotes as well.
    for (const auto& hero : user.heroStorage.GetHeroes()) {
        if (!hero->IsLocked()) hero->emoteStorage.UpdateUnlocks(user.emoteIds);
    }
}

// A single hero is returned even if it is not flagged as active. The pointer leads into the given
// list and is valid only as long as that list exists unchanged.
const BackendHero* GetActiveHero(const std::vector<BackendHero>& heroes) {
    if (heroes.size() == 1) return &heroes.front();
    const auto found = std::ranges::find_if(heroes, &BackendHero::active);
    return found == heroes.end() ? nullptr : &*found;
}

static void UpdateMapReward(player::MapReward& reward, const BackendMapReward& record,
                            const player::HeroStorage& heroes) {
    // A negative id marks an empty position and becomes null instead of being dropped, so the
    // positions keep their meaning: the ids 7, -1 give two entries, the second of them null.
    reward.heroSlots =
        ParseList(record.heroSlotList, [](int id) { return id < 0 ? nullptr : Database().spellDatabase.GetMana(id); });
    reward.bonusCounter = record.bonusCounter;
    reward.seasonId = record.seasonId;
    // What comes before this line does not depend on the player's choice and is always taken over.
    // The time and the heroes below would overwrite the local start of the quest with an older
    // state.
    if (UnsavedChoices::IsAwaited(UnsavedChoices::HeroesOf(reward))) return;  // the quest has just been started
    reward.timeLeft = record.timeLeft;
    reward.receivedFromServer = true;
    reward.assignedHeroes =
        ParseList(record.assignedHeroes, [&](int id) { return id < 0 ? nullptr : heroes.GetHero(id); });
}

// Null for an empty slot or an unknown reward, so that a MapReward always has a definition.
static std::shared_ptr<player::MapReward> ParseBackendMapReward(const BackendMapReward& record, player::MapSlot& slot,
                                                                const player::HeroStorage& heroes) {
    if (record.IsNull()) return nullptr;
    const auto* const definition = Database().GetRewardDefinition(record.rewardDefinitionId);
    if (!definition) {
        LogUnknown("reward", record.rewardDefinitionId);
        return nullptr;
    }
    // The reward is given the address of its slot, so the slot must already be at its final place.
    // AddMapSlot ensures this by creating the slot as a shared object first; the list may then
    // grow without moving it.
    auto reward =
        std::make_shared<player::MapReward>(&slot, definition, Database().GetAreaDefinition(record.areaDefinitionId));
    UpdateMapReward(*reward, record, heroes);
    return reward;
}

static void AddMapSlot(player::User& user, const BackendMapSlot& record) {
    const auto* const definition = Database().GetMapSlotDefinition(record.mapSlotDefinitionId);
    if (!definition) return LogUnknown("map slot", record.mapSlotDefinitionId);
    // The area owner is dereferenced directly, so every slot definition in the database needs one.
    auto slot =
        std::make_shared<player::MapSlot>(record.id, definition, Database().GetMapSlotAreaOwner(*definition)->Id());
    slot->activeMapReward = ParseBackendMapReward(record.mapSlotReward, *slot, user.heroStorage);
    user.mapSlots.push_back(std::move(slot));
}

// If the reward of a slot was replaced by another one, the whole slot object is replaced, so that code with a reference
// to the old slot still sees the old reward.
static void UpdateMapSlot(player::User& user, const BackendMapSlot& record) {
    // Slots are matched by the id of the record, not by the id of their definition.
    const auto found = std::ranges::find(user.mapSlots, record.id, &player::MapSlot::id);
    if (found == user.mapSlots.end()) return AddMapSlot(user, record);
    player::MapSlot& slot = **found;
    const BackendMapReward& reward = record.mapSlotReward;
    // Covers a slot that was empty as well as one that is emptied now. There is no old reward to
    // update in the first case and no new one in the second, so the slot object itself can stay.
    if (!slot.activeMapReward || reward.IsNull()) {
        slot.activeMapReward = ParseBackendMapReward(reward, slot, user.heroStorage);
    } else if (slot.activeMapReward->rewardDefinition->Id() == reward.rewardDefinitionId) {
        UpdateMapReward(*slot.activeMapReward, reward, user.heroStorage);
    } else {
        // After this line neither found nor slot may be used any more; reward is still valid
        // because it refers to the record. The new slot is appended, so it moves to the end of the
        // list.
        user.mapSlots.erase(found);
        AddMapSlot(user, record);
    }
}

static void UpdateMapSlots(player::User& user, const std::vector<BackendMapSlot>& records) {
    for (const BackendMapSlot& record : records) UpdateMapSlot(user, record);
    // Drops the slots that the backend no longer lists. An empty list would drop all of them,
    // which is why UpdateUser does not call this function then.
    std::erase_if(user.mapSlots, [&](const auto& slot) {
        return std::ranges::find(records, slot->id, &BackendMapSlot::id) == records.end();
    });
}

static void UpdateIdentity(player::User& user, const BackendUser& record) {
    user.playerId = {record.id};
    // Has to be set before the friend list is updated, because RemoveFriends recognizes the
    // player's own entry by the local user's tag.
    user.playerTag = record.tag;
    user.logLevel = static_cast<core::EBrendixLogType>(record.logLevel);
    user.isPapertrailLogEnabled = record.papertrailEnabled;
    UpdateAccount(user.account, record);
    // An empty tag marks a nested record that was not sent; the same holds for the score below.
    if (!record.friendObject.tag.empty()) UpdateFriendObject(*user.friendObject, record.friendObject);
    if (!record.scoreObject.tag.empty()) user.Score()->Parse(record.scoreObject);
    UpdatePublicProfile(*user.publicProfile, record.publicProfile);
    user.friendToken = record.friendToken;
    // An empty list removes nobody here, although UpdateFriendList itself would remove everyone
    // but the player.
    if (!record.friendList.friendList.empty()) UpdateFriendList(user.friends, record.friendList);
}

static void UpdateProgress(player::User& user, const BackendUser& record) {
    user.recordAppliedAt = engine::The<engine::Clock>().SecondsSinceStart();
    user.softCurrency.SetAmount(record.softCurrency);
    user.hardCurrency.SetAmount(record.hardCurrency);
    user.credits.SetAmount(record.credits);
    user.unlockTokens.SetAmount(record.unlockTokens);
    // The record holds only the extra part: a bonus of 0 gives the multiplier 1, a bonus of 1
    // doubles.
    user.victoryPointMultiplier.SetValue(record.teamBonus + 1);
    // Progress only moves forward. If the player is already at 5 and an answer still says 3, the 5
    // stays.
    if (record.tutorialProgress > user.tutorialProgress.Value())
        user.tutorialProgress.SetValue(record.tutorialProgress);
    AddMissing(user.asynchronousTutorialProgress, record.asynchronousTutorialProgress);
    user.areaDefinitionId.SetValue(record.areaDefinitionId);
    user.stageDefinitionId.SetValue(record.stageDefinitionId);
    user.stagePoints = record.stagePoints;
}

static void UpdateTimers(player::User& user, const BackendUser& record) {
    user.winCountRewardTimePassed.SetValue(record.winCountRewardTimePassed);
    user.winCountRewardVictoryCount.SetValue(record.winCountRewardVictoryCount);
    user.idleRewardStorage.SetCooldownTime(record.currentIdleRewardStacks, record.nextIdleRewardTimeLeft);
    user.heroKeyPackageCooldown.SetSecondsLeft(static_cast<float>(record.nextHeroKeysTimeLeft));
    // Zero already counts as collected, only a negative time does not: -1 gives false, 0 and 30
    // give true.
    user.hasCollectedKeys = record.nextHeroKeysTimeLeft >= 0;
    user.nextAdChestTimeLeft.SetValue(record.nextAdChestTimeLeft);
    user.questBonusCooldown.SetSecondsLeft(static_cast<float>(record.questBonusTimeLeft));
    if (const auto& sharing = record.spellSharingData) {
        user.spellSharingStorage.Update(sharing->receivedIncome, sharing->requestCooldown,
                                        sharing->sharingResetCooldown);
    }
}

// Listeners are called during these steps and read the values that are already applied, so the order matters.
void UpdateUser(player::User& user, const BackendUser& record) {
    UpdateIdentity(user, record);
    UpdateProgress(user, record);
    UpdateTimers(user, record);
    user.premiumScore.SetValue(record.premiumScore);
    user.areaBossAttacks.SetValue(record.areaBossAttackCount);
    user.areaBossDamage.SetValue(record.areaBossDamage);
    UpdateHeroes(user, record);
    AddMissing(user.unlockedFeatures, record.unlockedFeatures);
    // Needs the heroes from UpdateHeroes, since the assigned heroes of a reward are looked up by
    // id in the storage.
    if (!record.mapSlotList.empty()) UpdateMapSlots(user, record.mapSlotList);
    // An empty list that is set does replace the products; only an unset one keeps them.
    if (record.boughtNonConsumableProducts) user.boughtNonConsumableProducts = *record.boughtNonConsumableProducts;
    user.adOffers.SetData(record.adOffers);
    user.offlineMatchTickets = record.offlineMatchTickets;
    user.daysSinceLastOfflineMatch = record.daysSinceLastOfflineMatch;
    // Combined instead of assigned, so that what an earlier record has set is not lost when a
    // later one comes without it.
    user.lastMatchState |= record.lastMatchState;
    user.processedRefunds |= record.processedRefunds;  // only the answer to a login contains it, and the menu resets it
    user.renamingTokens = record.renamingTokens;
    user.eventPassLifetime.SetSecondsLeft(static_cast<float>(record.eventPassTimeLeft));
}

BackendSpellTree ParseSpellTree(const player::HeroSpellTree& tree) {
    return {.spellTreeDefinitionId = tree.SpellTreeDefinition()->Id(),
            .spellSlots = ParseList(tree.SpellList(), [](const auto& spell) { return ParseSpell(*spell); })};
}

// The values are matched by position, so their order must follow the fields of BackendSpell: slot,
// spent points, points, level. A change of the order there has to be repeated here.
BackendSpell ParseSpell(const match::SpellVO& spell) {
    return {spell.SpellSlotDefinitionId(), spell.paidSpellPoints, spell.spellPoints, spell.Level()};
}

BackendMapSlot ParseMapSlot(const player::MapSlot& slot) {
    return {slot.id, slot.mapSlotDefinition->Id(), ParseMapReward(slot.activeMapReward.get())};
}

// A null reward, as in an empty map slot, gives a record with its default values.
BackendMapReward ParseMapReward(const player::MapReward* reward) {
    if (!reward) return {};
    // The counterpart of the negative ids in UpdateMapReward: a missing mana definition is written
    // as -1 and read back as null, so the length and order of the slots survive both ways.
    const auto idOf = [](const auto* definition) { return definition ? definition->Id() : -1; };
    return {.rewardDefinitionId = idOf(reward->rewardDefinition),
            .areaDefinitionId = idOf(reward->areaDefinition),
            .bonusCounter = reward->bonusCounter,
            .timeLeft = reward->timeLeft,
            .heroSlotList = ParseList(reward->heroSlots, idOf),
            .seasonId = reward->seasonId};
}

}
