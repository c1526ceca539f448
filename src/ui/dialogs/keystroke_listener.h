#pragma once

#include "core/messaging/binding.h"
#include "toolbox/scene/singleton_component.h"

namespace quintara::ui {

// Bound by the tutorial. The back key does nothing while a tutorial guides the player from one button to the next.
// During a dialogue, which lies over all dialogs, it only goes on to the next line.
class IGuidedTutorial : public core::IService {
public:
    virtual bool IsGuidedTutorialActive() const = 0;
    virtual bool IsDialogueTutorialActive() const = 0;
};

// Raises BackButtonPressedSignal for the back key. Nothing else raises it.
class KeystrokeListener : public toolbox::SingletonComponent<KeystrokeListener> {
public:
    static void Describe(engine::Description<KeystrokeListener>& d) { d.Base<Component>(); }

protected:
    void OnInstanceCreated() override;

private:
    void OnBackKey();
};

}
