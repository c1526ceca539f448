#pragma once

#include "meta/shop/shop_slot_widget.h"
#include "meta/widgets/popup_widget.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {

class EventPassShopDialog;

struct EventPassShopContext : ui::DialogContext<EventPassShopDialog> {
    explicit EventPassShopContext(std::vector<SharedPackage> packages) : packages(std::move(packages)) {}
    const std::vector<SharedPackage> packages;
};

// Lists all event passes. A tap buys one, after a question. Without a context, the passes come from the catalogue.
class EventPassShopDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<EventPassShopDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override { UpdatePackages(); }
    void OnOpen() override;
    void OnClose() override;

private:
    void UpdatePackages();
    void SetPackages(std::vector<SharedPackage> packages);
    void OnShopPackReceived(const SharedPackage& package, EShopPurchaseLocation,
                            const std::shared_ptr<player::Reward>&);

    engine::Ref<ui::BaseButton> tooltipButton;
    engine::Ref<PopupWidget> tooltipWidget;
    engine::Ref<ShopSlotWidget> cellTemplate;
    engine::Ref<engine::SceneObject> content;            // parent of the cells
    engine::Ref<engine::SceneObject> singlePackageDeco;  // shown if there is only one package
    const ShopPackElementBuilder* packBuilder = nullptr;
};

}
