#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/bytes.h"

namespace quintara::sdk {

constexpr std::size_t maxMessageBytes = 64 * 1024;
constexpr std::size_t maxUnreadBytes = 4 * 1024 * 1024;  // that a link holds for a peer that does not read

enum class ELinkState { Opening, Open, Closed, Refused };  // Refused: the server did not accept the account

// Carries whole messages between a game and the server, in order. It never waits and never calls back: each side polls
// it. A message or a backlog beyond the limits above closes it. Destroying it closes it, too.
class ILink {
public:
    virtual ~ILink() = default;

    virtual void Send(engine::Bytes message) = 0;        // waits inside the link while that is Opening
    virtual std::optional<engine::Bytes> Receive() = 0;  // also gives what arrived before the peer closed
    virtual void Close() = 0;                            // does not wait for a peer that is behind with reading
    virtual ELinkState State() const = 0;

    bool HasEnded() const { return State() == ELinkState::Closed || State() == ELinkState::Refused; }
};

// Opens a link for the local player's account. It never gives null: a failure is a link that has ended.
using Dialer = std::function<std::unique_ptr<ILink>(const std::string& gameVersion)>;

}
