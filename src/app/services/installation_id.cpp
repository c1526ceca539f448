#include "app/services/installation_id.h"

#include <openssl/rand.h>

#include <array>

#include "core/messaging/global_context.h"
#include "engine/text.h"
#include "toolbox/storage/preference_store.h"

namespace quintara::app {

static std::string MakeId() {
    std::array<unsigned char, 16> bytes{};
    if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw engine::Error("The device has no random numbers");
    std::string id;
    for (const int byte : bytes) id += engine::Format("{0:x2}", byte);
    return id;
}

std::string GetInstallationId(std::string_view purpose) {
    using core::GlobalContext::GetService;
    std::string id = GetService<toolbox::ILocalStorageReader>()->GetString(purpose, "");
    if (id.empty()) GetService<toolbox::ILocalStorageWriter>()->SetString(purpose, id = MakeId());
    return id;
}

}
