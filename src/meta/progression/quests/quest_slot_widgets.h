#pragma once

#include <vector>

#include "engine/callback_list.h"
#include "meta/progression/quests/quest_slots.h"
#include "toolbox/animation/animator_helpers.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::engine {
class Image;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;

// Shows one hero slot of a quest. The animator has the bools "IsEnabled", "IsManaVisible", "IsSelected", "IsSelectable"
// and "IsFilled".
class QuestHeroSlotWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<QuestHeroSlotWidget>& d);

    void SetSlot(const QuestSlot& slot);
    void SetHero(player::Hero* hero);   // null empties it
    void SetSlotActive(bool isActive);  // whether the quest has this slot
    void SetSelectable(bool isSelectable);
    void SetSelected(bool isSelected);

    const QuestSlot& Slot() const { return slot; }
    bool IsSlotActive() const { return isSlotActive; }

    engine::Callback<> ClickCallback;

protected:
    void InitializeWidget() override;

private:
    engine::Ref<toolbox::AdvancedAnimator> animator;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ui::BaseButton> button;
    engine::Ref<engine::Image> manaTypeIcon, backgroundIcon;            // the latter only of support slots
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt, heroLevelTxt;  // only of the main slot
    engine::Ref<ui::LocalizedTextComponent> supportBonusTxt;            // only of support slots

    QuestSlot slot;
    bool isSlotActive = false;
};

// The slots of a quest, of which one is selected. It holds the party until the quest begins.
class QuestSlotListWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<QuestSlotListWidget>& d);

    void SetSlots(const std::vector<QuestSlot>& questSlots);
    std::vector<QuestSlot> CreateSlotList() const;
    std::vector<player::Hero*> GetAssignedHeroes() const;  // null for an empty slot
    player::Hero* GetMainHero() const { return slots.front()->Slot().assignedHero; }
    float GetTotalSupportBonus() const;

    const QuestSlot& SelectedSlot() const { return selectedSlot->Slot(); }
    bool IsMainSlotSelected() const { return selectedSlot == slots.front(); }
    void SelectMainSlot() { SelectSlot(0); }
    // Puts the hero into the selected slot, or out of it if he is there already and it is no main slot. Gives whether
    // he is in it now.
    bool UpdateSelectedSlot(player::Hero& hero);

    void SetInteractable(bool value);
    void Clear();

    engine::CallbackList<> OnSlotSelected;

protected:
    void InitializeWidget() override;

private:
    void SelectSlot(std::size_t index);
    void UpdateSupportSlots();

    std::vector<engine::Ref<QuestHeroSlotWidget>> slots;  // the main one first

    engine::Ref<QuestHeroSlotWidget> selectedSlot;
    bool isInteractable = true;
};

}
