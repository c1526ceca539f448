#include "sdk/rooms/socket_link.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <future>
#include <thread>

#include "sdk/rooms/socket_upgrade.h"

namespace quintara::sdk {

namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::ip::tcp;
using beast::error_code;

// The part that both ends share: the WebSocket and its two queues. It lives until the last operation on it has ended.
class WebSocket : public std::enable_shared_from_this<WebSocket> {
public:
    WebSocket(TlsStream tls, std::function<void()> onNews) : stream(std::move(tls)), onNews(std::move(onNews)) {
        stream.binary(true);
        stream.auto_fragment(false);
        stream.read_message_max(maxMessageBytes);
    }

    void Accept(const UpgradeRequest& request) { stream.async_accept(request, Then(&WebSocket::Open)); }

    void Dial(const tcp::resolver::results_type& endpoints, const std::string& host, SocketAddress address) {
        stream.next_layer().set_verify_mode(asio::ssl::verify_peer);
        stream.next_layer().set_verify_callback(asio::ssl::host_name_verification(host));
        dialled = std::move(address);
        Tcp().async_connect(endpoints, Then(&WebSocket::ShakeHands));
    }

    void Send(engine::Bytes message) {
        if (HasEnded()) return;
        unsentBytes += message.size();
        if (unsentBytes > maxUnreadBytes) return End();
        outbox.push_back(std::move(message));
        if (state == ELinkState::Open && outbox.size() == 1) Write();
    }

    std::optional<engine::Bytes> Receive() {
        if (inbox.empty()) return std::nullopt;
        engine::Bytes message = std::move(inbox.front());
        inbox.pop_front();
        unreadBytes -= message.size();
        return message;
    }

    // Closes the socket without a handshake, because a peer that does not read could keep it open. The sent messages
    // are in the system's buffer by now, unless that is full.
    void End(ELinkState last = ELinkState::Closed) {
        if (HasEnded()) return;
        state = last;
        Tcp().close();
    }

    ELinkState State() const { return state; }

private:
    // A completion handler: calls the next step after a success, and closes the link after a failure.
    struct Step {
        void operator()(error_code error, const auto&...) const {
            if (socket->HasEnded()) return;
            if (!error) return (*socket.*next)();
            const bool isRefused = error == beast::websocket::error::upgrade_declined;
            socket->End(isRefused ? ELinkState::Refused : ELinkState::Closed);
            socket->onNews();
        }

        std::shared_ptr<WebSocket> socket;
        void (WebSocket::*next)();
    };
    Step Then(void (WebSocket::*next)()) { return {shared_from_this(), next}; }

    bool HasEnded() const { return state == ELinkState::Closed || state == ELinkState::Refused; }
    beast::tcp_stream& Tcp() { return beast::get_lowest_layer(stream); }

    void ShakeHands() {
        error_code ignored;
        Tcp().socket().set_option(tcp::no_delay(true), ignored);
        stream.next_layer().async_handshake(asio::ssl::stream_base::client, Then(&WebSocket::Upgrade));
    }

    void Upgrade() {
        stream.set_option(beast::websocket::stream_base::decorator([this](beast::websocket::request_type& request) {
            for (const auto& [name, value] : dialled.headers) request.set(name, value);
        }));
        const std::string authority = dialled.origin.substr(dialled.origin.find("//") + 2);
        stream.async_handshake(authority, dialled.path, Then(&WebSocket::Open));
    }

    void Open() {
        state = ELinkState::Open;
        Read();
        if (!outbox.empty()) Write();
    }

    void Read() { stream.async_read(buffer, Then(&WebSocket::OnRead)); }
    void OnRead() {
        const auto* const begin = static_cast<const std::uint8_t*>(buffer.data().data());
        unreadBytes += inbox.emplace_back(begin, begin + buffer.size()).size();
        buffer.clear();
        unreadBytes > maxUnreadBytes ? End() : Read();
        onNews();
    }

    void Write() { stream.async_write(asio::buffer(outbox.front()), Then(&WebSocket::OnWritten)); }
    void OnWritten() {
        unsentBytes -= outbox.front().size();
        outbox.pop_front();
        if (!outbox.empty()) Write();
    }

    beast::websocket::stream<TlsStream, false> stream;
    const std::function<void()> onNews;
    ELinkState state = ELinkState::Opening;
    SocketAddress dialled;
    beast::flat_buffer buffer;
    std::deque<engine::Bytes> inbox, outbox;
    std::size_t unreadBytes = 0, unsentBytes = 0;
};

class SocketLink : public ILink {
public:
    explicit SocketLink(std::shared_ptr<WebSocket> socket) : socket(std::move(socket)) {}
    ~SocketLink() override { socket->End(); }

    void Send(engine::Bytes message) override { socket->Send(std::move(message)); }
    std::optional<engine::Bytes> Receive() override { return socket->Receive(); }
    void Close() override { socket->End(); }
    ELinkState State() const override { return socket->State(); }

protected:
    const std::shared_ptr<WebSocket> socket;
};

// A base class, so that these members are destroyed after the socket.
struct SocketContexts {
    explicit SocketContexts(const std::string& certificate) {
        SSL_CTX_set_min_proto_version(tls.native_handle(), TLS1_2_VERSION);
        error_code ignored;  // without a valid certificate no server is trusted
        tls.add_certificate_authority(asio::buffer(certificate), ignored);
    }

    asio::ssl::context tls{asio::ssl::context::tls_client};
    asio::io_context io{1};
};

// The game's end of the link. It runs its own io_context whenever it is polled.
class DialledSocketLink : private SocketContexts, public SocketLink {
public:
    explicit DialledSocketLink(SocketAddress to)
        : SocketContexts(to.certificate),
          SocketLink(std::make_shared<WebSocket>(TlsStream(io, tls), [] {})),
          address(std::move(to)) {
        host = address.origin.substr(address.origin.find("//") + 2);
        std::string port = "443";
        if (const auto colon = host.find_last_of(":]"); colon != host.npos && host[colon] == ':') {
            port = host.substr(colon + 1);
            host.resize(colon);
        }
        if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
        LookUp(port);
    }

    void Send(engine::Bytes message) override {
        SocketLink::Send(std::move(message));
        Poll();
    }

    std::optional<engine::Bytes> Receive() override {
        if (auto message = SocketLink::Receive()) return message;
        Poll();
        return SocketLink::Receive();
    }

private:
    // Destroying an io_context waits for its DNS look-ups, so the look-up runs on a detached thread with an io_context
    // of its own.
    void LookUp(const std::string& port) {
        std::packaged_task<tcp::resolver::results_type()> task([name = host, port] {
            asio::io_context context;
            error_code ignored;  // an empty result makes the connection fail
            return tcp::resolver(context).resolve(name, port, ignored);
        });
        endpoints = task.get_future();
        std::thread(std::move(task)).detach();
    }

    void Poll() {
        if (HasEnded()) return;
        if (endpoints.valid()) {
            if (endpoints.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
            socket->Dial(endpoints.get(), host, std::move(address));
        }
        io.poll();
    }

    SocketAddress address;
    std::string host;
    std::future<tcp::resolver::results_type> endpoints;
};

}

std::unique_ptr<ILink> DialSocket(SocketAddress address) {
    return std::make_unique<DialledSocketLink>(std::move(address));
}

std::unique_ptr<ILink> AcceptSocket(TlsStream stream, const UpgradeRequest& request, std::function<void()> onNews) {
    stream.next_layer().expires_never();
    const auto socket = std::make_shared<WebSocket>(std::move(stream), std::move(onNews));
    socket->Accept(request);
    return std::make_unique<SocketLink>(socket);
}

}
