#pragma once

#include "core/messaging/binding.h"

namespace quintara::meta {
struct SharedSpellDeck;
}

namespace quintara::social {

class ClanChatService : public core::IService {
public:
    virtual void ShareSpellDeck(const meta::SharedSpellDeck& deck) = 0;  // nothing without a clan
};

}
