/*
 * Defines a list of cheats and the cell for one entry. OnDataApplied sets the label when a cell
 * gets its data, and the click handler added in InitializeWidget executes it. The title is set
 * separately from the entries.
 */
#pragma once

#include "cheats/cheat_kinds.h"
#include "engine/ui/input/button.h"
#include "toolbox/layout/cell_renderer.h"
#include "ui/lists/dynamic_list.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::cheats {

class CheatSelectionCell : public toolbox::DynamicCellRenderer<CheatSelectionData> {
public:
    static void Describe(engine::Description<CheatSelectionCell>& d);

protected:
    void InitializeWidget() override;
    void OnDataApplied(CheatSelectionData& data) override { txt->SetText(ui::FixedLocalizedText(data.label)); }

private:
    // Both are used without a null check, so they must be set before the widget is initialized or
    // given data.
    engine::Ref<ui::LocalizedTextComponent> txt;
    engine::Ref<engine::Button> button;
};

// Shows the list of a cheat that `CheatSelectionWrapper` has created.
class CheatSelectionWidget : public ui::DynamicListWidget<std::shared_ptr<CheatSelectionData>> {
public:
    static void Describe(engine::Description<CheatSelectionWidget>& d);

    void SetTitle(const std::string& title) { headerTxt->SetText(ui::FixedLocalizedText(title)); }
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<ui::LocalizedTextComponent> headerTxt;
};

}
