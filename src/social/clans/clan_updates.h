#pragma once

#include <string>
#include <variant>

#include "backend/shared/clan_records.h"
#include "engine/bytes.h"

// The messages by which a member tells the others about a change of the clan. They apply it to their copies at once,
// and fetch the clan from the backend a little later.
namespace quintara::social {

// Transfers a backend record as JSON.
template<class T> struct AsJson {
    static void Transfer(engine::ByteWriter& bytes, const AsJson& record) { bytes(engine::ToJson(record.value)); }
    static void Transfer(engine::ByteReader& bytes, AsJson& record) {
        engine::FromJson(record.value, bytes.Read<std::string>());
    }
    T value;
};

struct MemberJoinedClanUpdate {
    static void Transfer(auto& bytes, auto& update) { bytes(update.memberData); }
    AsJson<backend::BackendClanMember> memberData;
};

struct MemberLeftClanUpdate {
    static void Transfer(auto& bytes, auto& update) { bytes(update.memberTag); }
    std::string memberTag;
};

struct MemberLevelClanUpdate {
    static void Transfer(auto& bytes, auto& update) { bytes(update.memberTag, update.memberLevel); }
    std::string memberTag;
    int memberLevel = 0;
};

struct RequestStartedClanUpdate {
    static void Transfer(auto& bytes, auto& update) { bytes(update.memberTag, update.request); }
    std::string memberTag;
    AsJson<backend::BackendSpellPointRequest> request;
};

struct SpellSharedClanUpdate {
    static void Transfer(auto& bytes, auto& update) { bytes(update.requestOwnerTag, update.totalPoints); }
    std::string requestOwnerTag;
    int totalPoints = 0;  // the sum that the owner has received so far
};

struct RequestCollectedClanUpdate {
    static void Transfer(auto& bytes, auto& update) { bytes(update.memberTag); }
    std::string memberTag;
};

struct ModifiedClanUpdate {
    static void Transfer(auto& bytes, auto& update) { bytes(update.data); }
    AsJson<backend::BackendClanModifyData> data;
};

struct MemberNameChangedClanUpdate {
    static void Transfer(auto& bytes, auto& update) { bytes(update.memberTag, update.newName); }
    std::string memberTag, newName;
};

// An update's index in this list is its code on the wire, so the order must not change.
using ClanUpdate =
    std::variant<MemberJoinedClanUpdate, MemberLeftClanUpdate, MemberLevelClanUpdate, RequestStartedClanUpdate,
                 SpellSharedClanUpdate, RequestCollectedClanUpdate, ModifiedClanUpdate, MemberNameChangedClanUpdate>;

// Sent through the chat as custom type 8.
struct ClanUpdateMessage {
    static void Transfer(engine::ByteWriter& bytes, const ClanUpdateMessage& message);
    static void Transfer(engine::ByteReader& bytes, ClanUpdateMessage& message);

    ClanUpdate update;
};

}
