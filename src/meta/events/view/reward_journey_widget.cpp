/*
 * Shows a reward journey as two lists: one with a cell per level and one with the rewards of all
 * levels in a row, separated by space cells. BuildJourney creates the cell data, and the setters
 * then change it in place. Cells take their fixed content in OnDataApplied and their changing
 * states in OnDataUpdated. GetRewardCellIndex translates a reward id into a position in the reward
 * list, so it must match the order in which BuildJourney adds the cells.
 */
#include "meta/events/view/reward_journey_widget.h"

#include "meta/events/view/reward_visual_factory.h"
#include "meta/events/view/transit.h"
#include "meta/progression/spellbook_definition.h"

namespace quintara::meta {

using engine::Bind;
using engine::Description;

void RewardJourneyLevelCell::Describe(Description<RewardJourneyLevelCell>& d) {
    using D = RewardJourneyLevelCell;
    d.Base<DynamicCellRenderer<RewardJourneyLevelData>>()
        .Fields<&D::animator, &D::levelTxt, &D::rewardLinesEnd, &D::defaultWidth, &D::widthPerReward, &D::clickArea>();
}

void RewardJourneyLevelCell::InitializeWidget() {
    clickArea->AddListener(Bind(this, [this] {
        if (Data()) Data()->clickCallback(Data()->level);
    }));
}

engine::Vector2 RewardJourneyLevelCell::GetCellSize(const toolbox::CellData& data, int, float) {
    // The width grows with the number of rewards: with a default of 100 and 50 per reward, three
    // rewards give 250.
    const int rewardCount = data.Cast<RewardJourneyLevelData>()->rewardCount;
    return {defaultWidth + widthPerReward * static_cast<float>(rewardCount), 0};
}

void RewardJourneyLevelCell::OnDataApplied(RewardJourneyLevelData& data) {
    // Levels count from 0 in the data and from 1 on the screen.
    levelTxt->SetText(ui::LocalizedNumber(data.level + 1));
    rewardLinesEnd->SetActive(data.isLastLevel);
}

void RewardJourneyLevelCell::OnDataUpdated() {
    animator->SetInteger("State", static_cast<int>(Data()->state));
    Transit(*animator, Data()->isUpdate);
    animator->SetBool("Collectable", Data()->collectable);
}

void RewardJourneyRewardCell::Describe(Description<RewardJourneyRewardCell>& d) {
    using D = RewardJourneyRewardCell;
    d.Base<DynamicCellRenderer<RewardJourneyRewardData>>()
        .Fields<&D::factory, &D::animator, &D::clickArea, &D::rewardAnchor, &D::titleTxt>()
        .OptionalFields<&D::eventPassLock>();
}

void RewardJourneyRewardCell::InitializeWidget() {
    clickArea->AddListener(Bind(this, [this] {
        if (Data()) Data()->clickCallback(*Data()->reward);
    }));
}

void RewardJourneyRewardCell::OnDataApplied(RewardJourneyRewardData& data) {
    const RewardVisualsDefinition& visuals = data.reward->visuals;
    // A spellbook is shown as 1, whatever its amount says.
    const bool isBook = dynamic_cast<const SpellbookDefinition*>(visuals.data) != nullptr;
    titleTxt->SetText(ui::LocalizedNumber(isBook ? 1 : visuals.amount));
    // Built for the applied data and destroyed in OnDataReleased; without that, a reused cell
    // would pile up the visuals of earlier rewards.
    rewardVisuals = &factory->BuildVisuals(visuals, *rewardAnchor);
}

void RewardJourneyRewardCell::OnDataUpdated() {
    animator->SetInteger("State", static_cast<int>(Data()->state));
    Transit(*animator, Data()->stateChanged);
    // A collected reward shows no lock, even without a pass. Whether the reward requires a pass is
    // not checked here, so a cell for free rewards must leave the lock unset.
    if (eventPassLock) eventPassLock->SetActive(Data()->state != EEventRewardState::Collected && !Data()->hasEventPass);
}

void RewardJourneyRewardCell::OnDataReleased(RewardJourneyRewardData&) {
    engine::Destroy(std::exchange(rewardVisuals, nullptr).Get());
}

void RewardJourneyCellFactory::Describe(Description<RewardJourneyCellFactory>& d) {
    using D = RewardJourneyCellFactory;
    d.Base<ConditionalCellFactory<RewardJourneyRewardData>>().Fields<&D::spaceCell, &D::premiumCell>();
}

void RewardJourneyCellFactory::OnCreated() {
    // This condition accepts the null data of a space cell and has to stay in front, because the
    // next one dereferences the data.
    RegisterTemplate([](const RewardJourneyRewardData* data) { return !data; }, spaceCell, 15, 0);
    RegisterTemplate([](const RewardJourneyRewardData* data) { return data->reward->requiresPass; }, premiumCell, 15,
                     0);
}

void RewardJourneyWidget::Describe(Description<RewardJourneyWidget>& d) {
    using D = RewardJourneyWidget;
    d.Base<AWidget>().Fields<&D::rewardList, &D::levelList, &D::scrollRectContent, &D::rewardScroller>();
}

void RewardJourneyWidget::BuildJourney(std::shared_ptr<const RewardJourney> newJourney, bool hasPass) {
    Clear();
    // Shared ownership keeps the journey alive while the reward cells hold raw pointers to its
    // rewards.
    journey = std::move(newJourney);
    hasEventPass = hasPass;
    std::vector<std::shared_ptr<RewardJourneyLevelData>> levelCells;
    std::vector<std::shared_ptr<RewardJourneyRewardData>> rewardCells;
    for (const RewardJourneyLevel& level : journey->levels) {
        levelCells.push_back(std::make_shared<RewardJourneyLevelData>(
            level.index, static_cast<int>(level.rewards.size()), journey->IsLastLevel(level.index),
            Bind<&RewardJourneyWidget::OnLevelClicked>(this)));
        for (const EventReward& reward : level.rewards) {
            rewardCells.push_back(std::make_shared<RewardJourneyRewardData>(
                &reward, Bind<&RewardJourneyWidget::OnRewardClicked>(this), hasPass));
        }
        // A null entry after the rewards of a level becomes a space cell. It takes up an index,
        // which GetRewardCellIndex has to count.
        rewardCells.push_back(nullptr);
    }
    // Levels are added first, because the width of their list sets the width of the scroll
    // content; the content's height is kept.
    levelList->Model().AddCells(levelCells);
    const engine::Vector2 size = scrollRectContent->SizeDelta();
    scrollRectContent->SetSizeDelta({levelList->GetTransform().Size().x, size.y});
    rewardList->Model().AddCells(rewardCells);
}

// The cells are cleared first, because they point into the journey.
void RewardJourneyWidget::Clear() {
    rewardList->Model().ClearCells();
    levelList->Model().ClearCells();
    journey = nullptr;
}

void RewardJourneyWidget::SetEventPass(bool hasPass) {
    if (std::exchange(hasEventPass, hasPass) == hasPass) return;
    rewardList->Model().Foreach<RewardJourneyRewardData>(
        [hasPass](int, RewardJourneyRewardData& data) { return std::exchange(data.hasEventPass, hasPass) != hasPass; });
}

void RewardJourneyWidget::SetLevelState(int level, bool collectable, ERewardJourneyLevelState state, bool transit) {
    levelList->Model().ModifyCell<RewardJourneyLevelData>(level, [=](RewardJourneyLevelData& data) {
        // An unchanged level reports no change and keeps isUpdate, so repeating a state does not
        // start another animation.
        if (data.state == state && data.collectable == collectable) return false;
        data.state = state;
        data.collectable = collectable;
        data.isUpdate = transit;
        return true;
    });
}

void RewardJourneyWidget::SetRewardState(player::RewardId id, EEventRewardState state, bool transit) {
    rewardList->Model().ModifyCell<RewardJourneyRewardData>(GetRewardCellIndex(id), [=](RewardJourneyRewardData& data) {
        if (data.state == state) return false;
        data.state = state;
        // Equal states have already returned, so transit alone decides whether the change
        // animates.
        data.stateChanged = transit;
        return true;
    });
}

void RewardJourneyWidget::SetState(const GameEventState& state) {
    for (const EventLevelState& level : state.GetLevels()) {
        const int index = level.definition->index;
        SetLevelState(index, HasCollectableReward(level), level.state, false);
        for (int i = 0; i < std::ssize(level.rewards); ++i) SetRewardState({index, i}, level.rewards[i], false);
    }
}

int RewardJourneyWidget::GetRewardCellIndex(player::RewardId id) const {
    // The result is -1 without a journey or for an unknown level. The reward index itself is not
    // checked.
    if (!journey || !journey->GetLevel(id.levelIndex)) return -1;
    int index = id.rewardIndex;
    // Skips the rewards of earlier levels and one space cell after each level. With 2 rewards in
    // level 0 and 3 in level 1, id {1, 1} gives 1 + (2 + 1) = 4: cells 0 and 1 belong to level 0,
    // cell 2 is the space, and cells 3 to 5 belong to level 1.
    for (int i = 0; i < id.levelIndex; ++i) index += static_cast<int>(journey->levels[i].rewards.size()) + 1;
    return index;
}

engine::Vector2 RewardJourneyWidget::GetRewardPosition(player::RewardId id) const {
    return rewardList->Model().GetWorldCellRect(GetRewardCellIndex(id)).Center();
}

void RewardJourneyWidget::ScrollToReward(player::RewardId id, const ui::ScrollParams& params) {
    const int index = GetRewardCellIndex(id);
    // A negative reward index needs its own check: with 2 rewards in level 0, id {1, -1} gives -1
    // + 3 = 2, which is a valid position but that of a space cell.
    if (index >= 0 && id.rewardIndex >= 0) rewardScroller->ScrollToIndex(index, params);
}

}
