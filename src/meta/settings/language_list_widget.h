/*
 * Declares the language list, its cells and the data they show. The list gives a renderer its
 * callback on creation and takes it back on release, so a renderer is tied to the list only in
 * between. The owner of the list sets one callback, which receives the chosen definition.
 */
#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/ui/input/button.h"
#include "toolbox/layout/cell_renderer.h"
#include "ui/lists/dynamic_list.h"
#include "ui/localization/localization_service.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// The order of the fields matters, because SetLanguages builds the cell by position from the
// language and the flag. The pointer is not owned, so the definition must outlive the cell.
struct LanguageCellData {
    const ui::LanguageDefinition* language;
    bool isSelected;
};

class LanguageCellRenderer : public toolbox::DynamicCellRenderer<LanguageCellData> {
public:
    static void Describe(engine::Description<LanguageCellRenderer>& d);

    void SetSelectCallback(engine::Callback<const ui::LanguageDefinition*> callback) {
        selectCallback = std::move(callback);
    }

protected:
    void InitializeWidget() override;
    void OnDataApplied(LanguageCellData& cell) override;
    void OnDataUpdated() override;

private:
    void OnSelected();

    engine::Ref<ui::LocalizedTextComponent> languageNameTxt;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Animator> animator;
    engine::Callback<const ui::LanguageDefinition*> selectCallback;
};

// Lists the available languages, and after them those that are planned.
class LanguageListWidget : public ui::DynamicListWidget<std::shared_ptr<LanguageCellData>, LanguageCellRenderer> {
public:
    static void Describe(engine::Description<LanguageListWidget>& d);

    void SetLanguages(const std::vector<const ui::LanguageDefinition*>& languages,
                      const ui::LanguageDefinition* selectedLanguage);
    void SetSelectCallback(engine::Callback<const ui::LanguageDefinition*> callback) {
        selectCallback = std::move(callback);
    }

protected:
    void OnRendererCreated(LanguageCellRenderer& renderer) override;
    // Takes back the binding made in OnRendererCreated, so that a released renderer no longer
    // refers to this list.
    void OnRendererReleased(LanguageCellRenderer& renderer) override { renderer.SetSelectCallback(nullptr); }

private:
    // Reads the callback at the moment of the click, so the owner may set or replace it after the
    // renderers exist.
    void OnLanguageSelected(const ui::LanguageDefinition* language) { selectCallback(language); }

    engine::Callback<const ui::LanguageDefinition*> selectCallback;
};

}
