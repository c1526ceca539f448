#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/bytes.h"
#include "meta/progression/decks/shared_spell_deck.h"
#include "player/match_data.h"

// The entries of a clan's log. Other members send them, so they can contain ids that this version of the game does not
// know.

namespace quintara::player {
class ClanMember;
struct SpellPointRequest;
}

namespace quintara::social {

struct ClanLogMessage;

enum class EClanLogTypes {
    Event = 0,
    Text = 1,
    SpellSharingRequest = 3,
    BattleRequest = 4,
    Replay = 5,
    SpellDeck = 6,
    Emote = 7,
    SpellRequestAnchor = 8
};

enum class EClanLogEvents { Join, Leave, Promotion, Demotion, Kick, AreaUnlocked, SkillRankReached };

namespace EventClanLogParams {
constexpr char AreaId[] = "areaId", HeroRank[] = "heroRank", HeroId[] = "heroId", SkinId[] = "skinId";
}

struct ClanLogMessageSender {
    static void Transfer(auto& bytes, auto& sender) { bytes(sender.timestamp, sender.tag, sender.name); }

    engine::DateTime timestamp;
    std::string tag, name;
};

struct EventClanLogMessage {
    struct Parameter {
        static void Transfer(auto& bytes, auto& parameter) { bytes(parameter.name, parameter.value); }
        std::string name, value;
    };

    static constexpr auto type = EClanLogTypes::Event;
    static void Transfer(auto& bytes, auto& event) {
        bytes(event.eventType, event.targetUserTag, event.targetUserName, event.parameters);
    }
    int GetInt(std::string_view name) const;  // 0 if it is missing or not a number
    void SetInt(std::string_view name, int value);

    EClanLogEvents eventType{};
    std::string targetUserTag, targetUserName;  // the member whom the event concerns, not always the sender
    std::vector<Parameter> parameters;
};

struct TextClanLogMessage {
    static constexpr auto type = EClanLogTypes::Text;
    static void Transfer(auto& bytes, auto& text) { bytes(text.memberLevel, text.message); }

    int memberLevel = 0;  // of the sender
    std::string message;
    // The texts that `ClanLog` has joined to this entry, oldest first.
    std::vector<std::shared_ptr<const ClanLogMessage>> parts;
};

struct EmoteClanLogMessage {
    static constexpr auto type = EClanLogTypes::Emote;
    static void Transfer(auto& bytes, auto& emote) { bytes(emote.emoteId); }

    int emoteId = 0;
};

struct ReplayClanLogMessage {
    static constexpr auto type = EClanLogTypes::Replay;
    static void Transfer(auto& bytes, auto& replay) { bytes(replay.match); }

    player::MatchData match;
};

struct SpellDeckClanLogMessage {
    static constexpr auto type = EClanLogTypes::SpellDeck;
    static void Transfer(auto& bytes, auto& deck) { bytes(deck.deck); }

    meta::SharedSpellDeck deck;
};

// Marks the place in the log where the sender's request for spell points is shown. It is not shown itself.
struct SpellRequestAnchorClanLogMessage {
    static constexpr auto type = EClanLogTypes::SpellRequestAnchor;
    static void Transfer(auto&, auto&) {}
};

// The next two are never sent. Each game creates them from its own data about the member.
struct SpellSharingClanLogMessage {
    static constexpr auto type = EClanLogTypes::SpellSharingRequest;

    std::shared_ptr<player::ClanMember> clanMember;
    std::shared_ptr<player::SpellPointRequest> request;
};
struct BattleRequestClanLogMessage {
    static constexpr auto type = EClanLogTypes::BattleRequest;

    std::shared_ptr<player::ClanMember> clanMember;
};

using ClanLogContent = std::variant<EventClanLogMessage, TextClanLogMessage, EmoteClanLogMessage, ReplayClanLogMessage,
                                    SpellDeckClanLogMessage, SpellRequestAnchorClanLogMessage,
                                    SpellSharingClanLogMessage, BattleRequestClanLogMessage>;

// Sent through the chat as custom type 7. Messages of the same member, kind and timestamp count as equal.
struct ClanLogMessage {
    EClanLogTypes Type() const {
        return std::visit([](const auto& value) { return value.type; }, content);
    }
    template<class T> const T* Get() const { return std::get_if<T>(&content); }  // null for another type

    // Both throw for a type that is never sent.
    static void Transfer(engine::ByteWriter& bytes, const ClanLogMessage& message);
    static void Transfer(engine::ByteReader& bytes, ClanLogMessage& message);

    friend bool operator==(const ClanLogMessage& a, const ClanLogMessage& b) {
        return a.Type() == b.Type() && a.sender.timestamp == b.sender.timestamp && a.sender.tag == b.sender.tag;
    }

    ClanLogMessageSender sender;
    ClanLogContent content;
    int messageIndex = 0;  // the order in which this game received the entries
    bool isRead = false;   // whether the local player has seen the entry since the start
};

}
