#pragma once

#include "meta/events/event_visual_widget.h"
#include "meta/rewards/intros/reward_intros.h"

namespace quintara::meta {

// Shows the name of the game event that a reward comes from.
class GameEventRewardIntro : public SimpleRewardIntro {
public:
    static void Describe(engine::Description<GameEventRewardIntro>& d);
    void SetAppearance(const player::EventAppearanceDefinition& appearance);

private:
    engine::Ref<ui::LocalizedTextComponent> titleTxt, subtitleTxt;
    engine::Ref<EventVisualWidget> iconWidget;
};

}
