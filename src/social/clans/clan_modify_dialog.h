/*
 * Declares the dialog in which a clan is founded or edited. Whoever opens it chooses the mode
 * through the context: a clan in it means editing, null means founding. The dialog keeps its
 * inputs, the chosen icon and a flag for the mode side by side, and `original` holds the starting
 * values next to them as the baseline of an edit.
 */
#pragma once

#include "engine/ui/input/input_field.h"
#include "meta/widgets/multi_option_toggle_widget.h"
#include "player/shared/clan.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::meta {
class LabelWithCurrencyButton;
}
namespace quintara::ui {
class BaseButton;
}

namespace quintara::social {

class ClanIconWidget;
// Declared ahead because the context below needs the name as a template argument before the class
// is defined.
class ClanModifyDialog;
class ClanRegionSelectorWidget;

struct ClanModifyDialogContext : ui::DialogContext<ClanModifyDialog> {
    std::shared_ptr<player::Clan> clan;  // to edit, or null to found one
};

// Founds a clan, or edits the player's.
class ClanModifyDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ClanModifyDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;

private:
    void ShowMode(bool isNew);
    void BeginCreation();
    void EditClan(const player::Clan& clan);
    void SetIcon(const player::ClanIcon& icon);
    player::ClanModificationData GetMods() const;
    player::ClanModificationData GetChangedClan() const;

    void OnEditBanner();
    void OnCreate();
    void OnSave();

    engine::Ref<ui::LocalizedTextComponent> header, clanNameTxt;
    engine::Ref<engine::InputField> clanNameInputField, descriptionInputField;
    engine::Ref<ClanRegionSelectorWidget> regionSelector;
    engine::Ref<ClanIconWidget> iconWidget;
    engine::Ref<ui::BaseButton> editBannerButton, editRegionButton, saveButton;
    engine::Ref<meta::LabelWithCurrencyButton> createButton;
    engine::Ref<meta::MultiOptionToggleWidget> statusToggle, requiredScoreToggle;

    player::ClanIcon clanIcon;
    player::ClanIconStorage iconStorage;    // the parts that the banner may have
    player::ClanModificationData original;  // what the dialog showed when the player began to edit
    bool isCreating = false;
};

}
