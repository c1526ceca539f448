#pragma once

#include <memory>

#include "engine/animation/animator.h"
#include "meta/events/event_state.h"
#include "meta/widgets/popup_widget.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

// Shows how long an event stays in its current status: until it starts, until it ends, or until its rewards expire.
class EventRuntimeWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<EventRuntimeWidget>& d);

    void SetState(const EventState* state);  // null: stops updating
    void ClearState() { SetState(nullptr); }

protected:
    void InitializeWidget() override;
    void OnEnabled() override { StartRoutine(FollowState()); }

private:
    engine::Routine FollowState();
    void ShowState(bool transit);

    engine::Ref<ui::LocalizedTextComponent> remainingTimeTxt;
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::BaseButton> infoButton;
    engine::Ref<PopupWidget> infoPopup;

    const std::shared_ptr<ui::LocalizedTimerWithUnits> remainingTimeText =
        std::make_shared<ui::LocalizedTimerWithUnits>(engine::TimeSpan(), 2);
    engine::Ref<const EventState> activeState;
    EEventStatus shownStatus = EEventStatus::Unknown;
};

}
