/*
 * Fills a scrollable list with one cell for each visible skin of a hero and keeps at most one cell
 * selected. SetHero rebuilds the cells and then selects the active skin. A click runs from the
 * cell's callback through Select to the callback of the list's owner, while SelectSkin changes the
 * selection silently. The cells point to skins that they do not own, so Clear or a new SetHero
 * must come before those skins go away.
 */
#include "meta/progression/skins/hero_skin_list_widget.h"

#include <algorithm>
#include <tuple>

#include "meta/notifications/notification_service.h"
#include "meta/progression/skins/skin_details_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "player/progress/map_progress_service.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using player::HeroSkin;

void HeroSkinCell::Describe(engine::Description<HeroSkinCell>& d) {
    using D = HeroSkinCell;
    d.Base<AWidget>()
        .Fields<&D::button, &D::nameTxt, &D::fragmentsTxt, &D::newSkinTxt, &D::heroAnchor, &D::animator, &D::badge>();
}

void HeroSkinCell::InitializeWidget() {
    // Reads ClickCallback at the time of the click, so BuildList can assign it after the cell is
    // initialized.
    button->AddListener(engine::Bind(this, [this] { ClickCallback(); }));
    badge->SetText(ui::FixedLocalizedText("!"));
    newSkinTxt->SetKey("label_new_skinCell");
}

void HeroSkinCell::SetSkin(HeroSkin& newSkin) {
    skin = &newSkin;
    const player::SkinDefinition& definition = *skin->Definition();
    nameTxt->SetKey(definition.skinName);
    ShowRarity(*nameTxt, *definition.rarity);
    heroAnchor->SetSkinUI("HeroSkinCell", &definition, skin->Hero()->Definition().defaultSkin);
    heroAnchor->SetAnimated(false);
    UpdateUI();
}

void HeroSkinCell::UpdateUI() {
    const int required = skin->Definition()->requiredFragments;
    fragmentsTxt->SetKey("label_fragments_skinCell", skin->fragments, required);
    fragmentsTxt->Object().SetActive(required > 0);  // a hero's default skin needs none
    animator->SetInteger("State", static_cast<int>(skin->GetState()));
    UpdateNotifications();
}

void HeroSkinCell::UpdateNotifications() {
    using enum ENotificationEvents;
    const auto notifications = GetService<NotificationService>();
    // Only a discovered skin counts as new for the animator. The badge also appears for an
    // unlocked one.
    const bool isNew = notifications->HasNotification(SkinDiscovered, skin->Id());
    animator->SetBool("IsNew", isNew);
    badge->SetVisible(isNew || notifications->HasNotification(SkinUnlocked, skin->Id()));
    badge->SetAnimated(true);
}

void HeroSkinCell::SetSelected(bool value) {
    // Remembered outside the animator, so that OnEnabled can restore it.
    isSelected = value;
    animator->SetBool("IsSelected", value);
}

// An animator forgets its parameters while its object is inactive.
void HeroSkinCell::OnEnabled() {
    // The cell may be enabled before SetSkin was called, and UpdateUI dereferences the skin.
    if (!skin) return;
    UpdateUI();
    SetSelected(isSelected);
}

void HeroSkinListWidget::Describe(engine::Description<HeroSkinListWidget>& d) {
    using D = HeroSkinListWidget;
    d.Base<AWidget>().Fields<&D::cellTemplate, &D::listContainer, &D::scroller>();
}

void HeroSkinListWidget::SetHero(player::Hero& hero) {
    BuildList(hero);
    SelectSkin(hero.ActiveSkin());
}

void HeroSkinListWidget::BuildList(const player::Hero& hero) {
    const player::StageDefinition* const stage = GetService<player::MapProgressService>()->GetCurrentStage();
    // The points of the current stage count as if already earned. With 120 stage points and a
    // stage worth 30, the score is 150, so a skin that needs 150 is listed although it is not
    // found, and one that needs 151 is not. Skins in another state than NotFound skip this test.
    const int score = player::LocalUser().stagePoints + (stage ? stage->mapPoints : 0);
    std::vector<HeroSkin*> skins;
    for (const auto& skin : hero.skinStorage.GetSkins()) {
        const bool isReached =
            skin->GetState() != player::ESkinStates::NotFound || skin->Definition()->minStagePoints <= score;
        if (isReached && skin->IsVisibleForPlayer()) skins.push_back(skin.get());
    }
    // The negated weight puts the heaviest rarity first: weights 1, 3, 2 are compared as -1, -3,
    // -2 and come out as 3, 2, 1. Skins of equal weight are ordered by their name key, not by the
    // translated name.
    std::ranges::stable_sort(skins, {}, [](const HeroSkin* skin) {
        return std::tuple(-skin->Definition()->rarity->weight, skin->Definition()->skinName);
    });

    Clear();
    for (HeroSkin* const skin : skins) {
        HeroSkinCell& cell = engine::Instantiate(*cellTemplate, listContainer.Get());
        cell.Initialize();
        cell.SetSkin(*skin);
        cell.ClickCallback = engine::Bind(this, [this, &cell] { OnCellClicked(cell); });
        cells.push_back(&cell);
    }
}

void HeroSkinListWidget::Clear() {
    // Empties the member before the first object is destroyed, so the list never holds a destroyed
    // cell.
    for (const auto& cell : std::exchange(cells, {})) engine::Destroy(&cell->Object());
    selectedCell = nullptr;
}

void HeroSkinListWidget::OnCellClicked(HeroSkinCell& cell) {
    // A click on the cell that is already selected does not reach the callback.
    if (Select(cell)) selected(cell.Skin());
}

void HeroSkinListWidget::SelectSkin(HeroSkin& skin) {
    const auto cell = std::ranges::find_if(cells, [&](const auto& each) { return each->Skin() == skin; });
    // A skin that BuildList left out has no cell, so the selection stays as it was. Nor does the
    // list scroll if the cell was selected before.
    if (cell == cells.end() || !Select(**cell)) return;
    scroller->SetNormalizedPosition(scroller->PositionOf((*cell)->GetTransform()));
}

bool HeroSkinListWidget::Select(HeroSkinCell& cell) {
    if (selectedCell.Get() == &cell) return false;
    if (selectedCell) selectedCell->SetSelected(false);
    selectedCell = &cell;
    cell.SetSelected(true);
    return true;
}

void HeroSkinListWidget::UpdateUI() {
    for (const auto& cell : cells) cell->UpdateUI();
}

void HeroSkinListWidget::UpdateCell(int skinId) {
    for (const auto& cell : cells) {
        if (cell->Skin().Id() == skinId) cell->UpdateUI();
    }
}

void HeroSkinListWidget::UpdateNotifications(int skinId) {
    for (const auto& cell : cells) {
        if (cell->Skin().Id() == skinId) cell->UpdateNotifications();
    }
}

}
