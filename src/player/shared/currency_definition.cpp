/*
 * Registers the data of a currency and picks the icon or template for a bunch size. Both getters
 * share NearestBunch and return a copy.
 */
#include "player/shared/currency_definition.h"

#include <algorithm>

#include "engine/ui/graphic.h"
#include "engine/ui/sprites.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::player {

// With three entries, index -1 gives the first and 7 the last. The empty case must come first,
// since std::clamp is undefined when its upper bound, here -1, is below the lower one.
template<class Look> static Look NearestBunch(const std::vector<Look>& bunches, int index) {
    return bunches.empty() ? Look{} : bunches[std::clamp(index, 0, static_cast<int>(bunches.size()) - 1)];
}

void CurrencyDefinition::Describe(engine::Description<CurrencyDefinition>& d) {
    using D = CurrencyDefinition;
    d.Base<ADefinition>()
        .Fields<&D::currencyName, &D::description, &D::backendId, &D::icon, &D::smallIcon, &D::rewardType,
                &D::particleMaterial, &D::textMaterial, &D::notEnoughHeaderKey, &D::notEnoughDescriptionKey, &D::color,
                &D::bunchSizeIcons, &D::bunchSizeTemplates, &D::audioProvider>();
}

engine::Sprite CurrencyDefinition::GetBunchSizeIcon(int index) const { return NearestBunch(bunchSizeIcons, index); }

app::AssetReference CurrencyDefinition::GetBunchSizeTemplate(int index) const {
    return NearestBunch(bunchSizeTemplates, index);
}

}
