/*
 * Controls what a player can touch and read during a guided step. The click panel records presses
 * and taps from the global input and decides which touches it catches, and the UI panel unlocks
 * it, fills in texts and images and puts them beside the focus of the context panel. In each late
 * frame the UI panel also checks whether it must hide, based on when its context panel last
 * pointed at something.
 */
#include "tutorial/tutorial_ui_panel.h"

#include <algorithm>

#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "engine/time.h"
#include "engine/ui/input/input.h"
#include "tutorial/tutorial_service.h"
#include "ui/dialogs/popup_dialog.h"
#include "ui/localization/localization_service.h"

namespace quintara::tutorial {

using engine::Rect;
using engine::Vector2;

void TutorialMaskedClickPanel::OnCreated() {
    auto& input = engine::The<engine::Input>();
    input.OnPressed.Add(engine::Bind<&TutorialMaskedClickPanel::OnPressed>(this));
    input.OnReleased.Add(engine::Bind<&TutorialMaskedClickPanel::OnReleased>(this));
}

void TutorialMaskedClickPanel::Unlock(bool keepsAllTaps) {
    isLocked = false;
    keepsTaps = keepsAllTaps;
}

void TutorialMaskedClickPanel::ListenToBackKey(std::function<void()> action) {
    // The back key sets only the press flag, not the tap flag. The flag is set before the action
    // runs, so the action can already see it.
    engine::The<engine::Application>().OnBackKey.Add(engine::Bind(this, [this, action = std::move(action)] {
        wasPressed = true;
        action();
    }));
}

// A locked panel counts nothing. Once unlocked, it counts the whole screen if it has no targets,
// and otherwise only points on them.
bool TutorialMaskedClickPanel::Counts(Vector2 screenPoint) const {
    return !isLocked && (!targets || targets->IsOnTarget(screenPoint));
}

bool TutorialMaskedClickPanel::AcceptsTouch(Vector2 screenPoint) {
    const bool isOpening = openings && openings->IsOnTarget(screenPoint);
    // True means that the panel catches the touch and nothing behind it gets it. A point that
    // doesn't count is always caught. One that counts passes through, unless taps are kept and the
    // point is outside the openings.
    return !Counts(screenPoint) || (keepsTaps && !isOpening);
}

void TutorialMaskedClickPanel::OnPressed(const engine::Pointer& pointer) {
    // Input arrives from the whole screen, so presses must be ignored here while the panel is
    // inactive or not interactable, for instance while the UI panel has stepped aside.
    if (!IsActiveAndEnabled() || !engine::IsInteractable(Object()) || !Counts(pointer.position)) return;
    wasPressed = true;
    wasTapped |= !targets;
}

void TutorialMaskedClickPanel::OnReleased(const engine::Pointer& pointer) {
    // A release needs an earlier counted press, so a finger that was already down before the
    // unlocking doesn't complete a tap by itself. Both flags stay set once they are true.
    wasTapped |= wasPressed && Counts(pointer.position);
}

void TutorialUIPanelScript::Describe(engine::Description<TutorialUIPanelScript>& d) {
    using D = TutorialUIPanelScript;
    d.Base<Component>()
        .Fields<&D::animator, &D::canvasGroup, &D::clickableAreaMask, &D::contextInfoPanel, &D::textBox,
                &D::headlineText, &D::textText, &D::imagePanel, &D::continueHint>();
}

void TutorialUIPanelScript::OnCreated() {
    textBox->Object().SetActive(false);
    continueHint->SetActive(false);
    // Starting from the current time gives a context panel that doesn't point at anything yet the
    // full delay before the texts hide.
    lastPointingTime = engine::The<engine::Clock>().GameTime();
}

// With a context panel, a tap only continues and does not reach the darkened screen below. If there is only a text, the
// tap also reaches what it hits.
void TutorialUIPanelScript::Unlock(bool endsWithAnyTap) {
    clickableAreaMask->Unlock(endsWithAnyTap && contextPanel);
    continueHint->SetActive(endsWithAnyTap);
}

TutorialUiContextPanelScript& TutorialUIPanelScript::SetContextPanel(
    const TutorialUiContextPanelScript& panelTemplate) {
    contextPanel = &engine::Instantiate(panelTemplate, &contextInfoPanel->Object());
    return *contextPanel;
}

void TutorialUIPanelScript::ShowText(const std::string& hint) {
    const auto& texts = *core::GlobalContext::GetService<ui::LocalizationService>();
    const std::string headline = hint + "_title", text = hint + "_text";
    headlineText->Object().SetActive(texts.HasText(headline));
    // At least one of the two is always active. With only "x_title" the text is hidden, with only
    // "x_text" the headline is hidden, and with neither the text component stays active with its
    // key.
    textText->Object().SetActive(texts.HasText(text) || !texts.HasText(headline));
    headlineText->SetKey(headline);
    textText->SetKey(text);
    textBox->Object().SetActive(true);
    animator->SetTrigger("Show");
}

void TutorialUIPanelScript::ShowImage(const engine::SceneObject& imageTemplate) {
    imagePanel->Object().SetActive(true);
    engine::Instantiate(imageTemplate, &imagePanel->Object());
}

void TutorialUIPanelScript::OnLateFrame() {
    const bool isAside = MustStepAside();
    // Hiding works through the canvas group and leaves the objects active, so the panel can return
    // as soon as the reason is gone.
    canvasGroup->SetAlpha(isAside ? 0.0f : 1.0f);
    canvasGroup->SetBlocksTouches(!isAside);
    canvasGroup->SetInteractable(!isAside);
    PlaceTexts();
}

double TutorialUIPanelScript::SecondsWithoutTarget() const {
    return engine::The<engine::Clock>().GameTime() - lastPointingTime;
}

bool TutorialUIPanelScript::MustStepAside() {
    // This check also updates the time that HasLostItsTarget relies on, so it must run in each
    // frame. Without a context panel the time is always renewed, and only a popup can hide the
    // panel. It comes before the popup check, so a target that is still pointed at doesn't expire
    // behind a popup.
    if (!contextPanel || contextPanel->IsPointing()) lastPointingTime = engine::The<engine::Clock>().GameTime();
    return FindForegroundDialog<ui::PopupDialog>() || SecondsWithoutTarget() > 3;
}

void TutorialUIPanelScript::PlaceTexts() {
    const Rect focusOnScreen = contextPanel ? contextPanel->Focus() : Rect{};
    // Without a focus the text box stays where it was.
    if (focusOnScreen == Rect{}) return;
    constexpr float gap = 40;
    const Rect focus = ToLocal(GetTransform(), focusOnScreen);
    const Rect safe = ToLocal(GetTransform(), engine::The<engine::Screen>().SafeArea());
    const float height = textBox->Size().y;
    const float roomAbove = safe.Max().y - focus.Max().y, roomBelow = focus.y - safe.y;
    // Above is preferred if the box fits there with a gap on both sides. Otherwise the larger side
    // wins, and below wins a tie.
    const bool isAbove = roomAbove > height + 2 * gap || roomAbove > roomBelow;
    const float y = isAbove ? focus.Max().y + gap + height / 2 : focus.y - gap - height / 2;
    const float reach = std::max(0.0f, (safe.height - height) / 2 - gap);
    // Keeps the box inside the safe area, even if it then covers the focus. Take a safe area from
    // 0 to 1000 and a box of height 200, so reach is 360 and the centre may lie from 140 to 860. A
    // focus from 300 to 400 gives 540, which stays. A focus from 100 to 900 gives -40, which
    // becomes 140.
    textBox->SetLocalPosition(Vector2{0, std::clamp(y, safe.Center().y - reach, safe.Center().y + reach)});
}

}
