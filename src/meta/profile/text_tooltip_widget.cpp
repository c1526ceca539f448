/*
 * Answers a click on an object by filling a tooltip with two localized texts and showing it at the
 * anchor. The texts are looked up on each click, and SetContent returns the widget so that Show
 * can follow in the same statement.
 */
#include "meta/profile/text_tooltip_widget.h"

#include "engine/ui/layout/layout.h"

namespace quintara::meta {

void TextTooltipWidget::Describe(engine::Description<TextTooltipWidget>& d) {
    d.Base<TooltipWidget>().Fields<&TextTooltipWidget::nameTxt, &TextTooltipWidget::descriptionTxt>();
}

TextTooltipWidget& TextTooltipWidget::SetContent(ui::SharedText header, ui::SharedText description) {
    nameTxt->SetText(std::move(header));
    descriptionTxt->SetText(std::move(description));
    // Must come after both texts are set and before the caller shows the tooltip, so that the
    // layout is built for the new texts.
    engine::RebuildNow(Object());
    return *this;
}

void TooltipClickArea::Describe(engine::Description<TooltipClickArea>& d) {
    using D = TooltipClickArea;
    d.Base<Component>().Fields<&D::anchor, &D::headerLocaKey, &D::descriptionLocaKey, &D::tooltipWidget>();
}

void TooltipClickArea::OnPointerClick(const engine::Pointer&) {
    const engine::Vector3 position = anchor->Position();
    tooltipWidget->SetContent(ui::LocalizedText(headerLocaKey), ui::LocalizedText(descriptionLocaKey))
        .Show({position.x, position.y});
}

}
