#include "meta/rewards/results/match_result_widget.h"

#include "engine/description.h"

namespace quintara::meta {

void MatchResultWidget::Describe(engine::Description<MatchResultWidget>& d) { d.Base<AWidget>(); }

}
