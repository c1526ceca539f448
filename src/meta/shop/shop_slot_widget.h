#pragma once

#include "engine/animation/clip_player.h"
#include "meta/shop/packs/pack_element_builder.h"

namespace quintara::meta {

// A frame that highlights something to which the player was led.
class HighlightWidget : public engine::Component {
public:
    static void Describe(engine::Description<HighlightWidget>& d);

    void Highlight();
    void StopHighlight();

private:
    engine::Ref<engine::ClipPlayer> animator;
};

// A fixed slot of the shop for one package. While empty, it takes up no space in the layout.
class ShopSlotWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ShopSlotWidget>& d);

    player::EShopPlacement Placement() const { return placement; }
    const SharedPackage& Package() const { return package; }
    IShopPackElement* Element() const { return element.Get(); }
    bool IsEmpty() const { return !package; }

    void SetClickCallback(engine::Callback<SharedPackage> callback) { clickCallback = std::move(callback); }
    void SetContent(const SharedPackage& newPackage, const ShopPackElementBuilder& builder);
    void Clear();
    void Highlight();
    void StopHighlight();
    void Relayout();

protected:
    void InitializeWidget() override;

private:
    void OnClicked();

    player::EShopPlacement placement = player::EShopPlacement::Other;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::SceneObject> container;  // parent of the element
    engine::Ref<HighlightWidget> highlightWidget;

    SharedPackage package;
    engine::Ref<IShopPackElement> element;
    engine::Callback<SharedPackage> clickCallback;
};

}
