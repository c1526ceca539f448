#include "server/https_listener.h"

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
constexpr auto acceptPause = 100ms, updateInterval = 25ms;
constexpr std::size_t maxBufferedBytes = 64 * 1024;

// One client's connection. It lives as long as an operation on it is pending.
class HttpsSession : public std::enable_shared_from_this<HttpsSession> {
public:
    HttpsSession(tcp::socket socket, asio::ssl::context& tls, const HttpsSettings& settings,
                 std::function<void()> onLinkNews)
        : stream(std::move(socket), tls),
          settings(settings),
          onLinkNews(std::move(onLinkNews)) {}

    void Start() {
        stream.next_layer().expires_after(requestTime);
        stream.async_handshake(asio::ssl::stream_base::server, Then(&HttpsSession::ReadHeader));
    }

private:
    // Goes on with the step after a success. A failure that the client can still be told of gets its status.
    struct Step {
        void operator()(error_code error, std::size_t = 0) const {
            if (!error) return (*session.*next)();
            if (error == http::error::end_of_stream || error == http::error::partial_message) return;
            if (error == http::error::header_limit) return session->Refuse(431);
            if (error == http::error::body_limit) return session->Refuse(413);
            if (error.category() == make_error_code(http::error::bad_method).category()) session->Refuse(400);
        }

        std::shared_ptr<HttpsSession> session;
        void (HttpsSession::*next)();
    };
    Step Then(void (HttpsSession::*next)()) { return {shared_from_this(), next}; }

    void ReadHeader() {
        parser.emplace();
        parser->header_limit(static_cast<std::uint32_t>(settings.maxHeaderBytes));
        parser->body_limit(std::numeric_limits<std::uint64_t>::max());  // until the path is known
        stream.next_layer().expires_after(requestTime);
        http::async_read_header(stream, buffer, *parser, Then(&HttpsSession::ReadBody));
    }

    void ReadBody() {
        const std::size_t limit = settings.maxBodyBytes(parser->get().target());
        if (parser->content_length().value_or(0) > limit) return Refuse(413);
        parser->body_limit(limit);  // for a body that comes in chunks
        http::async_read(stream, buffer, *parser, Then(&HttpsSession::Answer));
    }

    void Answer() {
        auto message = parser->release();
        if (message.method() != http::verb::get && message.method() != http::verb::post) return Refuse(404);
        backend::HttpRequest request;
        if (message.method() == http::verb::post) request.method = backend::EHttpMethodType::POST;
        request.path = message.target();
        for (const auto& field : message) request.headers.emplace_back(field.name_string(), field.value());
        if (beast::websocket::is_upgrade(message)) return Upgrade(request, message);
        request.body = std::move(message.body());
        Write(settings.handle(request), message.keep_alive() ? &HttpsSession::ReadHeader : &HttpsSession::Close);
    }

    void Upgrade(const backend::HttpRequest& request, const sdk::UpgradeRequest& message) {
        bool isUpgraded = false;
        const int status = settings.openLink(request, [&] {
            isUpgraded = true;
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

    // Closing a socket with unread input resets the connection, and the client would never see the refusal.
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
    const std::function<void()> onLinkNews;
    beast::flat_buffer buffer{maxBufferedBytes};
    std::optional<http::request_parser<http::string_body>> parser;
    http::response<http::string_body> response;
};

}

struct HttpsListener::State {
    void Listen();
    void Accept(tcp::acceptor& acceptor);
    void UpdateSoon();
    void UpdateRegularly();

    HttpsSettings settings;
    asio::ssl::context tls{asio::ssl::context::tls_server};
    asio::io_context io{1};
    asio::signal_set stopSignals{io, SIGTERM, SIGINT};
    std::list<tcp::acceptor> acceptors;
    asio::steady_timer updateTimer{io};
    bool isUpdatePosted = false;
};

void HttpsListener::State::Listen() {
    for (const auto& entry : tcp::resolver(io).resolve(settings.listenAddress, "")) {
        const auto address = entry.endpoint().address();
        const auto isTaken = [&](const tcp::acceptor& other) { return other.local_endpoint().address() == address; };
        if (std::ranges::any_of(acceptors, isTaken)) continue;
        try {
            acceptors.emplace_back(io, tcp::endpoint(address, static_cast<std::uint16_t>(settings.port)));
            settings.port = acceptors.back().local_endpoint().port();
        } catch (const boost::system::system_error& error) {
            // A name may have an address that this machine lacks, as "localhost" does without IPv6.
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
        if (error) {  // out of file descriptors, most likely: trying again at once would spin
            const auto timer = std::make_shared<asio::steady_timer>(io, acceptPause);
            return timer->async_wait([this, &acceptor, timer](error_code) { Accept(acceptor); });
        }
        socket.set_option(tcp::no_delay(true), error);
        std::make_shared<HttpsSession>(std::move(socket), tls, settings, [this] { UpdateSoon(); })->Start();
        Accept(acceptor);
    });
}

// One update serves all messages that have come in the meantime.
void HttpsListener::State::UpdateSoon() {
    if (std::exchange(isUpdatePosted, true)) return;
    asio::post(io, [this] {
        isUpdatePosted = false;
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
        throw std::runtime_error("Cannot listen on " + state->settings.listenAddress + ", port " +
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

    // A second signal must not cut the shutdown short.
    sigset_t signals;
    sigemptyset(&signals);
    for (const int signal : {SIGTERM, SIGINT}) sigaddset(&signals, signal);
    sigprocmask(SIG_BLOCK, &signals, nullptr);
}

}
