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
    void SetHero(player::Hero* hero);   // null: empty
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
    engine::Ref<engine::Image> manaTypeIcon, backgroundIcon;            // `backgroundIcon` is only set in support slots
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt, heroLevelTxt;  // only set in the main slot
    engine::Ref<ui::LocalizedTextComponent> supportBonusTxt;            // only set in support slots

    QuestSlot slot;
    bool isSlotActive = false;
};

// The slots of a quest, one of which is selected. Holds the assigned heroes until the quest starts.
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
    // Assigns the hero to the selected slot. If he is already there, removes him, except from the main slot. Returns
    // whether he is assigned now.
    bool UpdateSelectedSlot(player::Hero& hero);

    void SetInteractable(bool value);
    void Clear();

    engine::CallbackList<> OnSlotSelected;

protected:
    void InitializeWidget() override;

private:
    void SelectSlot(std::size_t index);
    void UpdateSupportSlots();

    std::vector<engine::Ref<QuestHeroSlotWidget>> slots;  // starts with the main slot

    engine::Ref<QuestHeroSlotWidget> selectedSlot;
    bool isInteractable = true;
};

}
