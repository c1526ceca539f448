#pragma once

#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "app/context/definition.h"
#include "engine/draw/picture.h"
#include "player/currency.h"

namespace quintara::engine {
class Material;
}
namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::player {

// Name, texts and pictures of something that the player can collect.
class CurrencyDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<CurrencyDefinition>& d);

    // An index out of range is clamped to the list. An empty list gives an empty sprite or reference.
    engine::Sprite GetBunchSizeIcon(int index) const;
    app::AssetReference GetBunchSizeTemplate(int index) const;

    std::string currencyName, description;  // text keys
    std::string backendId;
    engine::Sprite icon, smallIcon;
    ERewardType rewardType = ERewardType::SOFT_CURRENCY;
    const engine::Material* particleMaterial = nullptr;
    const engine::Material* textMaterial = nullptr;
    std::string notEnoughHeaderKey, notEnoughDescriptionKey;
    engine::Color color;
    std::vector<engine::Sprite> bunchSizeIcons;  // from the smallest to the largest bunch
    std::vector<app::AssetReference> bunchSizeTemplates;
    const ui::AAudioProvider* audioProvider = nullptr;
};

}
