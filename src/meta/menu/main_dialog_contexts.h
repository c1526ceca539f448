#pragma once

#include <any>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "player/shared/shop_package.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::player {
class PublicProfile;
class Friend;
}

namespace quintara::meta {

struct ShopPackage;
class MainDialog;

enum class EMainDialogTabs { Shop, HeroSelection, Map, WorldMap, Clan };  // from left to right

// Opens the main dialog on a tab. It is also the dialog's saved state.
struct MainDialogContext : ui::DialogContext<MainDialog> {
    explicit MainDialogContext(EMainDialogTabs activeTab = EMainDialogTabs::Map) : activeTab(activeTab) {}

    EMainDialogTabs activeTab;
    std::map<EMainDialogTabs, std::any> serializedTabStates;
};

// Opens the shop tab, which then scrolls to the package, or else to the category.
struct ShowShopMainDialogContext : ui::DialogContext<MainDialog> {
    explicit ShowShopMainDialogContext(std::shared_ptr<ShopPackage> shopPackage = nullptr,
                                       std::optional<player::EShopPackageCategory> category = {})
        : shopPackage(std::move(shopPackage)),
          category(category) {}

    std::shared_ptr<ShopPackage> shopPackage;
    std::optional<player::EShopPackageCategory> category;
};

// For these contexts the dialog shows its start tab.
struct FriendMatchMainDialogContext : ui::DialogContext<MainDialog> {
    std::string friendTag;
};
struct ReplayMainDialogContext : ui::DialogContext<MainDialog> {
    std::shared_ptr<player::Friend> friendPlayer;
    std::shared_ptr<player::PublicProfile> playerProfile;
    std::string matchId;
    EMainDialogTabs mainDialogTab = EMainDialogTabs::Map;
};
struct WorldMapTabContext : ui::DialogContext<MainDialog> {};

class MainDialogFocusedSignal : public engine::Signal<> {};  // the main dialog has come to the front
class MainDialogTabFocusedSignal : public engine::Signal<EMainDialogTabs> {};

}
