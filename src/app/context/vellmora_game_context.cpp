/*
 * Prepares the core context before a scene's own context is installed, and passes the
 * application's quit event on as a signal.
 */
#include "app/context/vellmora_game_context.h"

#include "app/context/application_signals.h"
#include "engine/application.h"

namespace quintara::app {

void VellmoraGameContext::Describe(engine::Description<VellmoraGameContext>& d) {
    d.Base<GameContextComponent>().Fields<&VellmoraGameContext::coreContext>();
}

void VellmoraGameContext::OnBeforeInstallContext() {
    EnsureCoreContext();
    engine::The<engine::Application>().OnQuit.AddListener(engine::Bind<&VellmoraGameContext::OnApplicationQuit>(this));
}

void VellmoraGameContext::EnsureCoreContext() const {
    // The core context has to be assigned in the authored data; without it the installation stops
    // here.
    if (!coreContext) throw engine::MissingArgumentError("coreContext");
    // Found by name, so the contexts of later scenes reuse the installed one.
    if (core::GlobalContext::IsContextInstalled(coreContext->ContextName())) return;
    core::GameContext context = coreContext->CreateContext();
    core::GlobalContext::InstallContext(context);
    engine::Log::Message("[Context] Core context installed!");
}

void VellmoraGameContext::OnApplicationQuit() { core::GlobalContext::GetSignal<ApplicationQuitSignal>().Dispatch(); }

}
