/*
 * Turns a list of heroes into tappable cells and marks which of them fit the slot being filled.
 * SetHeroes builds the cells from the template, while UpdateSelection and Select only change the
 * state of existing cells, so both have to run again after SetHeroes. A tap travels from the
 * button through the cell's ClickCallback to OnHeroClicked, whose listeners decide what it means.
 * Each cell also runs its own timer to show how long its hero is still away.
 */
#include "meta/progression/quests/quest_hero_selection_widget.h"

#include <algorithm>

#include "app/services/timer_service.h"
#include "backend/shared/rules.h"
#include "engine/ui/image.h"
#include "match/players/mana_definition.h"
#include "match/spells/spell_tree.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/game_state.h"

namespace quintara::meta {

void QuestHeroCellRenderer::Describe(engine::Description<QuestHeroCellRenderer>& d) {
    using D = QuestHeroCellRenderer;
    d.Base<AWidget>()
        .Fields<&D::heroNameTxt, &D::heroLevelTxt, &D::supportBonusTxt, &D::questTimerTxt, &D::heroAnchor>()
        .Fields<&D::animator, &D::manaIcons, &D::button>();
}

void QuestHeroCellRenderer::InitializeWidget() {
    button->AddListener(engine::Bind(this, [this] { ClickCallback(); }));
}

// The timer calls back into this cell, so it has to end with the cell.
void QuestHeroCellRenderer::DestroyWidget() {
    core::GlobalContext::GetService<app::TimerService>()->RemoveTimer(questTimer);
}

void QuestHeroCellRenderer::SetHero(player::Hero& newHero) {
    hero = &newHero;
    heroNameTxt->SetKey(hero->Definition().details.characterName);
    heroLevelTxt->SetKey("label_heroLevel_questSlot", hero->level);
    supportBonusTxt->SetText(ui::LocalizedPercentageBonus(backend::rules::SupportBonus(hero->level)));
    heroAnchor->SetSkinUI("QuestHeroCell", hero->ActiveSkin().Definition(), hero->Definition().defaultSkin);
    heroAnchor->SetAnimated(false);
    const auto manaTypes = hero->Definition().spellTree->GetUsedManaTypes();
    // Icons without a mana type are hidden: with three icons and two types, the third icon goes
    // dark. Types beyond the number of icons are not shown.
    for (std::size_t i = 0; i < manaIcons.size(); ++i) {
        manaIcons[i]->Object().SetActive(i < manaTypes.size());
        if (i < manaTypes.size()) manaIcons[i]->SetSprite(manaTypes[i]->coloredIcon);
    }
    const auto timers = core::GlobalContext::GetService<app::TimerService>();
    // Drops the timer of an earlier SetHero call, so that a reused cell doesn't run two.
    timers->RemoveTimer(questTimer);
    questTimer =
        timers->AddTimer(engine::Bind<&QuestHeroCellRenderer::UpdateQuestTimer>(this), app::countdownInterval, true);
    // Fills in the state now instead of leaving it open until the first tick.
    UpdateQuestTimer();
}

// Asks the user for the quest on each tick, so the cell notices by itself when its hero leaves or
// returns.
void QuestHeroCellRenderer::UpdateQuestTimer() {
    const player::MapReward* const quest = player::LocalUser().GetRunningQuest(*hero);
    animator->SetBool("IsOnQuest", quest != nullptr);
    if (quest) {
        questTimerTxt->SetText(ui::LocalizedTimerWithUnits(engine::TimeSpan::FromSeconds(quest->timeLeft), 2));
    }
}

void QuestHeroCellRenderer::SetSelectable(bool isSelectable) {
    button->SetInteractable(isSelectable);
    animator->SetBool("Selectable", isSelectable);
}

void QuestHeroSelectionWidget::Describe(engine::Description<QuestHeroSelectionWidget>& d) {
    using D = QuestHeroSelectionWidget;
    d.Base<AWidget>().Fields<&D::cellTemplate, &D::selectionListContainer, &D::scroller>();
    d.OptionalFields<&D::scrollDuration>();
}

void QuestHeroSelectionWidget::SetHeroes(std::vector<std::shared_ptr<player::Hero>> heroes) {
    Clear();
    std::ranges::stable_sort(heroes, {}, [](const auto& hero) { return hero->Definition().sortingOrder; });
    for (const auto& hero : heroes) {
        if (hero->IsLocked()) continue;
        QuestHeroCellRenderer& cell = engine::Instantiate(*cellTemplate, selectionListContainer.Get());
        cell.Initialize();
        cell.SetHero(*hero);
        // The callback holds a shared pointer, which keeps the hero alive while the cell refers to
        // him by a plain pointer.
        cell.ClickCallback = engine::Bind(this, [this, hero] { OnHeroClicked(*hero); });
        cells.push_back(&cell);
    }
}

void QuestHeroSelectionWidget::UpdateSelection(const match::ManaDefinition* requiredManaType, bool isMainSlot,
                                               const player::Hero* mainHero) {
    for (const auto& cell : cells) {
        const player::Hero& hero = cell->GetHero();
        // A hero who already sits in a support slot of this quest stays selectable, because he
        // counts as free until the quest runs. Tapping him can thus move or remove him. Without a
        // main hero, `mainHero` is null and excludes nobody.
        cell->SetSelectable(IsFreeForQuest(hero) && IsAssignable(hero, requiredManaType) &&
                            (isMainSlot || &hero != mainHero));
        cell->SetIsMainSlot(isMainSlot);
    }
}

void QuestHeroSelectionWidget::Select(const player::Hero* hero) {
    for (const auto& cell : cells) {
        const bool isSelected = &cell->GetHero() == hero;
        cell->SetSelected(isSelected);
        if (isSelected)
            scroller->ScrollTo(cell->GetTransform(), {.duration = scrollDuration, .ease = engine::Ease::Linear});
    }
}

void QuestHeroSelectionWidget::Clear() {
    // Empties the member before the first cell is destroyed, so the list doesn't hold cells that
    // are being torn down.
    for (const auto& cell : std::exchange(cells, {})) {
        if (cell) engine::Destroy(&cell->Object());
    }
}

}
