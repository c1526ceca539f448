#pragma once

#include "social/player_score.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::social {

class RankingDialog;

struct RankingDialogContext : ui::DialogContext<RankingDialog> {
    explicit RankingDialogContext(ELeaderboardType leaderboardType) : leaderboardType(leaderboardType) {}

    const ELeaderboardType leaderboardType;
};

}
