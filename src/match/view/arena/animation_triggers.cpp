/*
 * Lets scenery react to match signals, to random timers and to calls from outside by setting
 * animator parameters or raising events. Damage and blocked spells pass through one filter for
 * player and strength, then reach the virtual TriggerAnimation, which the distanced variant
 * postpones. Playable components share a small life cycle: Play sets a flag and calls StartPlay,
 * and Finish clears the flag and tells the listeners. RegisterArenaClasses makes these components,
 * and the audience controller, known to the engine.
 */
#include "match/view/arena/animation_triggers.h"

#include "engine/random.h"
#include "match/effects/damage.h"
#include "match/engine/match_signals.h"
#include "match/players/player_signals.h"
#include "match/players/quintara_player.h"
#include "match/view/arena/arena_audience.h"
#include "match/view/arena/match_arena_service.h"
#include "match/view/classes.h"
#include "match/view/hear.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {

using core::GlobalContext::GetService;

void MatchEndTrigger::Describe(engine::Description<MatchEndTrigger>& d) {
    using D = MatchEndTrigger;
    d.Base<Component>().Fields<&D::triggerOnVictory, &D::triggerOnDraw, &D::triggerOnDefeat, &D::onTrigger>();
}

void MatchEndTrigger::OnStarted() {
    Hear<MatchFinishedSignal>(this, [](MatchEndTrigger* view, const MatchResultVO& result) {
        // The numeric match result is the index here, so the three entries must stay in the order
        // of that enum's values.
        const bool isWanted[] = {view->triggerOnVictory, view->triggerOnDraw, view->triggerOnDefeat};
        if (isWanted[static_cast<int>(result.GetMatchResult())]) view->onTrigger();
    });
}

void RandomAnimationTrigger::Describe(engine::Description<RandomAnimationTrigger>& d) {
    using D = RandomAnimationTrigger;
    d.Base<Component>()
        .Fields<&D::parameterName, &D::minStartDelay, &D::maxStartDelay, &D::minDuration, &D::maxDuration>();
}

// The loop has no end of its own; OnDisabled stops it, and OnEnabled starts a new one that begins
// with a fresh delay.
engine::Routine RandomAnimationTrigger::PerformAnimation() {
    auto& random = engine::The<engine::Random>();
    while (true) {
        co_await engine::Seconds(random.Float(minStartDelay, maxStartDelay));
        // The animators are looked up again at each switch, so those added or removed during a
        // wait are taken into account.
        for (auto* animator : Object().GetAllBelow<engine::Animator>()) animator->SetBool(parameterName, true);
        co_await engine::Seconds(random.Float(minDuration, maxDuration));
        for (auto* animator : Object().GetAllBelow<engine::Animator>()) animator->SetBool(parameterName, false);
    }
}

void DamageAnimationTrigger::Describe(engine::Description<DamageAnimationTrigger>& d) {
    using T = DamageAnimationTrigger;
    d.Base<Component>()
        .Fields<&T::minimalNormalizedDamage, &T::parameterName, &T::animator, &T::reactToLocalPlayer,
                &T::reactToOpponent, &T::audioProvider>();
}

void DamageAnimationTrigger::OnStarted() {
    Hear<PlayerReceivedDamageSignal>(this, &DamageAnimationTrigger::OnDamage);
    Hear<SpellBlockedSignal>(this, &DamageAnimationTrigger::OnSpellBlocked);
}

bool DamageAnimationTrigger::EvaluateDamage(float normalizedDamage) const {
    // The damage is a fraction and the threshold a percentage, and the threshold itself counts.
    // With the default of 50, a value of 0.5 gives 50 and reacts, while 0.4 gives 40 and doesn't.
    return normalizedDamage * 100 >= static_cast<float>(minimalNormalizedDamage);
}

bool DamageAnimationTrigger::DoesReact(const QuintaraPlayer& target, float normalizedDamage) const {
    return (target.IsLocalPlayer() ? reactToLocalPlayer : reactToOpponent) && EvaluateDamage(normalizedDamage);
}

