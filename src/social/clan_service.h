#pragma once

#include "core/messaging/binding.h"
#include "engine/description.h"

namespace quintara::social {

struct ClanDataConfig {
    static void Describe(engine::Description<ClanDataConfig>& d) {
        d.Field<&ClanDataConfig::creationCost>("CreationCost");
    }

    int creationCost = 0;
};

class ClanService : public core::IService {
public:
    virtual void SetConfig(const ClanDataConfig& config) = 0;
};

}
