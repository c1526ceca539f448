/*
 * Turns backend requests into HTTP transfers and decides what each result means for the caller.
 * SendRequest builds a transfer once, then either transmits it immediately or appends it to
 * requestQueue, whose front is the request under way. Results come back to OnRequestFinished,
 * which reads them, looks up the retry rule, and either transmits the same transfer again or
 * settles the promise. Only after that does AdvanceQueue start the next queued request. Signals
 * for a return from the background and for quitting cut this cycle short.
 */
#include "backend/http_connection.h"

#include <algorithm>

#include "app/context/application_signals.h"
#include "backend/network_service.h"
#include "backend/shared/account_records.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/secrets.h"
#include "engine/text.h"

namespace quintara::backend {

struct BestHttpBackendConnection::BackendRequestData {
    // Whether the request can be repeated safely, even if the server has already handled it.
    bool IsHarmless() const { return transfer.request.method == EHttpMethodType::GET || !isQueuedRequest; }

    int requestId;
    std::string requestPath;
    Transfer transfer;
    AnswerReader readAnswer;
    // Counts the repeats after the first attempt, so 3 allows up to 4 attempts in total.
    int leftRetryCount;
    bool isQueuedRequest;
    bool mayHaveArrived = false;  // with any of its attempts
    engine::Promise<> promise;
};

namespace {

using ETransferState = TransferResult::EState;
using ETransferCause = TransferResult::ECause;

constexpr double maxBackgroundTime = 30;
constexpr std::size_t maxQuotedBytes = 200;

// IfHarmless leaves the choice to IsHarmless, for results after which the server may already have
// acted on the request.
enum class ERetry { Never, IfHarmless, Always };

struct FailureRule {
    ERetry retry;
    EHttpErrorCode kind = EHttpErrorCode::TimeOut;  // the error for a request that must not be repeated
};

// A status that is not listed gets Never with Error. The Always entries need no kind: such a
// request is either sent again or ends with the error that OnRequestFinished builds when no
// retries are left.
constexpr std::pair<int, FailureRule> statusRules[] = {
    {400, {ERetry::Never, EHttpErrorCode::OutOfSync}},
    {403, {ERetry::Never, EHttpErrorCode::Forbidden}},
    {404, {ERetry::Never, EHttpErrorCode::NotFound}},
    {417, {ERetry::Never, EHttpErrorCode::NotYetReady}},
    {429, {ERetry::Always}},
    {440, {ERetry::Never, EHttpErrorCode::MultipleDevices}},
    {500, {ERetry::IfHarmless, EHttpErrorCode::Error}},
    {502, {ERetry::IfHarmless, EHttpErrorCode::TimeOut}},
    {503, {ERetry::Always}},
    {504, {ERetry::IfHarmless, EHttpErrorCode::TimeOut}},
};

// The transfer's state decides first; the HTTP status counts only if an answer arrived completely.
// This is also asked about a success status whose body could not be read. No entry of the table
// matches then, so that request is not repeated.
FailureRule RuleFor(const TransferResult& result) {
    switch (result.state) {
        case ETransferState::Finished:
            break;
        case ETransferState::Error:
            if (result.cause == ETransferCause::UnusableData) return {ERetry::Never, EHttpErrorCode::UnusableData};
            // An unknown address or a broken connection may be temporary. The remaining causes end
            // the request at the first attempt.
            if (result.cause != ETransferCause::Other) return {ERetry::Always};
            return {ERetry::Never, EHttpErrorCode::ServerNotReachable};
        case ETransferState::Aborted:
            return {ERetry::IfHarmless, EHttpErrorCode::Aborted};
        case ETransferState::ConnectionTimedOut:
            return {ERetry::Always};
        case ETransferState::TimedOut:
            return {ERetry::IfHarmless, EHttpErrorCode::TimeOut};
    }
    // Has to come before the table, whose entry for 500 would not repeat a queued POST.
    if (result.answer.status == 500 && result.gatewayError == "ServiceUnavailableException") return {ERetry::Always};
    for (const auto& [status, rule] : statusRules) {
        if (status == result.answer.status) return rule;
    }
    return {ERetry::Never, EHttpErrorCode::Error};
}

// False only if the server has surely not received the request.
bool MayHaveArrived(const TransferResult& result) {
    // Of the errors, only a connection that broke may have carried the request to the server
    // before it failed.
    if (result.state == ETransferState::Error) return result.cause == ETransferCause::BrokenConnection;
    return result.state != ETransferState::ConnectionTimedOut;
}

bool IsSuccessStatus(int status) { return (status >= 200 && status <= 299) || status == 304; }

std::string MessageOf(const TransferResult& result) {
    return result.message.empty() ? engine::EnumName(result.state) : result.message;
}

// The start of a body for the log. Unprintable characters are replaced, because a server may send anything.
std::string Excerpt(std::string_view body) {
    std::string text(body.substr(0, maxQuotedBytes));
    // Reading each byte as unsigned makes values above 127 greater than '~', so they are replaced
    // too. A body of 250 bytes gives 200 characters and the three dots.
    std::ranges::replace_if(
        text, [](unsigned char byte) { return byte < ' ' || byte > '~'; }, '?');
    return body.size() > maxQuotedBytes ? text + "..." : text;
}

// Shows for the log what Excerpt hides behind question marks: the body "AB" becomes "65, 66". It
// stops at the same number of bytes.
std::string BytesAsNumbers(std::string_view body) {
    std::string text;
    for (const unsigned char byte : body.substr(0, maxQuotedBytes)) {
        text += (text.empty() ? "" : ", ") + std::to_string(byte);
    }
    return text;
}

EHttpMethodType SupportedMethod(EHttpMethodType method) {
    using enum EHttpMethodType;
    return method == CONNECT || method == OPTIONS || method == TRACE ? GET : method;
}

core::IBrendixLogger& ConnectionLog() { return core::Logger<BestHttpBackendConnection>(); }

}

BestHttpBackendConnection::BestHttpBackendConnection(std::shared_ptr<const AwsConnectionInfo> info,
                                                     Transport& transport)
    : info(info),
      transport(&transport),
      serializer(info->aesKey) {
    // OnGameFromBackground gives up transfers after a long absence, and SendWholeQueue empties the
    // queue when the game quits.
    core::GlobalContext::GetSignal<app::GameFromBackgroundSignal>().AddListener(
        engine::Bind<&BestHttpBackendConnection::OnGameFromBackground>(this));
    core::GlobalContext::GetSignal<app::ApplicationQuitSignal>().AddListener(
        engine::Bind<&BestHttpBackendConnection::SendWholeQueue>(this));
}

// Contacts no server. The callback is called before this returns.
void BestHttpBackendConnection::Connect(engine::Callback<bool> onCompleted) {
    isConnected = true;
    onCompleted(true);
}

engine::Promise<> BestHttpBackendConnection::SendRequest(const BackendRequest& request) {
    if (!core::GlobalContext::GetService<NetworkService>()->InternetReachable(false, false)) {
        return engine::Promise<>::Rejected(
            BackendException("BestHttpBackendConnection: No Internet!", EHttpErrorCode::NoNetworkConnection));
    }
    // An empty address means that the connection info knows no service for this request. It is
    // rejected before it takes a number or a place in the queue.
    std::string uri = info->GetUri(request);
    if (uri.empty()) return engine::Promise<>::Rejected(BackendException("No service for " + request.path));

    const auto open = std::make_shared<BackendRequestData>(
        BackendRequestData{requestId, request.path, BuildTransfer(request, std::move(uri)), request.readAnswer,
                           request.retryCount.value_or(retryCount), request.isQueuedRequest});
    // Increased only now, because BuildTransfer writes the current number to the log.
    ++requestId;
    if (!request.isQueuedRequest) {
        ConnectionLog().LogInfo("Sending parallel request #{0} to {1}", open->requestId, open->transfer.uri);
        Transmit(open);
        return open->promise;
    }
    requestQueue.push_back(open);
    ConnectionLog().LogInfo("Queued request #{0} at position {1}", open->requestId, requestQueue.size());
    // With a size of 1 the queue was empty before, so nothing would start this request. Otherwise
    // AdvanceQueue reaches it after those in front have been settled.
    if (requestQueue.size() == 1) SendHeadOfQueue();
    return open->promise;
}

// Waits for the queue only; parallel requests are not considered. Callers that ask while the queue
// is busy get the same stored promise, which AdvanceQueue resolves.
engine::Promise<> BestHttpBackendConnection::WhenNoOpenRequests() {
    if (requestQueue.empty()) return engine::Promise<>::Resolved();
    if (!noRequestOpenPromise) noRequestOpenPromise.emplace();
    return *noRequestOpenPromise;
}

Transfer BestHttpBackendConnection::BuildTransfer(const BackendRequest& request, std::string uri) const {
    Transfer transfer{.uri = std::move(uri),
                      .request = {.method = SupportedMethod(request.methodType), .path = "/" + request.path},
                      .connectTimeout = connectionTimeout,
                      .timeout = request.requestTimeout.value_or(requestTimeout)};
    info->AddHeaders(request, transfer.request);
    // Drawn once for a request and not for each attempt, so a retry carries the same ID.
    transfer.request.headers.emplace_back(NetworkTypes::CUSTOMHEADER_REQUEST_ID, engine::RandomHex(16));
    // This check and the next one only write to the log; the request is built and sent all the
    // same.
    if (request.methodType == EHttpMethodType::GET && request.message) {
        ConnectionLog().LogError("Do not add a Request-Body when using GET! - Path : {0}", request.path);
    }
    if (request.methodType == EHttpMethodType::POST && !request.message) {
        ConnectionLog().LogError("You have to add a Request-Body when using POST! - Path : {0}", request.path);
    }
    if (request.message) transfer.request.body = serializer.Seal(*request.message);
    ConnectionLog().LogInfo(request.message ? "New request #{0} to {1}" : "New request #{0} to {1} without body",
                            requestId, transfer.uri);
    return transfer;
}

void BestHttpBackendConnection::Transmit(const OpenRequest& request) {
    // The callback shares ownership of the request. For a parallel request this is what keeps it
    // alive until its result arrives, as no queue holds it.
    transport->Send(request->transfer, engine::Bind(this, [this, request](const TransferResult& result) {
                        OnRequestFinished(request, result);
                    }));
}

void BestHttpBackendConnection::SendHeadOfQueue() {
    const OpenRequest& head = requestQueue.front();
    ConnectionLog().LogInfo("Sending queued request #{0} to {1}", head->requestId, head->transfer.uri);
    Transmit(head);
}

void BestHttpBackendConnection::OnRequestFinished(const OpenRequest& request, const TransferResult& result) {
    const int id = request->requestId;
    const std::string& uri = request->transfer.uri;
    ConnectionLog().LogInfo("OnRequestFinished: Request #{0} to {1} has state {2}", id, uri,
                            engine::EnumName(result.state));
    // Collected over all attempts, because an early one may have reached the server even if the
    // last did not.
    request->mayHaveArrived |= MayHaveArrived(result);
    auto failure = ReadResult(*request, result);
    // Without a failure the rule is not consulted, so a successful answer is never requested
    // again.
    const ERetry retry = failure ? RuleFor(result).retry : ERetry::Never;
    if (retry == ERetry::Always || (retry == ERetry::IfHarmless && request->IsHarmless())) {
        if (request->leftRetryCount > 0) {
            // The argument of this log call also uses up the retry: with 3 left it logs 3 and
            // leaves 2.
            ConnectionLog().LogInfo("Re-Sending request #{0} to {1}, LeftRetryCount: {2}", id, uri,
                                    request->leftRetryCount--);
            // The promise stays open and a queued request keeps its place at the front, so later
            // ones cannot overtake it.
            return Transmit(request);
        }
        ConnectionLog().LogInfo("No retries left for request #{0} to {1}", id, uri);
        // Replaces the error of the last attempt, including its status code, which becomes -1.
        failure = BackendException(MessageOf(result), EHttpErrorCode::ServerNotReachable);
        failure->isAddressUnknown = result.cause == ETransferCause::UnknownAddress;
    }
    // ServerNotReachable would make WasNeverSent claim that nothing has changed on the server. For
    // example, if the first attempt timed out and the last found no address, the caller gets
    // TimeOut. The same happens after repeated 503 answers, since a server that answers has
    // received the request.
    if (failure && failure->httpErrorCode == EHttpErrorCode::ServerNotReachable && request->mayHaveArrived)
        failure->httpErrorCode = EHttpErrorCode::TimeOut;

    const engine::LifeToken life = GetLife();  // a callback may destroy the context that owns this connection
    // The request is still at the front here. If a callback sends another queued request, that one
    // finds a queue that is not empty and waits for AdvanceQueue. Removing the front earlier would
    // let it be sent twice.
    failure ? request->promise.Reject(*failure) : request->promise.Resolve();
    if (life->IsAlive() && request->isQueuedRequest) AdvanceQueue();
}

void BestHttpBackendConnection::AdvanceQueue() {
    requestQueue.pop_front();
    if (!requestQueue.empty()) return SendHeadOfQueue();
    // The member is cleared before the promise is resolved, so a callback that calls
    // WhenNoOpenRequests again does not get the promise being settled.
    if (const auto waiting = std::exchange(noRequestOpenPromise, std::nullopt)) waiting->Resolve();
}

std::optional<BackendException> BestHttpBackendConnection::ReadResult(const BackendRequestData& request,
                                                                      const TransferResult& result) const {
    if (result.state == ETransferState::Error) {
        ConnectionLog().LogError("Request #{0}, State: {1} - Exception: {2} - Exception-Type: {3}", request.requestId,
                                 engine::EnumName(result.state), result.message, engine::EnumName(result.cause));
    }
    // Without a complete answer the exception keeps its default status code of -1.
    if (result.state != ETransferState::Finished) return BackendException(MessageOf(result), RuleFor(result).kind);

    const int status = result.answer.status;
    const std::string& body = result.answer.body;
    ConnectionLog().LogInfo("Response for #{0} {1}: status = {2}, message = {3}", request.requestId,
                            request.requestPath, status, result.statusMessage);
    if (IsSuccessStatus(status)) return ReadAnswer(request, body);
    // The address is the fourth argument but is printed first. Only a 400 is searched for a
    // backend error code; the body is quoted as it was received, before the serializer opens it.
    return BackendException(engine::Format("{3}\nStatus Code: {0}\nresponse message: {1}\nresponse data: {2}", status,
                                           result.statusMessage, Excerpt(body), request.transfer.uri),
                            RuleFor(result).kind, status == 400 ? ReadErrorCode(body) : EBackendErrorCode::None,
                            status);
}

std::optional<BackendException> BestHttpBackendConnection::ReadAnswer(const BackendRequestData& request,
                                                                      const std::string& body) const {
    try {
        // Without a reader the body is not even opened, so its content cannot make the request
        // fail. An exception from the serializer or from the reader rejects the promise instead of
        // escaping into the transport.
        if (request.readAnswer) request.readAnswer(serializer.Open(body));
        return std::nullopt;
    } catch (const std::exception& error) {
        ConnectionLog().LogException("Failed to parse request data: " + request.transfer.uri, error);
        ConnectionLog().LogError("DataText: {0}", Excerpt(body));
        ConnectionLog().LogError("Data: {0}", BytesAsNumbers(body));
        return BackendException(error.what());
    }
}

EBackendErrorCode BestHttpBackendConnection::ReadErrorCode(const std::string& body) const {
    if (body.empty()) return EBackendErrorCode::None;
    try {
        BackendErrorResponse error;
        engine::FromJson(error, serializer.Open(body));
        // An unknown name has no value and throws, so it ends in the handler below like a body
        // that cannot be opened.
        return engine::EnumFromName<EBackendErrorCode>(error.errorCode).value();
    } catch (const std::exception&) {
        ConnectionLog().LogWarning("Could not parse exception Error Message");
        return EBackendErrorCode::None;
    }
}

// Only for a game that closes. One that goes to the background may come back and repeat a request, of which the server
// recognizes only the last one.
void BestHttpBackendConnection::SendWholeQueue() {
    // The front is skipped because it is already under way. With A, B and C in the queue, B and
    // then C are sent, and A stays. The promises of B and C are not settled here.
    while (requestQueue.size() > 1) {
        transport->Send(requestQueue[1]->transfer, nullptr);
        requestQueue.erase(requestQueue.begin() + 1);
    }
}

void BestHttpBackendConnection::OnGameFromBackground(engine::TimeSpan timeAway) {
    // An absence of 29 seconds changes nothing; one of exactly 30 seconds already aborts.
    if (timeAway.TotalSeconds() < maxBackgroundTime) return;
    ConnectionLog().LogDebug("Aborting all Backend Request!");
    // The aborted results pass through OnRequestFinished. Harmless requests are sent again while
    // they have retries left, but a queued POST is rejected with Aborted, and the queue goes on
    // with the next one.
    transport->AbortAll();
}

}
