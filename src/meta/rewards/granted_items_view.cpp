/*
 * Fills a rectangle with cells for granted rewards and uncovers them one by one. Show creates the
 * cells with hidden content, arranges them once and starts the Reveal routine. Both the end of
 * that routine and an outside call to RevealAll lead to the same finish, which uncovers what is
 * left and reports through the stored callback. What a cell says and pictures depends on the
 * concrete class of its reward.
 */
#include "meta/rewards/granted_items_view.h"

#include <algorithm>

#include "match/spells/owned_spell.h"
#include "match/spells/spell_details.h"
#include "meta/progression/reward_description_definition.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/spell_card_visualizer.h"
#include "meta/shop/currency_service.h"
#include "player/hero.h"
#include "player/map_slots.h"
#include "player/reward_definitions.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

using ui::LocalizedText;

namespace {

struct ItemCaption {
    ui::SharedText name;
    bool isNew = false;  // the item has unlocked what it belongs to
    // Null if the cell shows an icon instead of a spell card. The definition is not owned.
    const match::SpellDefinition* spell = nullptr;
};

// Tries the reward classes in turn. A reward whose spell, hero, skin or map reward is null fails
// its test and ends with the plain name of its type, as does a map reward without a description.
ItemCaption CaptionOf(const IReward& item) {
    const ui::SharedText typeName = RewardService::GetRewardName(item.RewardType());
    const auto ofOwner = [&](const std::string& ownerKey) {
        return LocalizedText("label_itemOf_rewards", typeName, LocalizedText(ownerKey));
    };
    if (const auto* points = dynamic_cast<const SpellPointsReward*>(&item); points && points->spell) {
        const match::SpellDefinition* const spell = points->spell->SpellDefinition();
        return {LocalizedText(spell->description->name), points->unlockedSpell, spell};
    }
    if (const auto* runes = dynamic_cast<const HeroRunesReward*>(&item); runes && runes->hero) {
        return {ofOwner(runes->hero->Definition().details.characterName), runes->UnlockedHero()};
    }
    if (const auto* keys = dynamic_cast<const HeroKeysReward*>(&item); keys && keys->hero) {
        return {ofOwner(keys->hero->Definition().details.characterName)};
    }
    if (const auto* fragments = dynamic_cast<const SkinFragmentReward*>(&item); fragments && fragments->skin) {
        return {ofOwner(fragments->skin->Definition()->skinName), fragments->UnlockedSkin()};
    }
    if (const auto* placed = dynamic_cast<const MapSlotReward*>(&item); placed && placed->mapReward) {
        const auto* const description = placed->mapReward->rewardDefinition->GetDescription(*placed->mapReward);
        if (description) return {LocalizedText(description->title), true};
    }
    return {typeName};
}

}

void GrantedItemCell::Describe(engine::Description<GrantedItemCell>& d) {
    using D = GrantedItemCell;
    d.Base<Component>()
        .Fields<&D::content, &D::newMark, &D::icon, &D::spellCard, &D::nameTxt, &D::amountTxt, &D::iconsByType>();
}

// A cell shows either the spell card or the icon, decided by caption.spell. The content is hidden
// last and stays so until Reveal.
void GrantedItemCell::SetItem(const IReward& item) {
    const ItemCaption caption = CaptionOf(item);
    nameTxt->SetText(caption.name);
    amountTxt->SetKey("label_rewardAmount", ui::LocalizedNumber(item.Amount()));
    newMark->SetActive(caption.isNew);
    spellCard->Object().SetActive(caption.spell != nullptr);
    icon->Object().SetActive(caption.spell == nullptr);
    if (caption.spell)
        spellCard->SetSpell(*caption.spell);
    else
        icon->SetSprite(IconOf(item));
    content->SetActive(false);
}

