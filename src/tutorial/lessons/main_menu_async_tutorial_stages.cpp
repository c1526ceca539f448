/*
 * Ties lessons to the player's place on the map, measured in points so that stages can be compared
 * across areas. FindStage turns a configured id into the stage that counts once the unlock area of
 * a feature is considered, and the conditions compare the result with the current stage or with
 * MapPoints. The sequences then follow one pattern: a guided step asks for a tap, shared or local
 * code makes the switch, and a further hint explains what has come into view.
 */
#include "tutorial/lessons/main_menu_async_tutorial_stages.h"

#include "meta/menu/main_dialog.h"
#include "meta/settings/player_settings_dialog.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"
#include "tutorial/menu_locks.h"

namespace quintara::tutorial {

using meta::EMainDialogTabs;
using player::LocalUser;
using player::StageDefinition;

void MainMenuAsyncTutorialStageDialog::Describe(engine::Description<MainMenuAsyncTutorialStageDialog>& d) {
    using D = MainMenuAsyncTutorialStageDialog;
    d.Base<AMainMenuAsyncTutorial>().Fields<&D::stage, &D::hasStageCompleted, &D::feature>();
}

static const StageDefinition* CurrentStage() {
    return core::GlobalContext::GetService<player::MapProgressService>()->GetCurrentStage();
}

// Returns the later of two stages: the one with this id, and the first one of the area that
// unlocks the feature. For a stage at 200 points and an area that begins at 500, it is the latter;
// if the area begins at 100, the stage stays. It is null only for an unknown id.
static const StageDefinition* FindStage(int id, app::EFeatures feature) {
    const StageDefinition* const stage = player::Database().GetStageDefinition(id);
    const int areaIndex = core::GlobalContext::GetService<app::FeatureService>()->GetUnlockAreaIndex(feature);
    // Finds the first area whose index is at least the wanted one, so the chain of areas must be
    // in ascending order.
    const player::AreaDefinition* area = player::Database().firstArea;
    while (area && area->areaIndex < areaIndex) area = area->nextArea;
    // An unknown stage stays null even if the area was found, so a range without an end keeps
    // none. Without a matching area the configured stage counts.
    if (!stage || !area) return stage;
    // Relies on each area having at least one stage.
    const StageDefinition* const first = area->stages.front();
    return first->mapPoints > stage->mapPoints ? first : stage;
}

bool MainMenuAsyncTutorialStageDialog::IsReadyToStart() const {
    const StageDefinition* const current = CurrentStage();
    // Both pointers come from the stage definitions, so the same address means the same stage. The
    // test for null comes first, as otherwise a missing current stage would match an unknown id.
    return current && current == FindStage(stage, feature) &&
           (!hasStageCompleted || LocalUser().stagePoints >= current->points);
}

bool MainMenuAsyncTutorialStageDialog::CanBeSkipped() const {
    const StageDefinition* const current = CurrentStage();
    const StageDefinition* const expected = FindStage(stage, feature);
    // The comparison is strict, so the lesson is not skipped while the player is still on the
    // stage.
    return current && expected && expected->mapPoints < current->mapPoints;
}

void MainMenuAsyncTutorialWorldMap::Describe(engine::Description<MainMenuAsyncTutorialWorldMap>& d) {
    d.Base<MainMenuAsyncTutorialStageDialog>();
}

// An event on the world map or, while none is on, the button of its tab.
static engine::SceneObject* FindEvent() {
    engine::SceneObject* const marker = TutorialTarget("WorldMapTab/Marker").Find();
    return marker ? marker : TabButton(EMainDialogTabs::WorldMap).Find();
}

TutorialSteps MainMenuAsyncTutorialWorldMap::GetAdditionalTutorialSteps() const {
    TutorialSteps steps;
    // The dialog is unlocked when this step opens, so that the tap on the tab's button can get
    // through.
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.targets = {TabButton(EMainDialogTabs::WorldMap)}, .onOpen = UnlockMainDialog, .inputDelay = 0.25f});
    steps.Add(ShowTab(EMainDialogTabs::WorldMap));
    // Holds off input during the pause after the switch of tabs. The next step opens the dialog
    // again.
    steps.Lock(MainDialogInteraction);
    steps.Wait(0.5f);
    // FindEvent is passed as a function, so the marker is looked for when the step needs it and
    // not while the list is built, when the tab is not yet shown.
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_area2_hint1",
                                             .targets = {FindEvent},
                                             .contextPanel = app::AssetReference("tutorial/aside"),
                                             .reachesTargets = true,
                                             .onOpen = UnlockMainDialog,
                                             .inputDelay = 1});
    return steps;
}

