#pragma once

#include "core/messaging/binding.h"

namespace quintara::tutorial {

class TutorialService : public core::IService {
public:
    virtual bool IsGuidedTutorialActive() const = 0;  // it leads the player from one button to the next
};

}
