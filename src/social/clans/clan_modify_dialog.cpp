/*
 * Runs one form for two tasks: founding a clan if the context holds none, and editing the clan if
 * it does. InitializeView fills the toggles and connects the buttons; OnContextChanged picks the
 * mode and fills the fields. GetMods reads the fields back. OnCreate sends that result as it is,
 * while OnSave first merges it with the clan's present state, using the snapshot in `original`
 * that EditClan took. The banner is kept in clanIcon and iconStorage, outside the fields.
 */
#include "social/clans/clan_modify_dialog.h"

#include <algorithm>

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "core/messaging/global_context.h"
#include "meta/shop/currency_service.h"
#include "meta/shop/visit_shop_dialog.h"
#include "meta/widgets/buttons.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/player_name_helper.h"
#include "social/clans/clan_banner_dialog.h"
#include "social/clans/clan_icon_widget.h"
#include "social/clans/clan_region_selector_widget.h"
#include "social/clans/clan_service.h"
#include "ui/dialogs/popup.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using engine::Bind;
using player::PlayerNameHelper::MaxPlayerNameLength;
using player::PlayerNameHelper::MinPlayerNameLength;

void ClanModifyDialog::Describe(engine::Description<ClanModifyDialog>& d) {
    using D = ClanModifyDialog;
    d.Base<ADialog>()
        .Fields<&D::header, &D::clanNameTxt, &D::clanNameInputField, &D::descriptionInputField, &D::regionSelector,
                &D::iconWidget, &D::editBannerButton, &D::editRegionButton, &D::saveButton, &D::createButton,
                &D::statusToggle, &D::requiredScoreToggle>();
}

void ClanModifyDialog::InitializeView() {
    const auto states = std::make_shared<meta::ListMultiOptionDataProvider<player::EClanStatus>>(
        [](const player::EClanStatus& status) { return ClanService::GetStatusText(status); });
    // The order must match the values of EClanStatus, because EditClan and GetMods cast between
    // option index and status. Reordering this list alone would show and send the wrong status.
    states->Options = {player::EClanStatus::Public, player::EClanStatus::Private, player::EClanStatus::Closed};
    statusToggle->SetDataProvider(states);
    const auto scores = std::make_shared<meta::ListMultiOptionDataProvider<int>>(
        [](const int& score) -> ui::SharedText { return ui::LocalizedNumber(score); });
    // EditClan and GetMods index the same list, so an option's position stands for the same score
    // in all three places.
    scores->Options = player::ClanScoreSteps();
    requiredScoreToggle->SetDataProvider(scores);

    descriptionInputField->SetCharacterLimit(player::ClanConstants::ClanDescriptionCharLimit);
    clanNameInputField->SetCharacterLimit(MaxPlayerNameLength);
    // Looks at the length alone while the player types. The full check of the name waits for
    // OnCreate.
    clanNameInputField->OnValueChanged.Add(Bind(this, [this](const std::string& name) {
        createButton->SetInteractable(player::PlayerNameHelper::HasValidLength(name));
    }));
    editBannerButton->AddListener(Bind<&ClanModifyDialog::OnEditBanner>(this));
    editRegionButton->AddListener(Bind(this, [this] { regionSelector->ShowList(false); }));
    createButton->AddListener(Bind<&ClanModifyDialog::OnCreate>(this));
    saveButton->AddListener(Bind<&ClanModifyDialog::OnSave>(this));
}

// A missing context counts as founding a clan. If the context changes while a clan is being
// founded, the player's input stays; coming from editing, the form starts afresh. Editing refills
// the fields each time.
void ClanModifyDialog::OnContextChanged() {
    const auto* const shown = GetContext<ClanModifyDialogContext>();
    const bool isNew = !shown || !shown->clan;
    ShowMode(isNew);
    if (!isNew)
        EditClan(*shown->clan);
    else if (!isCreating)
        BeginCreation();
    // Set last, since the choice above needs the previous mode.
    isCreating = isNew;
}

void ClanModifyDialog::ShowMode(bool isNew) {
    header->SetKey(isNew ? "label_header_create_clanModifyDialog" : "label_header_modify_clanModifyDialog");
    clanNameInputField->Object().SetActive(isNew);
    clanNameTxt->Object().SetActive(!isNew);
    createButton->SetVisible(isNew);
    saveButton->SetVisible(!isNew);
    const int cost = GetService<ClanService>()->createHandler.GetCreationCost();
    createButton->SetCurrencyAndAmount(
        GetService<meta::CurrencyService>()->GetCurrencyDefinition(player::ERewardType::SOFT_CURRENCY), cost);
    // A balance equal to the cost is enough. OnCreate compares the two again when the button is
    // tapped.
    createButton->SetPurchaseable(player::LocalUser().softCurrency.Amount() >= cost);
}

void ClanModifyDialog::BeginCreation() {
    const player::GameDatabase& database = player::Database();
    clanNameInputField->SetText("");
    // Switched off directly, without relying on the name's listener to react to the cleared text.
    createButton->SetInteractable(false);
    descriptionInputField->SetText("");
    regionSelector->SelectRegion(database.clanRegionDatabase->internationalRegion);
    statusToggle->SelectOption(0);
    // Set before the icon, which is drawn from it. OnEditBanner later passes both on.
    iconStorage = database.clanIconDatabase->defaultIconStorage;
    SetIcon(iconStorage.GetRandomIcon());
}

