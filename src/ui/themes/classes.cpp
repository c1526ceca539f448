/*
 * Registers the concrete theme classes; the abstract AMenuThemeView is left out.
 */
#include "ui/classes.h"

#include "ui/themes/menu_themes.h"

namespace quintara::ui {

void RegisterThemeClasses() {
    engine::Classes::Register<ThemeConfig, MenuThemeDefinition, MenuThemeGraphic, MenuThemeVisual>();
}

}
