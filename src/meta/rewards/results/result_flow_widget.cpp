/*
 * Stores each callback before the page starts to show or hide, so that even a page that is done at
 * once finds it.
 */
#include "meta/rewards/results/result_flow_widget.h"

namespace quintara::meta {

void ResultFlowWidget::Describe(engine::Description<ResultFlowWidget>& d) { d.Base<AWidget>(); }

void ResultFlowWidget::Show(engine::Callback<> finishedCallback) {
    shownCallback = std::move(finishedCallback);
    Show();
}

void ResultFlowWidget::Hide(engine::Callback<> finishedCallback) {
    hiddenCallback = std::move(finishedCallback);
    Hide();
}

}
