/*
 * Makes the reward classes known to the engine and ties reward and map transition signals to the
 * functions that handle them. RegisterRewardClasses hands the types to the class registry. Two of
 * them are config entries, whose Bind receives a binder and adds services and signal handlers to
 * it. A sender then needs to know the signal but not the command behind it.
 */
#include "meta/classes.h"

#include "core/messaging/bind_signal.h"
#include "core/messaging/game_context.h"
#include "meta/rewards/game_event_timer_widget.h"
#include "meta/rewards/intros/emote_reward_intro.h"
#include "meta/rewards/intros/shop_reward_intro.h"
#include "meta/rewards/intros/spellbook_reward_intro.h"
#include "meta/rewards/pages/currencies_reward_widget.h"
#include "meta/rewards/pages/emote_reward_widget.h"
#include "meta/rewards/pages/event_pass_reward_widget.h"
#include "meta/rewards/pages/hero_keys_reward_widget.h"
#include "meta/rewards/pages/hero_progress_presentation_widget.h"
#include "meta/rewards/pages/hero_reward_widgets.h"
#include "meta/rewards/pages/hero_runes_reward_widget.h"
#include "meta/rewards/pages/hero_unlock_reveals.h"
#include "meta/rewards/pages/hero_unlock_widget.h"
#include "meta/rewards/pages/skin_fragment_widget.h"
#include "meta/rewards/pages/skin_reward_widgets.h"
#include "meta/rewards/pages/spell_point_reward_summary_widget.h"
#include "meta/rewards/pages/spell_points_reward_widget.h"
#include "meta/rewards/pages/unlock_token_reward_widget.h"
#include "meta/rewards/reward_list.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/rewards/rewards_dialog_animator.h"
#include "meta/rewards/sequence_steps.h"
#include "meta/world/map_transition.h"

namespace quintara::meta {

namespace {

// Has no fields, so Describe adds nothing. The two signals lead to different commands, so a sender
// chooses between them by the type of signal it sends.
struct MapTransitionConfig : core::IConfigEntry {
    static void Describe(engine::Description<MapTransitionConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        core::BindSignal<ScheduleRewardMapTransitionSignal>(binder,
                                                            engine::Bind<&ScheduleRewardMapTransitionCommand>());
        core::BindSignal<ScheduleMapTransitionSignal>(binder, engine::Bind<&ScheduleMapTransitionCommand>());
    }
};

// Bind creates one instance of both services per call and hands them over as shared pointers; the
// entry itself keeps none.
struct RewardConfig : core::IConfigEntry {
    static void Describe(engine::Description<RewardConfig>&) {}
    void Bind(core::ContextBinder& binder) override {
        binder.BindService(std::make_shared<RewardService>());
        binder.BindService(std::make_shared<MatchRewardService>());
        // The command is bound without an object, so it does not depend on the lifetime of this
        // entry.
        core::BindSignal<player::RewardsReceivedSignal>(binder, engine::Bind<&CheckUnlocksOfRewardCommand>());
    }
};

}

// A new widget or intro class needs its header above and its name in one of these lists.
// CheckRewardTemplates looks classes up by name and reports a name that it can't find. Nested
// types such as InstantRewardIntro::Chest have a Describe but are not listed; they occur as values
// in a field of a listed class.
void RegisterRewardClasses() {
    using engine::Classes::Register;
    Register<MapTransitionConfig, RewardConfig>();
    Register<RewardsDialog, RewardsDialogAnimator>();
    Register<RewardIntroDatabase, SerializedRewardWidgets, SimpleRewardIntro, InstantRewardIntro>();
    Register<RewardCell, CurrencyRewardCell, HeroKeyRewardCell, RewardCellFactory, CurrenciesRewardWidget>();
    Register<HeroKeysRewardWidget, EmoteRewardWidget, EmoteRewardRow, EmoteRewardCell, EventPassRewardWidget,
             HeroRunesRewardWidget, HeroRuneRewardCell>();
    Register<RewardList, GameEventTimerWidget>();
    Register<HeroUnlockProgressRewardWidget, HeroProgressPresentationWidget>();
    Register<UnlockedHeroesRewardWidget, HeroUnlockWidget>();
    Register<GameObjectHeroUnlockWidget, HeroInstanceHeroUnlockWidget, AnimatedHeroUnlockWidget>();
    Register<HeroUnlockDeckWidget, HeroUnlockManaWidget, HeroUnlockMarketingArtWidget>();
    Register<SkinFragmentRewardWidget, SkinDiscoveredRewardWidget, SkinUnlockedRewardWidget, SkinFragmentWidget>();
    Register<SpellPointsRewardWidget, SpellPointRewardWidget, SpellPointRewardVisualizer, UnlockTokenRewardWidget>();
    Register<SpellPointRewardSummaryWidget, SpellPointRewardSummaryCell>();
    Register<SpellbookRewardIntro, SpellbookAnimator, EmoteRewardIntro, ShopRewardIntro>();
    Register<SequencerController, SequenceStepComponent>();
}

}
