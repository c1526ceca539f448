#pragma once

#include "core/messaging/binding.h"

namespace quintara::meta {

class IGameEventModel : public core::IModel {
public:
    virtual void SetFocusedEventUpdateInterval(int seconds) = 0;
};

}
