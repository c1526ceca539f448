#pragma once

#include <memory>

#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class SpellVO;
}
namespace quintara::ui {
class BaseButton;
}

namespace quintara::meta {

// Lets a member ask the clan for points of a spell and collect them, or tells why that is not possible now. Each button
// stands for some of the states of the SpellSharingService.
class SpellSharingRequestWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellSharingRequestWidget>& d);

    void SetSpell(std::shared_ptr<match::SpellVO> newSpell);  // null hides all buttons

protected:
    void InitializeWidget() override;

private:
    void UpdateUI();
    void UpdateCooldownTimer(engine::TimeSpan remaining);
    void OnRequest();
    void OnCollect();

    engine::Ref<ui::BaseButton> requestButton, collectButton, otherRequestButton, cooldownButton;
    engine::Ref<ui::LocalizedTextComponent> timerTxt;  // on the button of the cooldown
    std::shared_ptr<match::SpellVO> spell;
};

}
