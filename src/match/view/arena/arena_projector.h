#pragma once

#include "app/assets/transform_views.h"
#include "match/view/arena/match_character.h"

namespace quintara::match {

class QuintaraPlayer;

// The hero of one player in the arena, and the places around him. He acts out what his player does.
class ArenaCharacterProjector : public engine::Component {
public:
    static void Describe(engine::Description<ArenaCharacterProjector>& d);

    // Takes over the hero, who may be missing.
    void Setup(QuintaraPlayer* player, engine::SceneObject* hero, const engine::SceneObject* defeatEffectTemplate);

    MatchCharacter* HeroInstance() const { return heroInstance.Get(); }  // or null
    engine::SceneObject& EffectContainer() const { return *effectContainer; }
    engine::SceneObject& GetAnchor(EHeroAttachmentAnchors kind) const;  // that of the hero, or else the container
    const app::AnchorComponent& EntrySpawnAnchor() const { return *entrySpawnAnchor; }
    const app::AnchorComponent& ActiveSpellAnchor() const { return *activeSpellAnchor; }

protected:
    void OnStarted() override;
    void OnDestroyed() override { DisposeCharacter(); }

private:
    void DisposeCharacter();
    void UpdateAnimation();
    void SetCastingRunning(bool isRunning);
    void SetInputRunning(bool isRunning);
    void SetActiveSpellRunning(bool isRunning);
    void OnKilled();
    void ShowDefeatEffect();
    void HideHero();

    float heroDefeatHideDelay = 0.5f, defeatEffectSpawnDelay = 0.5f;  // in seconds
    engine::Ref<engine::SceneObject> effectContainer;
    engine::Ref<app::AnchorComponent> entrySpawnAnchor, activeSpellAnchor;
    engine::Ref<meta::HeroAnchor> heroAnchor;

    QuintaraPlayer* owner = nullptr;
    engine::Ref<engine::SceneObject> hero, defeatEffect;
    engine::Ref<MatchCharacter> heroInstance;
    bool isCastingRunning = false;
    int runningSpellChainLockIns = 0;  // requested, and not yet decided
    bool isInputRunning = false;
    bool hasQueuedSpells = false;
    bool isActiveSpellRunning = false;
    bool showCastFinishAnimation = false;
    bool isWinnerHero = false;
};

// The root of what an arena looks like.
class MatchArena : public engine::WithoutFields<MatchArena, engine::Component> {};

// Shows the arena of the match, with the heroes in it.
class ArenaProjector : public engine::Component {
public:
    static void Describe(engine::Description<ArenaProjector>& d);

    void SetArena(const engine::SceneObject& arenaTemplate);  // in place of the last one
    ArenaCharacterProjector& GetCharacterProjector(const QuintaraPlayer* player) const;

private:
    engine::Ref<ArenaCharacterProjector> localHeroProjector, opponentHeroProjector;
    engine::Ref<engine::SceneObject> arenaAnchor;
};

}
