#pragma once

#include "app/services/random_generator.h"
#include "core/messaging/binding.h"
#include "match/players/player_map.h"

namespace quintara::match {

// All random numbers of a match come from its players' generators, in the same order on every device. The devices
// compare how many each generator has drawn.
class MatchRandomizeModel : public core::IModel {
public:
    app::RandomGenerator& GetRandomizer(const QuintaraPlayer* player);
    void Reset(const std::vector<QuintaraPlayer*>& players);  // replaces all generators

private:
    PlayerMap<std::unique_ptr<app::RandomGenerator>> randomizers;
};

}
