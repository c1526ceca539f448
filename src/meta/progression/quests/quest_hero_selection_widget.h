#pragma once

#include <memory>
#include <vector>

#include "app/services/timer_service.h"
#include "engine/callback_list.h"
#include "meta/progression/quests/quest_slots.h"
#include "toolbox/animation/animator_helpers.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"
#include "ui/widgets/scrolling.h"

namespace quintara::engine {
class Image;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;

// A hero who can be sent on a quest. The animator has the bools "IsOnQuest", "IsMainSlot", "Selected" and "Selectable".
class QuestHeroCellRenderer : public ui::AWidget {
public:
    static void Describe(engine::Description<QuestHeroCellRenderer>& d);

    void SetHero(player::Hero& newHero);
    player::Hero& GetHero() const { return *hero; }

    void SetIsMainSlot(bool isMainSlot) { animator->SetBool("IsMainSlot", isMainSlot); }
    void SetSelected(bool isSelected) { animator->SetBool("Selected", isSelected); }
    void SetSelectable(bool isSelectable);

    engine::Callback<> ClickCallback;

protected:
    void InitializeWidget() override;
    void DestroyWidget() override;

private:
    void UpdateQuestTimer();

    engine::Ref<ui::LocalizedTextComponent> heroNameTxt, heroLevelTxt, supportBonusTxt, questTimerTxt;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<toolbox::AdvancedAnimator> animator;
    std::vector<engine::Ref<engine::Image>> manaIcons;
    engine::Ref<ui::BaseButton> button;

    player::Hero* hero = nullptr;
    app::TimerHandle questTimer;
};

// The list of unlocked heroes from which the player fills the slots of a quest.
class QuestHeroSelectionWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<QuestHeroSelectionWidget>& d);

    void SetHeroes(std::vector<std::shared_ptr<player::Hero>> heroes);
    // Only heroes who fit the selected slot can be tapped. The main hero can't also be a supporter.
    void UpdateSelection(const match::ManaDefinition* requiredManaType, bool isMainSlot, const player::Hero* mainHero);
    void Select(const player::Hero* hero);  // also scrolls to the hero; null: clears the selection
    void Clear();

    engine::CallbackList<player::Hero&> OnHeroClicked;

private:
    engine::Ref<QuestHeroCellRenderer> cellTemplate;
    engine::Ref<engine::SceneObject> selectionListContainer;
    engine::Ref<ui::ScrollRectScroller> scroller;
    float scrollDuration = 0.25f;  // in seconds

    std::vector<engine::Ref<QuestHeroCellRenderer>> cells;
};

}
