#pragma once

#include <memory>
#include <string>
#include <tuple>
#include <utility>

#include "engine/time.h"
#include "social/feed/player_feed_events.h"

namespace quintara::social {

// An entry of the players' feed. It travels in the chat as custom type 5. Two are equal when the same player did the
// same kind of thing at the same moment, whatever it was in detail.
struct PlayerFeedMessage {
    EPlayerFeedEvents Type() const {
        return std::visit([](const auto& value) { return value.type; }, event);
    }
    template<class T> const T* GetEvent() const { return std::get_if<T>(&event); }  // null for another kind

    friend bool operator==(const PlayerFeedMessage& a, const PlayerFeedMessage& b) { return a.Key() == b.Key(); }
    friend auto operator<=>(const PlayerFeedMessage& a, const PlayerFeedMessage& b) { return a.Key() <=> b.Key(); }

    // Both throw for a kind of event that has no binary form, or none that this version knows.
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
