/*
 * Builds a BackendRequest from a route and its options, passes it to the bound connection and
 * attaches the reaction to a failure. Both forms of Send end in SendJson. The indicator is wrapped
 * around the request first and the failure handler is attached after it, so input is released
 * before a popup or log entry appears. Handling a failure does not consume it: the caller's
 * promise is still rejected.
 */
#include "backend/request.h"

#include "app/services/installation_id.h"
#include "backend/activity_indicator_service.h"
#include "backend/network_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/log.h"
#include "engine/main_thread.h"
#include "engine/text.h"
#include "player/game_state.h"

namespace quintara::backend {

namespace {

struct OpenRequestAnchor : engine::Living {};

// The anchor identifies this request to the indicator service, so start and stop must get the same
// one. The stop function shares its ownership, which keeps it alive while the request is open.
engine::Promise<> SendWithIndicator(IBackendConnetion& connection, const BackendRequest& request) {
    const auto indicator = core::GlobalContext::GetService<ActivityIndicatorService>();
    const auto anchor = std::make_shared<OpenRequestAnchor>();
    const auto stop = [indicator, anchor] { return indicator->StopIndicator(*anchor); };
    indicator->StartIndicator(*anchor);
    // Only one of the two calls to stop runs, because a rejection skips Then. On success the
    // result of stop is returned into the chain, so the answer waits for the indicator to
    // disappear. On failure it is dropped and the rejection passes on without waiting.
    return connection.SendRequest(request).Catch([stop](const std::exception&) { stop(); }).Then(stop);
}

// Whatever a request was for, a player whose account is in use on another device is told so. This happens in the next
// frame, so that it replaces a popup of the caller. A match goes on.
void ReportOtherDevice(std::string_view path, const std::exception& failure) {
    const auto* const refusal = dynamic_cast<const BackendException*>(&failure);
    if (!refusal || refusal->httpErrorCode != EHttpErrorCode::MultipleDevices) return;
    // The path and the exception are copied because the references are gone by the next frame.
    // Whether the player is in the menu is also decided then, not at the time of the failure.
    engine::The<engine::MainThread>().Post([path = std::string(path), refusal = *refusal] {
        if (core::GlobalContext::GetService<NetworkService>()->CanSendMenuRequests())
            core::GlobalContext::GetSignal<BackendRequestFailedSignal>().Dispatch(path, refusal);
    });
}

void HandleRequestFailure(std::string_view path, EFailureHandler handler, const std::exception& failure) {
    // Returns early because the signal already reports the failure, including one caused by
    // another device. ReportOtherDevice would dispatch it a second time.
    if (handler == EFailureHandler::Default)
        return core::GlobalContext::GetSignal<BackendRequestFailedSignal>().Dispatch(std::string(path), failure);
    if (handler == EFailureHandler::Log)
        core::LogManager::GetLogger(path).LogError(engine::ExceptionText(failure));
    else
        core::LogManager::GetLogger(path).LogWarning(engine::ExceptionText(failure));
    ReportOtherDevice(path, failure);
}

}

engine::Promise<> detail::SendJson(const RouteInfo& route, std::optional<std::string> message, AnswerReader readAnswer,
                                   const RequestOptions& options) {
    BackendRequest request{.path = std::string(route.path),
                           .methodType = route.method,
                           .isQueuedRequest = route.queue == EQueue::Ordered,
                           // In contrast to the id of the SystemService, this id is secret and never replaced by an
                           // advertising id.
                           .deviceId = app::GetInstallationId("backend"),
                           .message = std::move(message),
                           .readAnswer = std::move(readAnswer),
                           .retryCount = options.retryCount,
                           .requestTimeout = options.timeout};
    // Encoding keeps the suffix a single segment: "1.2 b" is appended as "/1.2%20b".
    if (!options.pathSuffix.empty()) request.path += "/" + engine::PercentEncoded(options.pathSuffix);
    if (!options.withoutUser) request.userId = player::LocalUser().playerId.id;

    IBackendConnetion& connection = *core::GlobalContext::GetService<IBackendConnetion>();
    // If no indicator service is bound, the option is ignored and the request is sent without one.
    const bool showsIndicator =
        options.withIndicator && core::GlobalContext::Services().HasBinding<ActivityIndicatorService>();
    const auto sent = showsIndicator ? SendWithIndicator(connection, request) : connection.SendRequest(request);
    if (options.onFailure == EFailureHandler::None) return sent;
    // Captures the route's path, not the one with the suffix, so that receivers of the signal can
    // compare it with the route table.
    return sent.Catch([path = route.path, handler = options.onFailure](const std::exception& failure) {
        HandleRequestFailure(path, handler, failure);
    });
}

// The result refers into the document, so the document must outlive it.
const engine::JsonValue& detail::RecordOf(const engine::JsonDocument& document) {
    if (!document.Root().IsObject()) document.Root().Fail("expected an object");
    return document.Root();
}

}
