/*
 * Turns tutorial, account and start-up signals into tracking records. BindAccountEvents ties each
 * signal to a function that builds a record from the signal's arguments and sends it; signals that
 * need only a name share BindStep. BindUserAccountEvents watches the user's tutorial progress
 * instead. The functions keep no state, so what a record contains depends only on the arguments
 * and the bound name.
 */
#include "app/services/funnel_signals.h"
#include "platform/ktplay_service.h"
#include "player/account_signals.h"
#include "player/user.h"
#include "tracking/bindings.h"
#include "tracking/tracking_data.h"
#include "tutorial/tutorial_level_definition.h"
#include "tutorial/tutorial_sequence_definition.h"
#include "tutorial/tutorial_signals.h"

namespace quintara::tracking {

namespace {

namespace Attributes = TrackingAttributes;

// Battles and sequences share the TUTORIAL name and are told apart only by the action text.
void SendTutorialProgress(std::string_view action) {
    Send(TrackingData(TrackingTypes::TUTORIAL).Attribute(Attributes::Action, action));
}

void TutorialLevelStartTrackingEvent(const tutorial::TutorialLevelDefinition& level) {
    Send(TrackingData(TrackingTypes::TUTORIAL_LEVEL_START).Attribute(Attributes::TutorialLevelIndex, level.levelIndex));
    // The level is reported a second time as a tutorial step: level 4 gives
    // "TutorialBattle_4_Start" here and "TutorialBattle_4", without a suffix, when it is finished.
    SendTutorialProgress(engine::Format("TutorialBattle_{0}_Start", level.levelIndex));
}

void TutorialLevelFinishTrackingEvent(const tutorial::TutorialLevelDefinition& level) {
    Send(
        TrackingData(TrackingTypes::TUTORIAL_LEVEL_FINISH).Attribute(Attributes::TutorialLevelIndex, level.levelIndex));
    SendTutorialProgress(engine::Format("TutorialBattle_{0}", level.levelIndex));
}

void TutorialProgressUpdatedTrackingEvent(const tutorial::ATutorialSequenceDefinition& tutorial) {
    const std::string& path = tutorial.Path();
    // Keeps what follows the last slash, so "a/b/Intro" gives "Intro". Without a slash, rfind
    // returns npos, and npos + 1 wraps to 0, which keeps the whole path.
    SendTutorialProgress(path.substr(path.rfind('/') + 1));
}

void TutorialProgressChangedTrackingEvent(int before, int after) {
    // A call with an unchanged value sends nothing, so each record stands for a real step.
    if (before == after) return;
    Send(TrackingData(TrackingTypes::TUTORIAL_PROGRESS).Attribute(Attributes::TutorialProgress, after));
}

// Lessons of the menu that have no fixed order are reported by their ids.
void AsyncTutorialProgressChangedTrackingEvent(int, int lessonId) {
    if (lessonId < 1) return;
    // Shares its record name with the ordered progress above; the ItemId attribute is what tells a
    // lesson from a progress value.
    Send(TrackingData(TrackingTypes::TUTORIAL_PROGRESS).Attribute(Attributes::ItemId, lessonId));
}

// The signal's leading bool is not used, so the change is reported for either value.
void ChangedNameTrackingEvent(bool, const std::string& before, const std::string& after) {
    Send(TrackingData(TrackingTypes::CHANGED_NAME)
             .Attribute(Attributes::OldName, before)
             .Attribute(Attributes::NewName, after));
}

void KTplayOpenedTrackingEvent() { Send(TrackingData(TrackingTypes::KTPLAY).Attribute(Attributes::Action, "opened")); }

// The time is a metric in seconds: a visit of a minute and a half gives 90.
void KTplayClosedTrackingEvent(engine::TimeSpan timeSpent) {
    Send(TrackingData(TrackingTypes::KTPLAY)
             .Attribute(Attributes::Action, "closed")
             .Metric(Attributes::TimeSpent, timeSpent.TotalSeconds()));
}

// For steps without further details.
template<class Signal> void BindStep(TrackingEventBinder& events, std::string_view trackingName) {
    // The handler keeps only a view of the name, so the text must outlive the binding. Pass
    // constants such as those of TrackingTypes, not a temporary string.
    events.Bind<Signal>([trackingName] { Send(TrackingData(trackingName)); });
}

}

void BindAccountEvents(TrackingEventBinder& events) {
    events.Bind<tutorial::StartTutorialMatchSignal>(TutorialLevelStartTrackingEvent);
    events.Bind<tutorial::FinishTutorialMatchSignal>(TutorialLevelFinishTrackingEvent);
    events.Bind<tutorial::OnTutorialProgressUpdatedSignal>(TutorialProgressUpdatedTrackingEvent);
    // Covers only the lessons without a fixed order; ordered progress comes from the user's value
    // in BindUserAccountEvents.
    events.Bind<tutorial::SetTutorialProgressSignal>(AsyncTutorialProgressChangedTrackingEvent);
    events.Bind<player::PlayerNameUpdatedSignal>(ChangedNameTrackingEvent);
    events.Bind<platform::KTplayOpenedSignal>(KTplayOpenedTrackingEvent);
    events.Bind<platform::KTplayClosedSignal>(KTplayClosedTrackingEvent);

    BindStep<app::LoadingScreenStartAwakeSignal>(events, TrackingTypes::LOADING_SCREEN_AWAKE);
    BindStep<app::DisplayedUserAgreementSignal>(events, TrackingTypes::DISPLAYED_USER_AGREEMENT);
    BindStep<app::AcceptedUserAgreementSignal>(events, TrackingTypes::ACCEPTED_USER_AGREEMENT);
    BindStep<app::FirstVersionCheckRequestedSignal>(events, TrackingTypes::FIRST_VERSION_CHECK_REQUESTED);
    BindStep<app::VersionCheckCompletedSignal>(events, TrackingTypes::FIRST_VERSION_CHECK_COMPLETED);
    BindStep<app::GameServicesLoginRequestedSignal>(events, TrackingTypes::GAME_SERVICE_LOGIN_REQUESTED);
    BindStep<app::GameServicesLoginFinishedSignal>(events, TrackingTypes::GAME_SERVICE_LOGIN_COMPLETED);
    BindStep<player::RestoreUserSignal>(events, TrackingTypes::RESTORE_USER);
    BindStep<app::RegisterRequestedSignal>(events, TrackingTypes::REGISTER_REQUESTED);
    BindStep<app::RegisterCompletedSignal>(events, TrackingTypes::REGISTER_COMPLETED);
}

void BindUserAccountEvents(TrackingEventBinder& events, player::User& user) {
    events.Bind(user.tutorialProgress, TutorialProgressChangedTrackingEvent);
}

}
