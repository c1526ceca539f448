/*
 * Holds the flow shared by the results with a hero: ShowIntro places the hero, Present plays the
 * steps, and OnPresented offers to continue. The meaning of a tap depends on `state`, which these
 * methods move forward.
 */
#include "meta/rewards/results/hero_result_widget.h"

#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/continue_overlay.h"
#include "player/hero.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

void AHeroResultWidget::Describe(engine::Description<AHeroResultWidget>& d) {
    using D = AHeroResultWidget;
    d.Base<MatchResultWidget>()
        .Fields<&D::animator, &D::sequencer, &D::heroAnchor, &D::continueOverlay>()
        .Call<&D::Event_PlayHeroDefeatAnimation>("Event_PlayHeroDefeatAnimation")
        .Call<&D::Event_PlayHeroVictoryAnimation>("Event_PlayHeroVictoryAnimation")
        .Call<&D::Event_HideWinnerHero>("Event_HideWinnerHero");
}

void AHeroResultWidget::InitializeWidget() {
    sequencer->OnSequenceFinished.Add(engine::Bind<&AHeroResultWidget::OnPresented>(this));
}

void AHeroResultWidget::ShowIntro(const player::Hero* hero) {
    state = EStates::Intro;
    ui::Hide(*continueOverlay, true);
    // Without a hero the anchor is emptied, so that none from an earlier use remains.
    if (!hero) return heroAnchor->Clear();
    heroAnchor->SetSkinUI(Object().name, hero->ActiveSkin().Definition(), hero->Definition().defaultSkin);
}

void AHeroResultWidget::Present(Sequencer::Steps steps) {
    state = EStates::Showing;
    sequencer->PlaySequencer(std::make_shared<Sequencer>(std::move(steps)), true);
}

// Must come after Present, which would set the state back to Showing. From then on a tap finishes
// the result instead of stopping the sequence, and the overlay still waits for OnPresented.
void AHeroResultWidget::AllowToContinue() { state = EStates::WaitForClick; }

void AHeroResultWidget::OnPresented() {
    AllowToContinue();
    ui::Show(*continueOverlay, false);
}

void AHeroResultWidget::Step() {
    // Taps in the states Hidden and Intro have no effect.
    if (state == EStates::Showing)
        sequencer->Stop();
    else if (state == EStates::WaitForClick)
        Finish();
}

void AHeroResultWidget::Event_PlayHeroDefeatAnimation() { heroAnchor->PlayIdleAnimation(); }
void AHeroResultWidget::Event_PlayHeroVictoryAnimation() { heroAnchor->PlayVictoryAnimation(); }
void AHeroResultWidget::Event_HideWinnerHero() { HideMatch(); }

}