// A currency's own icon has priority over iconsByType. A map slot reward whose definition has
// quest details is looked up as QUEST, not under the name of its reward type. A missing entry
// gives an empty sprite.
engine::Sprite GrantedItemCell::IconOf(const IReward& item) const {
    const auto currencies = core::GlobalContext::GetService<CurrencyService>();
    if (const CurrencyDefinition* currency = currencies->GetCurrencyDefinition(item.RewardType()))
        return currency->icon;
    const auto* const placed = dynamic_cast<const MapSlotReward*>(&item);
    const bool isQuest = placed && placed->rewardDefinition && placed->rewardDefinition->questDetails;
    const auto found = iconsByType.find(isQuest ? "QUEST" : std::string(engine::EnumName(item.RewardType())));
    return found == iconsByType.end() ? engine::Sprite() : found->second;
}

void GrantedItemsView::Describe(engine::Description<GrantedItemsView>& d) {
    using D = GrantedItemsView;
    d.Base<Component>().Fields<&D::cellTemplate, &D::maxCellScale, &D::delayBetweenItems, &D::itemAudio>();
}

void GrantedItemsView::Show(const RewardItems& items, engine::Callback<> onRevealed) {
    for (const auto& item : items) {
        cells.push_back(&engine::Instantiate(*cellTemplate, &Object()));
        cells.back()->SetItem(*item);
    }
    Arrange();
    // Stored before the routine starts, because without items Reveal has no wait before RevealAll,
    // which uses the callback.
    revealedCallback = std::move(onRevealed);
    revealing = StartRoutine(Reveal());
}

// Takes the fewest rows that give the cells their largest size.
void GrantedItemsView::Arrange() {
    const int count = static_cast<int>(cells.size());
    // The size is read once, so the rectangle needs its final size before Show is called.
    const engine::Vector2 room = GetTransform().Size(), cell = cellTemplate->GetTransform().Size();
    int rows = 1, columns = count;
    float scale = 0;
    for (int triedRows = 1; triedRows <= count; ++triedRows) {
        // Rounds up. With 5 cells of 100 x 100, a room of 400 x 200 and a limit of 1.15, one row
        // of 5 fits at 0.8, two rows of 3 at 1 and three rows of 2 at 0.67, so two rows win.
        const int triedColumns = (count + triedRows - 1) / triedRows;
        const float fit = std::min({maxCellScale, room.x / (cell.x * triedColumns), room.y / (cell.y * triedRows)});
        // The strict comparison keeps the earlier try on a tie. It also rules out rows that would
        // stay empty: 5 cells in 4 rows of 2 fill 3 rows, and 3 rows of 2 were tried before and
        // fit at least as well.
        if (fit > scale) std::tie(rows, columns, scale) = std::tuple(triedRows, triedColumns, fit);
    }
    for (int index = 0; index < count; ++index) {
        const int row = index / columns, cellsInRow = std::min(columns, count - row * columns);
        // Centres a shorter last row by its own length. In the example above, the first row has x
        // = -1, 0, 1 and the second x = -0.5, 0.5, with y = 0.5 and -0.5, in units of a cell.
        const float x = index % columns - (cellsInRow - 1) / 2.0f, y = (rows - 1) / 2.0f - row;
        cells[index]->GetTransform().SetAnchoredPosition({x * cell.x * scale, y * cell.y * scale});
        cells[index]->GetTransform().SetLocalScale({scale, scale, 1});
    }
}

engine::Routine GrantedItemsView::Reveal() {
    for (std::size_t index = 0; index < cells.size(); ++index) {
        cells[index]->Reveal();
        ui::PlayAny(itemAudio);
        // Also waits after the last cell, so the callback comes one delay after it appears.
        co_await engine::Seconds(delayBetweenItems);
    }
    RevealAll();
}

void GrantedItemsView::RevealAll() {
    StopRoutine(revealing);
    for (const auto& cell : cells) cell->Reveal();
    // Empties the member before the call, so the stored callback is used up when it runs.
    std::exchange(revealedCallback, nullptr)();
}

}
