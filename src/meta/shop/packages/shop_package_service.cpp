/*
 * Keeps the shop's lists of packages in step with the player's area, the store, the ad offers and
 * the special offers. Once a user is loaded, Initialize builds the first lists and subscribes to
 * changes; later signals rebuild a list or refresh the lock and purchase count in a package's
 * state. Callers get shared pointers to the same package objects, so a refresh reaches them
 * without a rebuild, while UpdateShopPackagesSignal tells them to read the lists again. The area
 * and store lists are built from currentArea, which is null until an area is known.
 */
#include "meta/shop/packages/shop_package_service.h"

#include "app/context/find_by_id.h"
#include "core/logging/log_manager.h"
#include "engine/text.h"
#include "match/spells/owned_spell.h"
#include "meta/events/event_service.h"
#include "meta/shop/offers/special_offer.h"
#include "meta/shop/shop_service.h"
#include "meta/shop/shop_signals.h"
#include "player/emotes.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "player/progress_definitions.h"
#include "player/reward_definitions.h"

namespace quintara::meta {

using app::EFeatures;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

static bool IsLocked(EFeatures feature) {
    return GetService<app::FeatureService>()->HasStatus(feature, app::EFeatureStatus::LOCKED);
}

// GetState reports Locked first, and Cooldown for a living package with 0 purchases and a running
// timer, so neither counts as expired.
static bool IsExpired(const SharedPackage& package) { return package->state.GetState() == EPackageState::OutOfStock; }

static std::size_t EraseExpiredOffers(std::vector<SharedPackage>& offers) {
    return std::erase_if(offers, [](const SharedPackage& offer) {
        if (!IsExpired(offer)) return false;
        core::Logger<ShopPackageService>().LogDebug("SpecialOffer ended: {0}", offer->identity.id);
        return true;
    });
}

ShopPackageService::ShopPackageService() {
    // Listens only once, because Initialize adds subscriptions to the user that a second run would
    // double.
    GetSignal<player::UserLoadedSignal>().AddListenerOnce(engine::Bind<&ShopPackageService::Initialize>(this));
    GetSignal<player::UserUpdatedSignal>().AddListener(engine::Bind<&ShopPackageService::OnUserUpdated>(this));
    GetSignal<app::FeatureStatusChangedSignal>().AddListener(
        engine::Bind<&ShopPackageService::OnFeatureStatusChanged>(this));
    GetSignal<ShopServiceInitialized>().AddListener(engine::Bind<&ShopPackageService::OnStoreInitialized>(this));
    GetSignal<EventStartedSignal>().AddListener(engine::Bind<&ShopPackageService::OnOfferStarted>(this));
    GetSignal<EventEndedSignal>().AddListener(engine::Bind<&ShopPackageService::OnOfferEnded>(this));
}

// Returns a new list of shared pointers, so a caller can go through it while the service rebuilds
// its own lists.
std::vector<SharedPackage> ShopPackageService::GetShopPackages() const {
    std::vector<SharedPackage> packages;
    for (const SharedPackage& pack : {keyPackage, idleRewardPackage}) {
        // Both are null before an area is known, and either stays null in an area that defines no
        // such pack.
        if (pack) packages.push_back(pack);
    }
    for (const auto* part : {&areaPackages, &iapPackages, &dynamicPackages, &adOffers}) {
        packages.insert(packages.end(), part->begin(), part->end());
    }
    return packages;
}

void ShopPackageService::Initialize(const player::User&) {
    player::User& user = player::LocalUser();
    if (const auto* const area = GetService<player::MapProgressService>()->GetCurrentArea()) BuildAreaPackages(*area);
    user.areaDefinitionId.Subscribe(engine::Bind<&ShopPackageService::OnAreaChanged>(this));
    user.idleRewardStorage.currentStackCount.Subscribe(
        engine::Bind(this, [this](int, int) { RefreshFreePacks(player::LocalUser()); }));
    user.adOffers.OnUpdated.Add(engine::Bind<&ShopPackageService::BuildAdOffers>(this));
    BuildAdOffers();
}

void ShopPackageService::OnAreaChanged(int before, int now) {
    const auto* const area = GetService<player::MapProgressService>()->GetAreaDefinition(now);
    // An unknown area id gives null, and the packages of the previous area then stay.
    if (before == now || !area) return;
    BuildAreaPackages(*area);
    GetSignal<UpdateShopPackagesSignal>().Dispatch();
}

void ShopPackageService::BuildAreaPackages(const player::AreaDefinition& area) {
    // The exchange stores the new area and compares the old one, so a repeated call for the same
    // area does not replace package objects that are in use. The area must be stored before the
    // steps below, since RefreshAreaPackages and BuildIapPackages read it.
    if (std::exchange(currentArea, &area) == &area) return;
    // The prefix keeps the names of the states apart: a key pack and an area package that both
    // have the id 12 become "KeyPack-12" and "ShopPack-12".
    const auto make = [](const player::ShopPackageDefinition* definition, std::string_view name) {
        return definition
                   ? std::make_shared<ShopPackage>(*definition, engine::Format("{0}-{1}", name, definition->Id()))
                   : nullptr;
    };
    keyPackage = make(area.freeHeroKeysPackage, "KeyPack");
    idleRewardPackage = make(area.idleRewardPackage, "IdleRewardPack");
    if (idleRewardPackage)
        idleRewardPackage->state.isCountedElsewhere = true;  // the user's idle reward storage counts them
    RefreshFreePacks(player::LocalUser());
    areaPackages.clear();
    for (const auto* definition : area.shopPackages) areaPackages.push_back(make(definition, "ShopPack"));
    RefreshAreaPackages();
    // The refresh must come first, as it lowers the count of a sold-out package from unlimited to
    // 0, which IsExpired looks for. Packages that sell out later stay listed until
    // RemoveExpiredOffers runs or the area changes.
    std::erase_if(areaPackages, IsExpired);
    BuildIapPackages();
}

// Uses the store's packages, or the preview packages until the store has answered. Leaves out one-time products that
// the player has bought.
void ShopPackageService::BuildIapPackages() {
    // The area is dereferenced below, so callers must make sure that it is set.
    const auto shop = GetService<IShopService>();
    const auto& offered = shop->IsInitialized() ? shop->AvailablePackages() : shop->PreviewPackages();
    const auto& owned = player::LocalUser().boughtNonConsumableProducts;
    iapPackages.clear();
    for (const auto* product : currentArea->iapPackages) {
        if (std::ranges::count(owned, product->Id())) continue;
        // Offers are matched by the pointer to their product. The list then shares the store's
        // package object instead of creating one with a fresh state.
        const auto package = std::ranges::find(offered, product, [](const auto& offer) { return offer->product; });
        if (package != offered.end()) {
            iapPackages.push_back(*package);
        } else {
            core::Logger<ShopPackageService>().LogError("IAP Package #{0} not found in {1} events!", product->Id(),
                                                        shop->IsInitialized() ? "Normal" : "Preview");
        }
    }
}

void ShopPackageService::OnStoreInitialized() {
    // The store may answer before an area is known. BuildAreaPackages then builds this list
    // itself, from the store that is initialized by that time.
    if (!currentArea) return;
    BuildIapPackages();
    GetSignal<UpdateShopPackagesSignal>().Dispatch();
}

// Copies counts, cooldowns and locks from the user into the two free packs. User updates can
// arrive before the packs exist, hence the null checks.
void ShopPackageService::RefreshFreePacks(const player::User& user) {
    if (idleRewardPackage) {
        ShopPackageState& state = idleRewardPackage->state;
        // Each stack is one purchase, so 3 stacks allow 3 purchases even while the cooldown runs.
        state.purchaseCount.SetValue(user.idleRewardStorage.currentStackCount.Value());
        state.cooldownTimer.SetSecondsLeft(user.idleRewardStorage.cooldown.SecondsLeft());
        state.isLocked.SetValue(IsLocked(EFeatures::SHOP_IDLE_REWARD));
    }
    if (keyPackage) {
        ShopPackageState& state = keyPackage->state;
        state.cooldownTimer.SetSecondsLeft(user.heroKeyPackageCooldown.SecondsLeft());
        state.isLocked.SetValue(IsLocked(EFeatures::SHOP_KEY_PACK));
        // The key pack holds at most one purchase: 1 without a cooldown and 0 during it. When the
        // timer ends, the state itself raises 0 to 1.
        state.purchaseCount.SetValue(user.heroKeyPackageCooldown.HasCooldown() ? 0 : 1);
    }
}

// Creates new package objects each time, so a package kept from an earlier build is no longer
// refreshed here.
void ShopPackageService::BuildAdOffers() {
    const engine::Callback<> announce = engine::Bind(this, [] { GetSignal<UpdateShopPackagesSignal>().Dispatch(); });
    adOffers.clear();
    for (const player::AdOffer& offer : player::LocalUser().adOffers.Offers()) {
        const auto context = std::make_shared<AdOfferShopPackageContext>();
        context->reward = offer.reward;
        context->offerIndex = offer.offerIndex;
        const ShopPackageId identity{player::EShopPackageType::AdOffer,
                                     offer.reward ? std::to_string(offer.reward->Id()) : ""};
        const player::ShopPackageDescription description{.category = player::EShopPackageCategory::Free,
                                                         .feature = EFeatures::SHOP_AD_OFFER,
                                                         .defaultShopPlacement = player::EShopPlacement::AdOffer};
        // An unlocked offer with 30 seconds left starts with 0 purchases and is in Cooldown. When
        // the timer ends, its state adds one purchase and `announce` makes the screens update. An
        // offer with 0 seconds left starts with 1 purchase.
        const auto package = std::make_shared<ShopPackage>(
            identity, player::ShopPackageCost{.paymentType = player::EShopPaymentType::Ad}, description, context,
            engine::Format("AdOffer-{0}", offer.offerIndex));
        package->state.cooldownTimer.SetSecondsLeft(static_cast<float>(offer.timeLeft));
        package->state.purchaseCount.SetValue(offer.timeLeft < 1 ? 1 : 0);
        package->state.isLocked.SetValue(IsLocked(EFeatures::SHOP_AD_OFFER));
        package->state.cooldownTimer.OnFinished.AddListener(announce);
        adOffers.push_back(package);
        core::Logger<ShopPackageService>().LogDebug("AdOffer added: {0}", package->identity.id);
    }
    announce();
}

// The reference points into the event's data and must not outlive it, so both handlers copy the
// shared pointer.
static const SharedPackage& OfferedBy(const Event& event) {
    return dynamic_cast<const SpecialOfferEvent&>(*event.data).package;
}

void ShopPackageService::OnOfferStarted(const std::shared_ptr<Event>& event) {
    EraseExpiredOffers(dynamicPackages);
    // The reference names a slot of the vector, which the sort below may fill with another
    // package. The listener therefore has to be attached before sorting.
    const SharedPackage& package = dynamicPackages.emplace_back(OfferedBy(*event));
    package->state.onExpire.AddListener(engine::Bind(this, [] { GetSignal<UpdateShopPackagesSignal>().Dispatch(); }));
    UpdateDynamicPackageOrder();
    GetSignal<UpdateShopPackagesSignal>().Dispatch();
}

// A package of the specials stays in the list as sold out until the shop is opened again. Otherwise the packages could
// move while the player taps one.
void ShopPackageService::OnOfferEnded(const std::shared_ptr<Event>& event) {
    const SharedPackage package = OfferedBy(*event);
    if (package->description.category == player::EShopPackageCategory::Specials) {
        core::Logger<ShopPackageService>().LogDebug("SpecialOffer expired but removed event: {0} ContextId={1}",
                                                    event->uid, package->identity.id);
        // The drop to 0 dispatches onExpire, whose listener from OnOfferStarted sends the update
        // signal, so none is sent here.
        return package->state.purchaseCount.SetValue(0);
    }
    // Erasing compares pointers and yields 0 if the offer has already been removed, in which case
    // the lists have not changed.
    if (std::erase(dynamicPackages, package)) GetSignal<UpdateShopPackagesSignal>().Dispatch();
}

// Free packs and ad offers are not searched, so they stay listed when they have no purchases left.
bool ShopPackageService::RemoveExpiredOffers() {
    std::size_t removed = EraseExpiredOffers(dynamicPackages);
    for (auto* const part : {&areaPackages, &iapPackages}) removed += std::erase_if(*part, IsExpired);
    if (removed == 0) return false;
    GetSignal<UpdateShopPackagesSignal>().Dispatch();
    return true;
}

// Call this after changing a priority, which does not move the package by itself. The sort is
// stable: priorities 1, 5, 5 become 5, 5, 1, and the two fives keep their order.
void ShopPackageService::UpdateDynamicPackageOrder() {
    std::ranges::stable_sort(dynamicPackages, std::greater(),
                             [](const auto& package) { return package->state.priority; });
    GetSignal<ShopPackOrderUpdatedSignal>().Dispatch();
}

// Only the free packages take their lock from a feature. An area package is locked by its required
// hero, which a feature change must not overwrite.
void ShopPackageService::OnFeatureStatusChanged(EFeatures feature, app::EFeatureStatus status) {
    for (const SharedPackage& package : GetShopPackages()) {
        const bool isFree = package == keyPackage || package == idleRewardPackage ||
                            package->identity.type == player::EShopPackageType::AdOffer;
        if (isFree && package->description.feature == feature) {
            package->state.isLocked.SetValue(status == app::EFeatureStatus::LOCKED);
        }
    }
}

void ShopPackageService::OnUserUpdated(const player::User& user) {
    RefreshFreePacks(user);
    // What the player has gained since the last refresh can unlock an area package or sell it out.
    if (currentArea) RefreshAreaPackages();
    for (const SharedPackage& package : iapPackages) {  // the player may have paid on another device
        // BuildIapPackages found each of these packages by its product, so the pointer is not
        // null.
        const bool isOwned = std::ranges::count(user.boughtNonConsumableProducts, package->product->Id()) > 0;
        if (isOwned) package->state.purchaseCount.SetValue(0);
    }
}

// Wraps the local player's possessions in callbacks for the backend's rules. The callbacks keep a
// reference to the user, so the collection must not outlive that user.
backend::rules::Collection OwnCollection() {
    const player::User& user = player::LocalUser();
    // Emotes are looked up by id in the user's list; other things are tried as a hero and as a
    // skin of each hero. Comparing the definition too keeps a thing that merely shares its id with
    // a skin from counting as that skin.
    const auto isOwned = [&user](const app::ADefinition* thing) {
        if (dynamic_cast<const player::EmoteDefinition*>(thing))
            return std::ranges::count(user.emoteIds, thing->Id()) > 0;
        return std::ranges::any_of(user.heroStorage.GetHeroes(), [&](const auto& hero) {
            const player::HeroSkin* const skin = hero->skinStorage.GetSkin(thing->Id());
            return thing == &hero->Definition() ? !hero->IsLocked()
                                                : skin && skin->Definition() == thing && skin->isUnlocked;
        });
    };
    // A hero that the player lacks, or a slot without a spell, counts as level 0.
    const auto spellLevel = [&user](const player::CharacterDefinition& character, const match::SpellTreeSpell& slot) {
        const player::Hero* const hero = user.heroStorage.GetHero(character.Id());
        const auto spell = hero ? hero->SpellTree().GetSpellBySlotId(slot.id) : nullptr;
        return spell ? spell->GetTheoreticalLevel() : 0;
    };
    return {player::Database().characterDatabase, isOwned, spellLevel};
}

// These conditions must match those of the backend.
void ShopPackageService::RefreshAreaPackages() {
    const backend::rules::Collection collection = OwnCollection();
    for (const SharedPackage& package : areaPackages) {
        ShopPackageState& state = package->state;
        const auto* const hero = GetRequiredHero(package->context.get());
        // ShopPackage's constructor writes the definition's id as decimal text, which is parsed
        // back here. The result of the lookup is dereferenced, so areaPackages must stem from
        // currentArea.
        const auto* const reward = app::FindById(currentArea->shopPackages, std::stoi(package->identity.id))->reward;
        state.isLocked.SetValue(hero && !collection.isOwned(hero));
        // Area packages have just two counts here: 0 if the reward is sold out, otherwise
        // unlimited, also when there is no reward.
        state.purchaseCount.SetValue(reward && collection.IsSoldOut(*reward) ? 0 : ShopPackageState::unlimited);
    }
}

}
