#include "server/https_listener.h"

#include <boost/asio/ip/v6_only.hpp>
#include <boost/asio/signal_set.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket/rfc6455.hpp>
#include <csignal>
#include <limits>
#include <list>
#include <optional>
#include <utility>

#include "sdk/rooms/socket_upgrade.h"

namespace quintara::server {

namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::ip::tcp;
using beast::error_code;
using namespace std::chrono_literals;

constexpr auto requestTime = 10s, closingTime = 2s;
constexpr auto acceptPause = 100ms, updateInterval = 25ms, shortestUpdateInterval = 2ms;
constexpr std::size_t maxBufferedBytes = 64 * 1024;
constexpr std::ptrdiff_t maxSessionsOfClient = 50;

class HttpsSession;
using HttpsSessions = std::list<HttpsSession*>;  // ordered by their last activity, the longest inactive one first

// Identifies a client by the common part of its addresses: an IPv6 client can freely choose the last 64 bits.
std::string ClientOf(const tcp::socket& socket) {
    error_code gone;
    const auto address = socket.remote_endpoint(gone).address();
    if (address.is_v4()) return address.to_string();
    const auto bytes = address.to_v6().to_bytes();
    return {bytes.begin(), bytes.begin() + 8};
}

// The connection of one client. It exists while an operation on it is pending, and is listed in `sessions` until it is
// closed or becomes a link.
class HttpsSession : public std::enable_shared_from_this<HttpsSession> {
public:
    HttpsSession(tcp::socket socket, asio::ssl::context& tls, const HttpsSettings& settings, HttpsSessions& sessions,
                 std::function<void()> onLinkNews)
        : client(ClientOf(socket)),
          stream(std::move(socket), tls),
          settings(settings),
          sessions(sessions),
          place(sessions.insert(sessions.end(), this)),
          onLinkNews(std::move(onLinkNews)) {}
    ~HttpsSession() { Leave(); }

    void Start() {
        stream.next_layer().expires_after(requestTime);
        stream.async_handshake(asio::ssl::stream_base::server, Then(&HttpsSession::ReadHeader));
    }

    // Makes the pending operation fail, which ends the session.
    void Abort() {
        Leave();
        stream.next_layer().close();
    }

    const std::string client;

private:
    // Continues with the next step after a success. If the connection still works after a failure, the client gets an
    // error status.
    struct Step {
        void operator()(error_code error, std::size_t = 0) const {
            if (!error) return session->GoOn(next);
            if (error == http::error::end_of_stream || error == http::error::partial_message) return;
            if (error == http::error::header_limit) return session->Refuse(431);
            if (error == http::error::body_limit) return session->Refuse(413);
            if (error.category() == make_error_code(http::error::bad_method).category()) session->Refuse(400);
        }

        std::shared_ptr<HttpsSession> session;
        void (HttpsSession::*next)();
    };
    Step Then(void (HttpsSession::*next)()) { return {shared_from_this(), next}; }

    void GoOn(void (HttpsSession::*next)()) {
        if (place != sessions.end()) sessions.splice(sessions.end(), sessions, place);
        (this->*next)();
    }

    void Leave() {
        if (place != sessions.end()) sessions.erase(std::exchange(place, sessions.end()));
    }

    void ReadHeader() {
        parser.emplace();
        parser->header_limit(static_cast<std::uint32_t>(settings.maxHeaderBytes));
        // The real limit depends on the path, which is not known yet.
        parser->body_limit(std::numeric_limits<std::uint64_t>::max());
        stream.next_layer().expires_after(requestTime);
        http::async_read_header(stream, buffer, *parser, Then(&HttpsSession::ReadBody));
    }

    void ReadBody() {
        const auto& header = parser->get();
        request = {};
        request.path = header.target();
        if (header.method() == http::verb::post) request.method = backend::EHttpMethodType::POST;
        for (const auto& field : header) request.headers.emplace_back(field.name_string(), field.value());
        if (!settings.hasApiKey(request)) return Refuse(403);
        const std::size_t limit = settings.maxBodyBytes(request.path);
        if (parser->content_length().value_or(0) > limit) return Refuse(413);
        parser->body_limit(limit);  // for bodies without a Content-Length
        http::async_read(stream, buffer, *parser, Then(&HttpsSession::Answer));
    }

