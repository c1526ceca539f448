#pragma once

#include "engine/animation/animator.h"
#include "meta/events/game_event_state.h"
#include "toolbox/layout/list_layouts.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

struct JourneyLevelProgressData {
    ERewardJourneyLevelState state = ERewardJourneyLevelState::Locked;
    bool isUpdate = false;  // the next update animates the change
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

// Shows a mark for each level of a game event, to give an overview of the progress.
class JourneyLevelProgressWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<JourneyLevelProgressWidget>& d);

    void Build(int totalLevels);
    void SetState(int level, ERewardJourneyLevelState state, bool transit);  // transit: animated

private:
    engine::Ref<toolbox::DynamicLayout> list;
};

}
