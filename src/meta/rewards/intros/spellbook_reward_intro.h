#pragma once

#include <optional>

#include "meta/progression/spellbook_definition.h"
#include "meta/rewards/intros/reward_intros.h"
#include "meta/rewards/pages/spellbook_animator.h"

namespace quintara::meta {

class ContinueOverlay;
class SpineSpellbookDatabase;

// A spellbook that the player opens with a tap; a free one opens by itself. The animator has the states "Intro" and
// "Hide", the triggers "Hide" and "Shake", and the bool "SpellbookOpened", without which it does not hide.
class SpellbookRewardIntro : public RewardIntro {
public:
    static void Describe(engine::Description<SpellbookRewardIntro>& d);

    void Setup(ui::SharedText title, const SpellbookDefinition& visuals);
    void Hide() override { animator->SetTrigger("Hide"); }
    void Step() override;

protected:
    void InitializeWidget() override;
    void DestroyWidget() override { spellbookAnimator.reset(); }
    void Play() override;

private:
    void OnSpellbookSpawned();
    void OnSpellbookOpened() { animator->SetBool("SpellbookOpened", true); }
    void OnShake() { animator->SetTrigger("Shake"); }
    void OnHideAnimationFinished();
    void Event_SpawnSpellbook();
    void Event_HideSpellbook();

    engine::Ref<ui::LocalizedTextComponent> spellbookNameTxt;
    engine::Ref<engine::SceneObject> assetContainer;
    engine::Ref<engine::Animator> animator;
    engine::Ref<ContinueOverlay> continueOverlay;
    const SpineSpellbookDatabase* spellbooks = nullptr;

    std::optional<AsyncSpellbookAnimator> spellbookAnimator;  // not set if there is no such book
    bool isWaitingForOpening = false;
    bool openAutomatically = false;
};

class SpellbookRewardIntroFactory : public RewardIntroFactoryOf<SpellbookRewardIntro> {
public:
    SpellbookRewardIntroFactory(ui::SharedText title, const SpellbookDefinition& visuals)
        : title(std::move(title)),
          visuals(visuals) {}

protected:
    ERewardIntroType GetIntroType() const override;
    void SetupIntro(SpellbookRewardIntro& intro) const override { intro.Setup(title, visuals); }

private:
    ui::SharedText title;
    SpellbookDefinition visuals;
};

}
