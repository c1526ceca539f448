/*
 * Lets a developer combine a game mode, an opponent type and an arena, and opens matchmaking with
 * them. The three lists only know names and a selected index, so each must be filled in the order
 * of the data that its index is later used on. Starting first makes sure that a profile is loaded,
 * then builds the game mode from the selected indices and hands it to the matchmaking dialog. The
 * same indices are saved and restored as the state of the dialog.
 */
#include "cheats/debug/match_setup_dialog.h"

#include "engine/enum_names.h"
#include "match/bots/bot_definition_service.h"
#include "match/modes/match_modules.h"
#include "match/view/presentation_modules.h"
#include "player/account_signals.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "pvp/matchmaking/intro_factories.h"
#include "pvp/matchmaking/local_controllers.h"
#include "pvp/matchmaking/matchmaking_dialog_context.h"
#include "pvp/matchmaking/search_variants.h"
#include "replays/replay_modules.h"

namespace quintara::cheats {

namespace {

const match::GameModeDatabase& GameModes() { return *player::Database().gameModeDatabase; }

std::shared_ptr<pvp::IMatchmakingController> CreateController(EMatchmakingControllerType type) {
    using enum EMatchmakingControllerType;
    switch (type) {
        case Bot:
            // The bot is configured from the profile of the local user, so that profile must be
            // loaded before a controller is created.
            return std::make_shared<pvp::BotMatchmakingController>(
                core::GlobalContext::GetService<match::BotDefintionService>()->CreateBotConfig(
                    player::UserProfile(player::LocalUser()), 0));
        case Boss:
            return std::make_shared<pvp::AreaBossMatchmakingController>();
        case Clan:
            return std::make_shared<pvp::ClanMatchmakingController>();
        case Friend:
            return std::make_shared<pvp::FriendMatchmakingController>();
        case Tutorial:
            return std::make_shared<pvp::TutorialMatchmakingController>();
        case Event:
            return std::make_shared<pvp::GameEventPvpMatchmakingController>(3, "CheatAFight");
        // Types without a case of their own end up here too, so a newly added type gets this
        // controller until it has a case.
        default:
            return std::make_shared<pvp::AQntMatchmakingController>();
    }
}

// Swaps the result configuration and the finish module for the defaults and drops the replay
// recorder. The other modules of the mode stay as they are.
void MakeUnpaid(match::GameModeBuilder& builder) {
    const auto resultConfig = std::make_shared<match::MatchResultConfigModule>();
    resultConfig->resultConfig = GameModes().defaultResultDefinition;
    builder.RemoveAll<replays::ReplayRecorderModule>()
        .ReplaceModule<match::MatchResultConfigModule>(resultConfig)
        .ReplaceModule<match::IMatchFinishModule>(std::make_shared<match::DefaultMatchFinishModule>());
}

}

void ArenaEntry::Describe(engine::Description<ArenaEntry>& d) {
    d.Field<&ArenaEntry::arenaName>("ArenaName").Field<&ArenaEntry::reference>("Reference");
}

void MatchSetupCell::Describe(engine::Description<MatchSetupCell>& d) {
    using D = MatchSetupCell;
    d.Base<DynamicCellRenderer<MatchSetupCellData>>().Fields<&D::titleTxt, &D::button, &D::selectedOverlay>();
}

void MatchSetupCell::InitializeWidget() {
    button->OnClick.Add(engine::Bind(this, [this] {
        // Reads the data at the time of the click, because the handler is added once while the
        // entry shown by the cell can change. A cell without an entry ignores the click.
        if (Data()) Data()->clickCallback();
    }));
}

void MatchSetupList::Describe(engine::Description<MatchSetupList>& d) {
    d.Base<DynamicListWidget<std::shared_ptr<MatchSetupCellData>>>();
}

void MatchSetupList::SetNames(const std::vector<std::string>& names) {
    std::vector<std::shared_ptr<MatchSetupCellData>> cells;
    for (int i = 0; i < std::ssize(names); ++i) {
        // The index is captured by value, so each cell selects its own position even after the
        // loop has moved on.
        cells.push_back(std::make_shared<MatchSetupCellData>(ui::FixedLocalizedText(names[i]),
                                                             engine::Bind(this, [this, i] { Select(i); })));
    }
    SetEntries(cells);
    // Must follow `SetEntries`, since it marks the entries. An empty list also gets index 0,
    // though nothing can be marked then.
    Select(0);
}

void MatchSetupList::Select(int index) {
    selectedIndex = index;
    // Rewrites the flag of each entry, so the old selection is cleared in the same pass. With
    // three entries, index 1 gives false, true, false. An index outside the list marks none, but
    // is still stored.
    for (int i = 0; i < std::ssize(Entries()); ++i) Entries()[i]->isSelected = i == index;
    UpdateList();
}

void MatchSetupDialog::Describe(engine::Description<MatchSetupDialog>& d) {
    using D = MatchSetupDialog;
    d.Base<ADialog>()
        .Fields<&D::arenas, &D::gameModeList, &D::matchmakingList, &D::arenaList, &D::realMatchToggle>()
        .Call<&D::StartMatchmaking>("StartMatchmaking");
}

void MatchSetupDialog::InitializeView() {
    std::vector<std::string> modeNames, arenaNames;
    for (const auto* definition : GameModes().gameModeDefinitions) modeNames.push_back(definition->debugName);
    for (const ArenaEntry& arena : arenas) arenaNames.push_back(arena.arenaName);
    gameModeList->SetNames(modeNames);
    // The selected index is later cast straight to the enum. This fits only while the names come
    // in the order of the values, starting at 0 and without gaps.
    matchmakingList->SetNames(engine::EnumNames<EMatchmakingControllerType>());
    arenaList->SetNames(arenaNames);
}

std::any MatchSetupDialog::SerializeState() {
    return Data{gameModeList->SelectedIndex(), matchmakingList->SelectedIndex(), arenaList->SelectedIndex()};
}

void MatchSetupDialog::RecoverState(const std::any& state) {
    // The pointer form of `any_cast` returns null for an empty or foreign state instead of
    // throwing. The selection then stays as it is.
    const auto* const data = std::any_cast<Data>(&state);
    if (!data) return;
    gameModeList->Select(data->selectedGameMode);
    matchmakingList->Select(data->selectedController);
    arenaList->Select(data->selectedArena);
}

// Logs in first, if the dialog was opened from the command line.
void MatchSetupDialog::StartMatchmaking() {
    using namespace core::GlobalContext;
    if (GetModel<player::IGameState>()->IsProfileLoaded()) return OpenMatchmaking();
    // `exchange` sets the flag and returns its old value. The first call gets false and goes on, a
    // second click during the login gets true and stops, so no second listener is added.
    if (std::exchange(isLoggingIn, true)) return;
    // Added before the load is requested, so that an answer during the dispatch is not missed.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(
        engine::Bind(this, [this](const player::User&) { OpenMatchmaking(); }));
    GetSignal<player::LoadLocalPlayerDataSignal>().Dispatch();
}

