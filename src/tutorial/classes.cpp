#include "tutorial/classes.h"

#include "backend/requests/settings_requests.h"
#include "core/messaging/bind_signal.h"
#include "core/messaging/game_context.h"
#include "player/game_state.h"
#include "tutorial/dialogue_tutorial_panel.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/dummy_tutorial_feature_disable.h"
#include "tutorial/grid_path_hints.h"
#include "tutorial/levels/tutorial_sequence_levels.h"
#include "tutorial/match_control_steps.h"
#include "tutorial/menu_tutorial_controller.h"
#include "tutorial/tutorial_level_definition.h"
#include "tutorial/tutorial_mask_component.h"
#include "tutorial/tutorial_pling.h"
#include "tutorial/tutorial_sequence_definition.h"
#include "tutorial/tutorial_service.h"
#include "tutorial/tutorial_signals.h"
#include "tutorial/tutorial_ui_panel.h"
#include "tutorial/ui_tutorial_step.h"

namespace quintara::tutorial {

namespace {

void SetTutorialProgressCommand(int newTutorialProgress, int asynchronousTutorialId) {
    player::User& user = player::LocalUser();
    user.tutorialProgress.SetValue(newTutorialProgress);
    if (asynchronousTutorialId > 0) user.asynchronousTutorialProgress.push_back(asynchronousTutorialId);
    backend::SetTutorialProgressBackendRequest::SendRequest(newTutorialProgress, asynchronousTutorialId, false);
}

class CoreTutorialConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<CoreTutorialConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        const auto service = std::make_shared<TutorialService>();
        binder.BindService(service);
        binder.BindService<ui::IGuidedTutorial>(service);
        core::BindSignal<SetTutorialProgressSignal>(binder, engine::Bind<&SetTutorialProgressCommand>());
    }
};

}

void RegisterClasses() {
    using engine::Classes::Register;
    Register<CoreTutorialConfig, TutorialController, MenuTutorialController, TutorialComponent,
             DummyTutorialFeatureDisable, TutorialSequenceDefinition, TutorialLevelDefinition>();
    Register<TutorialDialogue, DialogueTutorialPanelScript, TypedText, TutorialUIPanelScript, TutorialMaskedClickPanel,
             TutorialUiContextPanelScript, TutorialHighlightArea, TutorialGridPathAnimator, TutorialPlingController,
             TutorialMaskComponent, UITutorialStep>();
    Register<TutorialProgressUiPanel, TutorialSequenceLevel1, TutorialSequenceLevel2, TutorialSequenceLevel3,
             TutorialSequenceLevel4, TutorialSequenceLevel5>();
    RegisterLessonClasses();
}

}