void MainMenuAsyncTutorialStageRangeDialog::Describe(engine::Description<MainMenuAsyncTutorialStageRangeDialog>& d) {
    using D = MainMenuAsyncTutorialStageRangeDialog;
    d.Base<AMainMenuAsyncTutorial>().Fields<&D::startStage, &D::endStage, &D::feature>();
}

// The sum of all points that the player has earned on the map; -1 without a current stage.
static int MapPoints() {
    // On a stage that begins at 300 points, 20 points earned within it give 320.
    const StageDefinition* const current = CurrentStage();
    return current ? current->mapPoints + LocalUser().stagePoints : -1;
}

// The last point of the stage is still inside: for a stage at 300 with 50 points, 350 is not
// behind it, but 351 is. A null stage is never behind, which leaves the range open.
static bool IsBehind(const StageDefinition* stage) { return stage && MapPoints() > stage->mapPoints + stage->points; }

bool MainMenuAsyncTutorialStageRangeDialog::IsReadyToStart() const {
    const StageDefinition* const start = FindStage(startStage, feature);
    // Both ends are included. A start at 100 and an end stage at 300 with 50 points let the lesson
    // start from 100 to 350.
    return start && MapPoints() >= start->mapPoints && !IsBehind(FindStage(endStage, feature));
}

bool MainMenuAsyncTutorialStageRangeDialog::CanBeSkipped() const {
    // The profile comes first, so that no lesson is skipped on the points of a player who is not
    // loaded yet.
    return core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded() &&
           IsBehind(FindStage(endStage, feature));
}

void MainMenuAsyncTutorialClanHint::Describe(engine::Description<MainMenuAsyncTutorialClanHint>& d) {
    d.Base<MainMenuAsyncTutorialStageRangeDialog>();
}

bool MainMenuAsyncTutorialClanHint::CanBeSkipped() const {
    // A player who already has a clan needs no hint, wherever he is on the map.
    return LocalUser().clan || MainMenuAsyncTutorialStageRangeDialog::CanBeSkipped();
}

TutorialSteps MainMenuAsyncTutorialClanHint::GetAdditionalTutorialSteps() const {
    TutorialSteps steps;
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.targets = {TabButton(EMainDialogTabs::Clan)}, .onOpen = UnlockMainDialog});
    steps.Add(ShowTab(EMainDialogTabs::Clan));
    // Comes after the switch, so that the player cannot scroll away from the clans before they are
    // shown.
    steps.Unlock(MainDialogScrolling);
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_clanhint_hint1"});
    return steps;
}

void MainMenuAsyncTutorialRename::Describe(engine::Description<MainMenuAsyncTutorialRename>& d) {
    d.Base<MainMenuAsyncTutorialStageRangeDialog>();
}

bool MainMenuAsyncTutorialRename::CanBeSkipped() const {
    // Fewer tokens than at the start mean that he has renamed himself: with 1 at the start, 0 now
    // skips the lesson.
    return LocalUser().renamingTokens < player::Database().userSetup->startRenamingTokens ||
           MainMenuAsyncTutorialStageRangeDialog::CanBeSkipped();
}

static void FocusSettingsTab() {
    // Does nothing if the player has closed the dialog in the meantime.
    if (auto* const dialog = FindForegroundDialog<meta::PlayerSettingsDialog>())
        dialog->SetContext(std::make_shared<meta::PlayerSettingsDialogContext>(meta::EPlayerSettingTabs::Settings));
}

// Returns a search instead of a button, because the settings dialog is not open yet when the steps
// are built.
static TutorialTarget SettingsTabButton() {
    return []() -> ui::TabBarButton* {
        const auto* const dialog = FindForegroundDialog<meta::PlayerSettingsDialog>();
        if (!dialog) return nullptr;
        // The enum value serves as the index, so the tab buttons below the dialog must be in the
        // order of EPlayerSettingTabs.
        return dialog->Object().GetAllBelow<ui::TabBarButton>(false).at(
            static_cast<std::size_t>(meta::EPlayerSettingTabs::Settings));
    };
}

TutorialSteps MainMenuAsyncTutorialRename::GetAdditionalTutorialSteps() const {
    TutorialSteps steps;
    // Waits for the settings dialog to be in front, since the target of the next step can be found
    // only there.
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_rename_hint1",
                                             .targets = {"MainDialog/Overlay/Settings"},
                                             .userActionValid = IsInFront<meta::PlayerSettingsDialog>,
                                             .onOpen = UnlockMainDialog});
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.targets = {SettingsTabButton()}});
    // Selects the tab from code, so that the name field of the next hint is on view.
    steps.Add<ActionTutorialStep>(FocusSettingsTab);
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.hint = "tutorial_rename_hint2", .targets = {"PlayerSettingsDialog/Name field"}});
    return steps;
}

}
