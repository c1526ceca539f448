#pragma once

#include "meta/rewards/results/hero_result_widget.h"

namespace quintara::meta {

class MatchResultCurrencyWidget;

// Counts the gems that a victory over an area's boss has paid.
//
// The trigger "ShowRewards" leads its animator from rest through the state "Reward Intro", whose clip shows the counter
// with Event_ShowGems.
class PvPBossWidget : public AHeroResultWidget {
public:
    static void Describe(engine::Description<PvPBossWidget>& d);

    void ShowReward(const std::shared_ptr<player::MatchReward>& reward) override;

private:
    void Event_ShowGems();

    engine::Ref<MatchResultCurrencyWidget> gemWidget;
    float delayBeforeCounting = 1, countUpDuration = 0.2f, endDelay = 0.5f;  // in seconds
};

}
