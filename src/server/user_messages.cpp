/*
 * Keeps messages in the receiver's account, lists them for the game, and pays their rewards on a
 * read request. Such a request goes to the event messages first; only if they do not take the id
 * is the account's own list searched. Reading a message from that list removes it, so its rewards
 * are paid once.
 */
#include "server/user_messages.h"

#include <algorithm>

#include "engine/secrets.h"
#include "server/economy.h"
#include "server/game_events.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;

// The answer can only contain one reward id, so it has that of the first reward.
static void PayMessage(Call& call, Account& account, const std::string& id, BackendRewardResult& result) {
    const auto message = std::ranges::find(account.messages, id, &Message::id);
    Require(message != account.messages.end(), EBackendErrorCode::NotExisting);
    // The rewards are moved out first, because the erase destroys the message and invalidates the
    // iterator.
    const std::vector<int> rewards = std::move(message->rewards);
    account.messages.erase(message);
    for (const int rewardId : rewards) {
        const auto* const reward = call.database.GetRewardDefinition(rewardId);
        if (!reward) continue;  // may have been removed from the game database
        // If the rewards are 7, 12 and 15 and 7 is no longer defined, the answer has the id 12,
        // while 12 and 15 are both granted.
        if (result.definitionId == 0) result.definitionId = rewardId;
        Grant(call, account, *reward, result);
    }
}

static BackendRewardResult ReadMessage(Call& call, const BackendString& body) {
    Account& account = call.Caller();
    BackendRewardResult result;
    if (!PayEventMessage(call, account, body.value, result)) PayMessage(call, account, body.value, result);
    // Written after the payment, so that the answer describes the account with its rewards.
    result.user = ToBackendUser(call, account);
    return result;
}

void SendMessage(const Call& call, Account& receiver, Message message) {
    message.id = engine::RandomHex(8);
    message.sentAt = call.now;
    receiver.messages.push_back(std::move(message));
}

BackendMessages MessagesOf(Call& call, Account& account) {
    BackendMessages messages{EventMessages(call, account)};
    for (const Message& message : account.messages) {
        BackendUserMessage& told = messages.userMessages.emplace_back();
        told = {.messageId = message.id, .messageType = message.type, .receiveDate = std::to_string(message.sentAt)};
        for (const auto& [key, value] : message.parameters) told.customParams.push_back({key, value});
    }
    return messages;
}

void BindMessages(Handlers& handlers) { handlers.Bind(routes.readMessage, ReadMessage); }

}
