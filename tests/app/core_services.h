/*
 * Gives tests a world whose local storage works, and helpers that bind a service or model in the
 * global context and hand it back for further use.
 */
#pragma once

#include "core/messaging/global_context.h"
#include "engine/preferences.h"
#include "engine/test_world.h"
#include "toolbox/storage/preference_store.h"

namespace quintara {

// Binds a service or model for the rest of a test.
template<class T> std::shared_ptr<T> BindService(std::shared_ptr<T> service) {
    core::GlobalContext::Services().Bind(service);
    return service;
}
template<class T> std::shared_ptr<T> BindModel(std::shared_ptr<T> model) {
    core::GlobalContext::Models().Bind(model);
    return model;
}

// A world with local storage.
class StoringWorld : public TestWorld {
public:
    StoringWorld() {
        // One object serves both interfaces, so the reader finds what the writer has stored.
        const auto store = std::make_shared<toolbox::PreferenceStoreService>();
        BindService<toolbox::ILocalStorageReader>(store);
        BindService<toolbox::ILocalStorageWriter>(store);
    }
    // A missing key reads as an empty text.
    std::string Stored(const char* key) const { return engine::The<engine::Preferences>().GetString(key, ""); }
    void Store(const char* key, std::string_view text) { engine::The<engine::Preferences>().SetString(key, text); }
};

}
