#include "backend/requests/progression_requests.h"

#include <map>
#include <set>

#include "backend/answers/open_changes.h"
#include "backend/answers/parse_list.h"
#include "backend/requests/user_updates.h"
#include "match/spells/owned_spell.h"
#include "player/area_definitions.h"
#include "player/shared/spell_conversion_request.h"

namespace quintara::backend {

// The pointers stay valid, because heroes and their decks exist as long as the game runs.
struct UnsavedDecks {
    std::set<const player::HeroSpellDeck*> decks;
    // What the backend has of each deck as far as this device knows. After a lost answer that is one of several.
    std::map<const player::HeroSpellDeck*, std::set<std::vector<int>>> backendSlotIds;
};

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
    const auto slotIds = NetworkParser::ParseList(deck.DeckSlots(), [](const match::DeckSlot& slot) {
        return slot.spell ? slot.spell->SpellSlotDefinitionId() : -1;
    });
    engine::The<UnsavedDecks>().decks.erase(&deck);
    return Send(routes.setSelectedSpells, {deck.SpellTree().owner->id, deck.DeckIndex(), slotIds},
                {withIndicator, EFailureHandler::Log})
        .Catch([&deck, slotIds](const std::exception& failure) {
            const auto* const answer = dynamic_cast<const BackendException*>(&failure);
            const bool isRefused = answer && answer->httpStatusCode == 400;  // the backend would refuse it again
            if (isRefused) return;
            engine::The<UnsavedDecks>().decks.insert(&deck);
            engine::The<UnsavedDecks>().backendSlotIds[&deck].insert(slotIds);
        })
        .Then([&deck, slotIds] { engine::The<UnsavedDecks>().backendSlotIds[&deck] = {slotIds}; });
}

bool SetSelectedSpellBackendRequest::KeepsUnsaved(const player::HeroSpellDeck& deck,
                                                  const std::vector<int>& receivedSlotIds) {
    auto& [unsaved, backendSlotIds] = engine::The<UnsavedDecks>();
    if (unsaved.contains(&deck) && backendSlotIds[&deck].contains(receivedSlotIds)) return true;
    unsaved.erase(&deck);
    backendSlotIds[&deck] = {receivedSlotIds};
    return false;
}

void SetSelectedSpellBackendRequest::SendUnsavedDecks() {
    for (const auto* deck : std::set(engine::The<UnsavedDecks>().decks)) SendRequest(*deck, false);
}

engine::Promise<> SetHeroSkinRequest::SendRequest(const player::HeroSkin& skin, bool withIndicator) {
    return OpenChanges::Await(&skin.Hero()->skinStorage,
                              Send(routes.setSkin, {skin.Hero()->id, skin.Id()}, {withIndicator}));
}

engine::Promise<std::shared_ptr<player::Reward>> BuySkinFragmentRequest::SendRequest(const player::HeroSkin& skin,
                                                                                     int amount, bool withIndicator) {
    return SendForReward(routes.buySkinFragment, {skin.Hero()->id, skin.Id(), amount}, withIndicator,
                         player::EConditionType::SHOP);
}

engine::Promise<> StartQuestBackendRequest::SendRequest(const player::MapSlot& slot,
                                                        const std::vector<player::Hero*>& heroes, bool withIndicator) {
    const auto heroIds =
        NetworkParser::ParseList(heroes, [](const player::Hero* hero) { return hero ? hero->Definition().Id() : -1; });
    return OpenChanges::Await(slot.activeMapReward.get(), Send(routes.startQuest, {slot.id, heroIds}, {withIndicator}));
}

engine::Promise<std::shared_ptr<player::Reward>> QuestSpeedUpBackendRequest::SendRequest(const player::MapSlot& slot,
                                                                                         int hardCurrencyCost,
                                                                                         bool withIndicator) {
    return SendForReward(routes.speedUpQuest, {slot.id, hardCurrencyCost}, withIndicator, player::EConditionType::QUEST,
                         {{player::ERewardDetails::MapSlotId, slot.mapSlotDefinition->Id()}});
}

engine::Promise<> AddQuestBonusBackendRequest::SendRequest(const player::MapSlot& slot, bool withIndicator) {
    return SendForUser(routes.questAdBonus, {slot.id}, {withIndicator});
}

}
