/*
 * Shows toasts when ShowToastSignal arrives, each in a widget borrowed from a pool. A routine on
 * the widget plays its animation and then calls End, which drops the entry from runningToasts and
 * returns the widget. A repeated text and the disabling of the controller also go through End, so
 * the list and the pool stay in step.
 */
#include "ui/dialogs/toast_controller.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::ui {

using core::GlobalContext::GetSignal;

void ToastWidget::Describe(engine::Description<ToastWidget>& d) {
    using D = ToastWidget;
    d.Base<AWidget>().Fields<&D::icon, &D::iconContainer, &D::messageLabel, &D::animator>();
}

void ToastWidget::SetToast(const ToastVO& toast) {
    messageLabel->SetText(toast.message);
    const bool hasIcon = toast.icon.picture != nullptr;
    // A pooled widget may still have the icon of an earlier toast, so the container is switched
    // off if there is none now.
    iconContainer->SetActive(hasIcon);
    if (hasIcon) icon->SetSprite(toast.icon);
}

engine::Routine ToastWidget::Show() {
    co_await engine::NextFrame();
    animator->SetTrigger("Show");
    co_await toolbox::WaitForAnimationStateEnter(*animator, "Show", 0);
    co_await toolbox::WaitForAnimationStateLeave(*animator, "Show", 0);
}

void ToastController::Describe(engine::Description<ToastController>& d) {
    d.Base<Component>().Fields<&ToastController::widgetTemplate, &ToastController::widgetContainer>();
}

void ToastController::OnCreated() {
    constexpr int toastCount = 3;
    widgetPool.emplace(widgetTemplate, toastCount);
    // Set before FillPool, so that the widgets made in advance already get this parent.
    widgetPool->parent = widgetContainer;
    widgetPool->FillPool();
}

void ToastController::OnEnabled() {
    GetSignal<ShowToastSignal>().AddListener(engine::Bind<&ToastController::ShowToast>(this));
}

void ToastController::OnDisabled() {
    // No new toast can arrive while the loop empties the list. Each End removes at least the front
    // entry, so the loop terminates.
    GetSignal<ShowToastSignal>().RemoveListener(engine::Bind<&ToastController::ShowToast>(this));
    while (!runningToasts.empty()) End(runningToasts.front().widget);
}

void ToastController::ShowToast(const ToastVO& toastData) {
    std::string text = toastData.message.Localize();
    const auto same = std::ranges::find(runningToasts, text, &RunningToast::text);
    // Comes before Get, so that the widget can be used again at once. The iterator is not valid
    // after this call.
    if (same != runningToasts.end()) End(same->widget);
    const auto widget = widgetPool->Get();
    widget->SetToast(toastData);
    runningToasts.push_back({std::move(text), widget});
    widget->StartRoutine(Run(widget));
}

// The inner routine runs on the widget, so it ends when the widget returns to the pool.
engine::Routine ToastController::Run(engine::Ref<ToastWidget> widget) {
    const auto showing = widget->StartRoutine(widget->Show());
    co_await engine::Finished(showing);
    End(widget);
}

// The widget is taken by value, because callers pass a reference into runningToasts, whose
// elements are moved or destroyed by the erase. The entry goes even if the widget can't be pooled.
void ToastController::End(engine::Ref<ToastWidget> widget) {
    std::erase_if(runningToasts, [&](const RunningToast& each) { return each.widget == widget; });
    if (widget && !widget->IsLeaving()) widgetPool->Pool(widget);  // toasts are destroyed with their scene
}

}
