/*
 * Starts the playback of a recorded match, either from a match at hand or from a link.
 * `PlayReplayCommand` takes the replay in the match if it is playable and otherwise requests the
 * match from the backend; `ShowReplay` then checks it, builds a game mode around it and dispatches
 * `LoadMatchSignal`. `LoadAndShowReplayCommand` begins with the request, after which
 * `ShowLinkedMatch` opens the details or dispatches `PlayReplaySignal`. A refusal ends in a popup,
 * which the first command opens at once and the second schedules in the menu.
 */
#include "replays/play_replay.h"

#include "backend/requests/match_requests.h"
#include "core/messaging/global_context.h"
#include "match/modes/match_modules.h"
#include "match/view/presentation_modules.h"
#include "meta/menu/menu_action_service.h"
#include "player/game_database.h"
#include "player/match_data.h"
#include "pvp/match_loader_signals.h"
#include "replays/check_replay.h"
#include "replays/replay_controls.h"
#include "replays/replay_modules.h"
#include "ui/dialogs/popup.h"

namespace quintara::replays {

using core::GlobalContext::GetSignal;

namespace {

// `reason` is "NotFound" or "NotSupported".
std::shared_ptr<ui::PopUpDialogContext> MakeReplayPopup(std::string_view sender, std::string_view reason,
                                                        engine::Callback<> onClosed = nullptr) {
    // The sender "PlayReplayCommand" with the reason "NotFound" gives the name
    // "PlayReplayCommand-NotFound" and the header key "label_replayNotFound_popUpHeader". A new
    // reason therefore needs a header and a description under keys of this form.
    const auto popup = std::make_shared<ui::PopUpDialogContext>(engine::Format("{0}-{1}", sender, reason));
    popup->headerText = ui::LocalizedText(engine::Format("label_replay{0}_popUpHeader", reason));
    popup->messageText = ui::LocalizedText(engine::Format("label_replay{0}_popUpDesc", reason));
    popup->AddButton(ui::DefaultPopUpButtonLabels::Ok, std::move(onClosed));
    return popup;
}

void RefuseReplay(std::string_view reason) { ui::OpenDialog(MakeReplayPopup("PlayReplayCommand", reason)); }

// Waits for an idle menu: the answer may come during a lesson, or while the player reads another notice.
void RefuseLink(std::string_view reason) {
    // The callback belongs to the Ok button, so the signal isn't sent yet when the popup is
    // scheduled.
    const auto popup =
        MakeReplayPopup("LoadAndShowReplayCommand", reason, [] { GetSignal<ReplayLoadingFailedSignal>().Dispatch(); });
    core::GlobalContext::GetService<meta::MenuActionService>()->ScheduleAction(
        meta::OpenDialogMenuAction::Create<ui::PopupDialog>(popup));
}

// The usual results without the words to the player, who has only watched.
const match::MatchResultDefinition replayResults{"match/result/replay_victory", "match/result/replay_draw",
                                                 "match/result/replay_defeat"};

std::shared_ptr<const match::GameMode> BuildPlaybackMode(const player::MatchData& match, const PlayReplayArgs& args) {
    using namespace match;
    const GameModeDatabase& database = *player::Database().gameModeDatabase;
    const app::AssetReference arena(match.replay->arenaAssetPath);
    const auto resultConfig = std::make_shared<MatchResultConfigModule>();
    resultConfig->resultConfig = args.customResultConfig.value_or(replayResults);

    // The id inside the replay comes from its uploader. Using it could mark, count or share a different match.
    const auto replay = std::make_shared<match::MatchReplay>(*match.replay);
    // Only the copy gets this id, while the replay in `match` keeps its own. The participant
    // creator and the playback module below share the copy.
    replay->id = match.id;

    GameModeBuilder builder(-1, match.matchType);
    for (const int id : match.replay->gameModules) {
        // An id that the database doesn't know adds no module.
        if (const auto* const module = database.GetModule(id)) builder.With(*module);
    }
    // The recorded ids cover only replayable modules, so the participants, the arena, the result
    // and the end of the match are supplied here, from the replay where it holds them.
    builder.With(std::make_shared<ReplayMatchParticipantCreator>(replay, args.localPlayerTag))
        .With(std::make_shared<ArenaModule>(std::make_shared<FixedArenaProvider>(arena)))
        .With(resultConfig)
        .With(std::make_shared<ReplayPlaybackModule>(replay));
    if (args.replayUIEnabled) builder.With(std::make_shared<SpawnUIModule>(replayControlsTemplate));
    builder.With(std::make_shared<ReplayMatchFinishModule>());
    for (const auto& module : args.additionalModules) builder.With(module);
    return builder.Build();
}

void ShowReplay(const player::MatchData& match, const PlayReplayArgs& args) {
    // Has to come before `BuildPlaybackMode`, which dereferences `match.replay` without a test.
    if (!HasSoundReplay(match)) return RefuseReplay("NotSupported");
    GetSignal<pvp::LoadMatchSignal>().Dispatch({.gameMode = BuildPlaybackMode(match, args)});
}

void ShowLinkedMatch(const std::shared_ptr<player::MatchData>& match, bool showDetails) {
    // The details open without a check of the replay; only direct playback is refused below.
    if (showDetails) {
        const auto details = std::make_shared<ReplayDetailsDialogContext>();
        details->match = match;
        return ui::OpenDialog(details);
    }
    if (!HasSoundReplay(*match)) return RefuseLink("NotSupported");
    // The other arguments keep their defaults, so the replay controls are shown and the results
    // are `replayResults`.
    GetSignal<PlayReplaySignal>().Dispatch(match, {.localPlayerTag = match->players.at(0).playerTag});
}

}

void PlayReplayCommand::Execute(const std::shared_ptr<const player::MatchData>& match, const PlayReplayArgs& args) {
    // The null test comes first because all later steps dereference `match`. An unsupported
    // version is refused here, before a request is sent.
    if (!match || !match->IsVersionSupported()) return RefuseReplay("NotSupported");
    if (match->HasPlayableReplay()) return ShowReplay(*match, args);
    // The answer may arrive after `Execute` has returned, so the handler holds a copy of `args`; a
    // reference could dangle. The fetched match goes to `ShowReplay` and not back to `Execute`, so
    // a match that comes without a replay is refused instead of being requested again.
    backend::GetMatchBackendRequest::SendRequest(match->id, match->version, true)
        .Done([args](const std::shared_ptr<player::MatchData>& fetched) { ShowReplay(*fetched, args); },
              [](const std::exception&) { RefuseReplay("NotFound"); });
}

void LoadAndShowReplayCommand::Execute(const social::ReplayLink& replayLink, bool showDetails) {
    // A failed request is reported as "NotFound", but a match that arrives with a replay this game
    // can't play as "NotSupported".
    backend::GetMatchBackendRequest::SendRequest(replayLink.matchId, replayLink.version, true)
        .Then([showDetails](const std::shared_ptr<player::MatchData>& match) { ShowLinkedMatch(match, showDetails); })
        .Catch([](const std::exception&) { RefuseLink("NotFound"); });
}

}
