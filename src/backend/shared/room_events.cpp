/*
 * Converts the typed room messages to lists of plain values and back, and seals such lists for
 * sending. A message passes through ToObject and Seal on one side, then through Open and From on
 * the other. Items are found by position, so the order in ToObject has to match the indexes in
 * From.
 */
#include "backend/shared/room_events.h"

namespace quintara::backend {

using PlainValues = std::vector<PlainValue>;

// Null if the content has no such item, or if it has another type.
template<class T> static const T* FindEventItem(const PlainObject& content, std::size_t index) {
    const auto* const items = std::get_if<PlainValues>(&content);
    // The type has to match exactly: an int32 1 is not found as a float.
    return items && index < items->size() ? std::get_if<T>(&(*items)[index]) : nullptr;
}

template<class T> static const T& EventItem(const PlainObject& content, std::size_t index) {
    if (const T* const item = FindEventItem<T>(content, index)) return *item;
    throw engine::DataError("Item " + std::to_string(index) + " of the event is missing or has a wrong type");
}

MatchRequest MatchRequest::From(const PlainObject& content) {
    MatchRequest request{EventItem<std::string>(content, 0), EventItem<int>(content, 1)};
    // A third item of another type counts as no bot, without an error.
    if (const auto* const bot = FindEventItem<std::string>(content, 2)) request.bot = *bot;
    return request;
}

PlainObject MatchRequest::ToObject() const {
    return bot ? PlainValues{playerId, heroId, *bot} : PlainValues{playerId, heroId};
}

DeckChoice DeckChoice::From(const PlainObject& content) { return {EventItem<int>(content, 0)}; }

// Braces make a list with the index as its one item; PlainValues(3) would be three nulls.
PlainObject DeckChoice::ToObject() const { return PlainValues{deckIndex}; }

FinishReport FinishReport::From(const PlainObject& content) {
    const auto* const text = FindEventItem<std::string>(content, 2);
    return {EventItem<int>(content, 0), EventItem<float>(content, 1), text ? *text : ""};
}

PlainObject FinishReport::ToObject() const { return PlainValues{winner, winnerHealth, text}; }

EventEnvelope::EventEnvelope(std::string key) : encrypter(std::move(key)) {}

sdk::AnyValue EventEnvelope::Seal(const std::optional<PlainObject>& content) const {
    if (!content) return {};
    const std::string sealed = encrypter.EncryptObject(*content);
    return engine::Bytes(sealed.begin(), sealed.end());
}

std::optional<PlainObject> EventEnvelope::Open(const sdk::AnyValue& content) const {
    // Mirrors Seal, which passes missing content on as an unencrypted null.
    if (std::holds_alternative<std::monostate>(content)) return std::nullopt;
    const auto* const sealed = std::get_if<engine::Bytes>(&content);
    if (!sealed) throw engine::DataError("The content of the event is not encrypted");
    return encrypter.DecryptToObject({reinterpret_cast<const char*>(sealed->data()), sealed->size()});
}

}
