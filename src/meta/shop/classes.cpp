#include "meta/classes.h"

#include "core/messaging/game_context.h"
#include "meta/shop/ad_dummy_dialog.h"
#include "meta/shop/currency_service.h"
#include "platform/rewarded_video.h"

namespace quintara::meta {

namespace {

struct AdConfig : core::IConfigEntry {
    static void Describe(engine::Description<AdConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindService<platform::IIronSourceSdkService>(std::make_shared<platform::IronSourceSdkService>());
    }
};

}

void RegisterShopClasses() { engine::Classes::Register<AdConfig, AdDummyDialog, EconomyConfig>(); }

}
