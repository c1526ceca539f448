/*
 * Declares the service interface through which a hero's skin is set, answering with a promise.
 */
#pragma once

#include "core/messaging/binding.h"
#include "engine/promise.h"

namespace quintara::player {
class HeroSkin;
}

namespace quintara::backend {

class IHeroRequests : public core::IService {
public:
    virtual engine::Promise<> SetHeroSkin(const player::HeroSkin& skin, bool withIndicator) = 0;
};

}
