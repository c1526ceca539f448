#pragma once

#include "ui/dialogs/keystroke_listener.h"

namespace quintara::tutorial {

// It is bound as ui::IGuidedTutorial, too, which is what the back key asks.
class TutorialService : public ui::IGuidedTutorial {
public:
    virtual bool IsDialogueTutorialActive() const = 0;
};

}
