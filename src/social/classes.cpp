#include "social/classes.h"

#include "core/messaging/game_context.h"
#include "replays/replay_storage_service.h"
#include "social/clan_service.h"

namespace quintara::social {

namespace {

class SocialConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<SocialConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindService(std::make_shared<replays::ReplayStorageService>());
    }
};

class ClanConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<ClanConfig>&) {}
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<ClanService>()); }
};

}

void RegisterClasses() { engine::Classes::Register<SocialConfig, ClanConfig>(); }

}
