/*
 * Models a player's current activity as immutable objects behind one interface, shared as pointers
 * to const. Activities without data are instances of one template, while the others are classes
 * whose const fields are set at construction. A change of activity therefore means passing on
 * another object, never editing the current one. The two signals at the end carry these objects:
 * one for the local player, the other for a friend, together with the status that he had before.
 */
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/signal.h"
#include "match/engine/match_result.h"
#include "ui/localization/localized_text.h"

namespace quintara::match {
// A scoped enum declared like this has int as its underlying type, so a status can hold it by
// value without the full definition. The definition must keep int.
enum class EMatchTypes;
}

// What a player is doing, as his friends and clan mates see it.
namespace quintara::player {

// The numbers are written out, so adding or moving an entry does not change the others. IsOnline
// treats every value except OFFLINE as online.
enum class EPlayerStatus {
    OFFLINE = 0,
    MENU = 10,
    MATCH = 11,
    DECKBUILDING = 12,
    BOSS_MATCH = 13,
    WATCHING_REPLAY = 14,
    SKIN_MENU = 15,
    PLAYER_PROFILE = 16,
    KT_PLAY = 17,
    MATCH_RESULT = 23,
    CLAN_MATCHMAKING = 24,
    FRIEND_MATCHMAKING = 25,
    BOSS_MATCH_RESULT = 26,
};

class IPlayerStatus {
public:
    virtual ~IPlayerStatus() = default;
    virtual EPlayerStatus Type() const = 0;
    // The text is made anew on each call, because it can depend on the local user as well as on
    // the status.
    virtual ui::SharedText GetText(std::string_view friendTag) const = 0;  // the tag of the player who has this status

    bool IsOnline() const { return Type() != EPlayerStatus::OFFLINE; }
};
using SharedStatus = std::shared_ptr<const IPlayerStatus>;

// Not a member of the template below, so that the texts and their dependencies stay out of this
// header.
ui::SharedText PlainStatusText(EPlayerStatus type, std::string_view friendTag);

// A status without data. All players with this status share one instance.
template<EPlayerStatus type> class PlainPlayerStatus : public IPlayerStatus {
public:
    static SharedStatus Instance() {
        // Created at the first call, which C++ makes safe across threads and independent of the
        // order in which static objects start up.
        static const SharedStatus instance = std::make_shared<PlainPlayerStatus>();
        return instance;
    }
    EPlayerStatus Type() const override { return type; }
    ui::SharedText GetText(std::string_view friendTag) const override { return PlainStatusText(type, friendTag); }
};
// Its text can also say that a version is too old.
using OfflinePlayerStatus = PlainPlayerStatus<EPlayerStatus::OFFLINE>;
using MenuPlayerStatus = PlainPlayerStatus<EPlayerStatus::MENU>;
using DeckbuildingPlayerStatus = PlainPlayerStatus<EPlayerStatus::DECKBUILDING>;
using ReplayPlayerStatus = PlainPlayerStatus<EPlayerStatus::WATCHING_REPLAY>;
using SkinMenuPlayerStatus = PlainPlayerStatus<EPlayerStatus::SKIN_MENU>;
using KTplayPlayerStatus = PlainPlayerStatus<EPlayerStatus::KT_PLAY>;  // the community overlay is open

// The player looks at somebody's profile. An empty tag stands for the player's own.
class PlayerProfilePlayerStatus : public IPlayerStatus {
public:
    PlayerProfilePlayerStatus(std::string playerTag, std::string playerName)
        : playerTag(std::move(playerTag)),
          playerName(std::move(playerName)) {}
    // Makes a new object on each call, unlike Instance above, so compare the type or the tag and
    // not the pointers. The empty tag alone selects the text, and the name is not read.
    static SharedStatus OwnProfile() { return std::make_shared<PlayerProfilePlayerStatus>("", ""); }
    EPlayerStatus Type() const override { return EPlayerStatus::PLAYER_PROFILE; }
    ui::SharedText GetText(std::string_view friendTag) const override;

