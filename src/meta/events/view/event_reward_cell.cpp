/*
 * Draws one reward in a list cell. Applying data sets the texts, the premium look and the reward's
 * visuals; later updates only refresh what can change while the reward stays, the missing pass
 * mark and the info button. Releasing the data destroys the built visuals, and clicks go to the
 * callbacks in the data.
 */
#include "meta/events/view/event_reward_cell.h"

#include "meta/events/view/reward_visual_factory.h"
#include "meta/progression/spellbook_definition.h"
#include "meta/rewards/reward_service.h"

namespace quintara::meta {

using engine::Bind;

void EventRewardCell::Describe(engine::Description<EventRewardCell>& d) {
    using D = EventRewardCell;
    d.Base<DynamicCellRenderer<EventRewardCellData>>()
        .Fields<&D::factory, &D::rewardAnchor, &D::titleTxt, &D::subtitleTxt, &D::clickArea, &D::infoButton>()
        .Fields<&D::premiumVisuals, &D::nonPremiumVisuals, &D::premimumRequiredVisuals>();
}

void EventRewardCell::InitializeWidget() {
    clickArea->AddListener(Bind<&EventRewardCell::OnClicked>(this));
    infoButton->AddListener(Bind<&EventRewardCell::OnInfoClicked>(this));
}

static void SetActive(const std::vector<engine::Ref<engine::SceneObject>>& visuals, bool isActive) {
    for (const auto& each : visuals) each->SetActive(isActive);
}

void EventRewardCell::OnDataApplied(EventRewardCellData& data) {
    const RewardVisualsDefinition& visuals = data.reward->visuals;
    const auto* const book = dynamic_cast<const SpellbookDefinition*>(visuals.data);
    titleTxt->SetText(ui::LocalizedNumber(visuals.amount));
    // Only a book with a description uses it; other rewards, and books without one, fall back to
    // the name of the reward type.
    subtitleTxt->SetText(book && !book->description.empty() ? ui::LocalizedText(book->description)
                                                            : RewardService::GetRewardName(visuals.rewardType));
    SetActive(premiumVisuals, data.reward->requiresPass);
    SetActive(nonPremiumVisuals, !data.reward->requiresPass);
    rewardVisuals = &factory->BuildVisuals(visuals, *rewardAnchor);
}

void EventRewardCell::OnDataUpdated() {
    SetActive(premimumRequiredVisuals, Data()->reward->requiresPass && !Data()->hasEventPass);
    // OnInfoClicked calls the callback without testing it, so the button must stay hidden while
    // there is none.
    infoButton->SetVisible(static_cast<bool>(Data()->infoCallback));
}

void EventRewardCell::OnDataReleased(EventRewardCellData&) {
    // The member is emptied as the visuals are destroyed, so no pointer to them is left.
    engine::Destroy(std::exchange(rewardVisuals, nullptr).Get());
}

void EventRewardCell::OnClicked() {
    if (Data()) Data()->clickCallback(*Data()->reward);
}

void EventRewardCell::OnInfoClicked() {
    const engine::Vector3 place = infoButton->GetTransform().Position();
    if (Data()) Data()->infoCallback(*Data()->reward, {place.x, place.y});
}

}
