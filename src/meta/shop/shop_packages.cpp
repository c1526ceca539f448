#include "meta/shop/shop_packages.h"

#include "player/progress_definitions.h"

namespace quintara::meta {

ShopPackage::ShopPackage(const player::ShopPackageDefinition& definition, const std::string& stateName)
    : ShopPackage({definition.type, std::to_string(definition.Id())}, definition.cost, definition.description,
                  {std::shared_ptr<void>(), definition.context}, stateName) {}

}
