/*
 * Shows the hero slots of a quest and holds the player's choice until it is read back. The list
 * widget knows which slot is selected, and each slot widget keeps its own mana type and hero. A
 * tap on a slot goes through ClickCallback to SelectSlot, which informs the listeners; a chosen
 * hero enters through UpdateSelectedSlot. Support slots depend on the main hero, so SetSlots and
 * UpdateSelectedSlot refresh them after their changes.
 */
#include "meta/progression/quests/quest_slot_widgets.h"

#include <algorithm>

#include "backend/shared/rules.h"
#include "engine/ui/image.h"
#include "match/players/mana_definition.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/hero.h"

namespace quintara::meta {

void QuestHeroSlotWidget::Describe(engine::Description<QuestHeroSlotWidget>& d) {
    using D = QuestHeroSlotWidget;
    d.Base<AWidget>()
        .Fields<&D::animator, &D::heroAnchor, &D::button, &D::manaTypeIcon>()
        .OptionalFields<&D::backgroundIcon, &D::heroNameTxt, &D::heroLevelTxt, &D::supportBonusTxt>();
}

void QuestHeroSlotWidget::InitializeWidget() {
    // The member is read at the time of the click, so the list widget may set ClickCallback later.
    button->AddListener(engine::Bind(this, [this] { ClickCallback(); }));
}

void QuestHeroSlotWidget::SetSlot(const QuestSlot& newSlot) {
    // The mana type has to be stored before SetHero runs, which uses it to decide about the
    // background icon.
    slot.manaType = newSlot.manaType;
    animator->SetBool("IsManaVisible", slot.manaType != nullptr);
    if (slot.manaType) {
        manaTypeIcon->SetSprite(slot.manaType->coloredIcon);
        if (backgroundIcon) backgroundIcon->SetSprite(slot.manaType->desaturatedIcon);
    }
    SetHero(newSlot.assignedHero);
}

void QuestHeroSlotWidget::SetHero(player::Hero* hero) {
    slot.assignedHero = hero;
    // The background hints at the required mana, so it gives way as soon as a hero fills the slot.
    if (backgroundIcon) backgroundIcon->Object().SetActive(slot.manaType && !hero);
    animator->SetBool("IsFilled", hero != nullptr);
    if (!hero) return heroAnchor->Clear();  // the animator also hides the texts
    if (heroNameTxt) heroNameTxt->SetKey(hero->Definition().details.characterName);
    if (heroLevelTxt) heroLevelTxt->SetKey("label_heroLevel_questSlot", hero->level);
    if (supportBonusTxt) {
        supportBonusTxt->SetText(ui::LocalizedPercentageBonus(backend::rules::SupportBonus(hero->level)));
    }
    heroAnchor->SetSkinUI("QuestHeroSlot", hero->ActiveSkin().Definition(), hero->Definition().defaultSkin);
    heroAnchor->SetAnimated(false);
}

void QuestHeroSlotWidget::SetSlotActive(bool isActive) {
    isSlotActive = isActive;
    animator->SetBool("IsEnabled", isActive);
    // An inactive slot can't stay tappable. The reverse doesn't hold: activating a slot leaves it
    // to the list to make it selectable.
    if (!isActive) SetSelectable(false);
}

void QuestHeroSlotWidget::SetSelectable(bool isSelectable) {
    button->SetInteractable(isSelectable);
    animator->SetBool("IsSelectable", isSelectable);
}

void QuestHeroSlotWidget::SetSelected(bool isSelected) { animator->SetBool("IsSelected", isSelected); }

void QuestSlotListWidget::Describe(engine::Description<QuestSlotListWidget>& d) {
    d.Base<AWidget>().Fields<&QuestSlotListWidget::slots>();
}

void QuestSlotListWidget::InitializeWidget() {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots[i]->ClickCallback = engine::Bind(this, [this, i] { SelectSlot(i); });
    }
    // Needs at least one slot. The main slot is selected directly rather than through SelectSlot,
    // so OnSlotSelected doesn't fire during initialization.
    selectedSlot = slots.front();
    selectedSlot->SetSelected(true);
    selectedSlot->SetSelectable(true);
    UpdateSupportSlots();
}

void QuestSlotListWidget::SetSlots(const std::vector<QuestSlot>& questSlots) {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots[i]->SetSlotActive(i < questSlots.size());
        // Surplus widgets get an empty slot, which also removes heroes of the quest shown before.
        // With five widgets and three quest slots, the last two become inactive and empty.
        slots[i]->SetSlot(i < questSlots.size() ? questSlots[i] : QuestSlot{});
    }
    UpdateSupportSlots();
}

std::vector<QuestSlot> QuestSlotListWidget::CreateSlotList() const {
    std::vector<QuestSlot> list;
    for (const auto& widget : slots) {
        // SetSlots activates widgets from the front without gaps, so the positions in this list
        // match those in the quest.
        if (widget->IsSlotActive()) list.push_back(widget->Slot());
    }
    return list;
}

std::vector<player::Hero*> QuestSlotListWidget::GetAssignedHeroes() const {
    std::vector<player::Hero*> heroes;
    for (const QuestSlot& slot : CreateSlotList()) heroes.push_back(slot.assignedHero);
    return heroes;
}

float QuestSlotListWidget::GetTotalSupportBonus() const {
    float bonus = 0;
    // Starts at 1 because the main hero adds no support bonus.
    for (std::size_t i = 1; i < slots.size(); ++i) {
        if (const player::Hero* hero = slots[i]->Slot().assignedHero)
            bonus += backend::rules::SupportBonus(hero->level);
    }
    return bonus;
}

// A hero is held by one slot at most. If slot 1 is selected and he sits in slot 2, slot 2 is
// emptied and slot 1 takes him, replacing its former hero. If he already sits in slot 1, he is
// removed and the result is false. In the main slot a second tap changes nothing and returns true.
bool QuestSlotListWidget::UpdateSelectedSlot(player::Hero& hero) {
    const auto holdsHero = [&](const auto& widget) { return widget->Slot().assignedHero == &hero; };
    const auto holder = std::ranges::find_if(slots, holdsHero);
    const bool takesHero = holder == slots.end() || *holder != selectedSlot;
    const bool removesHero = !takesHero && !IsMainSlotSelected();
    if (holder != slots.end() && (takesHero || removesHero)) (*holder)->SetHero(nullptr);
    if (takesHero) selectedSlot->SetHero(&hero);
    UpdateSupportSlots();
    return !removesHero;
}

void QuestSlotListWidget::SelectSlot(std::size_t index) {
    if (index >= slots.size() || slots[index] == selectedSlot) return;
    selectedSlot->SetSelected(false);
    selectedSlot = slots[index];
    selectedSlot->SetSelected(true);
    // Comes last, so that listeners already see the new slot in SelectedSlot.
    OnSlotSelected();
}

void QuestSlotListWidget::SetInteractable(bool value) {
    isInteractable = value;
    // The main slot needs no other hero, so it follows the value directly.
    slots.front()->SetSelectable(value);
    UpdateSupportSlots();
}

// Support slots can only be selected when there is a main hero.
void QuestSlotListWidget::UpdateSupportSlots() {
    for (std::size_t i = 1; i < slots.size(); ++i) {
        slots[i]->SetSelectable(isInteractable && GetMainHero() && slots[i]->IsSlotActive());
    }
}

void QuestSlotListWidget::Clear() {
    // Mana types and active flags stay, so the same quest can be filled again.
    for (const auto& widget : slots) widget->SetHero(nullptr);
}

}