    void Answer() {
        auto message = parser->release();
        if (message.method() != http::verb::get && message.method() != http::verb::post) return Refuse(404);
        if (beast::websocket::is_upgrade(message)) return Upgrade(message);
        request.body = std::move(message.body());
        Write(settings.handle(std::exchange(request, {})),
              message.keep_alive() ? &HttpsSession::ReadHeader : &HttpsSession::Close);
    }

    void Upgrade(const sdk::UpgradeRequest& message) {
        bool isUpgraded = false;
        const int status = settings.openLink(request, [&] {
            isUpgraded = true;
            Leave();
            return sdk::AcceptSocket(std::move(stream), message, onLinkNews);
        });
        if (!isUpgraded) Refuse(status);
    }

    void Refuse(int status) { Write({status}, &HttpsSession::Linger); }

    void Write(backend::HttpAnswer answer, void (HttpsSession::*next)()) {
        response = {};
        response.result(static_cast<unsigned>(answer.status));
        response.keep_alive(next == &HttpsSession::ReadHeader);
        response.set(http::field::cache_control, "no-store");
        response.body() = std::move(answer.body);
        response.prepare_payload();
        stream.next_layer().expires_after(requestTime);
        http::async_write(stream, response, Then(next));
    }

    void Close() {
        stream.next_layer().expires_after(closingTime);
        stream.async_shutdown([session = shared_from_this()](error_code) {});
    }

    // Reads the rest of the input before closing. Otherwise the connection would be reset, and the client would not
    // receive the refusal.
    void Linger() {
        stream.next_layer().expires_after(closingTime);
        Discard();
    }
    void Discard() {
        buffer.clear();
        stream.next_layer().async_read_some(buffer.prepare(maxBufferedBytes), Then(&HttpsSession::Discard));
    }

    sdk::TlsStream stream;
    const HttpsSettings& settings;
    HttpsSessions& sessions;
    HttpsSessions::iterator place;
    const std::function<void()> onLinkNews;
    beast::flat_buffer buffer{maxBufferedBytes};
    std::optional<http::request_parser<http::string_body>> parser;
    backend::HttpRequest request;
    http::response<http::string_body> response;
};

}

struct HttpsListener::State {
    void Listen();
    tcp::acceptor ListenOn(const asio::ip::address& address);
    void Accept(tcp::acceptor& acceptor);
    void MakeRoomFor(const HttpsSession& newcomer);
    void UpdateSoon();
    void UpdateRegularly();

    HttpsSettings settings;
    HttpsSessions sessions;  // declared before the io_context, so that sessions can still use it when that is destroyed
    asio::ssl::context tls{asio::ssl::context::tls_server};
    asio::io_context io{1};
    asio::signal_set stopSignals{io, SIGTERM, SIGINT};
    std::list<tcp::acceptor> acceptors;
    asio::steady_timer updateTimer{io}, updatePause{io};
    bool isUpdatePosted = false;
};

// Without `v6_only`, an IPv6 socket would also accept IPv4 clients, and the port would be in use for the IPv4 address.
tcp::acceptor HttpsListener::State::ListenOn(const asio::ip::address& address) {
    const tcp::endpoint endpoint(address, static_cast<std::uint16_t>(settings.port));
    tcp::acceptor acceptor(io, endpoint.protocol());
    acceptor.set_option(tcp::acceptor::reuse_address(true));
    if (address.is_v6()) acceptor.set_option(asio::ip::v6_only(true));
    acceptor.bind(endpoint);
    acceptor.listen();
    return acceptor;
}

