#pragma once

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/ui/world_graphics.h"
#include "match/effects/effect_visuals.h"
#include "match/view/arena/hero_view.h"

namespace quintara::player {
class IPlayerProfile;
}

namespace quintara::match {

// Controls the animations of a hero.
class CharacterProjectorAnimator : public engine::WithoutFields<CharacterProjectorAnimator, engine::Component> {
public:
    bool IsCasting() const { return GetAnimator().GetBool("IsCasting"); }
    void SetCasting(bool isCasting, bool showFinishAnimation);
    void SetActiveSpellRunning(bool isRunning) { GetAnimator().SetBool("IsActiveSpellRunning", isRunning); }
    // Throws the spell; the casting animation may continue.
    void TriggerRelease() { GetAnimator().SetTrigger("Release"); }
    void TriggerVictory() { GetAnimator().SetTrigger("Victory"); }
    void TriggerDefeat() { GetAnimator().SetTrigger("Defeat"); }
    void TriggerGetHit() { GetAnimator().SetTrigger("GetHit"); }

private:
    engine::Animator& GetAnimator() const { return *Object().Get<engine::Animator>(); }
};

// A point on a hero to which visual effects are attached.
class HeroAttachmentAnchor : public engine::Component {
public:
    static void Describe(engine::Description<HeroAttachmentAnchor>& d);
    EHeroAttachmentAnchors Anchor() const { return anchor; }

private:
    EHeroAttachmentAnchors anchor = EHeroAttachmentAnchors::Ground;
};

// A hero in the arena.
class MatchCharacter : public HeroView {
public:
    static void Describe(engine::Description<MatchCharacter>& d);

    CharacterProjectorAnimator& Animator() const { return *animator; }
    engine::SceneObject* GetAnchor(EHeroAttachmentAnchors kind) const;  // null when he has none

    void SetScale(float scale) override;
    void SetVisible(bool isVisible) override { visualsNode->SetActive(isVisible); }
    void SetMaterial(const engine::Material* material) override { meshRenderer->SetMaterial(material); }
    void SetAnimated(bool isAnimated) override { skeleton->SetEnabled(isAnimated); }
    void SetSortingLayer(std::string_view layerName, int order);
    void SetEffectsEnabled(bool areEnabled);  // for instance glow and particles
    std::shared_ptr<const engine::Picture> GetPicture() const override { return meshRenderer->GetPicture(); }

private:
    void SetPicture(std::shared_ptr<const engine::Picture> picture) override { meshRenderer->SetPicture(picture); }

    engine::Ref<CharacterProjectorAnimator> animator;
    engine::Ref<engine::FigureRenderer> meshRenderer;
    engine::Ref<engine::Figure> skeleton;
    engine::Ref<engine::SceneObject> visualsNode;
};

// Whether both players have the same hero with the same skin. If so, the opponent's hero is shown mirrored.
bool LookTheSame(const player::IPlayerProfile& local, const player::IPlayerProfile& opponent);

}
