#pragma once

namespace quintara::ui {

void RegisterClasses();  // registers the classes of all topics

// Each is defined in the classes.cpp of its topic's folder.
void RegisterDialogClasses();
void RegisterEffectClasses();
void RegisterListClasses();
void RegisterLocalizationClasses();
void RegisterSafeAreaClasses();
void RegisterSoundClasses();
void RegisterTabClasses();
void RegisterThemeClasses();
void RegisterVibrationClasses();
void RegisterWidgetClasses();

}
