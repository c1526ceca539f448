/*
 * Sends a cheat to the server as a backend request and waits in game time for its answer. RunCheat
 * first lets the game run until it has logged in, raises the account's level if the playtest has
 * its own server, and lowers it again once the wait is over. SendCheat passes the answer to the
 * regular response handlers, so the game changes as after a normal request.
 */
#include "drive/cheat.h"

#include <iterator>
#include <memory>
#include <sstream>

#include "backend/answers/response_handler.h"
#include "backend/requests/settings_requests.h"
#include "core/messaging/global_context.h"
#include "drive/playtest.h"
#include "match/modes/game_mode.h"
#include "player/game_state.h"
#include "server/server.h"

namespace quintara::drive {

namespace responses = backend::BackendResponseHandler;

static constexpr char playerLevel[] = "DEFAULT";

static bool IsLoggedIn() {
    // The binding is checked first, because there is no local user to ask before it exists.
    return core::GlobalContext::Models().HasBinding<player::IGameState>() && !player::LocalUser().playerTag.empty();
}

static engine::Promise<> SendCheat(const std::string& name, const std::vector<engine::FormatArgument>& arguments) {
    using backend::CheatBackendRequest::SendRequest;
    const backend::UserUpdateHandle handle = responses::RegisterUserUpdate();
    // These two are answered with a match reward for both sides, the other cheats with a user.
    if (name == "winMatch" || name == "loseMatch") {
        return SendRequest<backend::BackendMatchReward>(name, arguments).Then([=](backend::BackendMatchReward answer) {
            for (auto* const result : {&answer.rewards, &answer.opponentReward}) {
                // The answer may show the raised level, so it is reset before the game sees it. A
                // reward may come without a user.
                if (result->user) result->user->accountLevel = playerLevel;
            }
            responses::HandleBackendMatchReward(handle, answer, match::EMatchTypes::PvPMatch);
        });
    }
    return SendRequest<backend::BackendUser>(name, arguments).Then([=](backend::BackendUser answer) {
        answer.accountLevel = playerLevel;
        responses::HandleBackendUser(handle, answer);
    });
}

void RunCheat(Playtest& playtest, const std::string& command) {
    std::istringstream words(command);
    std::string name;
    words >> name;
    const std::vector<engine::FormatArgument> arguments(std::istream_iterator<std::string>(words), {});

    if (!playtest.PassUntil(IsLoggedIn)) throw engine::Error("the game has not logged in");
    const std::string tag = player::LocalUser().playerTag;
    server::Server* const server = playtest.OwnServer();
    if (server) server->SetAccountLevel(tag, "DEVELOPER");
    // An empty text means success. The first text remains if the wait ends without an answer, and
    // sharing it keeps it alive for late callbacks.
    const auto failure = std::make_shared<std::string>("it got no answer");
    const engine::Promise<> answer = SendCheat(name, arguments);
    answer.Done([failure] { failure->clear(); }, [failure](const std::exception& error) { *failure = error.what(); });
    playtest.PassUntil([&] { return !answer.IsPending(); });
    if (server) server->SetAccountLevel(tag, playerLevel);
    if (failure->empty()) return;
    const std::string hint = server ? "" : " (it needs: quintara-server --grant " + tag + " DEVELOPER)";
    throw engine::Error("the server does not know this cheat, or refuses its arguments" + hint + ": " + *failure);
}

}
