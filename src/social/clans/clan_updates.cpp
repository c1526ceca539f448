/*
 * Writes a clan update as its index in ClanUpdate followed by its fields, and uses that index to
 * choose the type when reading.
 */
#include "social/clans/clan_updates.h"

namespace quintara::social {

template<class... T>
static ClanUpdate ReadUpdate(engine::ByteReader& bytes, int number, std::type_identity<std::variant<T...>>) {
    ClanUpdate update;
    int next = 0;
    // Counts through the types until one matches: number 2 skips two types and reads a
    // MemberLevelClanUpdate. A negative number, or one past the last type, matches none and
    // throws.
    if (!((number == next++ && (update = bytes.Read<T>(), true)) || ...))
        throw engine::DataError("An unknown update of the clan");
    return update;
}

void ClanUpdateMessage::Transfer(engine::ByteWriter& bytes, const ClanUpdateMessage& message) {
    bytes(static_cast<int>(message.update.index()));
    std::visit([&](const auto& update) { bytes(update); }, message.update);
}

void ClanUpdateMessage::Transfer(engine::ByteReader& bytes, ClanUpdateMessage& message) {
    const int number = bytes.Read<int>();
    message.update = ReadUpdate(bytes, number, std::type_identity<ClanUpdate>{});
}

}