void DamageAnimationTrigger::OnDamage(const DamageResult& damage) {
    if (!DoesReact(*damage.target, damage.normalizedPercentualDamage)) return;
    TriggerAnimation(*damage.target);
    // The animation has been triggered by now, so a missing or muted sound doesn't suppress it.
    if (!audioProvider || audioPlaying) return;
    GetService<ui::AudioPlayerService>()->PlaySound(audioProvider->GetAudioClip());
    audioPlaying = true;
    // The flag falls after 0.2 seconds, however long the clip is. Hits at 0 and 0.1 seconds
    // trigger two animations but one sound; a hit at 0.3 seconds is heard again.
    GetService<app::TimerService>()->AddTimer(Bind(this, [this] { audioPlaying = false; }), 0.2f);
}

// Judged by the damage before the block, since what is left of it may be far below the threshold.
// Blocked hits make no sound here.
void DamageAnimationTrigger::OnSpellBlocked(const DamageBlockVO& block) {
    const QuintaraPlayer& target = *block.damageVo.target;
    if (DoesReact(target, block.normalizedOriginalDamage)) TriggerAnimation(target);
}

void DamageAnimationTrigger::TriggerAnimation(const QuintaraPlayer&) {
    // Having no animator is allowed; the reaction is then limited to the sound.
    if (animator && animator->IsInitialized()) animator->SetTrigger(parameterName);
}

void DistancedDamageAnimationTrigger::Describe(engine::Description<DistancedDamageAnimationTrigger>& d) {
    d.Base<DamageAnimationTrigger>().Fields<&DistancedDamageAnimationTrigger::distanceDelayMultiplier>();
}

// The delay is the distance times the multiplier: 5 units at 0.1 give half a second. An inactive
// object drops the reaction before any routine is started.
void DistancedDamageAnimationTrigger::TriggerAnimation(const QuintaraPlayer& target) {
    if (!Object().IsActiveInHierarchy()) return;
    const auto way = GetTransform().Position() - GetService<MatchArenaService>()->GetPlayerPosition(&target);
    StartRoutine(TriggerLater(&target, distanceDelayMultiplier * way.Length()));
}

engine::Routine DistancedDamageAnimationTrigger::TriggerLater(const QuintaraPlayer* target, float delay) {
    co_await engine::Seconds(delay);
    // The call must name the base class. A plain virtual call would come back to the override
    // above and start another wait instead of triggering the animator.
    DamageAnimationTrigger::TriggerAnimation(*target);
}

void PlayableComponent::Describe(engine::Description<PlayableComponent>& d) {
    using D = PlayableComponent;
    d.Base<Component>().Call<&D::Play>("Play").Call<&D::Stop>("Stop").Call<&D::Finish>("Finish");
}

void PlayableComponent::Play() {
    // The flag is set before StartPlay runs, so a nested or repeated Play returns here without
    // starting anything twice.
    if (std::exchange(isPlaying, true)) return;
    StartPlay();
}

void PlayableComponent::Stop() {
    if (isPlaying) PlayableComponent::Finish();
}

// Clears the flag first, so listeners already see IsPlaying() as false. It dispatches on every
// call, even if nothing was playing.
void PlayableComponent::Finish() {
    isPlaying = false;
    onPlayingFinishedSignal.Dispatch();
}

void AnimationPlayableComponent::Describe(engine::Description<AnimationPlayableComponent>& d) {
    d.Base<PlayableComponent>()
        .Fields<&AnimationPlayableComponent::animator, &AnimationPlayableComponent::animatorEventListener>();
}

// The animation reports its own end: the listener's event leads straight to Finish. Both scene
// references must be set, as they are used unchecked.
void AnimationPlayableComponent::OnCreated() {
    animatorEventListener->EventSignal().AddListener(Bind<&AnimationPlayableComponent::Finish>(this));
}

void AnimationPlayableComponent::Finish() {
    PlayableComponent::Finish();
    animator->SetEnabled(false);
}

void RegisterArenaClasses() {
    engine::Classes::Register<ArenaAudienceController, MatchEndTrigger, RandomAnimationTrigger, DamageAnimationTrigger,
                              DistancedDamageAnimationTrigger, PlayableComponent, AnimationPlayableComponent>();
}

}
