#pragma once

#include <memory>
#include <vector>

#include "app/services/timer_service.h"
#include "engine/promise.h"
#include "engine/tween.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/quests/quest_hero_selection_widget.h"
#include "meta/progression/quests/quest_slot_widgets.h"
#include "player/map_slots.h"
#include "ui/dialogs/adialog.h"

namespace quintara::player {
struct Reward;
struct User;
}

namespace quintara::meta {

class AsyncImage;
class LabelWithCurrencyButton;
class QuestAdBonusWidget;

// Shows by how much the selected heroes raise the reward of a quest.
class QuestSupportBonusWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<QuestSupportBonusWidget>& d);

    float GetTotalBonus(bool hasAdBonus) const;
    void UpdateBonus(bool hasAdBonus) { SetBonus(GetTotalBonus(hasAdBonus)); }
    void SetBonus(float bonus);
    void AnimateAdBonus(float oldBonus, float newBonus);

private:
    void ShowBonus(float bonus);

    engine::Ref<ui::LocalizedTextComponent> bonusTxt;
    engine::Ref<QuestSlotListWidget> slotListWidget;
    float animationDuration = 1;  // in seconds
    engine::Ease animationEase = engine::Ease::Linear;

    engine::Tween bonusAnimation;
};

// Shows one quest of the map. The player assigns heroes and starts it, waits or pays to finish it at once, and collects
// its reward. The animator has the states "Startable", "NotStartable", "Running" and "Finished".
class QuestDetailsDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<QuestDetailsDialog>& d);

    bool IsQuestReadyToStart() const;
    bool IsQuestStarted() const;
    bool HasQuestSupportSlots() const { return quest && quest->heroSlots.size() > 1; }

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    using RewardPromise = engine::Promise<std::shared_ptr<player::Reward>>;

    void ShowHeader();
    void OnMapSlotUpdated(const player::MapSlot&) { UpdateDialogState(); }
    void OnUserUpdated(const player::User&) { UpdateDialogState(); }  // an answer can end the quest, too
    void UpdateDialogState();
    void UpdateQuestTimer();
    void UpdateButtons();
    void UpdateTotalBonus();
    void UpdateHeroSelection();
    void ShowTime(int seconds);

    void OnSlotSelected();
    void OnHeroClicked(player::Hero& hero);
    void OnAutoFill();
    void OnStart();
    void OnSpeedUp();
    void OnCollect();
    void OpenRewards(RewardPromise reward);

    engine::Ref<QuestHeroSelectionWidget> heroSelectionWidget;
    engine::Ref<QuestSlotListWidget> slotListWidget;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Image> questIcon;
    engine::Ref<AsyncImage> headerBackground;
    engine::Ref<QuestSupportBonusWidget> supportBonusWidget;
    engine::Ref<QuestAdBonusWidget> adBonusWidget;
    engine::Ref<ui::BaseButton> autoFillButton, startButton, collectButton;
    engine::Ref<LabelWithCurrencyButton> currencyButton;
    engine::Ref<ui::LocalizedTextComponent> questNameTxt, questTimerTxt;
    engine::Ref<engine::SceneObject> supportVisuals;               // only for quests with support slots
    std::vector<engine::Ref<engine::SceneObject>> starContainers;  // one for each rating

    std::shared_ptr<player::MapReward> quest;
    app::TimerHandle questTimer;
};

}
