/*
 * Pairs the opening of a RankingDialog with a leaderboard type that cannot change once the context
 * is built.
 */
#pragma once

#include "player/shared/player_score.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::social {

class RankingDialog;

struct RankingDialogContext : ui::DialogContext<RankingDialog> {
    explicit RankingDialogContext(player::ELeaderboardType leaderboardType) : leaderboardType(leaderboardType) {}

    const player::ELeaderboardType leaderboardType;
};

}
