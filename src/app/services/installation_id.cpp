#include "app/services/installation_id.h"

#include "core/messaging/global_context.h"
#include "engine/secrets.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::app {

std::string GetInstallationId(std::string_view purpose) {
    using core::GlobalContext::GetService;
    std::string id = GetService<toolbox::ILocalStorageReader>()->GetString(purpose, "");
    if (id.empty()) GetService<toolbox::ILocalStorageWriter>()->SetString(purpose, id = engine::RandomHex(32));
    return id;
}

}
