#pragma once

#include "engine/animation/animator.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {

// Counts the last seconds before the sudden death, and before the end of the match.
class MatchEndCountdownPanelScript : public engine::Component {
public:
    static void Describe(engine::Description<MatchEndCountdownPanelScript>& d);

protected:
    void OnStarted() override;

private:
    void Show(ui::SharedText text, const std::string& caption);
    engine::Routine MakeRoomForLevelUp();

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> infoText, captionText;
};

}
