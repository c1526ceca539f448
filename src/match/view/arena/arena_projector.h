#pragma once

#include "app/assets/transform_views.h"
#include "match/view/arena/match_character.h"

namespace quintara::match {

class QuintaraPlayer;

// The hero of one player in the arena, and the anchors around him. It plays his animations as the match goes on.
class ArenaCharacterProjector : public engine::Component {
public:
    static void Describe(engine::Description<ArenaCharacterProjector>& d);

    // Takes ownership of the hero, which may be null.
    void Setup(QuintaraPlayer* player, engine::SceneObject* hero, const engine::SceneObject* defeatEffectTemplate);

    MatchCharacter* HeroInstance() const { return heroInstance.Get(); }  // or null
    engine::SceneObject& EffectContainer() const { return *effectContainer; }
    // The hero's anchor, or else the effect container.
    engine::SceneObject& GetAnchor(EHeroAttachmentAnchors kind) const;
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
    engine::Ref<HeroAnchor> heroAnchor;

    QuintaraPlayer* owner = nullptr;
    engine::Ref<engine::SceneObject> hero, defeatEffect;
    engine::Ref<MatchCharacter> heroInstance;
    bool isCastingRunning = false;
    int runningSpellChainLockIns = 0;  // chains that were locked in, but not executed yet
    bool isInputRunning = false;
    bool hasQueuedSpells = false;
    bool isActiveSpellRunning = false;
    bool showCastFinishAnimation = false;
    bool isWinnerHero = false;
};

// The root component of an arena's template.
class MatchArena : public engine::WithoutFields<MatchArena, engine::Component> {};

// Shows the arena of the match, with the heroes in it.
class ArenaProjector : public engine::Component {
public:
    static void Describe(engine::Description<ArenaProjector>& d);

    void SetArena(const engine::SceneObject& arenaTemplate);  // replaces the previous arena
    ArenaCharacterProjector& GetCharacterProjector(const QuintaraPlayer* player) const;

private:
    engine::Ref<ArenaCharacterProjector> localHeroProjector, opponentHeroProjector;
    engine::Ref<engine::SceneObject> arenaAnchor;
};

}
