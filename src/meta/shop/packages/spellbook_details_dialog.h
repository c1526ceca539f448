/*
 * Shows a spellbook of the shop in a dialog, with a small popup for the spell points inside it.
 * BuildShopPackageDescription turns a book into text, Configure puts this text into the popup, and
 * Show opens it. The popup doesn't depend on the dialog: the area packs use it to describe their
 * own rewards.
 */
#pragma once

#include "meta/shop/packages/package_details_dialog.h"
#include "meta/widgets/popup_widget.h"
#include "toolbox/views/ui_layouter.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

class ShopSpellbookDetailsDialog;
class ShopSpellbookWidget;
class SpellbookVisualsBuilder;

struct ShopSpellbookContext : ui::DialogContext<ShopSpellbookDetailsDialog>, PackageDetailsContext {
    using PackageDetailsContext::PackageDetailsContext;

    bool allowBuying = true;
};

// A popup that shows how many spell points of each category a book contains.
class SpellbookInfoWidget : public PopupWidget {
public:
    static void Describe(engine::Description<SpellbookInfoWidget>& d);
    // A caller can take null as the sign to hide the button that opens the popup, as
    // AreaPackCategoryWidget does.
    static ui::SharedText BuildShopPackageDescription(const SpellbookShopPackageContext& book);  // null if unknown

    // Has to run before Show, since the popup keeps whatever text it was given last.
    void Configure(ui::SharedText text) { descriptionTxt->SetText(std::move(text)); }

private:
    engine::Ref<ui::LocalizedTextComponent> descriptionTxt;
};

class ShopSpellbookDetailsDialog : public APackageDetailsDialog {
public:
    static void Describe(engine::Description<ShopSpellbookDetailsDialog>& d);

protected:
    void InitializeView() override;
    void OnClose() override;
    void Show(const ShopPackage& package) override;

private:
    void ShowBook(const SpellbookShopPackageContext& book);
    void ShowDetails(const SpellbookShopPackageContext& book);
    // Sets no text itself, so the popup must already be configured for the current book.
    void OnInfoClicked() { infoWidget->Show(this); }

    engine::Ref<ShopSpellbookWidget> spellbookAnchor;
    engine::Ref<ui::LocalizedTextComponent> areaTxt, totalSpellPointsTxt, eliteSpellPointsTxt, ultimateSpellPointsTxt,
        goldAmountTxt, detailsTxt;
    engine::Ref<engine::SceneObject> detailsContainer, guaranteedUnlockVisuals, goldVisuals;
    engine::Ref<ui::BaseButton> infoButton;
    engine::Ref<SpellbookInfoWidget> infoWidget;
    engine::Ref<toolbox::UILayouter> contentLayouter;
    const SpellbookVisualsBuilder* spellbookBuilder = nullptr;
};

}
