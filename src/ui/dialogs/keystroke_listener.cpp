/*
 * Offers the back key to one receiver at a time: an open sheet is dismissed first, then an active
 * guided tutorial swallows the key, and otherwise the signal is raised.
 */
#include "ui/dialogs/keystroke_listener.h"

#include "app/context/application_signals.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "sdk/sheet.h"

namespace quintara::ui {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

void KeystrokeListener::OnInstanceCreated() {
    engine::The<engine::Application>().OnBackKey.Add(engine::Bind<&KeystrokeListener::OnBackKey>(this));
}

void KeystrokeListener::OnBackKey() {
    if (auto* const sheet = sdk::Sheet::Current()) return sheet->Dismiss();
    // The tutorial need not be bound, so this is checked before its service is requested.
    const bool hasTutorial = core::GlobalContext::Services().HasBinding<IGuidedTutorial>();
    if (hasTutorial && GetService<IGuidedTutorial>()->IsGuidedTutorialActive()) return;
    GetSignal<app::BackButtonPressedSignal>().Dispatch();
}

}
