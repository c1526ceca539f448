/*
 * Lets the player put a banner together from an emblem, an icon, a gem and a gradient, and hands
 * it to a callback on saving. `clanIcon` is the shared state: a selector changes one id in it
 * through `Change`, while a given or random banner replaces it whole and `UpdateUI` brings the
 * preview and the selectors in line. The parts and the callback come with the context, so that has
 * to arrive before the buttons are of use.
 */
#include "social/clans/clan_banner_dialog.h"

#include "meta/widgets/buttons.h"
#include "social/clans/clan_icon_widget.h"

namespace quintara::social {

using engine::Bind;

void ClanBannerDialog::Describe(engine::Description<ClanBannerDialog>& d) {
    using D = ClanBannerDialog;
    d.Base<ADialog>()
        .Fields<&D::saveButton, &D::randomizeButton, &D::iconWidget, &D::iconAnimator, &D::emblemColorSelector,
                &D::iconSelector, &D::gemSelector, &D::emblemSelector>();
}

void ClanBannerDialog::InitializeView() {
    iconWidget->SetPatternVisible(true);
    randomizeButton->AddListener(Bind(this, [this] {
        RandomizeIcon();
        iconAnimator->TriggerAll();
    }));
    saveButton->SetLabel(ui::LocalizedText("button_save_clanBannerDialog"));
    saveButton->AddListener(Bind(this, [this] {
        // The only place where the callback runs, so closing the dialog in another way leaves the
        // banner unsaved.
        callback(clanIcon);
        RequestClose();
    }));
    emblemColorSelector->OnSelectionChanged.Add(Bind(this, [this](const player::ColorGradientDefinition& gradient) {
        Change(&player::ClanIcon::gradientId, gradient.Id(), &ClanIconWidgetAnimator::TriggerGradient);
    }));
    iconSelector->OnSelectionChanged.Add(Bind(this, [this](const player::IconLayerDefinition& icon) {
        Change(&player::ClanIcon::iconId, icon.Id(), &ClanIconWidgetAnimator::TriggerIcon);
    }));
    gemSelector->OnSelectionChanged.Add(Bind(this, [this](const player::IconLayerDefinition& gem) {
        Change(&player::ClanIcon::gemId, gem.Id(), &ClanIconWidgetAnimator::TriggerGem);
    }));
    emblemSelector->OnSelectionChanged.Add(Bind(this, [this](const player::IconLayerDefinition& emblem) {
        Change(&player::ClanIcon::emblemId, emblem.Id(), &ClanIconWidgetAnimator::TriggerEmblem);
    }));
}

// Takes the field as a member pointer, so one method serves the four selectors: a gem with id 7
// sets `clanIcon.gemId` to 7, redraws the preview and triggers the gem's animation alone.
void ClanBannerDialog::Change(int player::ClanIcon::*part, int id, void (ClanIconWidgetAnimator::*trigger)()) {
    clanIcon.*part = id;
    iconWidget->SetIcon(clanIcon);
    (*iconAnimator.*trigger)();
}

void ClanBannerDialog::OnContextChanged() {
    if (const auto context = GetContext<ClanBannerDialogContext>()) {
        // Kept, because `RandomizeIcon` draws from it again at each press of the button.
        iconStorage = context->iconStorage;
        // The selectors get their entries before `UpdateUI` selects ids in them.
        emblemSelector->SetEntries(iconStorage.emblems);
        emblemColorSelector->SetEntries(iconStorage.gradients);
        iconSelector->SetEntries(iconStorage.icons);
        gemSelector->SetEntries(iconStorage.gems);
        callback = context->callback;
        // Returns here because `RandomizeIcon` updates the view itself.
        if (!context->icon) return RandomizeIcon();
        clanIcon = *context->icon;
    }
    UpdateUI();
}

void ClanBannerDialog::RandomizeIcon() {
    clanIcon = iconStorage.GetRandomIcon();
    UpdateUI();
}

void ClanBannerDialog::UpdateUI() {
    iconWidget->SetIcon(clanIcon);
    emblemColorSelector->SelectId(clanIcon.gradientId);
    iconSelector->SelectId(clanIcon.iconId);
    gemSelector->SelectId(clanIcon.gemId);
    emblemSelector->SelectId(clanIcon.emblemId);
}

}
