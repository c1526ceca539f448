/*
 * Turns a player status into bytes for the chat and back. The type goes first, then the fields of
 * that type. Both Transfer methods look up the same table, so writing and reading stay in step,
 * and a type without a row is treated as offline. Changing the order of fields in the table
 * changes the bytes, so the games of both players must agree on it.
 */
#include "social/friends/player_status_message.h"

#include <algorithm>

#include "match/modes/game_mode.h"

namespace quintara::social {

using engine::ByteReader;
using engine::ByteWriter;
using enum player::EPlayerStatus;

namespace {

struct SentStatus {
    player::EPlayerStatus type;
    void (*write)(ByteWriter& bytes, const player::IPlayerStatus& status);
    player::SharedStatus (*read)(ByteReader& bytes);
};

// Has no body, as it serves only inside decltype: from a pointer to a member it yields the
// member's type without const.
template<class T, class Field> Field TypeOf(const Field T::*);

// `fields` must have the order of the constructor's parameters.
template<class T, auto... fields> constexpr SentStatus Sent(player::EPlayerStatus type) {
    return {type,
            [](ByteWriter& bytes, const player::IPlayerStatus& status) {
                // The cast isn't checked. It holds because Find chose this function by the
                // status's own Type, so a class must return the type of its row.
                bytes((static_cast<const T&>(status).*fields)...);
            },
            [](ByteReader& bytes) -> player::SharedStatus {
                // Braces make the reads run from left to right. As arguments of a call such as
                // make_shared their order would be open, and fields could be swapped.
                return std::shared_ptr<T>(new T{bytes.Read<decltype(TypeOf(fields))>()...});
            }};
}
// Sends nothing beyond the type, and reading returns the shared instance.
template<player::EPlayerStatus type> constexpr SentStatus Plain() {
    return {type, [](ByteWriter&, const player::IPlayerStatus&) {},
            [](ByteReader&) { return player::PlainPlayerStatus<type>::Instance(); }};
}

// A new status with data needs a row here, or its data isn't sent and it reads as offline. MATCH,
// for example, sends its type, then matchType, opponentTag and opponentName.
constexpr SentStatus sentStatuses[] = {
    Plain<MENU>(),
    Plain<DECKBUILDING>(),
    Plain<WATCHING_REPLAY>(),
    Plain<SKIN_MENU>(),
    Plain<KT_PLAY>(),
    Sent<player::PlayerProfilePlayerStatus, &player::PlayerProfilePlayerStatus::playerTag,
         &player::PlayerProfilePlayerStatus::playerName>(PLAYER_PROFILE),
    Sent<player::MatchPlayerStatus, &player::MatchPlayerStatus::matchType, &player::MatchPlayerStatus::opponentTag,
         &player::MatchPlayerStatus::opponentName>(MATCH),
    Sent<player::BossMatchPlayerStatus, &player::BossMatchPlayerStatus::areaId>(BOSS_MATCH),
    Sent<player::BossMatchResultPlayerStatus, &player::BossMatchResultPlayerStatus::areaId,
         &player::BossMatchResultPlayerStatus::result>(BOSS_MATCH_RESULT),
    Sent<player::MatchResultPlayerStatus, &player::MatchResultPlayerStatus::result,
         &player::MatchResultPlayerStatus::opponentName>(MATCH_RESULT),
    Sent<player::ClanMatchmakingPlayerStatus, &player::ClanMatchmakingPlayerStatus::targetPlayerTag>(CLAN_MATCHMAKING),
    Sent<player::FriendMatchmakingPlayerStatus, &player::FriendMatchmakingPlayerStatus::targetPlayerTag>(
        FRIEND_MATCHMAKING),
};

const SentStatus& Find(player::EPlayerStatus type) {
    static constexpr SentStatus offline = Plain<OFFLINE>();
    const auto* const found = std::ranges::find(sentStatuses, type, &SentStatus::type);
    return found == std::end(sentStatuses) ? offline : *found;
}

}

void PlayerStatusMessage::Transfer(ByteWriter& bytes, const PlayerStatusMessage& message) {
    bytes(message.status->Type());
    Find(message.status->Type()).write(bytes, *message.status);
}

void PlayerStatusMessage::Transfer(ByteReader& bytes, PlayerStatusMessage& message) {
    message.status = Find(bytes.Read<player::EPlayerStatus>()).read(bytes);
}

}
