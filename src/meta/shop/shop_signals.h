#pragma once

#include "engine/signal.h"
#include "meta/shop/shop_package.h"

namespace quintara::meta {

class ShopServiceInitialized : public engine::Signal<> {};
class HighlightShopCategorySignal : public engine::Signal<EShopPackageCategory> {};  // leads the player there

}
