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

// A replay is the recorded match run again: the same modules, players, seeds and actions, and the rules do the rest.
//
//     GetSignal<PlayReplaySignal>().Dispatch(match, {.localPlayerTag = tag});
namespace quintara::replays {

struct PlayReplayArgs {
    std::optional<std::string> localPlayerTag;  // from whose side it is watched; by default the first player's
    bool replayUIEnabled = true;
    match::GameModules additionalModules;
    std::optional<match::MatchResultDefinition> customResultConfig;
};

class PlayReplaySignal : public engine::Signal<std::shared_ptr<const player::MatchData>, PlayReplayArgs> {};
class ReplayLoadingFailedSignal : public engine::Signal<> {};  // the popup about a link's replay was closed

// Fetches the replay if the match comes without one. A popup tells when there is none, or it cannot be played here.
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
    std::string targetPlayerTag;  // who is shown on the left
    bool forceResultDisplay = false;
};

}
