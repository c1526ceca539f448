/*
 * Plays the presentation of a hero's rune progress with a made-up reward. Show builds a fresh
 * widget, prepares it, hands it the reward and starts it; Tap then moves it on by a step.
 */
#include "cheats/debug/hero_progress_debugger.h"

#include "cheats/debug/dummy_reward_creator.h"
#include "core/logging/log_manager.h"
#include "meta/rewards/pages/hero_progress_presentation_widget.h"
#include "meta/rewards/rewards_dialog.h"
#include "player/character_definition.h"
#include "player/game_state.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::cheats {

void HeroProgressDebugger::Describe(engine::Description<HeroProgressDebugger>& d) {
    using D = HeroProgressDebugger;
    d.Base<Component>()
        .Fields<&D::hero, &D::previousProgress, &D::newProgress, &D::isSoldInShop>()
        .Call<&D::Show>("Show")
        .Call<&D::Tap>("Tap");
}

void HeroProgressDebugger::Show() {
    // Removes the widget of an earlier call, so that repeated calls don't pile up widgets below
    // this object.
    toolbox::DestroyChildren(Object());
    auto& assets = engine::The<engine::Assets>();
    const std::string& path = assets.Load<meta::SerializedRewardWidgets>("rewards/widgets").heroUnlockProgress;
    widget = engine::Instantiate(assets.LoadTemplate(path), &Object()).Get<meta::RewardWidget>();
    widget->Initialize();
    // The flag is copied into the provider, so a change to `isSoldInShop` takes effect at the next
    // Show.
    widget->Object().GetBelow<meta::HeroProgressPresentationWidget>()->SetShopProvider(
        [isSold = isSoldInShop](const auto&) { return isSold; });
    // The other parts of the configuration keep their defaults, which ask for no further rewards.
    const DummyRewardCreator::RewardConfig runes{
        .heroes = {.unlockingHeroes = {{hero, previousProgress, newProgress}}}};
    widget->SetReward(DummyRewardCreator::Create(runes, player::LocalUser()));
    widget->ShowRewards([] { core::Logger<HeroProgressDebugger>().LogInfo("Presentation finished"); });
}

void HeroProgressDebugger::Tap() {
    if (widget) widget->Step();
}

}
