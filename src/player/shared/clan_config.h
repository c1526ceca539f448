/*
 * Binds the cost of a new clan to the data key "CreationCost", with a default.
 */
#pragma once

#include "engine/description.h"

namespace quintara::player {

struct ClanDataConfig {
    static void Describe(engine::Description<ClanDataConfig>& d) {
        d.Field<&ClanDataConfig::creationCost>("CreationCost");
    }

    int creationCost = 20000;  // in soft currency
};

}
