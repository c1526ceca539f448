#pragma once

#include <string>
#include <vector>

#include "engine/ui/image.h"
#include "meta/menu/main_dialog_contexts.h"
#include "player/currency.h"

// Components for developers' scenes. Their operations are called by name, from a button for example.
namespace quintara::cheats {

// Lists the names of the current menu states.
class MenuStateDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MenuStateDebugger>& d);
    void DebugQuery();  // logs the result of a query on temporary test states

    std::vector<std::string> entries;

protected:
    void OnStarted() override;

private:
    void Refresh();
};

// Opens the main dialog with each kind of context.
class MainDialogContextDebugger : public engine::Component {
public:
    static void Describe(engine::Description<MainDialogContextDebugger>& d);

    void TestDefault();
    void TestShop();
    void TestReplay();
    void TestFriendMatch();

private:
    meta::EMainDialogTabs tab = meta::EMainDialogTabs::Map;
    player::EShopPackageCategory category = player::EShopPackageCategory::Specials;
    std::string friendTag;
};

// Lets currencies fly into the bar.
class CurrencyAnimationDebugger : public engine::Component {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        player::ERewardType type = player::ERewardType::SOFT_CURRENCY;
        int amount = 0, deltaAmount = 0;
    };

    static void Describe(engine::Description<CurrencyAnimationDebugger>& d);

    void EnableAutoUpdate();
    void DisableAutoUpdate();
    void SpawnCurrency();

private:
    std::vector<Entry> entries;
    engine::Ref<engine::Transform> spawnAnchor;  // null: the world's origin
};

// Shows a random picture, so that each load of its scene looks different.
class TestScene : public engine::Component {
public:
    static void Describe(engine::Description<TestScene>& d);
    void LoadOtherScene();  // loads the scene of the loading curtain

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::Image> image;
    std::vector<engine::Sprite> sprites;
};

}
