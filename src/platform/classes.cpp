/*
 * Connects the platform's services to the game through config entries. RegisterClasses makes the
 * entries known to the engine's class registry, and each entry's Bind then creates its service and
 * hands it to the binder. The analytics entry binds nothing and only starts Firebase.
 */
#include "platform/classes.h"

#include "core/messaging/game_context.h"
#include "platform/firebase_controller.h"
#include "platform/game_services_substitutes.h"
#include "platform/ktplay_service.h"
#include "platform/support/support_service.h"
#include "sdk/stand_in.h"
#include "ui/localization/localization_service.h"

namespace quintara::platform {

using core::ContextBinder;

namespace {

struct AnalyticsConfig : core::IConfigEntry {
    static void Describe(engine::Description<AnalyticsConfig>&) {}
    void Bind(ContextBinder&) override { FirebaseController::Initialize(); }
};

struct ThirdPartyConfig : core::IConfigEntry {
    static void Describe(engine::Description<ThirdPartyConfig>&) {}
    void Bind(ContextBinder& binder) override {
        // The localization service is looked up at each translation, so it needn't exist yet when
        // this entry is bound. A key without a text is returned unchanged.
        engine::The<sdk::Translator>().translate = [](const std::string& key) {
            const auto* text = core::GlobalContext::GetService<ui::LocalizationService>()->GetTextByKey(key);
            return text ? *text : key;
        };

        const auto gameServices = std::make_shared<GameServicesPlugin>();
        // Initialized before it is bound, so nobody gets it from the binder unprepared.
        gameServices->Init();
        binder.BindService<IGameServices>(gameServices);
    }
};

struct KTplayConfig : core::IConfigEntry {
    static void Describe(engine::Description<KTplayConfig>&) {}
    void Bind(ContextBinder& binder) override {
        binder.BindService(std::make_shared<KTplayService>(std::make_shared<KTplayController>()));
    }
};

struct SupportConfig : core::IConfigEntry {
    static void Describe(engine::Description<SupportConfig>&) {}
    void Bind(ContextBinder& binder) override { binder.BindService(std::make_shared<SupportService>()); }
};

}

void RegisterClasses() {
    engine::Classes::Register<AnalyticsConfig, ThirdPartyConfig, KTplayConfig, SupportConfig>();
    // These substitutes are registered too, although no entry above creates them.
    engine::Classes::Register<EditorGameServices, EditorKTplayController>();
}

}
