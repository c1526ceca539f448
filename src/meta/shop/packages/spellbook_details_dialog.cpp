/*
 * Fills the dialog that shows what a spellbook contains, along with the text of its info popup.
 * Show clears the old book, lets ShowBook fill in the numbers and ShowDetails the conditions, then
 * lays out the result. The popup's text also decides whether the info button appears.
 */
#include "meta/shop/packages/spellbook_details_dialog.h"

#include "meta/shop/packages/package_details_widgets.h"
#include "meta/shop/packages/spellbook_visuals.h"
#include "meta/shop/packs/pack_widgets.h"

namespace quintara::meta {

void SpellbookInfoWidget::Describe(engine::Description<SpellbookInfoWidget>& d) {
    d.Base<PopupWidget>().Fields<&SpellbookInfoWidget::descriptionTxt>();
}

ui::SharedText SpellbookInfoWidget::BuildShopPackageDescription(const SpellbookShopPackageContext& book) {
    // The text needs four spell categories. With fewer, the empty result makes ShowBook hide the
    // info button.
    if (book.minimalPoints.size() < 4 || book.maximalPoints.size() < 4) return {};
    const auto range = [](int min, int max) {
        return ui::LocalizedRange("label_shop_spellbook_details_range", min, max);
    };
    // The order of the parameters is fixed by the localized text: total points, soft currency,
    // then the four categories. Exact amounts are passed as ranges with equal ends, so a total of
    // 30 becomes 30 to 30, while a category with 4 to 8 points keeps both ends.
    std::vector<ui::TextParameter> parameters{range(book.totalPoints, book.totalPoints),
                                              range(book.softCurrency, book.softCurrency)};
    for (int i = 0; i < 4; ++i) parameters.emplace_back(range(book.minimalPoints[i], book.maximalPoints[i]));
    return ui::LocalizedText("label_shop_spellbook_details_tooltip", std::move(parameters));
}

void ShopSpellbookDetailsDialog::Describe(engine::Description<ShopSpellbookDetailsDialog>& d) {
    using D = ShopSpellbookDetailsDialog;
    d.Base<APackageDetailsDialog>()
        .Fields<&D::spellbookAnchor, &D::areaTxt, &D::totalSpellPointsTxt, &D::eliteSpellPointsTxt>()
        .Fields<&D::ultimateSpellPointsTxt, &D::goldAmountTxt, &D::detailsTxt, &D::detailsContainer>()
        .Fields<&D::guaranteedUnlockVisuals, &D::goldVisuals, &D::infoButton, &D::infoWidget>()
        .Fields<&D::contentLayouter, &D::spellbookBuilder>();
}

void ShopSpellbookDetailsDialog::InitializeView() {
    APackageDetailsDialog::InitializeView();
    infoButton->AddListener(engine::Bind<&ShopSpellbookDetailsDialog::OnInfoClicked>(this));
}

void ShopSpellbookDetailsDialog::Show(const ShopPackage& package) {
    areaTxt->SetText(package.description.description.Create());
    // Removes the book of an earlier call, which would otherwise remain if this package has no
    // spellbook contents.
    spellbookAnchor->SetSpellbook(nullptr);
    if (const auto* const book = package.GetContext<SpellbookShopPackageContext>()) ShowBook(*book);
    buyButton->SetVisible(GetContext<ShopSpellbookContext>()->allowBuying);
    // Comes last, because the texts and visibilities set above can change the layout.
    contentLayouter->RebuildLayout();
}

void ShopSpellbookDetailsDialog::ShowBook(const SpellbookShopPackageContext& book) {
    spellbookAnchor->SetSpellbook(spellbookBuilder->Build(book.type, book.hero, book.mana));
    totalSpellPointsTxt->SetText(ui::LocalizedNumber(book.totalPoints));
    // Shows the minimum, the number of points the player gets in any case. Index 2 needs at least
    // three entries and index 3 at least four.
    if (book.minimalPoints.size() > 2) eliteSpellPointsTxt->SetText(ui::LocalizedNumber(book.minimalPoints[2]));
    if (book.minimalPoints.size() > 3) ultimateSpellPointsTxt->SetText(ui::LocalizedNumber(book.minimalPoints[3]));
    goldVisuals->SetActive(book.softCurrency > 0);
    goldAmountTxt->SetText(ui::LocalizedNumber(book.softCurrency));
    ShowDetails(book);
    const ui::SharedText information = SpellbookInfoWidget::BuildShopPackageDescription(book);
    infoButton->SetVisible(static_cast<bool>(information));
    infoWidget->Configure(information);
}

void ShopSpellbookDetailsDialog::ShowDetails(const SpellbookShopPackageContext& book) {
    const bool willUnlockSpell = WillUnlockSpell(book);
    ui::LocalizedTextChain details(" ");
    if (willUnlockSpell) details.Add(ui::LocalizedText("label_shop_spellbook_unlock"));
    if (book.hero) details.Add(ui::LocalizedText("label_shop_spellbook_hero"));
    if (book.mana) details.Add(ui::LocalizedText("label_shop_spellbook_mana"));
    // Repeats the three conditions above, so the container is hidden exactly when no detail was
    // added.
    detailsContainer->SetActive(willUnlockSpell || book.hero || book.mana);
    detailsTxt->SetText(std::move(details));
    guaranteedUnlockVisuals->SetActive(willUnlockSpell);
}

void ShopSpellbookDetailsDialog::OnClose() {
    APackageDetailsDialog::OnClose();
    // Takes the built book off its anchor, so it does not stay there while the dialog is closed.
    spellbookAnchor->SetSpellbook(nullptr);
}

}
