/*
 * Builds the lesson in which the player fetches the free keys from the shop. It can start while
 * there is room for free keys and the key package has no cooldown, and only after the lesson in
 * noKeysTutorialDefinition if that is set. Its steps unlock the package, guide the player to it,
 * and go on to the closing dialogue once the user data shows that the keys were collected.
 */
#include "tutorial/lessons/main_menu_tutorial_collect_keys.h"

#include "app/features/feature_service.h"
#include "meta/menu/main_dialog.h"
#include "meta/rewards/reward_helper.h"
#include "meta/shop/packages/shop_package_service.h"
#include "player/game_state.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"

namespace quintara::tutorial {

using core::GlobalContext::GetService;
using player::LocalUser;

void MainMenuTutorialCollectKeys::Describe(engine::Description<MainMenuTutorialCollectKeys>& d) {
    using D = MainMenuTutorialCollectKeys;
    d.Base<AMainMenuTutorialSequenceDefinition>()
        .Fields<&D::noKeysTutorialDefinition, &D::openingDialog, &D::closingDialog>();
}

bool MainMenuTutorialCollectKeys::IsReadyToStart() const {
    return meta::RewardHelper::HasSpaceForFreeKeys() && !LocalUser().heroKeyPackageCooldown.HasCooldown() &&
           (!noKeysTutorialDefinition ||
            GetService<TutorialService>()->HasCompletedAsyncTutorial(*noKeysTutorialDefinition));
}

static void UnlockKeyPackage() {
    GetService<app::FeatureService>()->OverrideStatus(app::EFeatures::SHOP_KEY_PACK, app::EFeatureStatus::UNLOCKED);
}

// The cooldown means that the keys were collected on another device.
static bool HasCollectedKeys() {
    return LocalUser().hasCollectedKeys || LocalUser().heroKeyPackageCooldown.HasCooldown();
}

TutorialSteps MainMenuTutorialCollectKeys::GetTutorialSteps() const {
    TutorialSteps steps = WaitForMainDialogTransition();
    // Runs as a step, so the package is unlocked when the lesson gets here, not when the list is
    // built. It must precede the collecting.
    steps.Do(UnlockKeyPackage);
    steps.Add(ShowDialogue(openingDialog));
    steps.Add(
        CollectFreePackage("tutorial_collectkeys_hint1", &meta::ShopPackageService::GetKeyPackage, HasCollectedKeys));
    // Reported before the closing dialogue, so that completing the lesson depends on the
    // collecting alone.
    steps.Add<NotifyFinishedAsyncTutorialStep>(*this);
    steps.Wait(2.5f);
    steps.Add<WaitForMenuInteractibleTutorialStep<meta::MainDialog>>();
    steps.Add(ShowDialogue(closingDialog));
    return steps;
}

}
