/*
 * Fills a dialog with one cell for each event pass and starts a purchase when a cell is tapped.
 * Packages come from the dialog's context or, without one, from ShopPackageService. Both paths
 * meet in SetPackages, which rebuilds all cells. While open, the dialog listens for catalogue
 * updates and for received packages, and it closes itself once an event pass has arrived.
 */
#include "meta/shop/event_pass_shop_dialog.h"

#include "meta/shop/packages/shop_pack_vendor.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/shop_signals.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void EventPassShopDialog::Describe(engine::Description<EventPassShopDialog>& d) {
    using D = EventPassShopDialog;
    d.Base<ADialog>()
        .Fields<&D::tooltipButton, &D::tooltipWidget, &D::cellTemplate, &D::content, &D::singlePackageDeco,
                &D::packBuilder>();
}

void EventPassShopDialog::InitializeView() {
    tooltipButton->AddListener(Bind(this, [this] { tooltipWidget->Show(this); }));
}

void EventPassShopDialog::OnOpen() {
    GetSignal<UpdateShopPackagesSignal>().AddListener(Bind<&EventPassShopDialog::UpdatePackages>(this));
    GetSignal<ReceivedBoughtShopPackageSignal>().AddListener(Bind<&EventPassShopDialog::OnShopPackReceived>(this));
    tooltipWidget->Hide(true);
}

// Each binding names the same method and object as in OnOpen, so that it matches the one to be
// removed. A listener added there needs its counterpart here.
void EventPassShopDialog::OnClose() {
    GetSignal<UpdateShopPackagesSignal>().RemoveListener(Bind<&EventPassShopDialog::UpdatePackages>(this));
    GetSignal<ReceivedBoughtShopPackageSignal>().RemoveListener(Bind<&EventPassShopDialog::OnShopPackReceived>(this));
}

void EventPassShopDialog::UpdatePackages() {
    // The packages of a context are const, so SetPackages sorts a copy. They are taken as they
    // are, without the category filter below.
    if (const auto* const context = GetContext<EventPassShopContext>()) return SetPackages(context->packages);
    std::vector<SharedPackage> packages = GetService<ShopPackageService>()->GetShopPackages();
    std::erase_if(packages, [](const SharedPackage& package) {
        return package->description.category != player::EShopPackageCategory::EventPass;
    });
    SetPackages(std::move(packages));
}

void EventPassShopDialog::SetPackages(std::vector<SharedPackage> packages) {
    // The shortest pass comes first: 86400 seconds go before 604800. Packages without the pass
    // context get the largest int and so move to the end, and equal durations keep their order.
    std::ranges::stable_sort(packages, {}, [](const SharedPackage& package) {
        const auto* const pass = package->GetContext<EventPassShopPackageContext>();
        return pass ? pass->durationInSeconds : std::numeric_limits<int>::max();
    });
    // Old cells must go first, or each update would add a second set.
    toolbox::DestroyChildren(*content);
    for (const SharedPackage& package : packages) {
        ShopSlotWidget& cell = engine::Instantiate(*cellTemplate, content.Get());
        cell.Initialize();
        cell.SetClickCallback(Bind(this, [](const SharedPackage& tapped) {
            ShopPackVendor{EShopPurchaseLocation::EventPassDialog}.InitiatePurchase(tapped);
        }));
        cell.SetContent(package, *packBuilder);
    }
    singlePackageDeco->SetActive(packages.size() < 2);
}

void EventPassShopDialog::OnShopPackReceived(const SharedPackage& package, EShopPurchaseLocation,
                                             const std::shared_ptr<player::Reward>&) {
    // The purchase location is ignored, so a pass bought elsewhere closes the dialog too.
    if (package->HasContext<EventPassShopPackageContext>()) RequestClose();
}

}
