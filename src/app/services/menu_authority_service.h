#pragma once

#include <deque>
#include <string>

#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/signal.h"

namespace quintara::app {

class MenuAuthorityChangedSignal : public engine::Signal<> {};

// Lets one party at a time take over the menu, such as the tutorial or what shows rewards. A party is known by its
// anchor; the name is for the log. Lives as long as the menu.
class MenuAuthorityService : public core::IService {
public:
    bool CanBeAuthorized() const { return !authority; }
    bool IsAuthority(const engine::Living& anchor) const { return authority == anchor.GetLife(); }

    // Takes the authority if it is free. True when the anchor has it now.
    bool Authorize(const std::string& name, const engine::Living& anchor);
    // Waits for the authority: the callback comes at once, or when all who asked before are done.
    void RegisterForAuthority(const std::string& name, const engine::Living& anchor, engine::Callback<> callback);
    void ReleaseAuthority(const engine::Living& anchor);

private:
    struct AuthorityRequest {
        std::string name;
        engine::LifeToken anchor;
        engine::Callback<> callback;
    };

    void Grant(const std::string& name, const engine::LifeToken& anchor);

    engine::LifeToken authority;
    std::string authorityName;
    std::deque<AuthorityRequest> requests;
};

}