void HttpsListener::State::Listen() {
    // With an empty name, "passive" returns the wildcard addresses.
    const std::string port = std::to_string(settings.port);
    for (const auto& entry : tcp::resolver(io).resolve(settings.listenAddress, port, tcp::resolver::passive)) {
        const auto address = entry.endpoint().address();
        const auto isTaken = [&](const tcp::acceptor& other) { return other.local_endpoint().address() == address; };
        if (std::ranges::any_of(acceptors, isTaken)) continue;
        try {
            acceptors.push_back(ListenOn(address));
            settings.port = acceptors.back().local_endpoint().port();
        } catch (const boost::system::system_error& error) {
            // A name may resolve to an address that this machine doesn't have, such as ::1 for "localhost" without
            // IPv6.
            const bool isForeign = error.code() == boost::system::errc::address_not_available ||
                                   error.code() == asio::error::address_family_not_supported;
            if (!isForeign) throw;
        }
    }
    if (acceptors.empty())
        throw boost::system::system_error(make_error_code(boost::system::errc::address_not_available));
}

void HttpsListener::State::Accept(tcp::acceptor& acceptor) {
    acceptor.async_accept([this, &acceptor](error_code error, tcp::socket socket) {
        if (error) {  // probably out of file descriptors, so retrying at once would only use up the processor
            const auto timer = std::make_shared<asio::steady_timer>(io, acceptPause);
            return timer->async_wait([this, &acceptor, timer](error_code) { Accept(acceptor); });
        }
        socket.set_option(tcp::no_delay(true), error);
        const auto session =
            std::make_shared<HttpsSession>(std::move(socket), tls, settings, sessions, [this] { UpdateSoon(); });
        MakeRoomFor(*session);
        session->Start();
        Accept(acceptor);
    });
}

// Anyone can open connections without a key, so the longest inactive one is closed. Real clients are hardly ever
// inactive.
void HttpsListener::State::MakeRoomFor(const HttpsSession& newcomer) {
    const auto isOfClient = [&](const HttpsSession* session) { return session->client == newcomer.client; };
    if (std::ranges::count_if(sessions, isOfClient) > maxSessionsOfClient)
        return (*std::ranges::find_if(sessions, isOfClient))->Abort();
    if (sessions.size() > settings.maxSessions) sessions.front()->Abort();
}

// Handles all messages that arrive before the update runs. An update asks each link for messages, so a busy server
// pauses between two of them.
void HttpsListener::State::UpdateSoon() {
    if (std::exchange(isUpdatePosted, true)) return;
    updatePause.async_wait([this](error_code) {
        isUpdatePosted = false;
        updatePause.expires_after(shortestUpdateInterval);
        settings.update();
    });
}

void HttpsListener::State::UpdateRegularly() {
    UpdateSoon();
    updateTimer.expires_after(updateInterval);
    updateTimer.async_wait([this](error_code) { UpdateRegularly(); });
}

HttpsListener::HttpsListener(HttpsSettings settings) : state(new State{std::move(settings)}) {
    SSL_CTX_set_min_proto_version(state->tls.native_handle(), TLS1_2_VERSION);
    state->tls.use_certificate_chain(asio::buffer(state->settings.certificate));
    state->tls.use_private_key(asio::buffer(state->settings.privateKey), asio::ssl::context::pem);
    try {
        state->Listen();
    } catch (const boost::system::system_error& error) {
        const std::string& address = state->settings.listenAddress;
        throw std::runtime_error("Cannot listen on " + (address.empty() ? "any address" : address) + ", port " +
                                 std::to_string(state->settings.port) + ": " + error.code().message());
    }
}

HttpsListener::~HttpsListener() = default;

int HttpsListener::Port() const { return state->settings.port; }

void HttpsListener::Run() {
    state->stopSignals.async_wait([this](error_code, int) { state->io.stop(); });
    for (tcp::acceptor& acceptor : state->acceptors) state->Accept(acceptor);
    state->UpdateRegularly();
    state->io.run();

    // Blocks the signals, so that a second one can't interrupt the shutdown.
    sigset_t signals;
    sigemptyset(&signals);
    for (const int signal : {SIGTERM, SIGINT}) sigaddset(&signals, signal);
    sigprocmask(SIG_BLOCK, &signals, nullptr);
}

}
