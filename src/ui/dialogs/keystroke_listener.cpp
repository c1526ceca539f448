#include "ui/dialogs/keystroke_listener.h"

#include "app/context/application_signals.h"
#include "core/messaging/global_context.h"
#include "engine/application.h"
#include "tutorial/tutorial_service.h"

namespace quintara::ui {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using tutorial::TutorialService;

void KeystrokeListener::OnInstanceCreated() {
    engine::The<engine::Application>().OnBackKey.Add(engine::Bind<&KeystrokeListener::OnBackKey>(this));
}

void KeystrokeListener::OnBackKey() {
    const bool hasTutorial = core::GlobalContext::Services().HasBinding<TutorialService>();
    if (hasTutorial && GetService<TutorialService>()->IsGuidedTutorialActive()) return;
    GetSignal<app::BackButtonPressedSignal>().Dispatch();
}

}
