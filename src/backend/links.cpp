/*
 * Opens links to the world's server and holds the room client that talks over one of them. A
 * dialer keeps only its path and gathers the headers at each call, so a link opened after a change
 * of account carries the new user id.
 */
#include "backend/links.h"

#include "app/services/installation_id.h"
#include "backend/transport.h"
#include "core/messaging/global_context.h"
#include "engine/world.h"
#include "player/game_state.h"

namespace quintara::backend {

namespace {

struct WorldRoomClient {
    const std::unique_ptr<sdk::IRoomClient> client =
        sdk::MakeRoomClient(MakeDialer(std::string(NetworkTypes::PATH_ROOMS)));
};

}

sdk::Dialer MakeDialer(std::string path) {
    return [path = std::move(path)](const std::string& gameVersion) {
        using namespace NetworkTypes;
        const player::User* const user = core::GlobalContext::GetModel<player::IGameState>()->User();
        HttpRequest request{.path = path};
        request.headers.emplace_back(CUSTOMHEADER_AWS_API_KEY, GetServerKeys().api);
        // Without a logged-in user the header is still sent, with an empty value.
        request.headers.emplace_back(CUSTOMHEADER_USER_ID, user ? user->playerId.id : "");
        request.headers.emplace_back(CUSTOMHEADER_DEVICE_ID, app::GetInstallationId("backend"));
        request.headers.emplace_back(CUSTOMHEADER_GAME_VERSION, gameVersion);
        return GetTransport().OpenLink(request);
    };
}

sdk::IRoomClient& GetRoomClient() { return *engine::The<WorldRoomClient>().client; }

}
