/*
 * Decides when two menu lessons may start and builds the steps of the first. The quest lesson
 * looks for a quest that is not started and has at least two hero slots, scrolls to it, has the
 * player open it and explains two parts of its dialog. The lookup runs again in each method that
 * needs the quest, so no id is stored between the readiness check and the steps. For the shop
 * lesson there are only conditions here, which combine missing keys, a running cooldown and a pack
 * to offer.
 */
#include "tutorial/lessons/main_menu_tutorial_support_slots.h"

#include <algorithm>

#include "meta/menu/main_dialog.h"
#include "meta/progression/quests/quest_details_dialog.h"
#include "meta/shop/packages/shop_package_contexts.h"
#include "meta/shop/packages/shop_package_service.h"
#include "player/area_definitions.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "player/reward_definitions.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/lessons/lesson_steps.h"

namespace quintara::tutorial {

using core::GlobalContext::GetService;
using player::LocalUser;
using player::MapReward;

void MainMenuTutorialSupportSlots1::Describe(engine::Description<MainMenuTutorialSupportSlots1>& d) {
    d.Base<MainMenuAsyncTutorialStageRangeDialog>().Fields<&MainMenuTutorialSupportSlots1::onlyOneHeroClosingDialog>();
}

// The id of the first map slot of the player's stage with such a quest, or 0.
static int FindQuestWithSupportSlots() {
    const player::StageDefinition* const stage = GetService<player::MapProgressService>()->GetCurrentStage();
    // The 0 reads as false in IsReadyToStart, so without a current stage the lesson does not
    // start.
    if (!stage) return 0;
    for (const auto& slot : LocalUser().mapSlots) {
        const MapReward* const reward = slot->activeMapReward.get();
        // A quest with a single hero slot does not qualify, and a fitting quest on a slot that the
        // current stage does not list is passed over.
        if (reward && reward->rewardDefinition->conditionType == player::EConditionType::QUEST &&
            reward->State() == MapReward::ERewardStates::NotStarted && reward->heroSlots.size() >= 2 &&
            std::ranges::count(stage->mapSlots, slot->mapSlotDefinition))
            return slot->mapSlotDefinition->Id();
    }
    return 0;
}

bool MainMenuTutorialSupportSlots1::IsReadyToStart() const {
    return !LocalUser().HasRunningQuest() && !LocalUser().HasFinishedQuest() && FindQuestWithSupportSlots() &&
           MainMenuAsyncTutorialStageRangeDialog::IsReadyToStart();
}

TutorialSteps MainMenuTutorialSupportSlots1::GetpreDialogTutorialSteps() const {
    return ScrollToMapSlot(FindQuestWithSupportSlots());
}

// Skipped if the player has closed the quest.
static SharedTutorialStep ExplainPartOfQuest(std::string hint, TutorialTarget part) {
    return std::make_shared<GuidedUiTutorialStep>(
        GuidedUi{.hint = std::move(hint),
                 .targets = {std::move(part)},
                 .contextPanel = app::AssetReference("tutorial/notice"),
                 .shouldBeSkipped = [] { return !IsInFront<meta::QuestDetailsDialog>(); },
                 .inputDelay = 1});
}

TutorialSteps MainMenuTutorialSupportSlots1::GetAdditionalTutorialSteps() const {
    TutorialSteps steps;
    steps.Add(OpenQuest("tutorial_supportslots1_hint1", FindQuestWithSupportSlots()));
    steps.Add(ExplainPartOfQuest("tutorial_supportslots1_hint2", "QuestDetailsDialog/Support"));
    steps.Add(ExplainPartOfQuest("tutorial_supportslots1_hint3", "QuestDetailsDialog/Quest bonus"));
    // The player may have closed the quest during the hints, so either dialog in front lets the
    // lesson go on.
    steps.WaitUntil([] { return IsInFront<meta::QuestDetailsDialog>() || IsInFront<meta::MainDialog>(); });
    // The heroes are counted while the list is built, not when this point of the lesson is
    // reached.
    if (LocalUser().heroStorage.UnlockedHeroCount() == 1) steps.Add(ShowDialogue(onlyOneHeroClosingDialog));
    return steps;
}

void MainMenuTutorialAreaPack::Describe(engine::Description<MainMenuTutorialAreaPack>& d) {
    d.Base<AMainMenuAsyncTutorial>().Fields<&MainMenuTutorialAreaPack::noKeysTutorial>();
}

static bool HasAreaPack() {
    // The cast gives null for a package with another kind of context, so the pointer itself serves
    // as the answer.
    return std::ranges::any_of(GetService<meta::ShopPackageService>()->GetShopPackages(), [](const auto& package) {
        return dynamic_cast<const meta::AreaPackShopPackageContext*>(package->context.get());
    });
}

static bool HasKeys(const std::shared_ptr<player::Hero>& hero) { return !hero->IsLocked() && hero->keys > 0; }

bool MainMenuTutorialAreaPack::IsReadyToStart() const {
    // The pointer is dereferenced without a test, so the lesson's data must name a tutorial here.
    return GetService<TutorialService>()->HasCompletedAsyncTutorial(*noKeysTutorial) &&
           std::ranges::none_of(LocalUser().heroStorage.GetHeroes(), HasKeys) &&
           LocalUser().heroKeyPackageCooldown.HasCooldown() && FindShopTab() && HasAreaPack();
}

bool MainMenuTutorialAreaPack::CanBeSkipped() const { return LocalUser().heroStorage.UnlockedHeroCount() > 1; }

}
