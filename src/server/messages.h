#pragma once

#include "server/call.h"

// What the server tells a player at the login, with or without a reward. Only reading a message pays the reward.
namespace quintara::server {

void SendMessage(const Call& call, Account& receiver, Message message);  // sets its id and its moment
backend::BackendMessages MessagesOf(Call& call, Account& account);

}
