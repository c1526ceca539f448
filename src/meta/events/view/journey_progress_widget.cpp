/*
 * Fills a list with one mark per level and drives the animators of the marks: Build creates the
 * cells, SetState changes one of them, and the cell renderer passes the new state to its animator.
 */
#include "meta/events/view/journey_progress_widget.h"

#include "meta/events/view/transit.h"

namespace quintara::meta {

void JourneyLevelProgressCellRenderer::Describe(engine::Description<JourneyLevelProgressCellRenderer>& d) {
    d.Base<DynamicCellRenderer<JourneyLevelProgressData>>().Fields<&JourneyLevelProgressCellRenderer::animator>();
}

void JourneyLevelProgressCellRenderer::OnDataUpdated() {
    animator->SetInteger("State", static_cast<int>(Data()->state));
    Transit(*animator, Data()->isUpdate);
}

void JourneyLevelProgressWidget::Describe(engine::Description<JourneyLevelProgressWidget>& d) {
    d.Base<AWidget>().Fields<&JourneyLevelProgressWidget::list>();
}

void JourneyLevelProgressWidget::Build(int totalLevels) {
    std::vector<std::shared_ptr<JourneyLevelProgressData>> cells(totalLevels);
    // The cells need separate objects, because SetState changes one of them in place.
    for (auto& cell : cells) cell = std::make_shared<JourneyLevelProgressData>();
    list->Model().SetCells(cells);
}

void JourneyLevelProgressWidget::SetState(int level, ERewardJourneyLevelState state, bool transit) {
    list->Model().ModifyCell<JourneyLevelProgressData>(level, [=](JourneyLevelProgressData& data) {
        // Compared before the new state is stored: a repeated state does not animate, even with
        // transit set.
        data.isUpdate = transit && data.state != state;
        data.state = state;
        return true;
    });
}

}
