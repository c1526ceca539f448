/*
 * Declares the service that tells how many other clan members are online.
 */
#pragma once

#include <vector>

#include "core/messaging/binding.h"
#include "social/chat_model.h"

namespace quintara::social {

class ClanChatService : public core::IService {
public:
    int GetOnlineMemberCount() const;  // without the local player
};

}
