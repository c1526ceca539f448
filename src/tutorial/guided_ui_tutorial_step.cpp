/*
 * Runs one guided step: it opens a panel, frames the targets, shows the texts, and waits for the
 * player to act. ShowContext has to come before EndsWithAnyTap, because it hands the mask the
 * targets that decide whether any tap will do. After that HasPlayerActed is polled once a frame.
 * The step allows match input when the panel is unlocked, or at once when there is no panel.
 */
#include "tutorial/guided_ui_tutorial_step.h"

#include "match/engine/input_signals.h"
#include "tutorial/step_panel.h"
#include "tutorial/tutorial_ui_panel.h"
#include "ui/dialogs/notification_signals.h"

namespace quintara::tutorial {

using core::GlobalContext::GetSignal;
using engine::NextFrame;
using engine::Seconds;

template<class Script> static const Script* LoadTemplate(const app::AssetReference& reference) {
    if (!reference.IsSet()) return nullptr;
    return core::GlobalContext::GetService<app::AssetLoadingService>()->LoadAsset<Script>(reference.RuntimeKey());
}

void GuidedUiTutorialStep::ShowContext(TutorialUIPanelScript& panel) const {
    static const app::AssetReference targetPanel("tutorial/target");
    // A panel set in contextPanel wins; the default one needs targets. With neither, the reference
    // is unset, LoadTemplate returns null and nothing is framed.
    const bool hasTargetPanel = !ui.contextPanel.IsSet() && !ui.targets.empty();
    const auto* const found =
        LoadTemplate<TutorialUiContextPanelScript>(hasTargetPanel ? targetPanel : ui.contextPanel);
    if (!found) return;
    TutorialUiContextPanelScript& context = panel.SetContextPanel(*found);
    context.Show(ui.targets);
    if (context.TakesTaps()) panel.ClickableAreaMask().SetTargets(context);
    if (ui.reachesTargets) panel.ClickableAreaMask().SetOpenings(context);
}

// If true, the panel shows the hint that any tap continues.
bool GuidedUiTutorialStep::EndsWithAnyTap(const TutorialUIPanelScript& panel) const {
    return !ui.userActionValid && !panel.ClickableAreaMask().HasTargets();
}

bool GuidedUiTutorialStep::HasPlayerActed(const TutorialUIPanelScript& panel, bool canBeAbandoned) const {
    const TutorialMaskedClickPanel& mask = panel.ClickableAreaMask();
    if (canBeAbandoned && panel.HasLostItsTarget()) {
        if (ui.userActionValid && ui.userActionValid()) return true;  // the player acted before the panel noticed
        throw TutorialAbandoned();
    }
    // With a condition, a press is needed as well: a condition that is true from the start does
    // not end the step by itself.
    return ui.userActionValid ? mask.WasPressed() && ui.userActionValid() : mask.WasTapped();
}

// They could cover the texts.
static void HideBanners() {
    using enum ui::ENotificationType;
    for (const auto type : {Message, Achievement, Challenge, EventPass})
        GetSignal<ui::HideIngameNotificationsSignal>().Dispatch(type, false);
}

engine::Routine GuidedUiTutorialStep::Execute(TutorialController& controller) {
    if (ui.shouldBeSkipped && ui.shouldBeSkipped()) co_return;
    {
        // The inner scope ends the life of this object before the last wait for a held press.
        const StepPanel<TutorialUIPanelScript> panel(controller, ui.uiPanelTemplate);
        if (!panel) {
            GetSignal<match::SetInputAllowedSignal>().Dispatch(true);
            co_return;
        }
        HideBanners();
        co_await NextFrame();
        ShowContext(*panel);
        if (ui.textDelay > 0) co_await Seconds(ui.textDelay);
        if (!ui.hint.empty()) panel->ShowText(ui.hint);
        if (const auto* const image = LoadTemplate<engine::SceneObject>(ui.textImage)) panel->ShowImage(*image);
        if (ui.onOpen) ui.onOpen(controller);

        // A press that began before the panel was ready must not count, so after the delay the
        // step waits until nothing is held.
        co_await Seconds(ui.inputDelay);
        while (IsAnythingHeld()) co_await NextFrame();
        panel->Unlock(EndsWithAnyTap(*panel));
        if (ui.onBackKey) panel->ClickableAreaMask().ListenToBackKey(ui.onBackKey);
        GetSignal<match::SetInputAllowedSignal>().Dispatch(true);
        while (!HasPlayerActed(*panel, controller.CanBeAbandoned())) co_await NextFrame();

        if (ui.onClose) ui.onClose(controller);
        co_await NextFrame();
    }
    while (IsAnythingHeld()) co_await NextFrame();
}

}
