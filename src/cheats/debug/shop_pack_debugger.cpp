/*
 * Looks for shop packages that meet a need and opens the main dialog with the first one. A search
 * such as FindCurrency creates a selector and hands it to Show, which adds the common filters,
 * runs it over the packages from GetPackages and logs the ids that it found.
 */
#include "cheats/debug/shop_pack_debugger.h"

#include "core/logging/log_manager.h"
#include "match/spells/spell_definition.h"
#include "meta/menu/main_dialog.h"
#include "meta/menu/main_dialog_contexts.h"
#include "meta/shop/packages/shop_package_service.h"
#include "player/character_definition.h"
#include "player/emotes.h"
#include "player/progress_definitions.h"
#include "player/shared/currency_definition.h"

namespace quintara::cheats {

void ShopPackDebugger::Describe(engine::Description<ShopPackDebugger>& d) {
    using D = ShopPackDebugger;
    d.Base<Component>()
        .Fields<&D::useRealPackages, &D::packageDefs, &D::purchaseableOnly, &D::preferFree, &D::hero, &D::spell,
                &D::emote, &D::currency, &D::requiredCurrencyAmount, &D::limit>()
        .Call<&D::FindEmote>("FindEmote")
        .Call<&D::FindCurrency>("FindCurrency")
        .Call<&D::FindSpellPoints>("FindSpellPoints")
        .Call<&D::FindHeroUnlock>("FindHeroUnlock")
        .Call<&D::FindUnlockTokens>("FindUnlockTokens");
}

void ShopPackDebugger::FindCurrency() {
    // Without a currency there's nothing to look for, and the button does nothing.
    if (currency) Show(meta::CurrencySelector(*currency, requiredCurrencyAmount));
}

std::vector<meta::SharedPackage> ShopPackDebugger::GetPackages() const {
    if (useRealPackages) return core::GlobalContext::GetService<meta::ShopPackageService>()->GetShopPackages();
    std::vector<meta::SharedPackage> packages;
    // The definitions are wrapped into new packages at each search, so no package state carries
    // over from the last one.
    for (const auto* definition : packageDefs)
        packages.push_back(std::make_shared<meta::ShopPackage>(*definition, "Dummy"));
    return packages;
}

void ShopPackDebugger::Show(meta::ShopPackageSelector selector) const {
    selector.purchaseableOnly = purchaseableOnly;
    selector.preferFree = preferFree;
    auto found = selector.Select(GetPackages());
    // Keeps the first ones: of 5 found, a `limit` of 3 leaves 3, and a limit of 0 still leaves 1.
    if (std::ssize(found) > limit) found.resize(std::max(limit, 1));
    std::string ids;
    for (const meta::SharedPackage& package : found) ids += " " + package->identity.id;
    core::Logger<ShopPackDebugger>().LogInfo("Found packages:{0}", ids);
    // The log line above appears even without a match, but the dialog needs a package to open
    // with.
    if (!found.empty())
        meta::ShowMainDialog(
            std::make_shared<meta::ShowShopMainDialogContext>(found.front(), player::EShopPackageCategory::Emotes));
}

}
