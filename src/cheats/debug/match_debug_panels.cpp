/*
 * Lets developers pause, leave, speed up and watch a match through small components. They act
 * mostly by dispatching signals or calling match services, and read the result back from the
 * models. The views subscribe to match signals when they start and fetch the model only when a
 * signal arrives. The bot panel can also exist without a bot model, so it checks the binding
 * before each access.
 */
#include "cheats/debug/match_debug_panels.h"

#include "app/scenes/game_scenes.h"
#include "backend/links.h"
#include "cheats/debug/debug_break.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/log.h"
#include "engine/time.h"
#include "match/bots/bot_model.h"
#include "match/engine/match_clock_services.h"
#include "match/engine/match_signals.h"
#include "match/records/match_logger.h"
#include "match/view/hear.h"
#include "pvp/match_loader.h"
#include "sdk/rooms/room_client.h"
#include "ui/sound/audio_signals.h"

namespace quintara::cheats {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using core::GlobalContext::Models;
using engine::Bind;
using match::Hear;

void MatchPauseButton::Describe(engine::Description<MatchPauseButton>& d) {
    d.Base<Component>().Call<&MatchPauseButton::TogglePause>("TogglePause");
}

void MatchPauseButton::TogglePause() {
    // Asks for the opposite of the current state and names this button as the requester. While the
    // match is paused, the request is therefore to continue.
    GetSignal<match::RequestMatchPauseSignal>().Dispatch(!match::IsMatchPaused(), *this);
}

void BotPausePanel::Describe(engine::Description<BotPausePanel>& d) {
    using D = BotPausePanel;
    d.Base<Component>().Fields<&D::button, &D::pausedState, &D::unpausedState>();
}

void BotPausePanel::OnCreated() {
    button->OnClick.Add(Bind<&BotPausePanel::OnClick>(this));
    UpdateUI();
}

void BotPausePanel::UpdateUI() {
    // Without a bot model neither object is touched, so both keep the activity they had in the
    // scene.
    if (!Models().HasBinding<match::MatchBotModel>()) return;
    const bool isPaused = GetModel<match::MatchBotModel>()->botsPaused;
    pausedState->SetActive(isPaused);
    unpausedState->SetActive(!isPaused);
}

void BotPausePanel::OnClick() {
    if (!Models().HasBinding<match::MatchBotModel>()) return;
    GetSignal<match::PauseBotsSignal>().Dispatch(!GetModel<match::MatchBotModel>()->botsPaused);
    // Reads the flag again instead of assuming the new value. The display is right only if the
    // listeners of the signal have changed `botsPaused` by the time the dispatch returns.
    UpdateUI();
}

void DebugMatchCloseButton::Describe(engine::Description<DebugMatchCloseButton>& d) {
    d.Base<Component>().Call<&DebugMatchCloseButton::UserActionLeave>("UserActionLeave");
}

void DebugMatchCloseButton::UserActionLeave() {
    core::Logger<DebugMatchCloseButton>().LogWarning("Quitting match via debug button!!!");
    // A loader is found only while one is active, so the button also works when the match is still
    // loading. The scene change is requested last, after the loader, the room connection, the
    // match and the sounds were told to end.
    if (auto* const loader = engine::The<engine::SceneSystem>().FindActive<pvp::MatchLoaderInstance>()) loader->Abort();
    backend::GetRoomClient().Disconnect();
    GetSignal<match::StopMatchSignal>().Dispatch();
    GetSignal<ui::StopAllSoundSignal>().Dispatch();
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
}

void HashcodemismatchPanel::Describe(engine::Description<HashcodemismatchPanel>& d) {
    using D = HashcodemismatchPanel;
    d.Base<Component>()
        .Fields<&D::headerTxt, &D::visuals, &D::closeButton, &D::saveLogButton, &D::printLogButton,
                &D::printSerializedLogButton>();
}

void HashcodemismatchPanel::OnStarted() {
    // Turns a method of the logger into a click handler. The service is looked up at each click,
    // not here, so the panel can start before a logger is needed.
    const auto log = [](void (match::MatchLogger::*write)() const) {
        return [write] { ((*GetService<match::MatchLogger>()).*write)(); };
    };
    // Closing hides only `visuals`. The subscription below is not removed, so the next mismatch
    // opens the panel again.
    closeButton->OnClick.Add(Bind(this, [this] { visuals->SetActive(false); }));
    saveLogButton->OnClick.Add(log(&match::MatchLogger::SaveLogFile));
    printLogButton->OnClick.Add(log(&match::MatchLogger::PrintLog));
    printSerializedLogButton->OnClick.Add(log(&match::MatchLogger::PrintSerializedLog));
    visuals->SetActive(false);
    Hear<match::HandshakeHashMismatchOccuredSignal>(this, &HashcodemismatchPanel::OnHashcodeMismatchOccured);
}

void HashcodemismatchPanel::OnHashcodeMismatchOccured(const match::HashcodeMismatch& mismatch) {
    // A further mismatch replaces the header, so the panel names the latest reported turn. For
    // turn 7 it reads "Hashcode mismatch in turn 7".
    headerTxt->SetText(ui::FixedLocalizedText("Hashcode mismatch in turn " + std::to_string(mismatch.turn)));
    visuals->SetActive(true);
}

void MatchDebugPanel::Describe(engine::Description<MatchDebugPanel>& d) {
    d.Base<Component>().Fields<&MatchDebugPanel::tickCountTxt, &MatchDebugPanel::turnCountTxt>();
}

void MatchDebugPanel::OnStarted() {
    // The zeros stand until the first signals arrive. The match state is read only inside the
    // handlers, so starting the panel does not need it.
    tickCountTxt->SetText(ui::LocalizedNumber(0));
    turnCountTxt->SetText(ui::LocalizedNumber(0));
    Hear<match::MatchTickSignal>(this, [](MatchDebugPanel* panel) {
        panel->tickCountTxt->SetText(ui::LocalizedNumber(GetModel<match::MatchStateModel>()->currentTick));
    });
    Hear<match::TurnUpdatedSignal>(this, [](MatchDebugPanel* panel) {
        panel->turnCountTxt->SetText(ui::LocalizedNumber(GetModel<match::MatchStateModel>()->currentTurn));
    });
}

void MatchFastForward::Describe(engine::Description<MatchFastForward>& d) {
    using D = MatchFastForward;
    d.Base<Component>()
        .Field<&D::targetTick>("TargetTick")
        .Field<&D::timeScale>("TimeScale")
        .Field<&D::breakOnReached>("BreakOnReached")
        .Call<&D::Forward>("Forward");
}

void MatchFastForward::Forward() {
    // The target must lie ahead. With `targetTick` 300, a call in tick 299 goes on, but a call in
    // tick 300 only logs the warning.
    if (GetModel<match::MatchStateModel>()->currentTick >= targetTick) {
        return engine::Log::Warning("Already passed the tick!");
    }
    // The callback is registered before the clock speeds up, because it is what ends the fast
    // forward.
    GetService<match::MatchTickService>()->ExecuteInTick(targetTick, Bind<&MatchFastForward::OnTargetReached>(this));
    engine::The<engine::Clock>().SetTimeScale(timeScale);
}

void MatchFastForward::OnTargetReached() const {
    // Sets normal speed, not the speed from before `Forward`. This happens before the break, so
    // the game continues at normal speed afterwards.
    engine::The<engine::Clock>().SetTimeScale(1);
    if (breakOnReached) DebugBreak();
}

void SceneObjectToggle::Describe(engine::Description<SceneObjectToggle>& d) {
    using D = SceneObjectToggle;
    d.Base<Component>()
        .Fields<&D::panel, &D::activeByDefault>()
        .Call<&D::Activate>("Activate")
        .Call<&D::Deactivate>("Deactivate")
        .Call<&D::ToggleActivity>("ToggleActivity");
}

}
