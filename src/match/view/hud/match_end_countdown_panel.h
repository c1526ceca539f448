#pragma once

#include "engine/animation/animator.h"
#include "match/grid/grid_waves.h"
#include "match/view/hud/player_view.h"
#include "toolbox/views/progress_bar.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {

// Counts the last seconds before the sudden death, and before the end of the match.
class MatchEndCountdownPanelScript : public engine::Component {
public:
    static void Describe(engine::Description<MatchEndCountdownPanelScript>& d);

protected:
    void OnStarted() override;

private:
    void Show(ui::SharedText text, const std::string& caption);

    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> infoText, captionText;
};

}
