#pragma once

#include <deque>
#include <string>

#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/signal.h"

namespace quintara::app {

class MenuAuthorityChangedSignal : public engine::Signal<> {};

// Lets one feature at a time control the menu, such as the tutorial or the display of rewards. It is identified by its
// anchor; the name is for the log. Lives as long as the menu.
class MenuAuthorityService : public core::IService {
public:
    bool CanBeAuthorized() const { return !authority; }
    bool IsAuthority(const engine::Living& anchor) const { return authority == anchor.GetLife(); }

    // Takes the authority if it is free. Returns whether the anchor has it now.
    bool Authorize(const std::string& name, const engine::Living& anchor);
    // Waits for the authority. The callback is called at once if it is free, or else after all earlier requests are
    // done.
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
