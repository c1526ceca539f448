/*
 * Makes the widgets and components of the match results known to the engine's class registry. The
 * bases AHeroResultWidget and SequencedResultWidget are not in the lists, only classes built on
 * them or used beside them.
 */
#include "meta/classes.h"

#include "meta/rewards/results/amount_label.h"
#include "meta/rewards/results/auto_match_result_widget.h"
#include "meta/rewards/results/banner_result_widget.h"
#include "meta/rewards/results/chest_result_animator.h"
#include "meta/rewards/results/chest_result_widget.h"
#include "meta/rewards/results/map_progress_result_widget.h"
#include "meta/rewards/results/match_result_dialog.h"
#include "meta/rewards/results/opponent_reward_result_widget.h"
#include "meta/rewards/results/pvp_boss_widget.h"
#include "meta/rewards/results/pvp_defeat_widget.h"
#include "meta/rewards/results/pvp_victory_widget.h"
#include "meta/rewards/results/simple_match_result_widget.h"

namespace quintara::meta {

// A new component for the match results needs its entry here as well as its header above.
// MatchResultCurrencyWidget has no include of its own, as chest_result_widget.h already brings it
// in.
void RegisterMatchResultClasses() {
    using engine::Classes::Register;
    Register<MatchResultDialog, SimpleMatchResultWidget, AutoMatchResultWidget, PvPVictoryWidget, PvPDefeatWidget,
             PvPBossWidget>();
    Register<BannerResultWidget, MapProgressResultWidget, ChestResultWidget, OpponentRewardResultWidget>();
    Register<MatchResultCurrencyWidget, MatchResultHeroRankWidget, MatchResultTeamBonusWidget,
             MatchResultStageRewardInfoWidget, AmountLabel, ChestResultAnimator>();
}

}