void MatchSetupDialog::OpenMatchmaking() {
    // `at` checks the index, so an empty list of modes or arenas throws here instead of reading
    // past the end.
    const match::GameModeDefinition& definition = *GameModes().gameModeDefinitions.at(gameModeList->SelectedIndex());
    const auto arena = std::make_shared<match::FixedArenaProvider>(arenas.at(arenaList->SelectedIndex()).reference);
    match::GameModeBuilder builder(definition.Id(), match::EMatchTypes::EventMatch);
    // The definition goes in first and its arena module is then replaced, so the arena chosen in
    // the dialog wins.
    builder.With(definition).ReplaceModule<match::ArenaModule>(std::make_shared<match::ArenaModule>(arena));
    // Comes after `With`, because it has to work on the modules of the chosen definition. With the
    // toggle on, the mode keeps its own result and finish modules.
    if (!realMatchToggle->IsActivated()) MakeUnpaid(builder);

    const ui::FixedLocalizedText header("Cheat a fight:\n" + definition.debugName);
    ui::OpenDialog(std::make_shared<pvp::MatchmakingDialogContext>(
        builder.Build(), CreateController(static_cast<EMatchmakingControllerType>(matchmakingList->SelectedIndex())),
        std::make_shared<pvp::DefaultMatchmakingIntroFactory>(header)));
}

}
