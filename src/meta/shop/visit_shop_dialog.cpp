/*
 * Tells the player what he lacks and leads him to where the shop sells it. The factory functions
 * of the context all go through ForPackage, which sets the reward type and the callback to the
 * destination. When the dialog gets a context, it searches its entries for that type and takes
 * visuals and texts from the match, unless the context brings its own texts. The shop button runs
 * the callback and then closes the dialog.
 */
#include "meta/shop/visit_shop_dialog.h"

#include <algorithm>

#include "match/view/arena/emote_anchor.h"
#include "meta/menu/main_dialog.h"
#include "meta/menu/main_dialog_contexts.h"
#include "meta/shop/shop_content_service.h"
#include "meta/widgets/buttons.h"
#include "player/emotes.h"
#include "player/shared/currency_definition.h"

namespace quintara::meta {

std::shared_ptr<VisitShopContext> VisitShopContext::ForPackage(player::ERewardType type, ShopPackageSelector selector) {
    const auto context = std::make_shared<VisitShopContext>();
    context->rewardType = type;
    // The package is chosen only when the callback runs, not when the dialog opens. The lambda
    // holds its own type and selector instead of the context: the context owns the lambda, and a
    // shared pointer back to it would keep both alive forever.
    context->showDestination = [type, selector = std::move(selector)] {
        const auto shop = core::GlobalContext::GetService<ShopContentService>();
        const auto category = type == player::ERewardType::EVENT_PASS ? player::EShopPackageCategory::EventPass
                                                                      : shop->GetShopCategoryByRewardType(type);
        ShowMainDialog(std::make_shared<ShowShopMainDialogContext>(shop->GetBestFittingPackage(selector), category));
    };
    return context;
}

std::shared_ptr<VisitShopContext> VisitShopContext::ForCurrency(const player::CurrencyDefinition& currency,
                                                                int missingAmount) {
    // The selector for unlock tokens does not get the missing amount, the one for other currencies
    // does. The message below names the amount in both cases.
    const auto context = ForPackage(currency.rewardType, currency.rewardType == player::ERewardType::UNLOCK_TOKENS
                                                             ? UnlockTokenSelector()
                                                             : CurrencySelector(currency, missingAmount));
    context->headerText = ui::LocalizedText(currency.notEnoughHeaderKey);
    context->messageText = ui::LocalizedText(currency.notEnoughDescriptionKey, ui::LocalizedNumber(missingAmount));
    return context;
}

std::shared_ptr<VisitShopContext> VisitShopContext::ForEmote(const player::CharacterDefinition& hero,
                                                             const player::EmoteDefinition& emote) {
    const auto context = ForPackage(player::ERewardType::EMOTE, EmoteSelector(&hero, &emote));
    // The context keeps a plain pointer, so the emote definition must outlive it. Both texts stay
    // null here, which makes the dialog use those of its entry for EMOTE, or the defaults if it
    // has no such entry.
    context->emote = &emote;
    return context;
}

std::shared_ptr<VisitShopContext> VisitShopContext::ForEventPass(engine::TimeSpan minimalTime,
                                                                 const std::string& messageKey) {
    const auto context = ForPackage(player::ERewardType::EVENT_PASS, EventPassSelector(minimalTime));
    context->headerText = ui::LocalizedText("label_msg_eventPass_visitShopDialog");
    context->messageText = ui::LocalizedText(messageKey);
    return context;
}

void VisitShopDialog::RewardTypeEntry::Describe(engine::Description<RewardTypeEntry>& d) {
    using D = RewardTypeEntry;
    d.Field<&D::type>("rewardType").Fields<&D::visuals, &D::headerKey, &D::messageKey>();
}

void VisitShopDialog::Describe(engine::Description<VisitShopDialog>& d) {
    using D = VisitShopDialog;
    d.Base<ADialog>()
        .Fields<&D::entries, &D::fallbackVisuals, &D::emoteAnchor, &D::headerTxt, &D::descriptionTxt,
                &D::visitShopButton, &D::cancelButton>();
}

void VisitShopDialog::InitializeView() {
    visitShopButton->AddListener(engine::Bind<&VisitShopDialog::OnShopDestination>(this));
    cancelButton->SetLabel(ui::LocalizedText("button_cancel_currencyDialog"));
    cancelButton->AddListener(engine::Bind<&ADialog::RequestClose>(this));
}

void VisitShopDialog::OnContextChanged() {
    const auto* const context = GetContext<VisitShopContext>();
    if (!context) return;
    const auto entry = std::ranges::find(entries, context->rewardType, &RewardTypeEntry::type);
    const bool isKnown = entry != entries.end();
    visitShopButton->SetLabel(ui::LocalizedText(context->buttonKey));
    // A text of the context wins over the key. If no entry matches, `entry` is the end iterator,
    // so each use of it must come after a test of isKnown.
    const auto textOr = [](const ui::SharedText& own, const std::string& key) {
        return own ? own : ui::SharedText(ui::LocalizedText(key));
    };
    headerTxt->SetText(
        textOr(context->headerText, isKnown ? entry->headerKey : "label_header_default_visitShopDialog"));
    descriptionTxt->SetText(
        textOr(context->messageText, isKnown ? entry->messageKey : "label_msg_default_visitShopDialog"));
    // Compares addresses and not types: if two entries had the same type, only the first, which
    // the search returns, would show its visuals.
    for (const RewardTypeEntry& each : entries) each.visuals->SetActive(isKnown && &each == &*entry);
    fallbackVisuals->SetActive(!isKnown);
    if (context->emote) emoteAnchor->SetEmote("VisitShopDialog", context->emote->prefab, true);
}

void VisitShopDialog::OnShopDestination() {
    // Without a context the button only closes the dialog.
    if (const auto* const context = GetContext<VisitShopContext>()) context->showDestination();
    RequestClose();
}

}
