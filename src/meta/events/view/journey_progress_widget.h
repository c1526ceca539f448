#pragma once

#include "engine/animation/animator.h"
#include "meta/events/game_event_state.h"
#include "toolbox/layout/list_layouts.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

struct JourneyLevelProgressData {
    ERewardJourneyLevelState state = ERewardJourneyLevelState::Locked;
    bool isUpdate = false;  // the change is still to be animated
};

class JourneyLevelProgressCellRenderer : public toolbox::DynamicCellRenderer<JourneyLevelProgressData> {
public:
    static void Describe(engine::Description<JourneyLevelProgressCellRenderer>& d);

protected:
    void OnEnabled() override { UpdateData(); }  // an inactive animator forgets its parameters
    void OnDataUpdated() override;

private:
    engine::Ref<engine::Animator> animator;
};

// A mark for each level of a game event, to see at a glance how far the player has come.
class JourneyLevelProgressWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<JourneyLevelProgressWidget>& d);

    void Build(int totalLevels);
    void SetState(int level, ERewardJourneyLevelState state, bool transit);  // `transit`: the change is animated

private:
    engine::Ref<toolbox::DynamicLayout> list;
};

}
