#pragma once

#include "engine/animation/animator.h"
#include "engine/time.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Shows whether the player has an event pass, and its remaining time. The animator has the bool "Owned", and the
// trigger "Instant", which skips the transition.
class EventPassWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<EventPassWidget>& d);

protected:
    void InitializeWidget() override;
    void DestroyWidget() override;
    void OnEnabled() override;

private:
    void OnPassStarted() { Animate(true, false); }
    void OnPassFinished() { Animate(false, false); }
    void OnTimeUpdated(engine::TimeSpan remaining);
    void Animate(bool owned, bool instant);

    engine::Ref<ui::LocalizedTextComponent> timerTxt;
    engine::Ref<engine::Animator> animator;
    std::shared_ptr<ui::LocalizedTimerWithUnits> timerText =
        std::make_shared<ui::LocalizedTimerWithUnits>(engine::TimeSpan(), 1);
};

}
