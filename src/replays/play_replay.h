#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/messaging/command.h"
#include "match/modes/game_mode.h"
#include "social/links/replay_link.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::player {
class MatchData;
}

// A replay repeats a recorded match: the same modules, players, seeds and actions lead to the same result.
//
//     GetSignal<PlayReplaySignal>().Dispatch(match, {.localPlayerTag = tag});
namespace quintara::replays {

struct PlayReplayArgs {
    std::optional<std::string> localPlayerTag;  // the player who is shown in front; by default the first one
    bool replayUIEnabled = true;
    match::GameModules additionalModules;
    std::optional<match::MatchResultDefinition> customResultConfig;
};

class PlayReplaySignal : public engine::Signal<std::shared_ptr<const player::MatchData>, PlayReplayArgs> {};
class ReplayLoadingFailedSignal : public engine::Signal<> {};  // the player has closed the popup about a shared replay

// Downloads the replay if the match doesn't contain it. If there is none, or this game can't play it, a popup says so.
class PlayReplayCommand : public core::ICommand<std::shared_ptr<const player::MatchData>, PlayReplayArgs> {
public:
    void Execute(const std::shared_ptr<const player::MatchData>& match, const PlayReplayArgs& args) override;
};

class LoadAndShowReplayCommand : public core::ICommand<social::ReplayLink, bool> {
public:
    void Execute(const social::ReplayLink& replayLink, bool showDetails) override;
};

class ReplayDetailsDialog;

struct ReplayDetailsDialogContext : ui::DialogContext<ReplayDetailsDialog> {
    std::shared_ptr<player::MatchData> match;
    std::string targetPlayerTag;  // this player is shown on the left
    bool forceResultDisplay = false;
};

}
