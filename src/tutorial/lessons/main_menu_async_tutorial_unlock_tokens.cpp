/*
 * Runs the lessons on unlock tokens and on converting spells, from the first token in the currency
 * bar to the rewards dialog. The first lesson hides the token feature until its counter can be
 * presented. The second works within the spell tree and the last within the rewards dialog, so
 * both build their whole sequence and report its end themselves. The third only checks the
 * completion of two other lessons to find its place between them. Flashing effects run as
 * routines, which must cope with a dialog that closes while they wait.
 */
#include "tutorial/lessons/main_menu_async_tutorial_unlock_tokens.h"

#include <algorithm>

#include "app/features/feature_service.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_category_definition.h"
#include "match/spells/spell_definition.h"
#include "meta/menu/currency_bar_widget_controller.h"
#include "meta/menu/currency_collect_animator.h"
#include "meta/progression/spells/spell_collection_widget.h"
#include "meta/progression/spells/spell_tree_dialog.h"
#include "meta/progression/spells/spell_widget.h"
#include "meta/progression/spells/unlock_token_service.h"
#include "meta/rewards/pages/spell_point_reward_summary_widget.h"
#include "meta/rewards/rewards_dialog.h"
#include "meta/shop/shop_content_service.h"
#include "player/hero.h"
#include "tutorial/dialogue_tutorial_step.h"
#include "tutorial/general_tutorial_steps.h"
#include "tutorial/lessons/lesson_steps.h"
#include "tutorial/menu_locks.h"
#include "tutorial/tutorial_pling.h"

namespace quintara::tutorial {

using app::EFeatures;
using app::EFeatureStatus;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Routine;
using meta::EMainDialogTabs;
using meta::UnlockTokenService;

constexpr auto tokens = player::ERewardType::UNLOCK_TOKENS;

void MainMenuAsyncTutorialUnlockTokens1::Describe(engine::Description<MainMenuAsyncTutorialUnlockTokens1>& d) {
    d.Base<AMainMenuAsyncTutorial>();
}

static bool AreTokensUnlocked() {
    return GetService<app::FeatureService>()->HasStatus(EFeatures::UNLOCK_TOKENS, EFeatureStatus::UNLOCKED);
}

// Waits until the player has a token.
bool MainMenuAsyncTutorialUnlockTokens1::IsReadyToStart() const {
    return AreTokensUnlocked() && GetService<UnlockTokenService>()->GetUnlockTokens() > 0;
}

// Has the form of a tutorial lock, but ignores the anchor, since the state lies in the
// FeatureService. Locking hides the feature and unlocking brings it back, so SetLocked in
// PresentTokens can end what the first step began.
static void UnlockTokenFeature(const engine::Living&, bool isLocked) {
    GetService<app::FeatureService>()->OverrideStatus(EFeatures::UNLOCK_TOKENS,
                                                      isLocked ? EFeatureStatus::LOCKED : EFeatureStatus::UNLOCKED);
}

// Locks the feature only now, since a player who stays away from the map must be able to unlock spells before this
// lesson.
TutorialSteps MainMenuAsyncTutorialUnlockTokens1::GetpreDialogTutorialSteps() const {
    TutorialSteps steps;
    steps.Lock(UnlockTokenFeature);
    return steps;
}

static meta::CurrencyWidget* FindTokenCounter() {
    // The bar may not exist, in which case the hint has no counter to point at.
    const auto* const bar = meta::CurrencyBarWidgetController::Instance();
    return bar ? bar->Widget().GetCurrencyWidget(tokens) : nullptr;
}

// Shows the token counter and animates it from 0 to the player's amount.
static void PresentTokens(TutorialController& controller) {
    // The feature must be unlocked before its counter is set and animated.
    controller.SetLocked(UnlockTokenFeature, false);
    // Changes only the display. With 5 tokens, the counter shows 0 here, while the service still
    // gives 5 for the animation below.
    if (auto* const bar = meta::CurrencyBarWidgetController::Instance()) bar->Widget().SetAmount(tokens, 0);
    const int amount = GetService<UnlockTokenService>()->GetUnlockTokens();
    GetSignal<meta::AnimateCurrencyCollectionSignal>().Dispatch(
        meta::CurrencyAnimationData::CreateStatic().Add(tokens, amount, amount));
    // Comes last, so that the player gets control only after the animation has been started.
    UnlockMainDialog(controller);
}

TutorialSteps MainMenuAsyncTutorialUnlockTokens1::GetAdditionalTutorialSteps() const {
    TutorialSteps steps;
    // The delayed text leaves the counter time to run before the player has to read.
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_unlocktoken1_hint1",
                                             .targets = {FindTokenCounter},
                                             .contextPanel = app::AssetReference("tutorial/notice"),
                                             .onOpen = PresentTokens,
                                             .textDelay = 2});
    return steps;
}

