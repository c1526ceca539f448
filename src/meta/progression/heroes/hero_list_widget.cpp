/*
 * Builds a list with one cell per hero, and keeps the cells in step with their heroes. Each cell
 * copies the callbacks when it is created, so SetCallbacks has to come before the SetHeroes that
 * creates the cells. In a cell, SetHero fills in once what depends on the definition, while
 * Refresh renews state, figure, buttons and counts; it runs again on UpdateList and whenever the
 * cell is enabled. Cells hold plain pointers, so the heroes have to outlive them.
 */
#include "meta/progression/heroes/hero_list_widget.h"

#include <algorithm>

#include "match/players/mana_definition.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_tree.h"
#include "meta/notifications/notification_service.h"
#include "meta/progression/heroes/character_overview_widget.h"
#include "meta/widgets/async_images.h"
#include "meta/widgets/upgrade_widget.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "toolbox/views/progress_bar.h"

namespace quintara::meta {

using core::GlobalContext::GetService;

void HeroListCellRenderer::Describe(engine::Description<HeroListCellRenderer>& d) {
    using D = HeroListCellRenderer;
    d.Base<AWidget>()
        .Fields<&D::animator, &D::heroAnchor, &D::background, &D::shopImage, &D::selectButton, &D::spellTreeButton>()
        .Fields<&D::skinButton, &D::emoteButton, &D::clickArea, &D::nameTxt, &D::subtitleTxt, &D::levelTxt>()
        .Fields<&D::rankTxt, &D::keysTxt, &D::unavailableTxt, &D::levelProgressBar, &D::unlockProgress>()
        .Fields<&D::manaSlots, &D::upgradeWidget, &D::skinBadge, &D::emoteBadge, &D::lockedMaterial>();
}

HeroListCellRenderer::EStates HeroListCellRenderer::GetState(const player::Hero& hero) {
    if (!hero.IsLocked()) return hero.IsActive() ? EStates::Active : EStates::Inactive;
    const auto* const area = GetService<player::MapProgressService>()->GetCurrentArea();
    // The area is checked before the shop: a hero on sale whom the current area hasn't unlocked is
    // still Unavailable, as is any locked hero when there is no current area.
    if (!area || !area->HasHeroUnlocked(hero.Definition().Id())) return EStates::Unavailable;
    return hero.IsAvailableInShop() ? EStates::Shop : EStates::Locked;
}

// Adds listeners to the buttons on each call, so SetHeroes calls it just once for a new cell.
void HeroListCellRenderer::SetHero(player::Hero& newHero, const HeroListCallbacks& callbacks) {
    hero = &newHero;
    const auto call = [&](ui::BaseButton& button, const engine::Callback<player::Hero&>& callback) {
        // The callback is copied into the listener, but the hero is looked up at the time of the
        // click.
        button.AddListener(engine::Bind(this, [this, callback] { callback(*hero); }));
    };
    call(*selectButton, callbacks.activate);
    call(*spellTreeButton, callbacks.showSpellTree);
    call(*skinButton, callbacks.showSkins);
    call(*emoteButton, callbacks.showEmotes);
    clickArea->AddListener(engine::Bind(this, [this, show = callbacks.showSpellTree] {
        // Checked on each click, so a tap on the cell itself stops opening the spell tree once the
        // hero is unlocked.
        if (hero->IsLocked()) show(*hero);
    }));

    const player::CharacterDefinition& definition = hero->Definition();
    nameTxt->SetKey(definition.details.characterName);
    subtitleTxt->SetKey(definition.details.characterSubtitle);
    background->SetSprite(definition.details.heroCellBackground);
    shopImage->SetMainAsset(definition.details.marketingArtReference);
    auto manaTypes = definition.spellTree->GetUsedManaTypes();
    std::ranges::stable_sort(manaTypes, {}, &match::ManaDefinition::sortOrder);
    // Slots without a mana type are switched off, and types beyond the last slot are left out.
    for (std::size_t i = 0; i < manaSlots.size(); ++i) {
        manaSlots[i]->Object().SetActive(i < manaTypes.size());
        if (i < manaTypes.size()) manaSlots[i]->SetSprite(manaTypes[i]->coloredIcon);
    }
    if (const auto area = GetService<player::CharacterService>()->GetAvailableAreaIndex(definition)) {
        // The index counts from 0 and the text from 1, so index 2 is shown as area 3. Without an
        // area the text stays as it was.
        unavailableTxt->SetKey("label_herolist_unavailable", *area + 1);
    }
    // Set before Refresh, which then sees no change of state, so that a new cell plays neither the
    // select nor the idle animation.
    state = GetState(*hero);
    Refresh();
}

void HeroListCellRenderer::OnEnabled() {
    // SetHeroes instantiates a cell before giving it a hero, so it can be enabled without one.
    if (hero) Refresh();  // an inactive animator forgets its state
}

void HeroListCellRenderer::Refresh() {
    heroAnchor->SetSkinUI("HeroCell", hero->ActiveSkin().Definition(), hero->Definition().defaultSkin);
    const EStates before = std::exchange(state, GetState(*hero));
    // The animator's states are found by the names of the enumerators, so both have to be renamed
    // together.
    animator->Play(engine::EnumName(state));
    // One button serves two states, and both lead to the activate callback: choosing an inactive
    // hero, or going to the shop for one on sale.
    selectButton->SetInteractable(state == EStates::Inactive || state == EStates::Shop);
    selectButton->SetLabel(
        ui::LocalizedText(state == EStates::Shop ? "button_gotoShop_currencyDialog" : "button_choose_heroSelection"));
    hero->IsLocked() ? ShowLocked() : ShowUnlocked();
    // Limited to a change of state, or each UpdateList would start the animation again. From
    // Inactive to Active plays the selection; from Locked to Inactive plays idle. It comes after
    // ShowUnlocked, which turns the figure's animation on.
    if (state != before && !hero->IsLocked()) {
        state == EStates::Active ? heroAnchor->PlaySelectAnimation() : heroAnchor->PlayIdleAnimation();
    }
}

void HeroListCellRenderer::ShowLocked() {
    // A cell stays in use when its hero is unlocked, so ShowUnlocked has to reverse the stillness
    // and the material set here.
    heroAnchor->SetAnimated(false);
    heroAnchor->SetMaterial(lockedMaterial);
    unlockProgress->SetCharacter(*hero);
    keysTxt->SetText(ui::LocalizedNumber(hero->Definition().startKeys));
    upgradeWidget->SetVisible(false);
    skinBadge->SetVisible(false);
    emoteBadge->SetVisible(false);
}

static void ShowCount(ui::NotificationBadge& badge, int count) {
    badge.SetVisible(count > 0);
    badge.SetText(ui::LocalizedNumber(count));
}

void HeroListCellRenderer::ShowUnlocked() {
    heroAnchor->SetAnimated(true);
    heroAnchor->SetDefaultMaterial();
    levelProgressBar->SetProgress(hero->GetLevelProgress(), hero->IsMaxLevel());
    if (hero->IsMaxLevel())
        levelTxt->SetKey("label_maxLevel_levelWidget");
    else
        levelTxt->SetKey("label_level_levelWidget", hero->level);
    rankTxt->SetText(ui::LocalizedNumber(hero->Rank()));
    keysTxt->SetText(ui::LocalizedNumber(hero->keys));
    const auto isUpgradable = [](const auto& spell) { return spell->HasUpgradeAvailable(); };
    const auto upgrades = std::ranges::count_if(hero->SpellTree().SpellList(), isUpgradable);
    upgradeWidget->SetUpgradeAmount(static_cast<int>(upgrades), true);
    // The number counts all spells that can be upgraded, while the animation depends on
    // notifications, so a number can also stand still.
    upgradeWidget->SetAnimated(HeroNotifications::HasSpellNotifications(*hero));
    skinBadge->SetAnimated(true);
    ShowCount(*skinBadge, HeroNotifications::GetSkinNotificationCount(*hero));
    ShowCount(*emoteBadge, HeroNotifications::GetEmoteNotificationCount(*hero));
}

void HeroListWidget::Describe(engine::Description<HeroListWidget>& d) {
    using D = HeroListWidget;
    d.Base<AWidget>().Fields<&D::cellTemplate, &D::list, &D::scroller>();
}

void HeroListWidget::SetHeroes(std::vector<std::shared_ptr<player::Hero>> heroes) {
    // Sorted before the comparison below, so the same heroes in another order don't rebuild the
    // list, as long as their sorting orders differ.
    std::ranges::stable_sort(heroes, {}, [](const auto& hero) { return hero->Definition().sortingOrder; });
    const auto isShown = [](const auto& cell, const auto& hero) { return &cell->GetHero() == hero.get(); };
    // Cells and heroes are compared by address, position by position. One hero more, fewer or
    // replaced rebuilds all cells.
    if (std::ranges::equal(cells, heroes, isShown)) return UpdateList();
    // The member is emptied first, so it holds no cell that is being destroyed.
    for (const auto& cell : std::exchange(cells, {})) engine::Destroy(&cell->Object());
    for (const auto& hero : heroes) {
        HeroListCellRenderer& cell = engine::Instantiate(*cellTemplate, list.Get());
        // The count of cells made so far is the position: the third hero gets index 2, ahead of
        // the authored children.
        cell.Object().SetSiblingIndex(static_cast<int>(cells.size()));
        cell.Initialize();
        cell.SetHero(*hero, callbacks);
        cells.push_back(&cell);
    }
}

void HeroListWidget::UpdateList() {
    for (const auto& cell : cells) cell->Refresh();
}

void HeroListWidget::ScrollToHero(const player::Hero& hero, float duration) {
    for (const auto& cell : cells) {
        // Finds the hero by address; for one who isn't in the list, nothing scrolls.
        if (&cell->GetHero() != &hero) continue;
        return scroller->ScrollTo(cell->GetTransform(), {.duration = duration, .ease = engine::Ease::Linear});
    }
}

void HeroListWidget::ScrollToActiveHero(float duration) {
    if (const auto* const hero = player::LocalUser().heroStorage.ActiveHero()) ScrollToHero(*hero, duration);
}

void HeroListWidget::SetScrollable(bool isScrollable) { scroller->SetScrollable(isScrollable, false); }

}
