#pragma once

#include "server/call.h"

// Messages to players, with or without rewards. A reward is only paid when the player reads the message.
namespace quintara::server {

void SendMessage(const Call& call, Account& receiver, Message message);  // sets the message's id and time
backend::BackendMessages MessagesOf(Call& call, Account& account);

}
