#pragma once

#include <memory>
#include <string>
#include <tuple>

#include "engine/time.h"
#include "social/feed/player_feed_events.h"

namespace quintara::social {

// An entry of the players' feed, sent through the chat as custom type 5. Messages of the same player, kind and
// timestamp count as equal, whatever their details are.
struct PlayerFeedMessage {
    EPlayerFeedEvents Type() const {
        return std::visit([](const auto& value) { return value.type; }, event);
    }
    template<class T> const T* GetEvent() const { return std::get_if<T>(&event); }  // null for another kind

    friend bool operator==(const PlayerFeedMessage& a, const PlayerFeedMessage& b) { return a.Key() == b.Key(); }
    friend auto operator<=>(const PlayerFeedMessage& a, const PlayerFeedMessage& b) { return a.Key() <=> b.Key(); }

    // Both throw for events that are never sent, and reading also throws for an unknown kind.
    static void Transfer(engine::ByteWriter& bytes, const PlayerFeedMessage& message);
    static void Transfer(engine::ByteReader& bytes, PlayerFeedMessage& message);

    engine::DateTime timestamp;  // by the sender's clock
    std::string senderName, senderTag;
    PlayerFeedEvent event;

    std::tuple<engine::DateTime, const std::string&, EPlayerFeedEvents> Key() const {
        return {timestamp, senderTag, Type()};
    }
};

using SharedFeedMessage = std::shared_ptr<const PlayerFeedMessage>;

}