void MainMenuAsyncTutorialUnlockTokens2::Describe(engine::Description<MainMenuAsyncTutorialUnlockTokens2>& d) {
    d.Base<AMainMenuAsyncTutorial>();
}

bool MainMenuAsyncTutorialUnlockTokens2::IsReadyToStart() const {
    // Needs the spell tree in front with a hero chosen, as HasPurchaseableUnlock is asked about
    // that very hero.
    const auto* const dialog = FindForegroundDialog<meta::SpellTreeDialog>();
    return dialog && dialog->Hero() && GetService<UnlockTokenService>()->HasPurchaseableUnlock(*dialog->Hero());
}

// Flashes each spell that can be unlocked, starting with the lowest category.
static Routine HighlightSpellWidgets(TutorialController& controller) {
    constexpr float scrollDuration = 0.25f, delayBetweenPlings = 0.1f;
    // Kept as a Ref because the player may close the dialog during one of the waits. The loop
    // tests it again before each use.
    const engine::Ref<meta::SpellTreeDialog> dialog = FindForegroundDialog<meta::SpellTreeDialog>();
    if (!dialog) co_return;
    // The hero is dereferenced without a test, which relies on the check in IsReadyToStart.
    auto spells = GetService<UnlockTokenService>()->GetUnlockableSpells(*dialog->Hero());
    if (spells.empty()) co_return;
    // Spells of the same category keep the order of the service: levels 2, 1, 2 become 1, 2, 2,
    // with the two of level 2 in their former order.
    std::ranges::stable_sort(spells, {}, [](const auto& spell) { return spell->SpellDefinition()->category->level; });

    // After the sort, the first spell belongs to the lowest category, so the flashes start where
    // the list now stands.
    dialog->ScrollTo(*spells.front()->SpellDefinition(), {.duration = scrollDuration, .ease = engine::Ease::Linear});
    co_await engine::Seconds(scrollDuration);
    co_await engine::EndOfFrame();  // the list takes its last step after the routines
    // Locked only once the list has arrived, and then held still so that the circles stay on their
    // spells.
    controller.SetLocked(SpellTreeScrolling, true);
    for (const auto& spell : spells) {
        const auto* const entry = dialog ? dialog->CollectionWidget().GetSpellWidget(*spell) : nullptr;
        // Leaves the loop and not the routine, since the scrolling must be unlocked below even if
        // the dialog or a widget is gone.
        if (!entry) break;
        GetSignal<ShowPlingSignal>().Dispatch(TutorialPlingData::Create(EPlingShapes::Circle, EPlingScalingModes::Min,
                                                                        entry->SpellWidget().GetTransform()));
        // The flashes follow each other, so 8 spells take 0.8 seconds.
        co_await engine::Seconds(delayBetweenPlings);
    }
    controller.SetLocked(SpellTreeScrolling, false);
}

TutorialSteps MainMenuAsyncTutorialUnlockTokens2::GetTutorialSteps() const {
    TutorialSteps steps;
    // Keeps the player from touching the spell tree or the currency bar while the flashes run.
    // Both locks are released before the first hint, so that he can try the tree at once.
    steps.Lock(SpellTreeInteraction);
    steps.Lock(CurrencyBarInteraction);
    steps.Add<GroupedTutorialStep>(HighlightSpellWidgets);
    steps.Unlock(CurrencyBarInteraction);
    steps.Unlock(SpellTreeInteraction);
    steps.Add<GuidedUiTutorialStep>(GuidedUi{.hint = "tutorial_unlocktoken2_hint1", .inputDelay = 2});
    steps.WaitUntil(IsSpellTreeAtRest);  // the tap on the first hint may have opened a spell
    // The wait before also ends when the spell tree is closed, and then this hint would have
    // nothing to explain, so it is skipped.
    steps.Add<GuidedUiTutorialStep>(GuidedUi{
        .hint = "tutorial_unlocktoken2_hint2", .shouldBeSkipped = std::not_fn(&IsSpellTreeOpen), .inputDelay = 2});
    // This lesson replaces the whole sequence and not just the additional steps, so it must add
    // the report of its end itself.
    steps.Add<NotifyFinishedAsyncTutorialStep>(*this);
    return steps;
}

