/*
 * Plays the opening of a spellbook, driven by two animators. Setup prepares the book, and Play
 * starts the intro's own animation, whose events spawn and hide the book. A free book opens by
 * itself; for others the overlay appears after spawning and Step opens the book. Leaving the Hide
 * state discards the book and ends the intro. Setup has to precede Play, which takes a missing
 * book animator to mean that there is no book.
 */
#include "meta/rewards/intros/spellbook_reward_intro.h"

#include "meta/shop/packages/spellbook_visuals.h"
#include "meta/widgets/continue_overlay.h"
#include "toolbox/animation/animation_events.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

void SpellbookRewardIntro::Describe(engine::Description<SpellbookRewardIntro>& d) {
    using D = SpellbookRewardIntro;
    d.Base<RewardIntro>()
        .Fields<&D::spellbookNameTxt, &D::assetContainer, &D::animator, &D::continueOverlay, &D::spellbooks>()
        .Call<&D::Event_SpawnSpellbook>("Event_SpawnSpellbook")
        .Call<&D::Event_HideSpellbook>("Event_HideSpellbook");
}

void SpellbookRewardIntro::InitializeWidget() {
    toolbox::AddEventListener(*animator, toolbox::EAnimatorStateEventTypes::StateLeft, "Hide",
                              engine::Bind<&SpellbookRewardIntro::OnHideAnimationFinished>(this));
    animator->SetEnabled(false);
    continueOverlay->SetText(ui::LocalizedText("label_tapToOpen_spellbook"));
    ui::Hide(*continueOverlay, true);
}

void SpellbookRewardIntro::Setup(ui::SharedText title, const SpellbookDefinition& visuals) {
    spellbookNameTxt->SetText(std::move(title));
    openAutomatically = visuals.type == ESpellbookType::Free;
    const app::AssetReference book = spellbooks->GetSpellbookPrefabPath(visuals);
    // Without a valid key spellbookAnimator stays empty, and Play goes straight on to
    // OnSpellbookOpened.
    if (!book.IsValidKey()) return;
    using D = SpellbookRewardIntro;
    spellbookAnimator.emplace(book, *assetContainer);
    // A free book needs no tap, so the overlay is not shown for it and Step has no effect.
    if (!openAutomatically) spellbookAnimator->RegisterSpawnListener(engine::Bind<&D::OnSpellbookSpawned>(this));
    spellbookAnimator->RegisterOpenListener(engine::Bind<&D::OnSpellbookOpened>(this));
    // Otherwise the intro would wait forever.
    spellbookAnimator->SetFailCallback(engine::Bind<&D::OnSpellbookOpened>(this));
    spellbookAnimator->RegisterShakeListener(engine::Bind<&D::OnShake>(this));
}

void SpellbookRewardIntro::Play() {
    animator->SetEnabled(true);
    animator->Play("Intro");
    if (!spellbookAnimator) OnSpellbookOpened();  // without a book, the player can't open it
}

void SpellbookRewardIntro::OnSpellbookSpawned() {
    isWaitingForOpening = true;
    ui::Show(*continueOverlay, false);
}

void SpellbookRewardIntro::Step() {
    // Ignores steps before the book has spawned. The exchange clears the flag, so a second tap
    // does not open the book again.
    if (!std::exchange(isWaitingForOpening, false)) return;
    ui::Hide(*continueOverlay, false);
    spellbookAnimator->Open();
}

void SpellbookRewardIntro::OnHideAnimationFinished() {
    animator->SetEnabled(false);
    spellbookAnimator.reset();
    OnFinished();
}

void SpellbookRewardIntro::Event_SpawnSpellbook() {
    // The animation sends its events even if Setup found no book, hence the test.
    if (spellbookAnimator) spellbookAnimator->Spawn(openAutomatically);
}

void SpellbookRewardIntro::Event_HideSpellbook() {
    if (spellbookAnimator) spellbookAnimator->Hide();
}

ERewardIntroType SpellbookRewardIntroFactory::GetIntroType() const {
    switch (visuals.theme) {
        case ESpellbookTheme::Event:
            return ERewardIntroType::Spellbook_Event;
        case ESpellbookTheme::Astronomical:
            return ERewardIntroType::Spellbook_Astronomical;
        case ESpellbookTheme::Default:
            break;
    }
    // Reached by the Default theme and by a theme without a case above.
    return ERewardIntroType::SpellBook;
}

}
