#pragma once

#include "app/services/random_generator.h"
#include "core/messaging/binding.h"
#include "match/players/player_map.h"

namespace quintara::match {

// Everything random in a match is drawn from its players' generators, in the same order on every device. The devices
// compare how much each has given.
class MatchRandomizeModel : public core::IModel {
public:
    app::RandomGenerator& GetRandomizer(const QuintaraPlayer* player);
    void Reset(const std::vector<QuintaraPlayer*>& players);  // gives all of them new ones

private:
    PlayerMap<std::unique_ptr<app::RandomGenerator>> randomizers;
};

}
