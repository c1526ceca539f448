#pragma once

#include "app/services/timer_service.h"
#include "engine/animation/animator.h"
#include "engine/event.h"
#include "toolbox/animation/animation_events.h"

namespace quintara::ui {
class AAudioProvider;
}

// Components with which the scenery reacts to the match.
namespace quintara::match {

class QuintaraPlayer;
struct DamageBlockVO;
struct DamageResult;
struct MatchResultVO;

class MatchEndTrigger : public engine::Component {
public:
    static void Describe(engine::Description<MatchEndTrigger>& d);
    engine::Event<>& OnTrigger() { return onTrigger; }

protected:
    void OnStarted() override;

private:
    bool triggerOnVictory = false, triggerOnDraw = false, triggerOnDefeat = false;  // result of the local player
    engine::Event<> onTrigger;
};

// Repeatedly sets a parameter of all animators below it for a random time.
class RandomAnimationTrigger : public engine::Component {
public:
    static void Describe(engine::Description<RandomAnimationTrigger>& d);

protected:
    void OnEnabled() override { StartRoutine(PerformAnimation()); }
    void OnDisabled() override { StopAllRoutines(); }

private:
    engine::Routine PerformAnimation();

    std::string parameterName;
    float minStartDelay = 0, maxStartDelay = 0, minDuration = 0, maxDuration = 0;  // in seconds
};

// Reacts to heavy hits, including those that a shield has blocked.
class DamageAnimationTrigger : public engine::Component {
public:
    static void Describe(engine::Description<DamageAnimationTrigger>& d);

protected:
    virtual void TriggerAnimation(const QuintaraPlayer& target);
    virtual bool EvaluateDamage(float normalizedDamage) const;

    void OnStarted() override;

private:
    bool DoesReact(const QuintaraPlayer& target, float normalizedDamage) const;
    void OnDamage(const DamageResult& damage);
    void OnSpellBlocked(const DamageBlockVO& block);

    int minimalNormalizedDamage = 50;  // in percent
    std::string parameterName;
    engine::Ref<engine::Animator> animator;
    bool reactToLocalPlayer = true, reactToOpponent = true;
    const ui::AAudioProvider* audioProvider = nullptr;
    bool audioPlaying = false;  // for a moment, so that simultaneous hits cause only one sound
};

// The delay of the reaction grows with the distance to the player who was hit.
class DistancedDamageAnimationTrigger : public DamageAnimationTrigger {
public:
    static void Describe(engine::Description<DistancedDamageAnimationTrigger>& d);

protected:
    void TriggerAnimation(const QuintaraPlayer& target) override;

private:
    engine::Routine TriggerLater(const QuintaraPlayer* target, float delay);

    float distanceDelayMultiplier = 1;  // seconds per unit
};

// Something that plays once and dispatches a signal when it has finished.
class PlayableComponent : public engine::Component {
public:
    static void Describe(engine::Description<PlayableComponent>& d);

    engine::ISignal<>& OnPlayingFinishedSignal() { return onPlayingFinishedSignal; }
    bool IsPlaying() const { return isPlaying; }
    void Play();
    void Stop();
    virtual void Finish();

protected:
    virtual void StartPlay() {}

private:
    engine::Signal<> onPlayingFinishedSignal;
    bool isPlaying = false;
};

// Enables its animator until that reaches its last state.
class AnimationPlayableComponent : public PlayableComponent {
public:
    static void Describe(engine::Description<AnimationPlayableComponent>& d);
    void Finish() override;

protected:
    void OnCreated() override;
    void StartPlay() override { animator->SetEnabled(true); }

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<toolbox::AnimationStateEventListener> animatorEventListener;
};

}
