#include "social/friends/player_status_message.h"

#include <algorithm>

#include "match/modes/game_mode.h"

namespace quintara::social {

using engine::ByteReader;
using engine::ByteWriter;
using enum EPlayerStatus;

namespace {

struct SentStatus {
    EPlayerStatus type;
    void (*write)(ByteWriter& bytes, const IPlayerStatus& status);
    SharedStatus (*read)(ByteReader& bytes);
};

template<class T, class Field> Field TypeOf(const Field T::*);

// `fields` must have the order of the constructor's parameters.
template<class T, auto... fields> constexpr SentStatus Sent(EPlayerStatus type) {
    return {type,
            [](ByteWriter& bytes, const IPlayerStatus& status) { bytes((static_cast<const T&>(status).*fields)...); },
            [](ByteReader& bytes) -> SharedStatus {
                return std::shared_ptr<T>(new T{bytes.Read<decltype(TypeOf(fields))>()...});
            }};
}
template<EPlayerStatus type> constexpr SentStatus Plain() {
    return {type, [](ByteWriter&, const IPlayerStatus&) {},
            [](ByteReader&) { return PlainPlayerStatus<type>::Instance(); }};
}

constexpr SentStatus sentStatuses[] = {
    Plain<MENU>(),
    Plain<DECKBUILDING>(),
    Plain<WATCHING_REPLAY>(),
    Plain<SKIN_MENU>(),
    Plain<KT_PLAY>(),
    Sent<PlayerProfilePlayerStatus, &PlayerProfilePlayerStatus::playerTag, &PlayerProfilePlayerStatus::playerName>(
        PLAYER_PROFILE),
    Sent<MatchPlayerStatus, &MatchPlayerStatus::matchType, &MatchPlayerStatus::opponentTag,
         &MatchPlayerStatus::opponentName>(MATCH),
    Sent<BossMatchPlayerStatus, &BossMatchPlayerStatus::areaId>(BOSS_MATCH),
    Sent<BossMatchResultPlayerStatus, &BossMatchResultPlayerStatus::areaId, &BossMatchResultPlayerStatus::result>(
        BOSS_MATCH_RESULT),
    Sent<MatchResultPlayerStatus, &MatchResultPlayerStatus::result, &MatchResultPlayerStatus::opponentName>(
        MATCH_RESULT),
    Sent<ClanMatchmakingPlayerStatus, &ClanMatchmakingPlayerStatus::targetPlayerTag>(CLAN_MATCHMAKING),
    Sent<FriendMatchmakingPlayerStatus, &FriendMatchmakingPlayerStatus::targetPlayerTag>(FRIEND_MATCHMAKING),
};

const SentStatus& Find(EPlayerStatus type) {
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
    message.status = Find(bytes.Read<EPlayerStatus>()).read(bytes);
}

}
