/*
 * Registers the tutorial's classes with the engine and ties the tutorial progress to the game's
 * signals. A progress signal changes the local user first and then leaves a report with
 * lessonReports, which sends it through ReportLesson. When a user has been loaded, the reports
 * that are still stored are merged into that user and sent again. The local user is thus the
 * source of the reported progress, and has to be up to date before anything is sent.
 */
#include "tutorial/classes.h"

#include <algorithm>

#include "backend/kept_reports.h"
#include "backend/requests/settings_requests.h"
#include "core/messaging/bind_signal.h"
#include "core/messaging/game_context.h"
#include "player/account_signals.h"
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

// Sends the present progress, because a late report must not take back what the player has learned since.
engine::Promise<> ReportLesson(const backend::IntPair& lesson) {
    return backend::SetTutorialProgressBackendRequest::SendRequest(player::LocalUser().tutorialProgress.Value(),
                                                                   lesson.valueTwo, false);
}

// The progress and the asynchronous tutorial, if it was one.
constexpr backend::KeptReports<backend::IntPair> lessonReports{"lessonReports", &ReportLesson};

// An id of 0 or less means that no asynchronous tutorial was finished, so the list stays as it is.
// The progress is taken as given, even if it is lower than the present one.
void SetTutorialProgressCommand(int newTutorialProgress, int asynchronousTutorialId) {
    player::User& user = player::LocalUser();
    user.tutorialProgress.SetValue(newTutorialProgress);
    if (asynchronousTutorialId > 0) user.asynchronousTutorialProgress.push_back(asynchronousTutorialId);
    // Comes after the changes to the user, because ReportLesson reads the progress from there and
    // takes only the id from this pair.
    lessonReports.Send({newTutorialProgress, asynchronousTutorialId});
}

// The login does not bring lessons that the server has not heard of, so they would begin again.
void RestoreUnreportedLessons() {
    player::User& user = player::LocalUser();
    for (const auto& [progress, asynchronousTutorialId] : lessonReports.Stored()) {
        // The higher progress wins: a login with 3 and a stored 5 gives 5, while a stored 2 leaves
        // the 3.
        user.tutorialProgress.SetValue(std::max(user.tutorialProgress.Value(), progress));
        auto& finished = user.asynchronousTutorialProgress;
        // The login may have brought this id already, and a second report may hold it too, so it
        // is added only if it is absent.
        const bool isNew = asynchronousTutorialId > 0 && !std::ranges::count(finished, asynchronousTutorialId);
        if (isNew) finished.push_back(asynchronousTutorialId);
    }
    // Must follow the loop, because ReportLesson sends the merged progress; before it, the lower
    // one from the login would go out.
    lessonReports.SendStored();
}

class CoreTutorialConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<CoreTutorialConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        const auto service = std::make_shared<TutorialService>();
        // One instance is bound under both types, so whoever asks for either works with the same
        // state.
        binder.BindService(service);
        binder.BindService<ui::IGuidedTutorial>(service);
        core::BindSignal<SetTutorialProgressSignal>(binder, engine::Bind<&SetTutorialProgressCommand>());
        core::BindSignal<player::UserLoadedSignal>(binder, [](const player::User&) { RestoreUnreportedLessons(); });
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
