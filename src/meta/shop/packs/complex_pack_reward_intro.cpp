/*
 * Instantiates the package's own element template twice, once in each container, and gives both
 * copies the same package and reward before their effects are removed. The headline comes from the
 * package's description, the subline from the kind of pack. `Setup` requires a
 * ComplexShopPackageContext, because it dereferences it directly.
 */
#include "meta/shop/packs/complex_pack_reward_intro.h"

#include "meta/shop/packs/complex_pack_element.h"

namespace quintara::meta {

void ComplexShopPackRewardIntro::Describe(engine::Description<ComplexShopPackRewardIntro>& d) {
    using D = ComplexShopPackRewardIntro;
    d.Base<SimpleRewardIntro>()
        .Fields<&D::headerTxt, &D::sublineTxt, &D::leftPackContainer, &D::rightPackContainer, &D::cardSize,
                &D::cardScale>();
}

void ComplexShopPackRewardIntro::Setup(const SharedPackage& package) {
    const bool isAreaPack = package->HasContext<AreaPackShopPackageContext>();
    const auto& contents = *package->GetContext<ComplexShopPackageContext>();
    const auto& original = engine::The<engine::Assets>().LoadTemplate(contents.prefabPath);
    for (engine::Transform* container : {leftPackContainer.Get(), rightPackContainer.Get()}) {
        // Area packs keep the size and scale that the containers already have.
        if (!isAreaPack) {
            container->SetSize(cardSize);
            container->SetLocalScale({cardScale, cardScale, 1});
        }
        auto& pack = *engine::Instantiate(original, &container->Object()).Get<ComplexShopPackElement>();
        pack.SetShopPackage(package, contents.reward);
        pack.RemoveEffects();
    }
    headerTxt->SetText(package->description.name.Create());
    sublineTxt->SetKey(isAreaPack ? "label_subline_areapack" : "label_subline_shopGeneric");
}

}
