/*
 * Keeps a text in step with a cooldown by listening to its start, update and finish. Listeners are
 * attached only while the widget is enabled, and each event leads to UpdateText, which shows
 * either the time left or the replacement text. The builders reuse one timer object for this.
 */
#include "meta/widgets/cooldown_widget.h"

namespace quintara::meta {

CooldownWidget::DefaultBuilder::DefaultBuilder(int maxUnitCount)
    : timer(std::make_shared<ui::LocalizedTimerWithUnits>(engine::TimeSpan(), maxUnitCount)) {}

ui::SharedText CooldownWidget::DefaultBuilder::Build(engine::TimeSpan timeLeft) {
    timer->SetDuration(timeLeft);
    return timer;
}

// The label holds the timer of the base class as its parameter, so Build only changes the duration
// and returns the same label.
CooldownWidget::LabeledCooldownBuilder::LabeledCooldownBuilder(std::string key, int maxUnitCount)
    : DefaultBuilder(maxUnitCount),
      label(ui::LocalizedText(std::move(key), ui::SharedText(timer))) {}

ui::SharedText CooldownWidget::LabeledCooldownBuilder::Build(engine::TimeSpan timeLeft) {
    timer->SetDuration(timeLeft);
    return label;
}

void CooldownWidget::Describe(engine::Description<CooldownWidget>& d) {
    d.Base<AWidget>().Fields<&CooldownWidget::timerTxt>();
}

void CooldownWidget::SetCooldown(player::Cooldown* value) {
    // Must come before the assignment, while `cooldown` still points to the object that has the
    // listeners.
    Unregister();
    cooldown = value;
    // A disabled widget only stores the cooldown, and OnEnabled attaches the listeners later.
    if (IsActiveAndEnabled()) Register();
    UpdateText();
}

void CooldownWidget::SetNoCooldownText(ui::SharedText text) {
    noCooldownText = std::move(text);
    UpdateText();
}

// The cooldown may have changed or finished while the widget did not listen.
void CooldownWidget::OnEnabled() {
    if (!cooldown) return;
    Register();
    UpdateText();
}

void CooldownWidget::Register() {
    if (!cooldown) return;
    cooldown->OnStarted.AddListener(engine::Bind<&CooldownWidget::UpdateText>(this));
    cooldown->OnUpdated.AddListener(engine::Bind<&CooldownWidget::OnUpdated>(this));
    cooldown->OnFinished.AddListener(engine::Bind<&CooldownWidget::UpdateText>(this));
}

void CooldownWidget::Unregister() {
    if (!cooldown) return;
    // These three have to mirror Register, with the same event and method in each pair.
    cooldown->OnStarted.RemoveListener(engine::Bind<&CooldownWidget::UpdateText>(this));
    cooldown->OnUpdated.RemoveListener(engine::Bind<&CooldownWidget::OnUpdated>(this));
    cooldown->OnFinished.RemoveListener(engine::Bind<&CooldownWidget::UpdateText>(this));
}

void CooldownWidget::UpdateText() {
    if (!cooldown || !cooldown->IsRunning()) return timerTxt->SetText(noCooldownText);
    // Also covers SetTextBuilder(nullptr), which brings back the default format at the next
    // update.
    if (!textBuilder) textBuilder = std::make_unique<DefaultBuilder>();
    timerTxt->SetText(textBuilder->Build(cooldown->TimeLeft()));
}

}