void MainMenuAsyncTutorialUnlockTokens3::Describe(engine::Description<MainMenuAsyncTutorialUnlockTokens3>& d) {
    using D = MainMenuAsyncTutorialUnlockTokens3;
    d.Base<AMainMenuAsyncTutorial>()
        .Fields<&D::unlockTokenRewardSpellTreeTutorial, &D::unlockTokenRewardDialogTutorial>();
}

static bool WasTutorialCompleted(const ATutorialSequenceDefinition* tutorial) {
    // A reference that is not set counts as not completed. Without the spell tree lesson the third
    // lesson can therefore never start, and without the dialog lesson it is never skipped.
    return tutorial && GetService<TutorialService>()->HasCompletedAsyncTutorial(*tutorial);
}

bool MainMenuAsyncTutorialUnlockTokens3::IsReadyToStart() const {
    // Fits between two lessons: the one in the spell tree must be done, and the one in the rewards
    // dialog must not. There must also be an idle reward to collect, which is what the player is
    // sent for.
    return AreTokensUnlocked() && WasTutorialCompleted(unlockTokenRewardSpellTreeTutorial) &&
           !WasTutorialCompleted(unlockTokenRewardDialogTutorial) &&
           GetService<meta::ShopContentService>()->GetCollectableIdleRewardCount() > 0;
}

bool MainMenuAsyncTutorialUnlockTokens3::CanBeSkipped() const {
    return WasTutorialCompleted(unlockTokenRewardDialogTutorial);
}

std::vector<EMainDialogTabs> MainMenuAsyncTutorialUnlockTokens3::GetAllowedTabs() const {
    return {EMainDialogTabs::Shop, EMainDialogTabs::Map, EMainDialogTabs::HeroSelection};
}

void MainMenuAsyncTutorialSpellConversion::Describe(engine::Description<MainMenuAsyncTutorialSpellConversion>& d) {
    d.Base<AMainMenuAsyncTutorial>();
}

static meta::SpellPointRewardSummaryWidget* FindSummaryWidget() {
    const auto* const dialog = FindDialog<meta::RewardsDialog>();
    // Null both without the dialog and while it has no such widget, so callers need a single test.
    return dialog ? dialog->TryGetWidget<meta::SpellPointRewardSummaryWidget>() : nullptr;
}

bool MainMenuAsyncTutorialSpellConversion::IsReadyToStart() const {
    const auto* const dialog = FindDialog<meta::RewardsDialog>();
    // The dialog passes through several states, and the lesson fits only the one in which spells
    // are selected for conversion.
    if (!dialog || dialog->PresentationState() != meta::ERewardPresentationStates::SpellConversionSelection)
        return false;
    const auto* const summary = FindSummaryWidget();
    return summary && summary->IsConversionAllowed();
}

static Routine PlingSpells() {
    // The time is shared by all cells: 4 cells flash every 0.25 seconds, and a single one takes
    // the whole second. Without cells the loop does not run, so nothing is divided by 0.
    constexpr float totalEffectTime = 1;
    const auto* const summary = FindSummaryWidget();
    if (!summary) co_return;
    // Taken once before the waits, so the pause stays the same throughout.
    const auto cells = summary->GetCells(&meta::SpellPointRewardSummaryCell::IsConvertible);
    for (const auto& cell : cells) {
        if (!cell) break;  // the page was closed
        GetSignal<ShowPlingSignal>().Dispatch(
            TutorialPlingData::Create(EPlingShapes::Circle, EPlingScalingModes::Min, cell->ConversionAnchor()));
        co_await engine::Seconds(totalEffectTime / static_cast<float>(cells.size()));
    }
}

TutorialSteps MainMenuAsyncTutorialSpellConversion::GetTutorialSteps() const {
    TutorialSteps steps;
    steps.Add(ShowDialogue(openingDialogue));
    // The flashes are started as a routine when the hint opens, and not as a step of their own, so
    // both are seen together.
    steps.Add<GuidedUiTutorialStep>(
        GuidedUi{.hint = "tutorial_unlocktoken4_hint1",
                 .targets = {"RewardsDialog/Spell summary/List", "RewardsDialog/Spell summary/Hint"},
                 .contextPanel = app::AssetReference("tutorial/aside"),
                 .reachesTargets = true,
                 .onOpen = [](TutorialController& controller) { controller.StartRoutine(PlingSpells()); },
                 .inputDelay = 0.25f});
    steps.Add<NotifyFinishedAsyncTutorialStep>(*this);
    return steps;
}

}
