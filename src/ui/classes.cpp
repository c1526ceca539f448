/*
 * Calls the registration function of each UI topic in turn, so a new topic needs its own call
 * here.
 */
#include "ui/classes.h"

namespace quintara::ui {

void RegisterClasses() {
    RegisterDialogClasses();
    RegisterEffectClasses();
    RegisterListClasses();
    RegisterLocalizationClasses();
    RegisterSafeAreaClasses();
    RegisterSoundClasses();
    RegisterTabClasses();
    RegisterThemeClasses();
    RegisterVibrationClasses();
    RegisterWidgetClasses();
}

}
