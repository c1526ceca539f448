#pragma once

#include "engine/transform.h"
#include "ui/dialogs/adialog.h"

namespace quintara::ui {
class LanguageDefinition;
}

namespace quintara::meta {

class LanguageListWidget;
class LanguageSelectionDialog;

struct LanguageSelectionDialogContext : ui::DialogContext<LanguageSelectionDialog> {
    explicit LanguageSelectionDialogContext(engine::Vector2 pivotPosition = {}) : pivotPosition(pivotPosition) {}

    engine::Vector2 pivotPosition;  // the world position of the list
};

// Lets the player choose the language from a list next to the button that opened it.
class LanguageSelectionDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<LanguageSelectionDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;

private:
    void OnLanguageSelected(const ui::LanguageDefinition* language);

    engine::Ref<engine::Transform> pivot;
    engine::Ref<LanguageListWidget> listWidget;
};

}
