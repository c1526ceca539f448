#include "meta/classes.h"

#include "core/messaging/bind_signal.h"
#include "core/messaging/game_context.h"
#include "meta/rewards/game_event_timer_widget.h"
#include "meta/rewards/granted_items_view.h"
#include "meta/rewards/match_result_dialog.h"
#include "meta/rewards/reward_list_widget.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/rewards/season_event_service.h"
#include "meta/rewards/sequence_steps.h"
#include "meta/rewards/spell_card_visualizer.h"
#include "meta/world/map_transition.h"

namespace quintara::meta {

namespace {

class SeasonEventConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<SeasonEventConfig>&) {}
    void Bind(core::ContextBinder& binder) override { binder.BindService(std::make_shared<SeasonEventService>()); }
};

struct MapTransitionConfig : core::IConfigEntry {
    static void Describe(engine::Description<MapTransitionConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        core::BindSignal<ScheduleRewardMapTransitionSignal>(binder,
                                                            engine::Bind<&ScheduleRewardMapTransitionCommand>());
        core::BindSignal<ScheduleMapTransitionSignal>(binder, engine::Bind<&ScheduleMapTransitionCommand>());
    }
};

struct RewardConfig : core::IConfigEntry {
    static void Describe(engine::Description<RewardConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindService(std::make_shared<RewardService>());
        binder.BindService(std::make_shared<MatchRewardService>());
        core::BindSignal<RewardsReceivedSignal>(binder, engine::Bind<&CheckUnlocksOfRewardCommand>());
    }
};

}

void RegisterRewardClasses() {
    using engine::Classes::Register;
    Register<MapTransitionConfig, RewardConfig, SeasonEventConfig>();
    Register<RewardsDialog, RewardListWidget, MatchResultDialog>();
    Register<GrantedItemsView, GrantedItemCell, SpellCardVisualizer, GameEventTimerWidget>();
    Register<SequencerController, SequenceStepComponent>();
}

}
