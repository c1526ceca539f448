#pragma once

#include "engine/transform.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {
class TextTooltipWidget;
}

namespace quintara::pvp {

// Offers a match against a strong bot instead of continuing the search, with an explanation.
class BotMatchWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<BotMatchWidget>& d);

    void SetVisible(bool isVisible) { Object().SetActive(isVisible); }
    void SetInteractable(bool isInteractable);

    engine::CallbackList<> OnBotMatchRequested;

protected:
    void InitializeWidget() override;

private:
    void ShowInfo();

    engine::Ref<ui::BaseButton> button, infoButton;
    engine::Ref<engine::Transform> toolTipAnchor;
    engine::Ref<meta::TextTooltipWidget> toolTipWidget;
};

}
