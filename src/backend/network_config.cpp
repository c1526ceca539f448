/*
 * Turns the authored connection settings into bound services. Bind asks the provider for a
 * connection, binds it together with its connection info, and ties BackendRequestFailedSignal to a
 * command that hands the failure to the error service. For some paths the command also demands a
 * reload.
 */
#include "backend/network_config.h"

#include <algorithm>

#include "app/services/error_service.h"
#include "backend/http_connection.h"
#include "backend/request.h"

namespace quintara::backend {

namespace {

// Before these requests the game has shown or stored something, or doubts its account. Only a login brings it in line
// with the server again.
bool NeedsReload(std::string_view path) {
    // Whole paths are compared. This works because the signal carries the bare path of the route,
    // without the suffix that a request may append.
    const std::string_view paths[] = {routes.startQuest.path, routes.upgradeSpell.path, routes.matchReward.path,
                                      routes.matchLeft.path, routes.getUser.path};
    return std::ranges::count(paths, path) > 0;
}

class BackendRequestFailedCommand : public core::ICommand<std::string, const std::exception&> {
public:
    void Execute(const std::string& path, const std::exception& failure) override {
        core::GlobalContext::GetService<app::ErrorService>()->HandleBackendError(failure, NeedsReload(path));
    }
};

}

void AAssetConnectionProvider::Describe(engine::Description<AAssetConnectionProvider>& d) { d.Base<Asset>(); }

void BestHttpAwsConnectionProvider::Describe(engine::Description<BestHttpAwsConnectionProvider>& d) {
    using D = BestHttpAwsConnectionProvider;
    d.Base<AAssetConnectionProvider>().Fields<&D::connectionTimeout, &D::requestTimeout, &D::retryCount>();
}

std::shared_ptr<IBackendConnetion> BestHttpAwsConnectionProvider::RequestConnection() const {
    const auto connection = std::make_shared<BestHttpBackendConnection>(GetAwsConnectionInfo(), GetTransport());
    connection->SetConnectionTimeout(connectionTimeout);
    connection->SetRequestTimeout(requestTimeout);
    connection->SetRetryTime(retryCount);
    return connection;
}

// Builds a new object at each call, so the connection and the model bound in Bind hold separate
// instances, both made from the transport's configuration.
std::shared_ptr<AwsConnectionInfo> BestHttpAwsConnectionProvider::GetAwsConnectionInfo() const {
    return std::make_shared<AwsConnectionInfo>(GetTransport().Config());
}

void DevConnectionProvider::Describe(engine::Description<DevConnectionProvider>& d) {
    using D = DevConnectionProvider;
    d.Base<AAssetConnectionProvider>().Fields<&D::connectionDelay, &D::requestDelay, &D::failConnection>();
}

void NetworkConfigDefinition::Describe(engine::Description<NetworkConfigDefinition>& d) {
    d.Base<AConfigDefinition>().Fields<&NetworkConfigDefinition::liveConnectionProvider>();
}

void NetworkConfigDefinition::Bind(core::ContextBinder& binder) {
    // A missing provider and one that returns null end in the same exception, before anything is
    // bound. DevConnectionProvider, for example, inherits the RequestConnection that returns null,
    // so naming it as the live provider throws here.
    const auto connection = liveConnectionProvider ? liveConnectionProvider->RequestConnection() : nullptr;
    if (!connection) throw engine::MissingArgumentError("liveConnectionProvider", "gives no connection");
    binder.BindService(connection);
    binder.BindModel(liveConnectionProvider->GetAwsConnectionInfo());
    binder.BindCommand<BackendRequestFailedSignal>(std::make_shared<BackendRequestFailedCommand>());
}

}
