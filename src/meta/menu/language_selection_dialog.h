#pragma once

#include "meta/menu/language_selection.h"
#include "ui/dialogs/adialog.h"

namespace quintara::ui {

// Lets the player choose the language from a list beside the button that opened it.
class LanguageSelectionDialog : public ADialog {
public:
    static void Describe(engine::Description<LanguageSelectionDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;

private:
    void OnLanguageSelected(const LanguageDefinition* language);

    engine::Ref<engine::Transform> pivot;
    engine::Ref<meta::LanguageListWidget> listWidget;
};

}
