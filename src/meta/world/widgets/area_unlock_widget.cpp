/*
 * Fills a banner with an area's name and the heroes still to be unlocked there, then has the
 * animator reveal it. Showing and hiding share one routine, which ends once the animator has
 * entered the matching state. The owner sets the order: Show doesn't wait for a click, and a click
 * only ends WaitForClick without hiding the banner.
 */
#include "meta/world/widgets/area_unlock_widget.h"

#include "player/game_state.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::meta {

void AreaUnlockWidget::Describe(engine::Description<AreaUnlockWidget>& d) {
    using D = AreaUnlockWidget;
    d.Base<AWidget>()
        .Fields<&D::heroCellPrefab, &D::unlockedHeroesContainer, &D::list, &D::areaNameTxt, &D::newHeroesHintTxt,
                &D::animator, &D::clickArea>();
}

void AreaUnlockWidget::InitializeWidget() { clickArea->OnClick.Add(engine::Bind<&AreaUnlockWidget::OnClicked>(this)); }

engine::Routine AreaUnlockWidget::Show(const player::AreaDefinition& area) {
    SetupUnlockedHeroes(area);
    areaNameTxt->SetKey(area.areaName);
    return SetVisible(true);
}

engine::Routine AreaUnlockWidget::SetVisible(bool isVisible) {
    animator->SetBool("IsVisible", isVisible);
    const std::string_view state = isVisible ? "Visible" : "Hidden";
    co_await toolbox::WaitForAnimationStateEnter(*animator, state, 0);
}

engine::Routine AreaUnlockWidget::WaitForClick() {
    // Raised only when the wait begins, so a click during the reveal is not remembered and can't
    // end the wait early.
    waitingForClick = true;
    while (waitingForClick) co_await engine::NextFrame();
}

void AreaUnlockWidget::SetupUnlockedHeroes(const player::AreaDefinition& area) {
    toolbox::DestroyChildren(*list);
    for (const player::CharacterDefinition* character : area.unlockableCharacters) {
        if (player::LocalUser().heroStorage.HasHeroUnlocked(character->Id())) continue;
        engine::Instantiate(*heroCellPrefab, list.Get()).SetHero(*character);
    }
    const std::size_t count = list->Children().size();
    unlockedHeroesContainer->SetActive(count > 0);
    // Only a count of exactly 1 picks the singular text; 0 picks the plural one, like 2 or more.
    newHeroesHintTxt->SetKey(count == 1 ? "label_heroUnlockable_areaUnlock" : "label_heroesUnlockable_areaUnlock");
}

}
