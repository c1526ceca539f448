/*
 * Turns feed messages into bytes and back. Both directions use the same order: time, sender's tag,
 * sender's name, kind, then the fields of the event. The kind precedes these fields because it
 * tells the reader which struct to create.
 */
#include "social/feed/player_feed_message.h"

#include "engine/enum_names.h"

namespace quintara::social {

namespace {

constexpr bool HasBytes(EPlayerFeedEvents type) { return type != EPlayerFeedEvents::SeasonResultBatch; }

[[noreturn]] void ThrowUnsupported(EPlayerFeedEvents type) {
    throw engine::DataError("FeedEventType not supported: " + engine::EnumName(type));
}

// Returns true only if this struct matches and was read, which ends the search in the caller.
// Structs of other kinds leave the bytes untouched. A season batch matches but returns false, so
// it reaches ThrowUnsupported like an unknown kind.
template<class E> bool ReadEvent(engine::ByteReader& bytes, EPlayerFeedEvents type, PlayerFeedEvent& event) {
    if (E::type != type) return false;
    if constexpr (HasBytes(E::type)) event = bytes.Read<E>();
    return HasBytes(type);
}

template<class... E>
PlayerFeedEvent ReadEvent(engine::ByteReader& bytes, EPlayerFeedEvents type, std::type_identity<std::variant<E...>>) {
    PlayerFeedEvent event;
    if (!(ReadEvent<E>(bytes, type, event) || ...)) ThrowUnsupported(type);
    return event;
}

}

void PlayerFeedMessage::Transfer(engine::ByteWriter& bytes, const PlayerFeedMessage& message) {
    bytes(message.timestamp, message.senderTag, message.senderName, message.Type());
    std::visit(
        [&]<class E>(const E& event) {
            if constexpr (HasBytes(E::type))
                bytes(event);
            else
                ThrowUnsupported(E::type);
        },
        message.event);
}

void PlayerFeedMessage::Transfer(engine::ByteReader& bytes, PlayerFeedMessage& message) {
    bytes(message.timestamp, message.senderTag, message.senderName);
    const auto type = bytes.Read<EPlayerFeedEvents>();
    message.event = ReadEvent(bytes, type, std::type_identity<PlayerFeedEvent>{});
}

}
