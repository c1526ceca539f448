/*
 * Shows the locally stored replays in a list and lets a developer add or delete them. RebuildList
 * loads them from the disk, sorts them and wraps them as matches, which is what the list widget
 * accepts. Adding and deleting change the disk first and then rebuild the list from it, so the
 * list shows what is really stored. A click on an entry opens the details of its match.
 */
#include "cheats/debug/replay_cheat_dialog.h"

#include <algorithm>

#include "cheats/debug/local_replay_storage.h"
#include "core/logging/log_manager.h"
#include "meta/profile/replay_list_widget.h"
#include "player/match_data.h"
#include "replays/play_replay.h"
#include "ui/dialogs/toast.h"

namespace quintara::cheats {

using engine::Bind;

static std::shared_ptr<player::MatchData> MatchOf(const match::MatchReplay& replay) {
    const auto match = std::make_shared<player::MatchData>();
    match->id = replay.id;
    match->version = replay.version;
    match->matchType = match::EMatchTypes::Replay;
    match->startTimeUTC = engine::DateTime(replay.creationTimestamp);
    // The match gets its own copy, because the replays that RebuildList loaded are gone when it
    // returns.
    match->replay = std::make_shared<match::MatchReplay>(replay);
    for (const auto& profile : replay.participants) match->players.emplace_back(profile, profile.seed, profile.result);
    return match;
}

static void ShowToast(const char* text) {
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::FixedLocalizedText(text)));
}

void ReplayCheatDialog::Describe(engine::Description<ReplayCheatDialog>& d) {
    using D = ReplayCheatDialog;
    d.Base<ADialog>().Fields<&D::replayList, &D::deleteReplaysButton, &D::parseReplayButton, &D::replayInput>();
}

void ReplayCheatDialog::InitializeView() {
    replayList->SetReplayStateProvider(replays::SimpleReplayStateProvider::Show());
    replayList->SetClickCallback(Bind<&ReplayCheatDialog::OnOpenDetails>(this));
    deleteReplaysButton->AddListener(Bind<&ReplayCheatDialog::OnDeleteReplays>(this));
    parseReplayButton->AddListener(Bind<&ReplayCheatDialog::ParseReplay>(this));
}

// Replaces the matches, with their copies of the replays, by an empty list when the dialog closes.
void ReplayCheatDialog::OnClose() { replayList->SetMatches({}, "", true); }

void ReplayCheatDialog::RebuildList() {
    auto replays = LocalReplayStorage::LoadReplaysFromDisk();
    std::ranges::sort(replays, [](const auto& a, const auto& b) { return match::SortOldestFirst(a, b); });
    std::vector<std::shared_ptr<player::MatchData>> matches;
    for (const match::MatchReplay& replay : replays) matches.push_back(MatchOf(replay));
    replayList->SetMatches(matches, "", true);
}

void ReplayCheatDialog::OnOpenDetails(const meta::ReplayCellData& cell) {
    const auto details = std::make_shared<replays::ReplayDetailsDialogContext>();
    details->match = cell.match;
    ui::OpenDialog(details);
}

void ReplayCheatDialog::OnDeleteReplays() {
    LocalReplayStorage::DeleteReplays();
    RebuildList();
}

void ReplayCheatDialog::ParseReplay() {
    try {
        // The text is parsed before the write begins, so invalid input leaves the disk unchanged.
        // The toast for success comes last and appears only if parsing, writing and rebuilding
        // went through. An exception from any of these steps leads to the same failure toast, and
        // its exact message goes to the log.
        LocalReplayStorage::WriteReplayToDisk(match::MatchReplay::Deserialize(replayInput->Text()));
        RebuildList();
        ShowToast("Replay added");
    } catch (const std::exception& fault) {
        core::Logger<ReplayCheatDialog>().LogWarning("{0}", fault.what());
        ShowToast("Invalid replay data!");
    }
}

}
