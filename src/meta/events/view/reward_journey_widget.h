#pragma once

#include "engine/animation/animator.h"
#include "meta/events/game_event_state.h"
#include "toolbox/layout/list_layouts.h"
#include "ui/lists/dynamic_list.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

class RewardVisualFactory;

using EventRewardCallback = engine::Callback<const EventReward&>;
using EventLevelCallback = engine::Callback<int>;  // with the index of the level

struct RewardJourneyLevelData {
    int level = 0;  // from 0
    int rewardCount = 0;
    bool isLastLevel = false;
    EventLevelCallback clickCallback;
    ERewardJourneyLevelState state = ERewardJourneyLevelState::Locked;
    bool collectable = false;
    bool isUpdate = false;  // the next update animates the change
};

// The header of a level, as wide as the level's rewards below it.
class RewardJourneyLevelCell : public toolbox::DynamicCellRenderer<RewardJourneyLevelData>,
                               public toolbox::ICellSizeProvider {
public:
    static void Describe(engine::Description<RewardJourneyLevelCell>& d);
    engine::Vector2 GetCellSize(const toolbox::CellData& data, int fixedAxis, float fixedSize) override;

protected:
    void InitializeWidget() override;
    void OnEnabled() override { UpdateData(); }  // an inactive animator forgets its parameters
    void OnDataApplied(RewardJourneyLevelData& data) override;
    void OnDataUpdated() override;

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> levelTxt;
    engine::Ref<engine::SceneObject> rewardLinesEnd;
    float defaultWidth = 0, widthPerReward = 0;
    engine::Ref<ui::BaseButton> clickArea;
};

struct RewardJourneyRewardData {
    const EventReward* reward = nullptr;
    EventRewardCallback clickCallback;
    bool hasEventPass = false;
    EEventRewardState state = EEventRewardState::Locked;
    bool stateChanged = false;  // the next update animates the change
};

class RewardJourneyRewardCell : public toolbox::DynamicCellRenderer<RewardJourneyRewardData> {
public:
    static void Describe(engine::Description<RewardJourneyRewardCell>& d);

protected:
    void InitializeWidget() override;
    void OnEnabled() override { UpdateData(); }
    void OnDataApplied(RewardJourneyRewardData& data) override;
    void OnDataUpdated() override;
    void OnDataReleased(RewardJourneyRewardData& data) override;

private:
    const RewardVisualFactory* factory = nullptr;
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::BaseButton> clickArea;
    engine::Ref<engine::SceneObject> rewardAnchor;
    engine::Ref<ui::LocalizedTextComponent> titleTxt;
    engine::Ref<engine::SceneObject> eventPassLock;  // null in cells for rewards without a pass
    engine::Ref<engine::SceneObject> rewardVisuals;
};

class RewardJourneySpaceCell : public engine::WithoutFields<RewardJourneySpaceCell, toolbox::DynamicCellRenderer<>> {};

// The rewards of each level are followed by a cell without data, for which this creates a gap.
class RewardJourneyCellFactory : public toolbox::ConditionalCellFactory<RewardJourneyRewardData> {
public:
    static void Describe(engine::Description<RewardJourneyCellFactory>& d);

protected:
    void OnCreated() override;

private:
    engine::Ref<toolbox::DynamicCellRenderer<>> spaceCell, premiumCell;
};

// Shows the levels and rewards of a game event in two rows that scroll together. With `transit` a change is animated.
class RewardJourneyWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<RewardJourneyWidget>& d);

    void SetRewardClickCallback(EventRewardCallback callback) { rewardClickCallback = std::move(callback); }
    void SetLevelClickCallback(EventLevelCallback callback) { levelClickCallback = std::move(callback); }

    void BuildJourney(std::shared_ptr<const RewardJourney> newJourney, bool hasPass);
    void Clear();
    void SetEventPass(bool hasPass);
    void SetLevelState(int level, bool collectable, ERewardJourneyLevelState state, bool transit);
    void SetRewardState(player::RewardId id, EEventRewardState state, bool transit);
    void SetState(const GameEventState& state);  // all levels and rewards, without animation

    int GetRewardCellIndex(player::RewardId id) const;             // -1 for an unknown level
    engine::Vector2 GetRewardPosition(player::RewardId id) const;  // in world coordinates
    void ScrollToReward(player::RewardId id, const ui::ScrollParams& params);
    void ScrollToLevel(int level, const ui::ScrollParams& params) { ScrollToReward({level, 0}, params); }

private:
    void OnRewardClicked(const EventReward& reward) { rewardClickCallback(reward); }
    void OnLevelClicked(int level) { levelClickCallback(level); }

    engine::Ref<toolbox::DynamicListLayout> rewardList, levelList;
    engine::Ref<engine::Transform> scrollRectContent;
    engine::Ref<ui::DynamicListScroller> rewardScroller;

    std::shared_ptr<const RewardJourney> journey;
    EventRewardCallback rewardClickCallback;
    EventLevelCallback levelClickCallback;
    bool hasEventPass = false;
};

}
