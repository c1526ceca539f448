/*
 * Plays a hero's gain of experience as a chain: Play sends particles to the level bar, their
 * arrival starts AnimateXp, and this fills the bar and then either reports the end or passes on to
 * the level-up dialog. The data is copied from step to step, so the caller's object need not
 * outlive the call to Play.
 */
#include "meta/progression/heroes/hero_xp_animator.h"

#include "meta/progression/heroes/character_overview_widget.h"
#include "meta/progression/heroes/hero_level_up_dialog.h"
#include "meta/widgets/particle_attractor_animator.h"
#include "player/hero.h"
#include "ui/sound/sound_access.h"

namespace quintara::meta {

void HeroXpAnimator::Config::Describe(engine::Description<Config>& d) {
    d.Fields<&Config::xpUpdateDuration, &Config::postUpdateDelay>();
}

void HeroXpAnimator::Describe(engine::Description<HeroXpAnimator>& d) {
    using D = HeroXpAnimator;
    // Without `spawnAudio` the particles fly silently, as Play checks it for null.
    d.Base<Component>().Fields<&D::config, &D::levelWidget, &D::particleAnimator>().OptionalFields<&D::spawnAudio>();
}

void HeroXpAnimator::Play(const Data& data) {
    particleAnimator->AnimateParticles(
        {.spawnPosition = {data.spawnPosition.x, data.spawnPosition.y, 0},
         .targetPosition = levelWidget->CurrencyTarget().Position(),
         .particleCount = data.upgrade.earnedHeroXp,
         .finishedCallback = engine::Bind(this, [this, data] { OnXpReachedTarget(data); })});
    if (spawnAudio) ui::PlayAny(spawnAudio);
}

void HeroXpAnimator::Stop() {
    StopAllRoutines();
    particleAnimator->Stop();
}

// Takes the data by value, because the routine goes on after its caller has returned. `upgrade`
// refers to this copy in the routine's own frame.
engine::Routine HeroXpAnimator::AnimateXp(Data data) {
    const match::SpellUpgradeResult& upgrade = data.upgrade;
    // The level before the upgrade decides, so a hero who only now reaches the maximum still sees
    // his bar fill toward the required amount.
    const bool hadMaxLevel = upgrade.previousHeroLevel >= upgrade.hero->MaxLevel();
    const auto filling = levelWidget->StartRoutine(
        hadMaxLevel
            ? levelWidget->AnimateMaxLevelProgress(config.xpUpdateDuration, upgrade.previousHeroXp, upgrade.NewHeroXp())
            : levelWidget->AnimateProgress(config.xpUpdateDuration, upgrade.previousHeroXp, upgrade.NewHeroXp(),
                                           upgrade.requiredHeroXp));
    co_await engine::Finished(filling);
    if (!upgrade.HeroLevelUp()) {
        co_await engine::Seconds(config.postUpdateDelay);
        data.finishedCallback();
        co_return;
    }
    const auto celebration = levelWidget->StartRoutine(levelWidget->AnimateLevelUp());
    co_await engine::Finished(celebration);
    // On this path the dialog receives the callback, so it must not be called here as well.
    ui::OpenDialog(std::make_shared<HeroLevelUpDialogContext>(*upgrade.hero, data.finishedCallback));
}

}
