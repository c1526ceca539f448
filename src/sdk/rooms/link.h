#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/bytes.h"

namespace quintara::sdk {

constexpr std::size_t maxMessageBytes = 64 * 1024;
constexpr std::size_t maxUnreadBytes = 4 * 1024 * 1024;  // limit for data that the peer has not read yet

enum class ELinkState { Opening, Open, Closed, Refused };  // `Refused`: the server did not accept the account

// Exchanges whole messages between a game and the server, in order. It never blocks and has no callbacks, so both sides
// poll it. Exceeding one of the limits above closes it, and so does destroying it.
class ILink {
public:
    virtual ~ILink() = default;

    virtual void Send(engine::Bytes message) = 0;  // queued while the link is `Opening`
    // Also returns messages that arrived before the peer closed the link.
    virtual std::optional<engine::Bytes> Receive() = 0;
    virtual void Close() = 0;  // does not wait until the peer has read everything
    virtual ELinkState State() const = 0;

    bool HasEnded() const { return State() == ELinkState::Closed || State() == ELinkState::Refused; }
};

// Opens a link for the local player's account. It never returns null: after a failure, the link has the state `Closed`
// or `Refused`.
using Dialer = std::function<std::unique_ptr<ILink>(const std::string& gameVersion)>;

}
