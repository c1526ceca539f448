/*
 * Runs a dialog whose steps are driven by its animator. OnOpen fills the view and sets the flag
 * IsVisible; entering the state Idle calls OnFullyShown, which starts to accept a tap. The tap
 * clears the flag, and leaving the state Hide calls OnHidden, which requests the close. The fields
 * listener and isWaitingForTap carry the state between these callbacks.
 */
#include "meta/progression/area_unlock_dialog.h"

#include "meta/achievements/global_achievement_service.h"
#include "meta/widgets/async_images.h"
#include "meta/widgets/continue_overlay.h"
#include "meta/world/widgets/unlocked_hero_cell.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/scene/hierarchy.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::meta {

using engine::Bind;

void FeatureUnlockCell::Describe(engine::Description<FeatureUnlockCell>& d) {
    d.Base<Component>().Fields<&FeatureUnlockCell::icon, &FeatureUnlockCell::descriptionTxt>();
}

void FeatureUnlockCell::Set(const player::FeatureUnlockDesc& feature) {
    icon->SetSprite(feature.icon);
    descriptionTxt->SetKey(feature.description);
}

void AreaUnlockDialog::Describe(engine::Description<AreaUnlockDialog>& d) {
    using D = AreaUnlockDialog;
    d.Base<ADialog>()
        .Fields<&D::featureCells, &D::heroCellTemplate, &D::heroList, &D::unlockedHeroesContainer, &D::areaNameTxt>()
        .Fields<&D::heroesHintTxt, &D::banner, &D::animator, &D::clickArea, &D::continueOverlay>()
        .Call<&D::Event_UpdateAreaName>("Event_UpdateAreaName");
}

void AreaUnlockDialog::InitializeView() {
    using toolbox::EAnimatorStateEventTypes;
    banderole.reset();
    currencyBar.reset();
    clickArea->OnClick.Add(Bind<&AreaUnlockDialog::OnTapped>(this));
    AddEventListener(*animator, EAnimatorStateEventTypes::StateEntered, "Idle",
                     Bind<&AreaUnlockDialog::OnFullyShown>(this));
    AddEventListener(*animator, EAnimatorStateEventTypes::StateLeft, "Hide", Bind<&AreaUnlockDialog::OnHidden>(this));
}

void AreaUnlockDialog::OnOpen() {
    const auto* const shown = GetContext<AreaUnlockDialogContext>();
    listener = shown ? shown->listener : nullptr;
    // A tap or the back button must have no effect until Idle is entered, so each opening starts
    // with the flag cleared.
    isWaitingForTap = false;
    const int areaId = shown ? shown->unlockedAreaId : player::LocalUser().areaDefinitionId.Value();
    const player::AreaDefinition* const area = player::Database().GetAreaDefinition(areaId);
    // The listener is already stored at this point, so OnClose can still tell it when the area is
    // not found.
    if (!area) return RequestClose();

    ShowFeatures(*area);
    ShowHeroes(*area);
    areaNameTxt->SetKey(area->areaName);
    banner->SetMainAsset(area->bannerAsset);
    animator->SetBool("IsVisible", true);
    animator->Advance(0);
    ui::Hide(*continueOverlay, true);
}

void AreaUnlockDialog::OnClose() {
    isWaitingForTap = false;
    animator->Rebind();
    // Removes the cells that ShowHeroes created; otherwise the next opening would add its own to
    // them.
    toolbox::DestroyChildren(*heroList);
    ui::Hide(*continueOverlay, true);
    TellClosed();  // the map waits for this call, however the dialog is closed
}

void AreaUnlockDialog::ShowFeatures(const player::AreaDefinition& area) {
    for (std::size_t i = 0; i < featureCells.size(); ++i) {
        // The number of cells is fixed. With 3 cells and 2 features the third cell is switched
        // off; with 4 features the fourth is not shown.
        const bool isUsed = i < area.featureUnlocks.size();
        featureCells[i]->Object().SetActive(isUsed);
        if (isUsed) featureCells[i]->Set(area.featureUnlocks[i]);
    }
}

void AreaUnlockDialog::ShowHeroes(const player::AreaDefinition& area) {
    int count = 0;
    for (const player::CharacterDefinition* character : area.unlockableCharacters) {
        // Heroes the player already has are neither listed nor counted.
        if (player::LocalUser().heroStorage.HasHeroUnlocked(character->Id())) continue;
        ui::WidgetInstantiator::Instantiate(*heroCellTemplate, heroList.Get()).SetHero(*character);
        ++count;
    }
    unlockedHeroesContainer->SetActive(count > 0);
    // A count of 1 takes the first key; 0 and 2 take the second.
    heroesHintTxt->SetKey(count == 1 ? "label_heroUnlockable_areaUnlock" : "label_heroesUnlockable_areaUnlock");
}

void AreaUnlockDialog::Event_UpdateAreaName() {
    if (listener) listener->OnUpdateAreaName();
}

void AreaUnlockDialog::OnFullyShown() {
    ui::Show(*continueOverlay, false);
    isWaitingForTap = true;
    if (listener) listener->OnFullyShown();
    core::GlobalContext::GetService<GlobalAchievementService>()->ForceAchievementUpdate(
        player::EPlayerStatTypes::AreaUnlocked);
}

void AreaUnlockDialog::OnTapped() {
    // Reads and clears the flag in one step, so a second tap during the hide animation does
    // nothing.
    if (std::exchange(isWaitingForTap, false)) animator->SetBool("IsVisible", false);
}

void AreaUnlockDialog::OnHidden() {
    // Ignores the event if the dialog is no longer open, so that no second close is requested.
    if (!IsOpen()) return;
    TellClosed();
    RequestClose();
}

void AreaUnlockDialog::TellClosed() {
    // Empties the field before the call. When OnHidden has told the listener and OnClose comes
    // here afterwards, it finds null and does not tell it again.
    if (const auto told = std::exchange(listener, nullptr)) told->OnClosed();
}

}