void ClanModifyDialog::EditClan(const player::Clan& clan) {
    // The position in this list becomes the option index. With steps of 0, 100 and 200, a score of
    // 200 selects option 2, and a score of 150 gives 3, one past the end.
    const auto& steps = player::ClanScoreSteps();
    regionSelector->SelectRegion(player::Database().clanRegionDatabase->GetRegionByCode(clan.regionCode));
    statusToggle->SelectOption(static_cast<int>(clan.status));
    clanNameTxt->SetText(ui::PlayerText(clan.name));
    // An unknown score selects nothing.
    requiredScoreToggle->SelectOption(static_cast<int>(std::ranges::find(steps, clan.requiredScore) - steps.begin()));
    descriptionInputField->SetText(clan.description);
    iconStorage = clan.iconStorage;
    SetIcon(clan.icon);
    // Must come after all fields are filled. Reading the fields, not the clan, keeps a value that
    // a field shows differently from looking like an edit by the player.
    original = GetMods();
}

// Also the callback of the banner dialog. The icon is kept next to the widget because GetMods
// reads it from here.
void ClanModifyDialog::SetIcon(const player::ClanIcon& icon) {
    clanIcon = icon;
    iconWidget->SetIcon(icon);
}

player::ClanModificationData ClanModifyDialog::GetMods() const {
    return {.status = static_cast<player::EClanStatus>(statusToggle->SelectedIndex()),
            .description = descriptionInputField->Text(),
            .icon = clanIcon,
            .regionCode = regionSelector->SelectedRegion().regionCode,
            .requiredScore = player::ClanScoreSteps().at(requiredScoreToggle->SelectedIndex())};
}

// Another officer may have changed the clan meanwhile, so what this player has not touched stays as it is now.
player::ClanModificationData ClanModifyDialog::GetChangedClan() const {
    player::ClanModificationData settings = GetMods();
    const auto clan = GetService<ClanService>()->GetPlayerClan();
    // With no clan to compare with, the fields go out as they stand.
    if (!clan) return settings;
    using Settings = player::ClanModificationData;
    // If the form opened with Public and another officer has since chosen Private, an untouched
    // Public gives way to Private. If this player picked Closed, Closed is sent, whatever the
    // other officer did.
    const auto keep = [&](auto Settings::*field, const auto& current) {
        if (settings.*field == original.*field) settings.*field = current;
    };
    keep(&Settings::status, clan->status);
    keep(&Settings::description, clan->description);
    keep(&Settings::icon, clan->icon);
    // Passes through the database as in EditClan, so that the code has the same form as one read
    // from the selector.
    keep(&Settings::regionCode, player::Database().clanRegionDatabase->GetRegionByCode(clan->regionCode).regionCode);
    keep(&Settings::requiredScore, clan->requiredScore);
    return settings;
}

// Hands over the banner as it is in the form, with changes not yet saved. The choice comes back
// through SetIcon and reaches the backend with OnCreate or OnSave.
void ClanModifyDialog::OnEditBanner() {
    const auto context = std::make_shared<ClanBannerDialogContext>();
    context->iconStorage = iconStorage;
    context->icon = clanIcon;
    context->callback = Bind<&ClanModifyDialog::SetIcon>(this);
    ui::OpenDialog(context);
}

static void ShowCreationFailure(const char* debugName, ui::SharedText message) {
    ui::ShowNotice(debugName, ui::LocalizedText("label_ex_clanCreate_header"), std::move(message));
}

void ClanModifyDialog::OnCreate() {
    auto& handler = GetService<ClanService>()->createHandler;
    // With a cost of 1000 and a balance of 400, 600 are missing, and the shop opens for that
    // amount. Zero or less means that the player can pay.
    const int missing = handler.GetCreationCost() - player::LocalUser().softCurrency.Amount();
    if (missing > 0) {
        return ui::OpenDialog(meta::VisitShopContext::ForCurrency(
            *GetService<meta::CurrencyService>()->GetCurrencyDefinition(player::ERewardType::SOFT_CURRENCY), missing));
    }
    // Serves both the check here and the backend's refusal of characters. The failure callback
    // takes a copy, since it runs after this method has returned.
    const ui::LocalizedText nameRule("label_ex_clanName_desc", MinPlayerNameLength, MaxPlayerNameLength);
    const std::string name = clanNameInputField->Text();
    if (!handler.IsValidClanName(name)) return ShowCreationFailure("ClanModifyDialog-InvalidName", nameRule);
    handler.CreateClan(name, GetMods(), true)
        .Done(Bind(this, [this] { RequestClose(); }), [nameRule](const std::exception& exception) {
            // The code has to be looked at before the types: a refused name arrives as a
            // BackendException too and would otherwise end below without a message.
            const auto code = backend::BackendException::GetErrorCode(exception);
            if (code == backend::EBackendErrorCode::InvalidCharacters)
                return ShowCreationFailure("ClanModifyDialog-Exception", nameRule);
            // These have a popup of their own. After a lost answer it offers to reload, which brings the new clan.
            if (dynamic_cast<const backend::NoInternetException*>(&exception)) return;
            if (dynamic_cast<const backend::BackendException*>(&exception)) return;
            // What is left has shown the player nothing specific, so he gets the general text.
            ShowCreationFailure("ClanModifyDialog-Exception", ui::LocalizedText("label_ex_general_description"));
        });
}

void ClanModifyDialog::OnSave() {
    // An error code from the backend closes the dialog. Without one, as after a lost connection,
    // it stays open and keeps the input for another try.
    const auto onFailure = [this](const std::exception& failure) {
        if (backend::BackendException::GetErrorCode(failure) != backend::EBackendErrorCode::None)
            return RequestClose();  // the player may not edit the clan any more
        app::ShowErrorUnless<backend::NoInternetException, backend::BackendException>(app::ErrorCodes::Default)(
            failure);
    };
    // The merge happens at the tap, so it uses the clan as the game knows it at that moment.
    GetService<ClanService>()
        ->modifyHandler.Modify(GetChangedClan(), true)
        .Done(Bind(this, [this] { RequestClose(); }), Bind(this, onFailure));
}

}
