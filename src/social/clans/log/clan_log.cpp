/*
 * Keeps the entries of the clan log sorted and free of duplicates, drops old ones, and tells
 * listeners of the changes. A new message is first compared with the entries and with the texts
 * joined in them. A text then either joins the last entry or gets a new entry that holds it as its
 * first part; other messages are stored as they came. Duplicates are found by value, but entries
 * are looked up and removed by pointer.
 */
#include "social/clans/log/clan_log.h"

#include <algorithm>
#include <tuple>

namespace quintara::social {

static const TextClanLogMessage* TextOf(const ClanLogMessage& entry) { return entry.Get<TextClanLogMessage>(); }

// Appends a text to an entry. The entry shows each of its texts on a line of its own.
static void AddText(ClanLogMessage& entry, const SharedClanLogMessage& text) {
    auto& joined = std::get<TextClanLogMessage>(entry.content);
    joined.parts.push_back(text);
    // A part can arrive late, so text and level are rebuilt from the sorted parts: "hi" from 12:00
    // and "all" from 12:02 give "hi\nall\n" in either order of arrival.
    std::ranges::stable_sort(joined.parts, {}, [](const auto& part) { return part->sender.timestamp; });
    joined.message.clear();
    for (const auto& part : joined.parts) joined.message += TextOf(*part)->message + '\n';
    joined.memberLevel = TextOf(*joined.parts.back())->memberLevel;
    entry.isRead = false;
}

static bool HasPart(const ClanLogMessage& entry, const ClanLogMessage& text) {
    const TextClanLogMessage* const joined = TextOf(entry);
    return joined && std::ranges::any_of(joined->parts, [&](const auto& part) { return *part == text; });
}

bool ClanLog::ContainsMessage(const ClanLogMessage& message) const {
    return std::ranges::any_of(messages,
                               [&](const auto& entry) { return *entry == message || HasPart(*entry, message); });
}

// Finds the entry to which a text is appended: the last one, if it is a recent text of the same member. Otherwise null.
SharedClanLogMessage ClanLog::GetRootTextMessage(const ClanLogMessage& text) const {
    constexpr auto maxDelay = engine::TimeSpan::FromMinutes(3);
    const TextClanLogMessage* const joined = messages.empty() ? nullptr : TextOf(*messages.back());
    if (!joined || messages.back()->sender.tag != text.sender.tag) return nullptr;
    // The pause is measured from the latest part, not the first: texts at 12:00, 12:02 and 12:05
    // form one entry, while one at 12:09 starts another.
    return text.sender.timestamp - joined->parts.back()->sender.timestamp <= maxDelay ? messages.back() : nullptr;
}

int ClanLog::IndexOf(const SharedClanLogMessage& message) const {
    return static_cast<int>(std::ranges::find(messages, message) - messages.begin());
}

void ClanLog::AddMessage(const SharedClanLogMessage& message) {
    if (ContainsMessage(*message)) return;
    SharedClanLogMessage entry = message;
    if (TextOf(*message)) {
        if (const auto root = GetRootTextMessage(*message)) {
            AddText(*root, message);
            return MessageUpdatedEvent(IndexOf(root), message);
        }
        // The new entry takes sender and index from the first text, which itself stays unchanged
        // as a part.
        entry = std::make_shared<ClanLogMessage>(message->sender, TextClanLogMessage(), message->messageIndex);
        AddText(*entry, message);
    }
    if (std::ssize(messages) >= maxMessageCount) {
        const auto isNoRequest = [](const auto& old) {
            return old->Type() != EClanLogTypes::BattleRequest && old->Type() != EClanLogTypes::SpellSharingRequest;
        };
        // With 50 entries, the first one that is not a request goes. If all are requests, none
        // goes and the list grows to 51.
        const auto oldest = std::ranges::find_if(messages, isNoRequest);
        if (oldest != messages.end()) RemoveMessage(*oldest);
    }
    messages.push_back(entry);
    std::ranges::stable_sort(messages, {},
                             [](const auto& one) { return std::tuple(one->messageIndex, one->sender.timestamp); });
    // The index is looked up after the sort, because a late message may not be the last.
    MessageAddedEvent(entry, IndexOf(entry));
}

void ClanLog::RemoveMessage(const SharedClanLogMessage& message) {
    const SharedClanLogMessage removed = message;  // a copy, because `message` may refer to an element of the list
    if (std::erase(messages, removed) > 0) MessageRemovedEvent(removed);
}

void ClanLog::UpdateMessage(const SharedClanLogMessage& message) {
    const int index = IndexOf(message);
    if (index < std::ssize(messages)) MessageUpdatedEvent(index, message);
}

void ClanLog::RemoveMessages(const std::function<bool(const ClanLogMessage&)>& predicate) {
    // Walks through a copy, since each removal changes the list. Going from the end keeps the
    // indices of the entries still to be checked from shifting.
    for (const auto& message : std::vector(messages.rbegin(), messages.rend())) {
        if (predicate(*message)) RemoveMessage(message);
    }
}

void ClanLog::Clear() {
    messages.clear();
    ClearedEvent();
}

}
