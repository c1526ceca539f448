/*
 * Makes the localization definitions and the localized text component known to the engine's
 * Classes, spread over three Register calls in one function.
 */
#include "ui/classes.h"

#include "ui/localization/fonts.h"
#include "ui/localization/languages.h"
#include "ui/localization/localization_service.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::ui {

void RegisterLocalizationClasses() {
    engine::Classes::Register<LocalizationConfig, LocalizationDefinition, LanguageDefinition, CustomTagDefinition>();
    engine::Classes::Register<LocalizedTextComponent>();
    engine::Classes::Register<FontDefinition, FontIdLookUpDefinition, DevTranslationDefinition>();
}

}