    const std::string playerTag, playerName;
};

// The player waits for a friendly match against one other player, or against anybody if the target is empty.
class IMatchmakingPlayerStatus : public IPlayerStatus {
public:
    explicit IMatchmakingPlayerStatus(std::string targetPlayerTag) : targetPlayerTag(std::move(targetPlayerTag)) {}
    // With an empty target this is true for any tag. With target "A" it is true for "A" and false
    // for "B".
    bool IsChallenged(std::string_view tag) const { return targetPlayerTag.empty() || targetPlayerTag == tag; }

    const std::string targetPlayerTag;
};

// Its text depends on the target: an open invitation, a challenge to the reader, or plain
// availability.
class FriendMatchmakingPlayerStatus : public IMatchmakingPlayerStatus {
public:
    using IMatchmakingPlayerStatus::IMatchmakingPlayerStatus;
    EPlayerStatus Type() const override { return EPlayerStatus::FRIEND_MATCHMAKING; }
    ui::SharedText GetText(std::string_view friendTag) const override;
};

// Its text is the same for every target, so use IsChallenged to learn whom the player waits for.
class ClanMatchmakingPlayerStatus : public IMatchmakingPlayerStatus {
public:
    using IMatchmakingPlayerStatus::IMatchmakingPlayerStatus;
    EPlayerStatus Type() const override { return EPlayerStatus::CLAN_MATCHMAKING; }
    ui::SharedText GetText(std::string_view friendTag) const override;
};

class MatchPlayerStatus : public IPlayerStatus {
public:
    MatchPlayerStatus(match::EMatchTypes matchType, std::string opponentTag, std::string opponentName)
        : matchType(matchType),
          opponentTag(std::move(opponentTag)),
          opponentName(std::move(opponentName)) {}
    EPlayerStatus Type() const override { return EPlayerStatus::MATCH; }
    ui::SharedText GetText(std::string_view friendTag) const override;

    // The status text uses neither the match type nor the opponent's tag. They are there for code
    // that holds the status.
    const match::EMatchTypes matchType;
    // An empty name is allowed and selects a text without a name.
    const std::string opponentTag, opponentName;
};

class BossMatchPlayerStatus : public IPlayerStatus {
public:
    explicit BossMatchPlayerStatus(int areaId) : areaId(areaId) {}
    EPlayerStatus Type() const override { return EPlayerStatus::BOSS_MATCH; }
    ui::SharedText GetText(std::string_view friendTag) const override;

    // The area's id, which GetText converts to the number on display.
    const int areaId;
};

// The player looks at the result of a match.
class MatchResultPlayerStatus : public IPlayerStatus {
public:
    MatchResultPlayerStatus(match::EMatchResults result, std::string opponentName)
        : result(result),
          opponentName(std::move(opponentName)) {}
    EPlayerStatus Type() const override { return EPlayerStatus::MATCH_RESULT; }
    ui::SharedText GetText(std::string_view friendTag) const override;

    // May lie outside the enum's known values, in which case GetText returns an empty text.
    const match::EMatchResults result;
    const std::string opponentName;
};

class BossMatchResultPlayerStatus : public IPlayerStatus {
public:
    BossMatchResultPlayerStatus(int areaId, match::EMatchResults result) : areaId(areaId), result(result) {}
    EPlayerStatus Type() const override { return EPlayerStatus::BOSS_MATCH_RESULT; }
    ui::SharedText GetText(std::string_view friendTag) const override;

    const int areaId;
    const match::EMatchResults result;
};

struct FriendOnlineStatus {
    std::string friendTag;
    // Both start as the shared offline object and not as null, so a new entry can be read at once.
    // OFFLINE followed by MENU means that the friend has come online.
    SharedStatus status = OfflinePlayerStatus::Instance(), previousStatus = OfflinePlayerStatus::Instance();
};

class ChangeClientOnlineStatusSignal : public engine::Signal<SharedStatus> {};  // publishes the local player's status
// Passes a reference, so a handler that wants to keep the change should copy it. The copy is
// cheap, since it shares the status objects.
class FriendOnlineStatusChangedSignal : public engine::Signal<const FriendOnlineStatus&> {};

}
