/*
 * Joins a device and a server in one process through a shared Pipe that has an inbox for each end.
 * Send stamps a packet with the time at which it is due and queues it at the other end; Receive
 * hands out the front of its own inbox once that time has come. The network holds its pipes
 * weakly, so a Pipe lives as long as one of its links does.
 */
#include "sdk/rooms/local_link.h"

#include <deque>

namespace quintara::sdk {

struct LocalNetwork::Pipe {
    struct Packet {
        double dueTime;
        std::optional<engine::Bytes> message;  // null: the sender has closed the link
    };

    struct End {
        std::deque<Packet> inbox;
        std::size_t unreadBytes = 0;
        bool isClosed = false;
    };

    void Post(End& to, std::optional<engine::Bytes> message) const {
        const double dueTime = network ? network->clock.SecondsSinceStart() + network->delay : 0;
        to.inbox.push_back({dueTime, std::move(message)});
    }

    // Without a network everything in the queue has arrived, even if it was delayed or stalled
    // before.
    bool HasArrived(const Packet& packet) const {
        return !network || (!network->isStalled && packet.dueTime <= network->clock.SecondsSinceStart());
    }

    void Break() { device = server = {.isClosed = true}; }

    const LocalNetwork* network;  // null after the device's LocalNetwork was destroyed
    End device, server;
};

class LocalNetwork::LocalLink : public ILink {
public:
    LocalLink(std::shared_ptr<Pipe> pipe, Pipe::End& own, Pipe::End& peer)
        : pipe(std::move(pipe)),
          own(own),
          peer(peer) {}
    ~LocalLink() override { LocalLink::Close(); }

    void Send(engine::Bytes message) override {
        if (own.isClosed || peer.isClosed) return;
        // Counted before the check: a total exactly at the limit still passes, one byte more
        // closes both ends and drops both inboxes.
        peer.unreadBytes += message.size();
        if (message.size() > maxMessageBytes || peer.unreadBytes > maxUnreadBytes) return pipe->Break();
        pipe->Post(peer, std::move(message));
    }

    std::optional<engine::Bytes> Receive() override {
        // Only the front is tested, which keeps the order when the delay shrinks: a packet due at
        // 1.5 holds back a later one due at 1.1.
        if (own.inbox.empty() || !pipe->HasArrived(own.inbox.front())) return std::nullopt;
        std::optional<engine::Bytes> message = std::move(own.inbox.front().message);
        own.inbox.pop_front();
        if (message)
            own.unreadBytes -= message->size();
        else
            own = {.isClosed = true};
        return message;
    }

    void Close() override {
        // The end marker queues behind the messages already sent, so the peer reads those first. A
        // second Close posts nothing.
        if (!own.isClosed && !peer.isClosed) pipe->Post(peer, std::nullopt);
        own = {.isClosed = true};
    }

    ELinkState State() const override { return own.isClosed ? ELinkState::Closed : ELinkState::Open; }

private:
    // Keeps the two ends alive to which `own` and `peer` refer.
    const std::shared_ptr<Pipe> pipe;
    Pipe::End& own;
    Pipe::End& peer;
};

LocalNetwork::~LocalNetwork() {
    for (const auto& weak : pipes) {
        const auto pipe = weak.lock();
        if (!pipe) continue;
        // Must precede Close, so that the marker is due at once and nothing uses the clock later.
        pipe->network = nullptr;
        LocalLink(pipe, pipe->device, pipe->server).Close();
    }
}

LocalNetwork::Ends LocalNetwork::Connect() {
    const auto pipe = std::make_shared<Pipe>(this);
    if (isCut) pipe->Break();
    std::erase_if(pipes, [](const auto& weak) { return weak.expired(); });
    pipes.push_back(pipe);
    return {std::make_unique<LocalLink>(pipe, pipe->device, pipe->server),
            std::make_unique<LocalLink>(pipe, pipe->server, pipe->device)};
}

void LocalNetwork::Cut() {
    isCut = true;
    // These pipes stay closed after Restore, which only lets new ones open.
    for (const auto& weak : pipes) {
        if (const auto pipe = weak.lock()) pipe->Break();
    }
}

std::unique_ptr<ILink> MakeEndedLink(ELinkState state) {
    struct EndedLink : ILink {
        explicit EndedLink(ELinkState state) : state(state) {}
        void Send(engine::Bytes) override {}
        std::optional<engine::Bytes> Receive() override { return std::nullopt; }
        void Close() override {}
        ELinkState State() const override { return state; }

        const ELinkState state;
    };
    return std::make_unique<EndedLink>(state);
}

}
