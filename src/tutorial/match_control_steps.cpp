/*
 * Steers a running match for the tutorial, by dispatching signals and by scheduling actions for
 * the opponent. Steps that only change a setting or spawn cards finish without suspending. The bot
 * input and the progress banner wait on timers in between, so their routines span several frames
 * and look up or hold match and scene objects during that time.
 */
#include "tutorial/match_control_steps.h"

#include "app/assets/flow_handle.h"
#include "core/logging/log_manager.h"
#include "match/engine/match_action_service.h"
#include "match/engine/match_signals.h"
#include "match/grid/grid_model.h"
#include "match/grid/grid_signals.h"
#include "match/players/player_model.h"
#include "match/spells/token_model.h"
#include "tutorial/tutorial_controller.h"

namespace quintara::tutorial {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Routine;

void MatchPause(const engine::Living& anchor, bool isLocked) {
    GetSignal<match::RequestMatchPauseSignal>().Dispatch(isLocked, anchor);
}
// The signal takes an enabled flag, so the lock is inverted here: locking dispatches false.
void TokenUpdates(const engine::Living& anchor, bool isLocked) {
    GetSignal<match::SetTokenUpdateEnabledSignal>().Dispatch(anchor, !isLocked);
}

Routine SetWaveEntryAmountTutorialStep::Execute(TutorialController&) {
    for (match::QuintaraPlayer* player : GetModel<match::PlayerModel>()->GetPlayers()) {
        GetSignal<match::SetCardsPerWaveSignal>().Dispatch(player, entryAmount);
    }
    co_return;
}

Routine SpawnScriptedWaveTutorialStep::Execute(TutorialController&) {
    // The grids are cleared first, because clearing after the spawn would take away the new cards
    // as well.
    GetSignal<match::ClearAllGridsSignal>().Dispatch();
    GetSignal<match::SpawnNextWaveSignal>().Dispatch();
    co_return;
}

static void Act(match::QuintaraPlayer* player, match::PlayerAction action) {
    GetService<match::MatchActionService>()->ScheduleAction(player, action);
}

Routine BotInputTutorialStep::Execute(TutorialController&) {
    match::QuintaraPlayer* const opponent = GetService<match::PlayerService>()->GetOpponentOfLocalPlayer();
    const match::GameGrid& grid = *GetModel<match::GridModel>()->GetGrid(opponent);
    for (const match::GridCoordinates cell : inputCoordinates) {
        // The cell is read when its turn comes, not at the start, so the card lying there after
        // the earlier delays is the one selected. An empty cell is skipped with a warning, and the
        // chain goes on with the next one.
        if (const match::GridEntry* const entry = grid.GetEntry(cell))
            Act(opponent, match::SelectEntryAction(entry->Id()));
        else
            core::Logger<BotInputTutorialStep>().LogWarning("The opponent has no card at {0}", cell.ToString());
        if (inputDelay > 0) co_await engine::Seconds(inputDelay);
    }
    // Comes after the delay of the last card. With no cells it is the only action scheduled.
    Act(opponent, match::LockInSelectionAction());
}

void TutorialProgressUiPanel::Describe(engine::Description<TutorialProgressUiPanel>& d) {
    using D = TutorialProgressUiPanel;
    d.Base<Component>().Fields<&D::progressBar, &D::progressText, &D::titleText, &D::animator>();
}

void TutorialProgressUiPanel::SetProgress(int current, int total) {
    progressText->SetText(ui::FixedLocalizedText(engine::Format("{0} / {1}", current, total)));
    // Without the casts the division would be one of integers: 1 of 4 would give 0 instead of
    // 0.25. The total must not be zero.
    progressBar->SetProgress(static_cast<float>(current) / static_cast<float>(total));
}

Routine ShowTutorialProgressTutorialStep::Execute(TutorialController& controller) {
    constexpr int levels = 4;  // without the first match, which shows no progress
    engine::SceneObject* const object = app::MakeInstance(panel);
    if (!object) co_return;
    const engine::Ref<TutorialProgressUiPanel> banner(object->Get<TutorialProgressUiPanel>());
    controller.AttachToCanvas(*object);
    banner->SetTitle(ui::LocalizedText(title));
    banner->SetProgress(progress, levels);
    co_await engine::Seconds(3);
    banner->Close();
    // Leaves half a second between closing the banner and destroying it, since destroying it at
    // once would cut off the animation that IsOpen controls.
    co_await engine::Seconds(0.5f);
    engine::Destroy(&banner->Object());
}

}
