/*
 * Runs one banner from filling in its content to sliding out, and is made to be used again for the
 * next one. Setup must come first, then Show, then Hide. The dismissed flag connects them: buttons
 * and outside callers set it, and the countdown in Show ends when it sees it. Sliding out is left
 * to whoever runs the routines.
 */
#include "meta/menu/ingame_notification_widget.h"

#include "core/messaging/global_context.h"
#include "engine/scene_object.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

void IngameNotification::Background::Describe(engine::Description<Background>& d) {
    d.Fields<&Background::background, &Background::type>();
}

void IngameNotification::Describe(engine::Description<IngameNotification>& d) {
    using D = IngameNotification;
    d.Base<Component>()
        .Fields<&D::animator, &D::backgrounds, &D::titleText, &D::messageText, &D::acceptButtonText, &D::pendingCount,
                &D::pendingStack, &D::icon, &D::acceptButton, &D::dismissButton, &D::dismissTimer>();
}

void IngameNotification::OnCreated() {
    acceptButton->OnClick.Add(engine::Bind<&IngameNotification::OnSelect>(this));
    // Dismiss is overloaded, so a lambda picks the version that leaves the dismiss callback as it
    // is.
    dismissButton->OnClick.Add(engine::Bind(this, [this] { Dismiss(); }));
}

// Values in the context win over the preset. The flag and the dismiss callback are reset because
// the widget may have shown another banner before.
void IngameNotification::Setup(const NotificationSetupPreset& preset, const ui::IngameNotificationContext& context) {
    lifetime = context.displayTime.value_or(preset.lifetime);
    dismissed = false;
    dismissCallback = nullptr;
    OverrideCallback(context.callback);
    data = context.data;
    vibration = context.vibrationPreset;
    icon->SetSprite(preset.icon);
    icon->SetEnabled(preset.icon.picture != nullptr);
    titleText->SetText(context.titleText ? context.titleText : ui::LocalizedText(preset.titleKey));
    messageText->SetText(context.messageText);
    acceptButtonText->SetText(context.buttonText ? context.buttonText : ui::LocalizedText(preset.buttonKey));
    for (const auto& [background, type] : backgrounds) background->SetActive(type == context.notificationType);
    dismissTimer->SetFillPercent(100);
}

void IngameNotification::OverrideCallback(engine::Callback<IngameNotification&> callback) {
    acceptCallback = std::move(callback);
    acceptButton->Object().SetActive(static_cast<bool>(acceptCallback));
}

void IngameNotification::UpdatePendingStack(int count) {
    // With three cards, a count of 2 shows the first two, and a count of 5 shows all three while
    // the text says 5.
    for (int i = 0; const auto& card : pendingStack) card->SetActive(i++ < count);
    pendingCount->SetText(ui::LocalizedNumber(count));
    pendingCount->Object().SetActive(count > 0);
}

engine::Routine IngameNotification::Show() {
    constexpr float step = 0.1f;  // in seconds
    animator->SetTrigger("show");
    animator->Advance(0);
    if (vibration) vibrationHandle = GetService<ui::VibrationService>()->RegisterVibration(*vibration);
    co_await toolbox::WaitForAnimationStateLeave(*animator, "show", 0);
    // A dismissal is noticed at the next step, so up to 0.1 seconds later. A lifetime of 0 skips
    // the loop, and with it the division. With a lifetime of 3, about 2 seconds left give 66
    // percent.
    for (float remaining = lifetime; !dismissed && remaining > 0; remaining -= step) {
        dismissTimer->SetFillPercent(static_cast<int>(remaining * 100 / lifetime));
        co_await engine::Seconds(step);
    }
}

engine::Routine IngameNotification::Hide() {
    Dismiss();
    animator->SetTrigger("hide");
    animator->Advance(0);
    co_await toolbox::WaitForAnimationStateLeave(*animator, "hide", 0);
    // The member is emptied before the call, so a callback set during the call is kept.
    std::exchange(dismissCallback, nullptr)(*this);
}

void IngameNotification::OnSelect() {
    if (dismissed) return;
    // Dismissing first makes a second click return above, so the callback runs once for each
    // banner.
    Dismiss();
    const auto callback = acceptCallback;  // a copy, as the call may replace `acceptCallback`
    callback(*this);
}

void IngameNotification::Dismiss(engine::Callback<IngameNotification&> callback) {
    dismissCallback = std::move(callback);
    Dismiss();
}

void IngameNotification::Dismiss() {
    dismissed = true;
    // The handle is cleared as it is passed on, so repeated calls stop the vibration only once.
    if (vibrationHandle) GetService<ui::VibrationService>()->StopVibration(std::exchange(vibrationHandle, {}));
}

}
