/*
 * Keeps the widgets of a shop package in step with its live state, and fills in their prices,
 * items, texts and timers. Watch connects a widget to one ShopPackageState; changes of the watched
 * values and timers then lead to Refresh, which reads the state afresh instead of using the values
 * passed along. Refresh runs each second during a countdown, so the overrides that toggle a
 * laid-out object first check whether its visibility differs, and rebuild the layout only then.
 * Setters that can change a widget's size mostly end with a Relayout.
 */
#include "meta/shop/packs/pack_widgets.h"

#include "core/messaging/global_context.h"
#include "meta/shop/currency_service.h"
#include "meta/widgets/async_images.h"
#include "meta/widgets/cooldown_widget.h"
#include "ui/effects/effects.h"

namespace quintara::meta {

namespace {

engine::Ref<CurrencyService> Currencies() { return core::GlobalContext::GetService<CurrencyService>(); }

// A null text hides the label's parent object.
void Show(const engine::Ref<ui::LocalizedTextComponent>& label, const engine::Ref<engine::SceneObject>& parent,
          ui::SharedText text) {
    // Has to test the text before the next line moves it away, since a moved-from text may count
    // as null and would hide the parent.
    if (parent) parent->SetActive(static_cast<bool>(text));
    if (label) label->SetText(text ? std::move(text) : ui::EmptyText());
}

void Relayout(const engine::Ref<toolbox::UILayouter>& layouter) {
    if (layouter) layouter->RebuildLayout();
}

// Maps a definition without a value to null, which Show takes as the request to hide the label.
ui::SharedText TextOf(const ui::LocalizedTextDefinition& definition) {
    return definition.HasValue() ? definition.Create() : ui::SharedText();
}

}

// Detaches from the old state before attaching to the new one, so watching the same state twice
// does not register the handlers twice. Removal passes newly bound handlers, which works only if
// binding the same method and object gives an equal handler. Both lists must match: a handler
// added below but not removed here would keep reacting to the old state.
void APackageStateWidget::Watch(ShopPackageState* newState) {
    Initialize();
    const auto onChanged = engine::Bind<&APackageStateWidget::OnChanged>(this);
    const auto onCountdown = engine::Bind<&APackageStateWidget::OnCountdown>(this);
    const auto onFlag = engine::Bind<&APackageStateWidget::OnValue<bool>>(this);
    const auto onNumber = engine::Bind<&APackageStateWidget::OnValue<int>>(this);
    if (state) {
        state->isLocked.Unsubscribe(onFlag);
        state->purchaseCount.Unsubscribe(onNumber);
        state->maxShownLifetime.Unsubscribe(onNumber);
        for (player::Cooldown* timer : {&state->cooldownTimer, &state->lifeTimer}) {
            timer->OnStarted.RemoveListener(onChanged);
            timer->OnUpdated.RemoveListener(onCountdown);
            timer->OnFinished.RemoveListener(onChanged);
        }
    }
    state = newState;
    // With null there is no Refresh, so the widget keeps its last look unless the caller resets
    // it.
    if (!state) return;
    state->isLocked.Subscribe(onFlag);
    state->purchaseCount.Subscribe(onNumber);
    state->maxShownLifetime.Subscribe(onNumber);
    for (player::Cooldown* timer : {&state->cooldownTimer, &state->lifeTimer}) {
        timer->OnStarted.AddListener(onChanged);
        timer->OnUpdated.AddListener(onCountdown);
        timer->OnFinished.AddListener(onChanged);
    }
    // Must stay last: a Refresh may itself call Watch with null, as ShopPackDescriptionWidget does
    // through RemoveTimer, and state is then empty.
    Refresh();
}

void PriceTagWidget::Describe(engine::Description<PriceTagWidget>& d) {
    using D = PriceTagWidget;
    d.Base<APackageStateWidget>()
        .Fields<&D::priceText, &D::iconContainer, &D::icon, &D::adIcon, &D::baseColor, &D::baseMaterial,
                &D::useCurrencyDefaults, &D::layouter>();
}

void PriceTagWidget::SetPrice(const player::ShopPackageCost& cost) {
    const player::CurrencyDefinition* const currency = Currencies()->GetCurrencyDefinition(cost.paymentType);
    const bool isAd = cost.paymentType == player::EShopPaymentType::Ad;
    priceText->SetText(cost.GetCostText());
    // Colour, material and icon are set in each case, including the one without a currency, so a
    // reused tag does not keep the look of its previous price.
    if (useCurrencyDefaults) {
        priceText->TextComponent().SetColor(currency ? currency->color : baseColor);
        priceText->TextComponent().SetMaterial(currency ? currency->textMaterial : baseMaterial);
        icon->SetSprite(currency ? currency->smallIcon : isAd ? adIcon : engine::Sprite());
    }
    engine::SceneObject& container = iconContainer->Object();
    // The container is itself one of these children, so the index is at least 0. With two
    // children, icon and text, an ad puts the icon at 0, before the text, and other prices put it
    // at 1, after the text.
    const int last = static_cast<int>(container.Parent()->Children().size()) - 1;
    container.SetSiblingIndex(isAd ? 0 : last);
    container.SetActive(currency || isAd);
    Relayout();
}

void PriceTagWidget::SetVisible(bool visible) {
    Object().SetActive(visible);
    if (visible) Relayout();
}

// The qualifier is needed: inside the class, a plain Relayout would find this member, which takes
// no argument, and not the helper above.
void PriceTagWidget::Relayout() { meta::Relayout(layouter); }

void PriceTagWidget::Refresh() {
    const bool isPurchaseable = PackageState()->GetState() == EPackageState::Purchaseable;
    // A visibility set by hand through SetVisible lasts only until the next Refresh, which
    // restores the one that follows from the state.
    if (isPurchaseable != Object().IsActive()) SetVisible(isPurchaseable);
}

void ShopCostButton::InitializeWidget() {
    LabelWithCurrencyButton::InitializeWidget();
    SetLabel(ui::LocalizedText("label_shop_buy"));
}

void ShopCostButton::SetCost(const player::ShopPackageCost& cost) {
    const player::CurrencyDefinition* const currency = Currencies()->GetCurrencyDefinition(cost.paymentType);
    SetCurrency(currency);
    // The free text is read here, so OverrideFreeText has to be called before SetCost to have an
    // effect.
    SetAmount(cost.paymentType == player::EShopPaymentType::Free ? freeText : cost.GetCostText());
    // Without a currency there is no balance to check and the button stays enabled. Otherwise an
    // exact match suffices: a balance of 100 covers a cost of 100, but 99 does not. The balance is
    // read only in this call, so SetCost is needed again after it changes.
    SetPurchaseable(!currency || Currencies()->GetCurrencyAmount(currency) >= cost.amount);
}

void ShopPackItemWidget::Describe(engine::Description<ShopPackItemWidget>& d) {
    using D = ShopPackItemWidget;
    d.Base<AWidget>().Fields<&D::itemImage, &D::itemAnchor>();
    // These three may be missing and are tested before use; itemImage and itemAnchor are used
    // without a test and must be assigned.
    d.OptionalFields<&D::coverSpacer, &D::cover, &D::layouter>();
}

engine::Transform& ShopPackItemWidget::Anchor() const { return itemAnchor->GetTransform(); }

// The item should already lie below Anchor(): this method spares it while destroying the other
// children, but does not move it there.
void ShopPackItemWidget::SetItem(engine::SceneObject& item, engine::Sprite coverSprite) {
    SetCover(std::move(coverSprite));
    DestroyItems(&item);
    itemImage->Object().SetActive(false);
    itemAnchor->Object().SetActive(true);
    itemAnchor->FadeIn(true);  // an earlier, cancelled load may have left it hidden
    Relayout();
}

void ShopPackItemWidget::SetItem(engine::Sprite item, engine::Sprite coverSprite) {
    SetCover(std::move(coverSprite));
    DestroyItems();
    // Reads the picture before the sprite is moved away on the next line.
    itemImage->Object().SetActive(item.picture != nullptr);
    itemImage->SetSprite(std::move(item));
    itemAnchor->Object().SetActive(false);
    Relayout();
}

void ShopPackItemWidget::SetItemAsync(const std::string& name, const app::AssetReference& item) {
    // Also hides the cover, so a cover for this item has to be set after this call, not before.
    Clear();
    itemAnchor->Object().SetActive(true);
    itemAnchor->SetMainAsset(item, name, engine::Bind<&ShopPackItemWidget::Relayout>(this));
}

void ShopPackItemWidget::SetCover(engine::Sprite sprite) {
    // Comes before the null check so that the spacer is switched off even if the widget has no
    // cover.
    ShowCover(sprite.picture != nullptr);
    if (!cover) return;
    cover->Clear();
    cover->Object().Get<engine::Image>()->SetSprite(std::move(sprite));
    cover->FadeIn(true);
    Relayout();
}

void ShopPackItemWidget::SetCoverAsync(const app::AssetReference& sprite) {
    if (!cover) return;
    cover->Clear();
    ShowCover(sprite.IsValidKey());
    if (sprite.IsValidKey()) cover->SetMainAsset(sprite, "", engine::Bind<&ShopPackItemWidget::Relayout>(this));
    Relayout();
}

void ShopPackItemWidget::ShowCover(bool visible) {
    if (cover) cover->Object().SetActive(visible);
    // The spacer makes room only for a cover that exists, so it stays hidden without one.
    if (coverSpacer) coverSpacer->SetActive(visible && cover);
}

// The empty sprite selects the sprite overload, which removes the items and hides image and
// anchor; its default second argument hides the cover too.
void ShopPackItemWidget::Clear() { SetItem(engine::Sprite()); }

void ShopPackItemWidget::Relayout() { meta::Relayout(layouter); }

void ShopPackItemWidget::DestroyItems(const engine::SceneObject* except) {
    itemAnchor->Clear();
    const engine::SceneObject& anchor = itemAnchor->Object();
    // Runs backwards so that removing a child does not shift those still to be visited. With no
    // children the test fails at once and the wrapped index is never used.
    for (auto i = anchor.Children().size(); i-- > 0;) {
        engine::SceneObject* const item = anchor.Children()[i].get();
        if (item != except) engine::Destroy(item);
    }
}

void ShopPackDescriptionWidget::Describe(engine::Description<ShopPackDescriptionWidget>& d) {
    using D = ShopPackDescriptionWidget;
    d.Base<APackageStateWidget>();
    d.OptionalFields<&D::layouter, &D::offerInfo, &D::offerName, &D::offerBadge, &D::offerTimer, &D::offerInfoParent,
                     &D::offerNameParent, &D::offerBadgeParent, &D::offerTimerParent, &D::unlockIcon>();
}

void ShopPackDescriptionWidget::InitializeWidget() {
    Show(offerName, offerNameParent, {});
    Show(offerInfo, offerInfoParent, {});
    Show(offerBadge, offerBadgeParent, {});
    if (offerTimerParent) offerTimerParent->SetActive(false);
    SetUnlock(false);
}

void ShopPackDescriptionWidget::Setup(const player::ShopPackageDescription& description, ShopPackageState& newState) {
    // Watch initializes as well, but only after the texts are set; InitializeWidget hides all
    // texts and would then wipe them out.
    Initialize();
    const bool isPurchaseable = newState.GetState() == EPackageState::Purchaseable;
    SetNameText(TextOf(description.name));
    SetDescText(TextOf(description.description));
    SetBadgeText(isPurchaseable ? TextOf(description.extra) : ui::SharedText());
    SetUnlock(false);
    // Comes last because its Relayout also covers the badge, for which SetBadgeText does no layout
    // of its own.
    SetTimer(&newState);
}

void ShopPackDescriptionWidget::SetNameText(ui::SharedText text) {
    Show(offerName, offerNameParent, std::move(text));
    Relayout();
}
void ShopPackDescriptionWidget::SetDescText(ui::SharedText text) {
    Show(offerInfo, offerInfoParent, std::move(text));
    Relayout();
}
void ShopPackDescriptionWidget::SetBadgeText(ui::SharedText text) {
    Show(offerBadge, offerBadgeParent, std::move(text));
}

void ShopPackDescriptionWidget::SetUnlock(bool hasUnlock) {
    if (unlockIcon) unlockIcon->SetActive(hasUnlock);
}

void ShopPackDescriptionWidget::SetNameColor(engine::Color color) {
    if (offerName) offerName->TextComponent().SetColor(color);
}

void ShopPackDescriptionWidget::SetTimer(ShopPackageState* newState) {
    // Hidden first, because Watch may call Refresh, which shows it again if the lifetime is to be
    // seen. In the other cases Watch gets null, there is no Refresh, and it stays hidden.
    if (offerTimerParent) offerTimerParent->SetActive(false);
    const bool canExpire = newState && newState->hasLifetime && newState->GetState() == EPackageState::Purchaseable;
    Watch(canExpire ? newState : nullptr);
    Relayout();
}

void ShopPackDescriptionWidget::Refresh() {
    const ShopPackageState& state = *PackageState();
    const bool hasExpired = state.purchaseCount.Value() == 0;
    if (hasExpired) {
        // Stops watching, so PackageState() is null from here on and the method must leave without
        // using the state again.
        RemoveTimer();
        return SetBadgeText({});
    }
    const bool show = state.ShowLifetime();
    if (offerTimerParent && offerTimerParent->IsActive() != show) {
        offerTimerParent->SetActive(show);
        Relayout();
    }
    if (!show || !offerTimer) return;
    // One timer text is reused: its duration is updated in place and it is then passed to the
    // label again.
    localizedTimer->SetDuration(state.lifeTimer.TimeLeft());
    offerTimer->SetText(localizedTimer);
}

void ShopPackDescriptionWidget::Relayout() { meta::Relayout(layouter); }

void ShopPackStateWidget::Describe(engine::Description<ShopPackStateWidget>& d) {
    using D = ShopPackStateWidget;
    d.Base<APackageStateWidget>();
    d.OptionalFields<&D::cooldownParent, &D::unavailableParent, &D::lockedParent, &D::cooldownText, &D::lockedText>();
}

void ShopPackStateWidget::Setup(ShopPackage& package) {
    // The lock label is set only here; Refresh switches its overlay on and off but does not renew
    // the text.
    if (lockedText) lockedText->SetText(GetLockTexts(package).label);
    Watch(&package.state);
}

void ShopPackStateWidget::Refresh() {
    const EPackageState packageState = PackageState()->GetState();
    Show(packageState);
    if (packageState != EPackageState::Cooldown || !cooldownText) return;
    localizedTimer->SetDuration(PackageState()->cooldownTimer.TimeLeft());
    cooldownText->SetText(localizedTimer);
}

// Shows at most one overlay, as each tests for a different state. Purchaseable matches none, which
// is how InitializeWidget hides all three.
void ShopPackStateWidget::Show(EPackageState packageState) {
    if (lockedParent) lockedParent->SetActive(packageState == EPackageState::Locked);
    if (unavailableParent) unavailableParent->SetActive(packageState == EPackageState::OutOfStock);
    if (cooldownParent) cooldownParent->SetActive(packageState == EPackageState::Cooldown);
}

void ShopPackLifetimerWidget::Describe(engine::Description<ShopPackLifetimerWidget>& d) {
    using D = ShopPackLifetimerWidget;
    d.Base<APackageStateWidget>().Fields<&D::cooldownWidget>();
    d.OptionalFields<&D::visuals>();
}

void ShopPackLifetimerWidget::Refresh() {
    ShopPackageState& state = *PackageState();
    const bool show = state.ShowLifetime();
    // Hands over the live timer, not a remaining time, and null once the lifetime is not to be
    // shown.
    cooldownWidget->SetCooldown(show ? &state.lifeTimer : nullptr);
    if (visuals) visuals->SetActive(show);
}

void ShopPackEventPassWidget::Describe(engine::Description<ShopPackEventPassWidget>& d) {
    using D = ShopPackEventPassWidget;
    d.Base<Component>().Fields<&D::glow, &D::gradient>();
}

void ShopPackEventPassWidget::SetColor(engine::Color primary, engine::Color secondary) {
    glow->SetColor(primary);
    // Passes the current start colour back in, so only the other end of the gradient changes.
    gradient->SetColors(gradient->startColor, secondary);
}

}
