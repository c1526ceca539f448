#pragma once

#include <vector>

#include "meta/events/reward_journey.h"
#include "toolbox/layout/cell_renderer.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

class RewardVisualFactory;

struct EventRewardCellData {
    const EventReward* reward = nullptr;
    bool hasEventPass = false;
    engine::Callback<const EventReward&> clickCallback;
    engine::Callback<const EventReward&, engine::Vector2> infoCallback;  // with its position; null: no info button
};

// A reward of a level, with its amount and name.
class EventRewardCell : public toolbox::DynamicCellRenderer<EventRewardCellData> {
public:
    static void Describe(engine::Description<EventRewardCell>& d);

protected:
    void InitializeWidget() override;
    void OnDataApplied(EventRewardCellData& data) override;
    void OnDataUpdated() override;
    void OnDataReleased(EventRewardCellData& data) override;

private:
    using Visuals = std::vector<engine::Ref<engine::SceneObject>>;

    void OnClicked();
    void OnInfoClicked();

    const RewardVisualFactory* factory = nullptr;
    engine::Ref<engine::SceneObject> rewardAnchor;
    engine::Ref<ui::LocalizedTextComponent> titleTxt, subtitleTxt;
    Visuals premiumVisuals, nonPremiumVisuals;  // for rewards that need an event pass, or don't
    Visuals premimumRequiredVisuals;            // only if the player lacks the pass
    engine::Ref<ui::BaseButton> clickArea, infoButton;
    engine::Ref<engine::SceneObject> rewardVisuals;
};

}
