#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/callback_list.h"
#include "social/clans/log/clan_log_message.h"

namespace quintara::social {

using SharedClanLogMessage = std::shared_ptr<ClanLogMessage>;

// The history of a clan, in the order in which it came. What a member writes within three minutes is one entry.
class ClanLog : public virtual engine::Living {
public:
    static constexpr int maxMessageCount = 50;  // open requests don't count

    const std::vector<SharedClanLogMessage>& Messages() const { return messages; }

    void AddMessage(const SharedClanLogMessage& message);  // ignores what it has already
    void RemoveMessage(const SharedClanLogMessage& message);
    void UpdateMessage(const SharedClanLogMessage& message);  // has it shown again
    void RemoveMessages(const std::function<bool(const ClanLogMessage&)>& predicate);
    void Clear();

    engine::CallbackList<SharedClanLogMessage, int> MessageAddedEvent;  // with its place
    engine::CallbackList<SharedClanLogMessage> MessageRemovedEvent;
    engine::CallbackList<int, SharedClanLogMessage> MessageUpdatedEvent;  // its place first
    engine::CallbackList<> ClearedEvent;

private:
    bool ContainsMessage(const ClanLogMessage& message) const;
    SharedClanLogMessage GetRootTextMessage(const ClanLogMessage& text) const;
    int IndexOf(const SharedClanLogMessage& message) const;

    std::vector<SharedClanLogMessage> messages;
};

}
