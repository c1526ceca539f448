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

// Animates the experience that a hero gains from a spell upgrade: particles fly to his level bar, the bar fills, and a
// new level opens its dialog.
class HeroXpAnimator : public engine::Component {
public:
    struct Config {
        static void Describe(engine::Description<Config>& d);

        float xpUpdateDuration = 0.5f;  // in seconds, like the next one
        float postUpdateDelay = 0.5f;
    };
    struct Data {
        match::SpellUpgradeResult upgrade;
        engine::Vector2 spawnPosition;        // in world coordinates
        engine::Callback<> finishedCallback;  // if there is a new level, after its dialog is closed
    };

    static void Describe(engine::Description<HeroXpAnimator>& d);

    void Play(const Data& data);
    void Stop();  // does not call finishedCallback
    void OnXpReachedTarget(const Data& data) { StartRoutine(AnimateXp(data)); }

private:
    engine::Routine AnimateXp(Data data);

    Config config;
    engine::Ref<CharacterLevelWidget> levelWidget;
    engine::Ref<ParticleAttractorAnimator> particleAnimator;
    const ui::AAudioProvider* spawnAudio = nullptr;
};

}
