#pragma once

#include <functional>
#include <string>

#include "app/assets/asset_reference.h"
#include "tutorial/target_context_panel.h"
#include "tutorial/tutorial_step.h"

namespace quintara::tutorial {

class TutorialUIPanelScript;

// What a guided step shows and waits for. Each field is optional.
struct GuidedUi {
    std::string hint = {};                       // "X" shows the texts "X_title" and "X_text"
    std::vector<TutorialTarget> targets = {};    // parts of the screen that are framed and can be tapped
    app::AssetReference contextPanel = {};       // the template that frames the targets; by default "tutorial/target"
    bool reachesTargets = false;                 // with "tutorial/notice": a tap on a target also reaches it
    app::AssetReference textImage = {};          // a template shown beside the text
    std::function<bool()> userActionValid = {};  // the step ends when this becomes true after a tap
    std::function<void(TutorialController&)> onOpen = {}, onClose = {};
    std::function<void()> onBackKey = {};  // counts as a tap; without it the back key does nothing
    std::function<bool()> shouldBeSkipped = {};
    float inputDelay = 0.75f;
    float textDelay = -1;  // seconds between the context panel and the texts
    std::string uiPanelTemplate = "tutorial/panel";
};

// Points at something and waits until the player has acted on it. Everything else is blocked.
class GuidedUiTutorialStep : public ITutorialStep {
public:
    explicit GuidedUiTutorialStep(GuidedUi ui) : ui(std::move(ui)) {}
    engine::Routine Execute(TutorialController& controller) override;

private:
    void ShowContext(TutorialUIPanelScript& panel) const;
    bool EndsWithAnyTap(const TutorialUIPanelScript& panel) const;
    bool HasPlayerActed(const TutorialUIPanelScript& panel, bool canBeAbandoned) const;

    GuidedUi ui;
};

}
