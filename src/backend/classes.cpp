/*
 * Makes the backend's configuration entries and connection providers known to the engine's class
 * registry; the services entry binds the activity indicator and network services once it is given
 * a binder.
 */
#include "backend/classes.h"

#include "backend/activity_indicator_service.h"
#include "backend/network_config.h"
#include "backend/network_service.h"
#include "core/messaging/game_context.h"

namespace quintara::backend {

namespace {

class BackendServicesConfig : public core::IConfigEntry {
public:
    // Empty because this entry has no fields to describe.
    static void Describe(engine::Description<BackendServicesConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindService(std::make_shared<ActivityIndicatorService>());
        binder.BindService(std::make_shared<NetworkService>());
    }
};

}

void RegisterClasses() {
    engine::Classes::Register<BackendServicesConfig, NetworkConfigDefinition>();
    engine::Classes::Register<AAssetConnectionProvider, BestHttpAwsConnectionProvider, DevConnectionProvider>();
}

}
