/*
 * Builds the shop's view of a package from authored data. OnCreated fills in the assets that
 * weren't assigned and has to run before a build, since building reads both `samples` and
 * `builder`. The Build methods lead to a single one, which makes a package, sets its state from
 * the samples, clears the old view and builds the new one.
 */
#include "cheats/debug/shop_pack_builder_debugger.h"

#include "core/messaging/binding.h"
#include "engine/log.h"
#include "meta/shop/packs/pack_element_builder.h"
#include "player/progress_definitions.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::cheats {

void SampleShopPackages::Describe(engine::Description<SampleShopPackages>& d) {
    using D = SampleShopPackages;
    d.Base<Asset>()
        .Fields<&D::cost, &D::description, &D::stackSize, &D::cooldown, &D::lifeTime, &D::isLocked, &D::currency,
                &D::keys, &D::skin, &D::spellbook, &D::spellPoints>();
}

void ShopPackBuilderDebugger::Describe(engine::Description<ShopPackBuilderDebugger>& d) {
    using D = ShopPackBuilderDebugger;
    d.Base<Component>()
        .Fields<&D::definition, &D::samples, &D::builder>()
        .Call<&D::BuildDefinition>("BuildDefinition")
        .Call<&D::BuildCurrency>("BuildCurrency")
        .Call<&D::BuildKeyPack>("BuildKeyPack")
        .Call<&D::BuildSkinPack>("BuildSkinPack")
        .Call<&D::BuildSpellbook>("BuildSpellbook")
        .Call<&D::BuildSpellPointPack>("BuildSpellPointPack");
}

void ShopPackBuilderDebugger::OnCreated() {
    auto& assets = engine::The<engine::Assets>();
    // An assigned asset wins; only a null field gets the default.
    if (!samples) samples = &assets.Load<SampleShopPackages>("cheats/shop_packages");
    if (!builder) builder = &assets.Load<meta::ShopPackElementBuilder>("shop/pack_elements");
    auto& transform = GetTransform();
    // An object that already has a size keeps its layout.
    if (transform.Size() != engine::Vector2()) return;
    transform.SetSize({312, 416});  // the size of a slot in the shop; positioned below the buttons of the debug panel
    transform.SetAnchoredPosition({0, -290});
}

void ShopPackBuilderDebugger::BuildDefinition() {
    if (!definition) return engine::Log::Warning("No package definition assigned!");
    // Price, text and contents come from the definition, but timers, purchase count and lock still
    // come from the samples.
    Build(definition->cost, definition->description, definition->context);
}

void ShopPackBuilderDebugger::Build(const meta::AShopPackageContext* contents) const {
    Build(samples->cost, samples->description, contents);
}

void ShopPackBuilderDebugger::Build(const player::ShopPackageCost& cost,
                                    const player::ShopPackageDescription& description,
                                    const meta::AShopPackageContext* contents) const {
    // Shares no ownership: with an empty owner, the pointer refers to `contents` but never deletes
    // it. The contents therefore have to outlive the package.
    const std::shared_ptr<const meta::AShopPackageContext> context(std::shared_ptr<void>(), contents);
    // The last argument tells whether the lifetime is limited: a `lifeTime` of 3600 passes true, 0
    // passes false.
    const auto package =
        std::make_shared<meta::ShopPackage>(meta::ShopPackageId{player::EShopPackageType::Package, "dummy"}, cost,
                                            description, context, "DEBUGGER", samples->lifeTime > 0);
    package->state.lifeTimer.SetSecondsLeft(static_cast<float>(samples->lifeTime));
    package->state.cooldownTimer.SetSecondsLeft(static_cast<float>(samples->cooldown));
    package->state.purchaseCount.SetValue(samples->stackSize);
    package->state.isLocked.SetValue(samples->isLocked);
    // Without this, each build would add a view beside the last one.
    toolbox::DestroyChildren(Object());
    builder->Build(package, Object());
}

}
