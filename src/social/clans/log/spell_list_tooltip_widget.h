/*
 * Declares a tooltip whose layout shows one cell per spell; callers set the content first and then
 * show the tooltip.
 */
#pragma once

#include <vector>

#include "engine/ui/image.h"
#include "meta/widgets/tooltip_widget.h"
#include "toolbox/layout/dynamic_layout.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {
// A forward declaration is enough, as only pointers and references to spells are used here.
class SpellDefinition;
}

namespace quintara::social {

class SpellListTooltipCell : public toolbox::DynamicCellRenderer<const match::SpellDefinition> {
public:
    static void Describe(engine::Description<SpellListTooltipCell>& d);

protected:
    void OnDataApplied(const match::SpellDefinition& spell) override;

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<ui::LocalizedTextComponent> nameTxt;
};

// A tooltip that lists spells (template social/spell_list_tooltip).
class SpellListTooltipWidget : public meta::TooltipWidget {
public:
    static void Describe(engine::Description<SpellListTooltipWidget>& d);

    // Only sets the cells; showing the tooltip takes a separate call, as in DebugMe.
    void SetContent(const std::vector<const match::SpellDefinition*>& spells) { layout->Model().SetCells(spells); }
    void DebugMe();  // shows random spells of the active hero in the middle of the screen

private:
    engine::Ref<toolbox::DynamicLayout> layout;
    // Read only by DebugMe; 0 gives an empty list.
    int debugSpellCount = 2;
};

}
