#pragma once

#include <string>

#include "core/messaging/binding.h"

namespace quintara::meta {
struct SharedSpellDeck;
}

namespace quintara::social {

// Hands links to other apps.
class SharingService : public core::IService {
public:
    // The name is that of a player of the match who shares it, and empty for anybody else.
    virtual void ShareReplay(const std::string& matchId, const std::string& version, const std::string& playerName) = 0;
    virtual void ShareSpellDeck(const meta::SharedSpellDeck& deck) = 0;
};

}
