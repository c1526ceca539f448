/*
 * Starts the free spellbook lesson by score and hero level, and builds its steps. These steps
 * first override the shop's idle reward to unlocked, and then hand over to the shared
 * CollectFreePackage, which leads the player to the package. The lesson ends when
 * IsSpellbookCollected finds nothing left to collect.
 */
#include "tutorial/lessons/main_menu_async_tutorial_free_spellbook.h"

#include <algorithm>

#include "app/features/feature_service.h"
#include "meta/shop/packages/shop_package_service.h"
#include "meta/shop/shop_content_service.h"
#include "player/game_state.h"
#include "tutorial/lessons/lesson_steps.h"

namespace quintara::tutorial {

using core::GlobalContext::GetService;
using meta::EMainDialogTabs;
using player::LocalUser;

void MainMenuAsyncTutorialFreeSpellbook::Describe(engine::Description<MainMenuAsyncTutorialFreeSpellbook>& d) {
    using D = MainMenuAsyncTutorialFreeSpellbook;
    d.Base<AMainMenuAsyncTutorial>().Fields<&D::minVP, &D::maxVP>();
}

bool MainMenuAsyncTutorialFreeSpellbook::IsReadyToStart() const {
    // The score alone is not enough: at least one hero must be above level 1.
    return LocalUser().Score()->score.Value() >= minVP &&
           std::ranges::any_of(LocalUser().heroStorage.GetHeroes(), [](const auto& hero) { return hero->level > 1; });
}

bool MainMenuAsyncTutorialFreeSpellbook::CanBeSkipped() const {
    // maxVP itself still belongs to the lesson: with a maxVP of 100, a score of 100 does not skip
    // it, but 101 does.
    return LocalUser().idleRewardStorage.cooldown.HasCooldown() || LocalUser().Score()->score.Value() > maxVP;
}

std::vector<EMainDialogTabs> MainMenuAsyncTutorialFreeSpellbook::GetAllowedTabs() const {
    return {EMainDialogTabs::Map, EMainDialogTabs::HeroSelection};
}

static void UnlockFreeSpellbook() {
    GetService<app::FeatureService>()->OverrideStatus(app::EFeatures::SHOP_IDLE_REWARD, app::EFeatureStatus::UNLOCKED);
}

static bool IsSpellbookCollected() {
    // Looks at what is left, not at what was taken, so it holds whenever the count of collectable
    // idle rewards is 0.
    return GetService<meta::ShopContentService>()->GetCollectableIdleRewardCount() == 0;
}

TutorialSteps MainMenuAsyncTutorialFreeSpellbook::GetAdditionalTutorialSteps() const {
    TutorialSteps steps;
    // Goes before the package step, so that the idle reward is unlocked by the time the player is
    // led to it. The function is handed over, not called, while the list is built.
    steps.Do(UnlockFreeSpellbook);
    steps.Add(CollectFreePackage("tutorial_freespellbook_hint1", &meta::ShopPackageService::GetIdleRewardPackage,
                                 IsSpellbookCollected));
    return steps;
}

}
