/*
 * Gives access to an event's named integer parameters and turns log entries into bytes and back.
 * Both directions use the order sender, type, content, so a change to one needs the same change in
 * the other. When reading, the type decides which alternative of the variant follows; one that is
 * unknown or never sent throws a DataError.
 */
#include "social/clans/log/clan_log_message.h"

#include <algorithm>

#include "engine/enum_names.h"
#include "engine/text.h"

namespace quintara::social {

int EventClanLogMessage::GetInt(std::string_view name) const {
    const auto found = std::ranges::find(parameters, name, &Parameter::name);
    if (found == parameters.end()) return 0;
    return engine::ParseNumber<int>(found->value).value_or(0);
}

void EventClanLogMessage::SetInt(std::string_view name, int value) {
    // Every parameter of this name goes first, since GetInt takes the first match and would
    // otherwise still find the old value.
    std::erase_if(parameters, [&](const Parameter& parameter) { return parameter.name == name; });
    parameters.push_back({std::string(name), std::to_string(value)});
}

namespace {

template<class T> constexpr bool IsSent =
    T::type != EClanLogTypes::SpellSharingRequest&& T::type != EClanLogTypes::BattleRequest;

[[noreturn]] void ThrowNeverSent(EClanLogTypes type) {
    throw engine::DataError("A clan's log has no message of the type " + engine::EnumName(type));
}

template<class T> bool ReadContent(engine::ByteReader& bytes, EClanLogTypes type, ClanLogContent& content) {
    // The types that are never sent have no Transfer, so reading them must not even be compiled.
    if constexpr (IsSent<T>) {
        if (T::type == type) content = bytes.Read<T>();
        return T::type == type;
    }
    return false;
}

template<class... T>
ClanLogContent ReadContent(engine::ByteReader& bytes, EClanLogTypes type, std::type_identity<std::variant<T...>>) {
    ClanLogContent content;
    // The fold stops at the first matching type, so the content is read at most once.
    if (!(ReadContent<T>(bytes, type, content) || ...)) ThrowNeverSent(type);
    return content;
}

}

void ClanLogMessage::Transfer(engine::ByteWriter& bytes, const ClanLogMessage& message) {
    bytes(message.sender, message.Type());
    std::visit(
        [&]<class T>(const T& content) {
            if constexpr (IsSent<T>)
                bytes(content);
            else
                ThrowNeverSent(T::type);
        },
        message.content);
}

void ClanLogMessage::Transfer(engine::ByteReader& bytes, ClanLogMessage& message) {
    bytes(message.sender);
    const auto type = bytes.Read<EClanLogTypes>();
    message.content = ReadContent(bytes, type, std::type_identity<ClanLogContent>{});
}

}
