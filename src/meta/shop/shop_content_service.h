#pragma once

#include "core/messaging/binding.h"

namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::meta {

class ShopContentService : public core::IService {
public:
    virtual bool IsHeroPurchasable(const player::CharacterDefinition& hero) const = 0;
};

}
