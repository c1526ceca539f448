#pragma once

#include "engine/component.h"
#include "engine/math.h"
#include "match/spells/owned_spell.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

class CharacterLevelWidget;
class ParticleAttractorAnimator;

// Lets the experience that a spell's upgrade earned fly to its hero's level bar, fills the bar, and shows the new level
// if there is one.
class HeroXpAnimator : public engine::Component {
public:
    struct Config {
        static void Describe(engine::Description<Config>& d);

        float xpUpdateDuration = 0.5f;  // in seconds, like the next one
        float postUpdateDelay = 0.5f;
    };
    struct Data {
        match::SpellUpgradeResult upgrade;
        engine::Vector2 spawnPosition;        // in the world
        engine::Callback<> finishedCallback;  // after a new level, when its dialog is closed
    };

    static void Describe(engine::Description<HeroXpAnimator>& d);

    void Play(const Data& data);
    void Stop();  // the callback is not called
    void OnXpReachedTarget(const Data& data) { StartRoutine(AnimateXp(data)); }

private:
    engine::Routine AnimateXp(Data data);

    Config config;
    engine::Ref<CharacterLevelWidget> levelWidget;
    engine::Ref<ParticleAttractorAnimator> particleAnimator;
    const ui::AAudioProvider* spawnAudio = nullptr;
};

}
