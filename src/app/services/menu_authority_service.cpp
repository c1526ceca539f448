#include "app/services/menu_authority_service.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"

namespace quintara::app {

void MenuAuthorityService::Grant(const std::string& name, const engine::LifeToken& anchor) {
    core::Logger<MenuAuthorityService>().LogInfo("Authority is now: {0}", name);
    authority = anchor;
    authorityName = name;
    core::GlobalContext::GetSignal<MenuAuthorityChangedSignal>().Dispatch();
}

bool MenuAuthorityService::Authorize(const std::string& name, const engine::Living& anchor) {
    if (authority) return IsAuthority(anchor);
    Grant(name, anchor.GetLife());
    return true;
}

void MenuAuthorityService::RegisterForAuthority(const std::string& name, const engine::Living& anchor,
                                                engine::Callback<> callback) {
    if (Authorize(name, anchor)) return callback();
    core::Logger<MenuAuthorityService>().LogInfo("Authority requested: {0}", name);
    requests.push_back({name, anchor.GetLife(), std::move(callback)});
}

void MenuAuthorityService::ReleaseAuthority(const engine::Living& anchor) {
    if (!IsAuthority(anchor)) return;
    core::Logger<MenuAuthorityService>().LogInfo("Released authority {0}", authorityName);
    authority = nullptr;
    authorityName.clear();
    while (!requests.empty()) {
        const auto next = std::move(requests.front());
        requests.pop_front();  // removed first, because the callback may release the authority again
        if (!next.anchor->IsAlive()) continue;
        Grant(next.name, next.anchor);
        return next.callback();
    }
    core::GlobalContext::GetSignal<MenuAuthorityChangedSignal>().Dispatch();
}

}
