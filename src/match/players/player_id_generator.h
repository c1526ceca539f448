#pragma once

#include <cstdint>

#include "core/messaging/binding.h"
#include "match/players/player_id.h"

namespace quintara::match {

// Makes ids for players without an account, such as the opponent in the tutorial.
class PlayerIdGenerator : public core::IService {
public:
    PlayerId GenerateId();

private:
    std::int64_t lastTicks = 0;
    int index = 0;  // distinguishes ids that are made at the same time
};

}
