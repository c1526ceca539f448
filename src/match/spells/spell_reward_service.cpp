/*
 * Tracks the slot ids of received spells and warns before spell points are wasted. The ids are
 * collected when the user is loaded, and MarkSpellAsReceived adds later ones. The inventory check
 * is separate from them: one overload gathers the heroes that a reward concerns, and the other
 * looks for a full spell among them. Callers show the warning themselves, and continue through its
 * callbacks.
 */
#include "match/spells/spell_reward_service.h"

#include <algorithm>

#include "app/services/game_options_service.h"
#include "match/spells/owned_spell.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/reward_definitions.h"
#include "ui/dialogs/popup.h"

namespace quintara::match {

// Until the user has been loaded, the set holds only ids marked by hand, so nearly every spell
// would count as new.
SpellRewardService::SpellRewardService() {
    core::GlobalContext::GetSignal<player::UserLoadedSignal>().AddListener(
        engine::Bind<&SpellRewardService::OnUserLoaded>(this));
}

void SpellRewardService::MarkSpellAsReceived(int slotDefinitionId) {
    // The insertion reports whether the id was new, so repeated calls neither change nor log
    // anything.
    if (!unlockedSpellIds.insert(slotDefinitionId).second) return;
    core::Logger<SpellRewardService>().LogDebug("Spell marked as unlocked: {0}", slotDefinitionId);
}

void SpellRewardService::OnUserLoaded(const player::User& user) {
    for (const auto& hero : user.heroStorage.GetHeroes()) {
        for (const auto& spell : hero->SpellTree().SpellList()) {
            // Default spells count as received even while they are locked, so they are never
            // presented as new.
            if (!spell->IsLocked() || spell->IsDefaultSpell()) unlockedSpellIds.insert(spell->SpellSlotDefinitionId());
        }
    }
    core::Logger<SpellRewardService>().LogDebug("{0} spells unlocked.", unlockedSpellIds.size());
}

bool SpellRewardService::IsSpellInventoryFull(const player::RewardDefinition& reward,
                                              const std::vector<player::Hero*>& heroes) const {
    const auto* const details = reward.spellpointRewardDetails;
    // Without heroes there is nothing to warn about, and a reward can opt out of the warning
    // altogether.
    if (heroes.empty() || (details && details->ignoreInventoryWarning)) return false;
    const bool isFiltered = details && !details->manaFilter.empty();
    bool hasUnlockedHero = false;
    for (const player::Hero* hero : heroes) {
        if (!hero || hero->IsLocked()) continue;
        hasUnlockedHero = true;
        for (const auto& spell : hero->SpellTree().SpellList()) {
            // With a mana filter, only spells of the listed types can receive the points, so a
            // full spell of another type doesn't matter.
            if (isFiltered && !std::ranges::count(details->manaFilter, spell->SpellDefinition()->manaType)) continue;
            if (spell->IsInventoryFull()) return true;
        }
    }
    // If all heroes are null or locked, nobody can take the points and this counts as full. Two
    // locked heroes give true, while an empty list has already given false above.
    return !hasUnlockedHero;
}

bool SpellRewardService::IsSpellInventoryFull(const player::RewardDefinition& reward) const {
    const player::HeroStorage& storage = player::LocalUser().heroStorage;
    std::vector<player::Hero*> heroes;
    for (const player::RewardPair& pair : reward.rewardList) {
        if (pair.rewardType != player::ERewardType::SPELL_POINTS) continue;
        const auto isHero = [](const auto& defined) {
            return dynamic_cast<const player::CharacterDefinition*>(defined.definition) != nullptr;
        };
        // The test for empty is needed because all_of is true for an empty list. A mixed list adds
        // all heroes here and the named ones again below; duplicates don't change the result, as
        // one full spell is enough.
        if (pair.definedRewards.empty() || !std::ranges::all_of(pair.definedRewards, isHero)) {
            for (const auto& hero : storage.GetHeroes()) heroes.push_back(hero.get());
        }
        for (const player::DefinedReward& defined : pair.definedRewards) {
            if (isHero(defined)) heroes.push_back(storage.GetHero(defined.definition->Id()));
        }
    }
    return IsSpellInventoryFull(reward, heroes);
}

void SpellRewardService::ShowSpellInventoryFullWarning(engine::Callback<> onConfirmed,
                                                       engine::Callback<> onCanceled) const {
    constexpr const char* option = "spellsFullWarning";
    const auto options = core::GlobalContext::GetService<app::GameOptionsService>();
    // The option is true unless it was saved otherwise, so the warning is shown by default. If
    // disabled, the caller continues at once without a dialog.
    if (!options->GetOption(option, true)) return onConfirmed();
    std::vector<ui::TextParameter> goldValues;
    // The gold values become the message's arguments in the order of the categories in the
    // database.
    for (const SpellCategoryDefinition* category : player::Database().spellDatabase.spellCategories) {
        goldValues.emplace_back(ui::LocalizedNumber(category->goldValue));
    }
    const auto popup = std::make_shared<ui::PopUpDialogContext>("SpellRewardService-InventoryFull");
    popup->headerText = ui::LocalizedText("label_spellInventoryFull_popUpHeader");
    popup->messageText = ui::LocalizedText("label_spellInventoryFull_popUpMessage", std::move(goldValues));
    // Shared, because the callbacks run after this function has returned and both must see the
    // same flag.
    const auto neverAsksAgain = std::make_shared<bool>(false);
    popup->showOnceCallback = [=] { *neverAsksAgain = true; };
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, [=] {
        onConfirmed();
        // Saved only on Ok: a player who chooses not to be asked again but then cancels will still
        // see the next warning.
        if (*neverAsksAgain) options->SetOption(option, false);
    });
    popup->AddButton(ui::DefaultPopUpButtonLabels::Cancel, std::move(onCanceled));
    ui::OpenDialog(popup);
}
}
