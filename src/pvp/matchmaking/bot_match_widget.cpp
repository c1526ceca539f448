/*
 * Passes a click on the bot button on to its listeners and shows an explanation in a tooltip when
 * the info button is clicked.
 */
#include "pvp/matchmaking/bot_match_widget.h"

#include "meta/profile/text_tooltip_widget.h"

namespace quintara::pvp {

void BotMatchWidget::Describe(engine::Description<BotMatchWidget>& d) {
    using D = BotMatchWidget;
    d.Base<AWidget>().Fields<&D::button, &D::infoButton, &D::toolTipAnchor, &D::toolTipWidget>();
}

void BotMatchWidget::InitializeWidget() {
    button->AddListener(engine::Bind(this, [this] { OnBotMatchRequested(); }));
    infoButton->AddListener(engine::Bind<&BotMatchWidget::ShowInfo>(this));
}

void BotMatchWidget::SetInteractable(bool isInteractable) {
    // The tooltip is hidden when the widget is disabled, because the info button no longer
    // responds then.
    if (!isInteractable) toolTipWidget->Hide(false);
    button->SetInteractable(isInteractable);
    infoButton->SetInteractable(isInteractable);
}

void BotMatchWidget::ShowInfo() {
    const auto position = toolTipAnchor->Position();
    // Only x and y of the anchor's position are used.
    toolTipWidget
        ->SetContent(ui::LocalizedText("label_botMatch_toolTipHeader"), ui::LocalizedText("label_botMatch_toolTipDesc"))
        .Show({position.x, position.y});
}

}
