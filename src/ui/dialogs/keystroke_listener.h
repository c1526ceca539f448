#pragma once

#include "toolbox/scene/singleton_component.h"

namespace quintara::ui {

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
