/*
 * Sends the player's changes to spells, decks, skins and quests. Upgrades, purchases and
 * conversions go through SendForUser or SendForReward, the latter with the condition type for the
 * reward. The choice of a deck, a skin or the heroes of a quest is instead wrapped in
 * UnsavedChoices::Await, together with a key for what was chosen. Lists of spells and heroes keep
 * their empty places as -1.
 */
#include "backend/requests/progression_requests.h"

#include "backend/answers/parse_list.h"
#include "backend/requests/unsaved_choices.h"
#include "backend/requests/user_updates.h"
#include "match/spells/owned_spell.h"
#include "player/area_definitions.h"
#include "player/shared/spell_conversion_request.h"

namespace quintara::backend {

engine::Promise<> UpgradeSpellBackendRequest::SendRequest(const std::string& heroId, int spellSlotId,
                                                          bool withIndicator) {
    return SendForUser(routes.upgradeSpell, {heroId, spellSlotId}, {withIndicator});
}

engine::Promise<std::shared_ptr<player::Reward>> UnlockSpellWithTokensRequest::SendRequest(const std::string& heroId,
                                                                                           int spellSlotId,
                                                                                           bool withIndicator) {
    return SendForReward(routes.unlockSpellWithTokens, {heroId, spellSlotId}, withIndicator,
                         player::EConditionType::SPELL_UNLOCK);
}

engine::Promise<std::shared_ptr<player::Reward>> ConvertSpellPoinsRequest::SendRequest(
    const player::SpellConversionRequest& request, bool withIndicator) {
    return SendForReward(routes.convertSpellPoints, {request.GetBackendEntries()}, withIndicator,
                         player::EConditionType::SPELL_POINT_CONVERSION);
}

engine::Promise<> SetSelectedSpellBackendRequest::SendRequest(const player::HeroSpellDeck& deck, bool withIndicator) {
    // An empty slot becomes -1 instead of being left out, because the position in the list is the
    // deck slot. Slots with spell 4, nothing and spell 9 give {4, -1, 9}; without the -1, spell 9
    // would move to the second slot.
    const auto slotIds = NetworkParser::ParseList(deck.DeckSlots(), [](const match::DeckSlot& slot) {
        return slot.spell ? slot.spell->SpellSlotDefinitionId() : -1;
    });
    // Send is an argument here, so the request has already been started when Await is entered. The
    // same slotIds go to both, so the awaited choice is exactly what was sent.
    return UnsavedChoices::Await(UnsavedChoices::SpellsOf(deck), slotIds,
                                 Send(routes.setSelectedSpells, {deck.SpellTree().owner->id, deck.DeckIndex(), slotIds},
                                      {withIndicator, EFailureHandler::Log}));
}

engine::Promise<> SetHeroSkinRequest::SendRequest(const player::HeroSkin& skin, bool withIndicator) {
    // The skin must belong to a hero, since Hero() is dereferenced both for the key and for the
    // body.
    return UnsavedChoices::Await(
        UnsavedChoices::SkinOf(*skin.Hero()), {skin.Id()},
        Send(routes.setSkin, {skin.Hero()->id, skin.Id()}, {withIndicator, EFailureHandler::Log}));
}

engine::Promise<std::shared_ptr<player::Reward>> BuySkinFragmentRequest::SendRequest(const player::HeroSkin& skin,
                                                                                     int amount, bool withIndicator) {
    return SendForReward(routes.buySkinFragment, {skin.Hero()->id, skin.Id(), amount}, withIndicator,
                         player::EConditionType::SHOP);
}

engine::Promise<> StartQuestBackendRequest::SendRequest(const player::MapSlot& slot,
                                                        const std::vector<player::Hero*>& heroes, bool withIndicator) {
    // As with deck slots, the position counts: hero 7, null and hero 12 give {7, -1, 12}.
    const auto heroIds =
        NetworkParser::ParseList(heroes, [](const player::Hero* hero) { return hero ? hero->Definition().Id() : -1; });
    const auto sent = Send(routes.startQuest, {slot.id, heroIds}, {withIndicator});
    const auto& quest = slot.activeMapReward;
    // The request has gone out in either case. Without an active map reward there is no quest to
    // derive a key from, so the plain promise is returned. This Await gets no value to compare,
    // unlike those for decks and skins.
    return quest ? UnsavedChoices::Await(UnsavedChoices::HeroesOf(*quest), sent) : sent;
}

engine::Promise<std::shared_ptr<player::Reward>> QuestSpeedUpBackendRequest::SendRequest(const player::MapSlot& slot,
                                                                                         int hardCurrencyCost,
                                                                                         bool withIndicator) {
    // Two different ids are in use: the server gets the id of the slot itself, while the reward
    // details carry the id of its definition, which must therefore be set.
    return SendForReward(routes.speedUpQuest, {slot.id, hardCurrencyCost}, withIndicator, player::EConditionType::QUEST,
                         {{player::ERewardDetails::MapSlotId, slot.mapSlotDefinition->Id()}});
}

engine::Promise<> AddQuestBonusBackendRequest::SendRequest(const player::MapSlot& slot, bool withIndicator) {
    return SendForUser(routes.questAdBonus, {slot.id}, {withIndicator});
}

}
