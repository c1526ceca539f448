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

// Lets the player request points for a spell from the clan and collect them, or shows why this is not possible now.
// Each button is shown in certain states of the SpellSharingService.
class SpellSharingRequestWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellSharingRequestWidget>& d);

    void SetSpell(std::shared_ptr<match::SpellVO> newSpell);  // null: hides all buttons

protected:
    void InitializeWidget() override;

private:
    void UpdateUI();
    void UpdateCooldownTimer(engine::TimeSpan remaining);
    void OnRequest();
    void OnCollect();

    engine::Ref<ui::BaseButton> requestButton, collectButton, otherRequestButton, cooldownButton;
    engine::Ref<ui::LocalizedTextComponent> timerTxt;  // part of `cooldownButton`
    std::shared_ptr<match::SpellVO> spell;
};

}
