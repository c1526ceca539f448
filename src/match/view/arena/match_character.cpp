/*
 * Covers the hero's figure in the arena and what reacts on it: the casting flags of its animator,
 * the anchors for attachments, its effects and the visuals of its status. Animator states start
 * the matching clips on a figure that sits on the same object. The classes have to be registered
 * with the engine before templates can use them.
 */
#include "match/view/arena/match_character.h"

#include "match/view/arena/status_effects.h"
#include "match/view/classes.h"
#include "player/game_database.h"
#include "player/player_profile.h"

namespace quintara::match {

void CharacterProjectorAnimator::SetCasting(bool isCasting, bool showFinishAnimation) {
    GetAnimator().SetBool("IsCasting", isCasting);
    GetAnimator().SetBool("FinishCast", showFinishAnimation);
}

void HeroAttachmentAnchor::Describe(engine::Description<HeroAttachmentAnchor>& d) {
    d.Base<Component>().Fields<&HeroAttachmentAnchor::anchor>();
}

void MatchCharacter::Describe(engine::Description<MatchCharacter>& d) {
    using D = MatchCharacter;
    d.Base<HeroView>().Fields<&D::animator, &D::meshRenderer, &D::skeleton, &D::visualsNode>();
}

engine::SceneObject* MatchCharacter::GetAnchor(EHeroAttachmentAnchors kind) const {
    // The search covers the whole figure and returns the first anchor of this kind. A figure may
    // lack one, so callers have to handle null.
    for (const auto* anchor : Object().GetAllBelow<HeroAttachmentAnchor>()) {
        if (anchor->Anchor() == kind) return &anchor->Object();
    }
    return nullptr;
}

// Scales only the node with the visuals and leaves the root's own scale alone. HeroView::Place
// moves the root and therefore multiplies its offset by the scale itself.
void MatchCharacter::SetScale(float scale) { visualsNode->GetTransform().SetLocalScale({scale, scale, scale}); }

void MatchCharacter::SetSortingLayer(std::string_view layerName, int order) {
    meshRenderer->SetSorting({engine::SortingLayerFromName(layerName), order});
}

void MatchCharacter::SetEffectsEnabled(bool areEnabled) {
    // Looks the effects up on each call, so those added to the figure since the last call are
    // included.
    for (auto* effect : Object().GetAllBelow<ICharacterEffect>()) effect->SetVisible(areEnabled);
}

bool LookTheSame(const player::IPlayerProfile& local, const player::IPlayerProfile& opponent) {
    // Different heroes settle the question before the database is needed.
    if (local.CharacterDefinitionId() != opponent.CharacterDefinitionId()) return false;
    const auto* const hero = player::Database().characterDatabase.GetCharacter(local.CharacterDefinitionId());
    // Compares the skins that the ids lead to and not the ids themselves, so two ids that resolve
    // to the same skin count as the same look. A hero missing from the database gives false.
    return hero && hero->GetSkin(local.SkinId(), true) == hero->GetSkin(opponent.SkinId(), true);
}

void CharacterStatusEffectVisualizer::Describe(engine::Description<CharacterStatusEffectVisualizer>& d) {
    using V = CharacterStatusEffectVisualizer;
    // The methods are published under strings, so a name here must stay the same as the one its
    // callers use.
    d.Base<Component>()
        .Fields<&V::animator, &V::hasBuff, &V::hasDebuff, &V::hasBreak>()
        .Call<&V::Activate>("Activate")
        .Call<&V::Deactivate>("Deactivate")
        .Call<&V::Break>("Break")
        .Call<&V::ShowBuff>("ShowBuff")
        .Call<&V::ShowDebuff>("ShowDebuff");
}

void CharacterStatusEffectVisualizer::Break() {
    // The running effect is ended before the break is triggered.
    Deactivate();
    Trigger("Break", hasBreak);
}

namespace {

// Plays the state's clip on the figure beside the animator. The state only provides the clip's name and whether it
// loops.
class UISpineAnimatorState : public engine::StateBehaviour {
public:
    static void Describe(engine::Description<UISpineAnimatorState>& d) {
        d.Base<StateBehaviour>().Fields<&UISpineAnimatorState::trackIndex>();
    }
    void OnStateEntered(engine::Animator& animator, const engine::AnimatorState& state, int) const override {
        auto* const figure = animator.Object().Get<engine::Figure>();
        // Does nothing if the object has no figure or the state has no clip. Whether the clip
        // repeats is decided by the state's clip, and the track by this behaviour's own field.
        if (figure && state.clip) figure->Play(state.ClipName(), state.clip->loops, trackIndex);
    }

private:
    int trackIndex = 0;
};
// Behaves exactly like its base class, but is registered as a type of its own, so assets can refer
// to either name.
class SpineAnimatorState : public engine::WithoutFields<SpineAnimatorState, UISpineAnimatorState> {};

}

void RegisterCharacterClasses() {
    engine::Classes::Register<MatchCharacter, CharacterProjectorAnimator, HeroAttachmentAnchor, SpineAnimatorState,
                              UISpineAnimatorState, MeshRendererCharacterEffect, ParticleSystemCharacterEffect,
                              CharacterStatusEffectVisualizer>();
}

}
