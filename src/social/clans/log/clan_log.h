#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/callback_list.h"
#include "social/clans/log/clan_log_message.h"

namespace quintara::social {

using SharedClanLogMessage = std::shared_ptr<ClanLogMessage>;

// The clan's log, in the order in which the messages arrived. Texts that a member writes within three minutes of each
// other are joined to one entry.
class ClanLog : public virtual engine::Living {
public:
    static constexpr int maxMessageCount = 50;  // entries with open requests are never dropped

    const std::vector<SharedClanLogMessage>& Messages() const { return messages; }

    void AddMessage(const SharedClanLogMessage& message);  // ignores duplicates
    void RemoveMessage(const SharedClanLogMessage& message);
    void UpdateMessage(const SharedClanLogMessage& message);  // only raises `MessageUpdatedEvent`
    void RemoveMessages(const std::function<bool(const ClanLogMessage&)>& predicate);
    void Clear();

    engine::CallbackList<SharedClanLogMessage, int> MessageAddedEvent;  // with its index
    engine::CallbackList<SharedClanLogMessage> MessageRemovedEvent;
    engine::CallbackList<int, SharedClanLogMessage> MessageUpdatedEvent;  // index first
    engine::CallbackList<> ClearedEvent;

private:
    bool ContainsMessage(const ClanLogMessage& message) const;
    SharedClanLogMessage GetRootTextMessage(const ClanLogMessage& text) const;
    int IndexOf(const SharedClanLogMessage& message) const;

    std::vector<SharedClanLogMessage> messages;
};

}
