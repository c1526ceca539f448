#pragma once

#include "core/messaging/binding.h"
#include "toolbox/scene/singleton_component.h"

namespace quintara::ui {

// The back key does nothing while a tutorial leads the player from one button to the next. The tutorial binds this.
class IGuidedTutorial : public core::IService {
public:
    virtual bool IsGuidedTutorialActive() const = 0;
};

// Turns the back key into BackButtonPressedSignal. Nothing else raises it.
class KeystrokeListener : public toolbox::SingletonComponent<KeystrokeListener> {
public:
    static void Describe(engine::Description<KeystrokeListener>& d) { d.Base<Component>(); }

protected:
    void OnInstanceCreated() override;

private:
    void OnBackKey();
};

}
