/*
 * Writes a test count for the editor's update provider and, through the support service, starts an
 * update and logs the service's own count.
 */
#include "cheats/debug/support_debugger.h"

#include "core/messaging/global_context.h"
#include "platform/support/support_service.h"
#include "platform/support/support_tool.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;

void SupportDebugger::Describe(engine::Description<SupportDebugger>& d) {
    using D = SupportDebugger;
    d.Base<Component>()
        .Fields<&D::EditorUpdateCount>()
        .Call<&D::SetUpdateCount>("SetUpdateCount")
        .Call<&D::ForceUpdate>("ForceUpdate")
        .Call<&D::LogUpdateCount>("LogUpdateCount");
}

// Changing the field alone has no effect; only this call copies it to the provider.
void SupportDebugger::SetUpdateCount() { platform::EditorRequestUpdateProvider::UpdateCount() = EditorUpdateCount; }

void SupportDebugger::ForceUpdate() { GetService<platform::SupportService>()->UpdateRequestUpdates(); }

void SupportDebugger::LogUpdateCount() {
    // Reads the service, not the field, so the two can differ.
    engine::Log::Message("Updates: {0}", GetService<platform::SupportService>()->GetUpdateCount());
}

}
