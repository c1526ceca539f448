#pragma once

#include <string>

#include "engine/ui/input/pointer.h"
#include "meta/widgets/tooltip_widget.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// A tooltip with a heading and a text (template widgets/text_tooltip).
class TextTooltipWidget : public TooltipWidget {
public:
    static void Describe(engine::Description<TextTooltipWidget>& d);
    TextTooltipWidget& SetContent(ui::SharedText header, ui::SharedText description);

private:
    engine::Ref<ui::LocalizedTextComponent> nameTxt, descriptionTxt;
};

// Shows a tooltip with authored texts when its object is tapped.
class TooltipClickArea : public engine::Component, public engine::IPointerClick {
public:
    static void Describe(engine::Description<TooltipClickArea>& d);
    void OnPointerClick(const engine::Pointer&) override;

private:
    engine::Ref<engine::Transform> anchor;  // what the tooltip points at
    std::string headerLocaKey, descriptionLocaKey;
    engine::Ref<TextTooltipWidget> tooltipWidget;
};

}
