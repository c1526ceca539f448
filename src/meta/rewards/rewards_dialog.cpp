/*
 * Runs the presentation of a reward, from the intro to the last page. Applying a context clears
 * the old presentation, prepares the intro and starts listening to the promise. The pages begin
 * once the intro has ended and the reward has arrived, in whichever order that happens. Each page
 * calls back when it is done, which brings up the next one or ends the presentation. If the reward
 * takes too long, the player may leave, and the promise is handed on so that the reward can be
 * shown later.
 */
#include "meta/rewards/rewards_dialog.h"

#include "app/assets/asset_loading_service.h"
#include "app/features/feature_service.h"
#include "core/logging/log_manager.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/menu/menu_action_service.h"
#include "meta/progression/spell_conversion_service.h"
#include "meta/rewards/pages/spell_point_reward_summary_widget.h"
#include "meta/rewards/pages/unlock_token_reward_widget.h"
#include "meta/rewards/reward_service.h"
#include "meta/rewards/rewards_dialog_animator.h"
#include "meta/widgets/continue_overlay.h"
#include "player/game_state.h"
#include "ui/dialogs/dialog_renderer.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/widgets/clickable_panel.h"

namespace quintara::meta {

namespace {

// A page's widget is shown if at least one item passes the test. The widget then gets all items of its class.
struct Page {
    // A pointer to the member, because the asset with the actual paths is not known until a dialog
    // builds its sequence.
    std::string SerializedRewardWidgets::*path;
    bool (*shows)(const player::IReward& item);
};

template<class T> bool Is(const player::IReward& item) { return dynamic_cast<const T*>(&item); }

// An item of another class fails the test. The condition is a template argument, so each
// combination is a plain function that fits into the page table.
template<class T, auto Test> bool Passes(const player::IReward& item) {
    const T* const typed = dynamic_cast<const T*>(&item);
    return typed && Test(*typed);
}

constexpr auto unlocksHero = [](const player::HeroRunesReward& runes) { return runes.UnlockedHero(); };
constexpr auto keepsHeroLocked = [](const player::HeroRunesReward& runes) { return !runes.UnlockedHero(); };
constexpr auto unlocksSkin = [](const player::SkinFragmentReward& fragments) { return fragments.UnlockedSkin(); };
constexpr auto discoversSkin = [](const player::SkinFragmentReward& fragments) { return fragments.DiscoveredSkin(); };
// The remainder after the two tests above. Fragments that neither unlock nor discover a skin land
// on the fragment page, so an item always passes at least one of the three tests.
constexpr auto addsToSkin = [](const player::SkinFragmentReward& fragments) {
    return !fragments.UnlockedSkin() && !fragments.DiscoveredSkin();
};

// Points without a spell get neither the spell page nor the summary.
constexpr auto isKnownSpell = [](const player::SpellPointsReward& points) { return points.spell != nullptr; };

// The feature is checked first, so the conversion service is not asked until the tokens are
// unlocked.
bool IsConversionOffered(const player::IReward& item) {
    using core::GlobalContext::GetService;
    return GetService<app::FeatureService>()->HasStatus(app::EFeatures::UNLOCK_TOKENS, app::EFeatureStatus::UNLOCKED) &&
           GetService<SpellConversionService>()->IsConvertible(&item);
}

using Widgets = SerializedRewardWidgets;

// The pages in the order in which they are shown.
const Page pages[] = {
    {&Widgets::currencies, Is<player::SimpleValueReward>},
    {&Widgets::heroKeys, Is<player::HeroKeysReward>},
    {&Widgets::heroUnlockProgress, Passes<player::HeroRunesReward, keepsHeroLocked>},
    {&Widgets::heroUnlocked, Passes<player::HeroRunesReward, unlocksHero>},
    {&Widgets::skinUnlocked, Passes<player::SkinFragmentReward, unlocksSkin>},
    {&Widgets::skinDiscovered, Passes<player::SkinFragmentReward, discoversSkin>},
    {&Widgets::skinFragment, Passes<player::SkinFragmentReward, addsToSkin>},
    {&Widgets::emoteUnlock, Is<player::EmoteReward>},
    {&Widgets::spellPoints, Passes<player::SpellPointsReward, isKnownSpell>},
    {&Widgets::spellPointSummary,
     Passes<player::SpellPointsReward, isKnownSpell>},  // finishes at once if it has nothing to show
    {&Widgets::unlockTokens, IsConversionOffered},
    {&Widgets::eventPass, Is<player::EventPassReward>},
};

}

void SerializedRewardWidgets::Describe(engine::Description<SerializedRewardWidgets>& d) {
    using D = SerializedRewardWidgets;
    d.Base<Asset>()
        .Fields<&D::currencies, &D::unlockTokens, &D::heroKeys, &D::heroUnlockProgress, &D::heroUnlocked>()
        .Fields<&D::skinDiscovered, &D::skinFragment, &D::skinUnlocked, &D::spellPoints, &D::spellPointSummary>()
        .Fields<&D::emoteUnlock, &D::eventPass>();
}

void RewardsDialog::Describe(engine::Description<RewardsDialog>& d) {
    using D = RewardsDialog;
    d.Base<ADialog>()
        .Fields<&D::serializedIntros, &D::serializedWidgets, &D::introContainer, &D::rewardWidgetContainer>()
        .Fields<&D::clickArea, &D::overdueOverlay, &D::overdueAfter>();
}

void RewardsDialog::InitializeView() {
    clickArea->OnClickedEvent = engine::Bind<&RewardsDialog::Step>(this);
    Renderer().OnOpened.Add(engine::Bind<&RewardsDialog::OnOpened>(this));
    banderole.reset();
    currencyBar.reset();
}

void RewardsDialog::SetState(ERewardPresentationStates value) {
    core::Logger<RewardsDialog>().LogDebug("Presentation state is now: {0}", engine::EnumName(value));
    presentationState = value;
}

void RewardsDialog::OnOpen() {
    core::GlobalContext::GetSignal<ui::HideIngameNotificationsSignal>().Dispatch(ui::ENotificationType::Challenge,
                                                                                 false);
    // While this is false, ApplyContext prepares the intro without playing it. OnOpened starts it
    // after the opening has finished.
    hasOpened = false;
    ApplyContext();
}

void RewardsDialog::OnOpened() {
    hasOpened = true;
    // Without an intro, the intro phase counts as finished right away.
    if (!intro) return OnIntroFinished();
    introContainer->GetTransform().SetLocalScale({1, 1, 1});
    intro->PlayIntro(engine::Bind<&RewardsDialog::OnIntroFinished>(this));
    // Applies the first frame of the animation. Otherwise the intro would be visible in its authored state for one
    // frame.
    if (auto* const animator = intro->Object().Get<engine::Animator>()) animator->Advance(0);
}

void RewardsDialog::OnContextChanged() {
    // A context that is set while the dialog is closed is applied by OnOpen instead.
    if (IsOpen() && GetContext<RewardsDialogContext>()) ApplyContext();
}

// A new context restarts the dialog. At the end, the previous context's `dialogClosedCallback` is called.
void RewardsDialog::ApplyContext() {
    // Taken out before the new context overwrites the field, and called as the last step, so that
    // the callback finds the new presentation completely set up.
    const engine::Callback<> earlierOwner = std::exchange(dialogClosedCallback, nullptr);
    const auto* const context = GetContext<RewardsDialogContext>();
    ClearPresentation();
    SetState(ERewardPresentationStates::Intro);
    // Ends the previous context's timer. Otherwise it could declare the new reward overdue too
    // early.
    StopAllRoutines();
    StartRoutine(WatchForOverdueReward());
    if (!context) return;
    if (context->introFactory) intro = context->introFactory->BuildIntro(*serializedIntros, *introContainer);
    if (intro) intro->Initialize();
    introContainer->GetTransform().SetLocalScale({});  // invisible until the dialog has opened and the intro plays
    closeAfterPresentation = context->closeAutomatically;
    presentationFinishedCallback = context->presentationFinishedCallback;
    dialogClosedCallback = context->dialogClosedCallback;
    // Comes after the flags and the intro are set up, so a promise that is already resolved finds
    // them ready. The listener for the previous context is replaced.
    rewardListener.emplace(context->rewardPromise, engine::Bind<&RewardsDialog::OnRewardsReceived>(this),
                           engine::Bind<&RewardsDialog::OnRewardReceivingFailed>(this));
    // A dialog that is already open gets no second opening event, so the new intro is started
    // here.
    if (hasOpened) OnOpened();
    earlierOwner();
}

void RewardsDialog::OnIntroFinished() {
    if (intro) intro->Object().SetActive(false);
    introFinished = true;
    // Whichever comes second, the end of the intro or the reward, starts the pages.
    // OnRewardsReceived makes the opposite check.
    if (rewardsReceived) ShowNextReward();
}

engine::Routine RewardsDialog::WatchForOverdueReward() {
    ui::Hide(*overdueOverlay, true);
    // The time runs from the moment the context is applied and includes the intro.
    co_await engine::Seconds(overdueAfter);
    if (rewardsReceived) co_return;
    // From now on, a tap that no page takes leaves the dialog.
    isOverdue = true;
    overdueOverlay->SetText(ui::LocalizedText("label_overdue_rewards"));
    ui::Show(*overdueOverlay, false);
}

void RewardsDialog::OnRewardsReceived(const std::shared_ptr<player::Reward>& reward) {
    core::Logger<RewardsDialog>().LogDebug("Reward received.");
    rewardsReceived = true;
    isOverdue = false;
    ui::Hide(*overdueOverlay, true);
    // A null reward adds no pages. The presentation then finishes as soon as the intro has ended.
    if (reward) BuildSequence(reward);
    if (introFinished) return ShowNextReward();
    if (intro) intro->Hide();  // the presentation starts when the intro has ended
}

void RewardsDialog::OnRewardReceivingFailed(const std::exception& failure) {
    // The sender of the request has already shown the error, and reported it if necessary.
    core::Logger<RewardsDialog>().LogWarning("RewardDialogException: {0}", failure.what());
    RequestClose();
}

// The page table sets the order, not the item list. Points for a known spell followed by runes
// that unlock a hero give the hero page first, then the spell points, then their summary. Several
// items that pass the same test share one page.
void RewardsDialog::BuildSequence(const std::shared_ptr<player::Reward>& reward) {
    for (const Page& page : pages) {
        const auto shows = [&](const auto& item) { return page.shows(*item); };
        if (std::ranges::any_of(reward->rewards, shows)) AddSequence(reward, serializedWidgets->*page.path);
    }
    auto* const summary = TryGetWidget<SpellPointRewardSummaryWidget>();
    auto* const tokens = TryGetWidget<UnlockTokenRewardWidget>();
    // Either page may be absent, since tokens depend on a possible conversion and a template may
    // fail to load. Both widgets belong to the same sequence and are destroyed together.
    if (summary && tokens)
        summary->SetConversionAllowed(engine::Bind<&UnlockTokenRewardWidget::SetConversionRequest>(tokens));
}

// If the template is missing, logs an error and returns null. That page is then skipped.
RewardWidget* RewardsDialog::AddSequence(const std::shared_ptr<player::Reward>& reward, const std::string& path) {
    const auto assets = core::GlobalContext::GetService<app::AssetLoadingService>();
    const auto* const original = assets->LoadAsset<RewardWidget>(path);
    if (!original) {
        core::Logger<RewardsDialog>().LogError("Missing Prefab of type '{0}' at path '{1}'!", "RewardWidget", path);
        return nullptr;
    }
    RewardWidget& widget = engine::Instantiate(*original, rewardWidgetContainer.Get());
    widget.Initialize();
    widget.SetPresentationListener(this);
    widget.SetReward(reward);
    // All pages are created in advance and stay inactive until ShowNextReward reaches them.
    widget.Object().SetActive(false);
    sequence.push_back(&widget);
    return &widget;
}

void RewardsDialog::ClearPresentation() {
    // The list is emptied before its widgets are destroyed, so the member never holds widgets that
    // are already gone.
    for (const auto& widget : std::exchange(sequence, {})) {
        if (widget) engine::Destroy(&widget->Object());
    }
    if (const auto old = std::exchange(intro, nullptr)) engine::Destroy(&old->Object());
    currentRewardWidget = nullptr;
    nextRewardWidgetIndex = 0;
    rewardsReceived = introFinished = isOverdue = false;
}

// Serves as its own callback and so forms the loop over the pages. With two pages, the first two
// calls show them, and the third hides the second page and ends the presentation.
void RewardsDialog::ShowNextReward() {
    auto& light = *Object().GetBelow<RewardsDialogAnimator>();  // behind the widgets
    if (const auto finished = std::exchange(currentRewardWidget, nullptr)) finished->Object().SetActive(false);
    if (nextRewardWidgetIndex < sequence.size()) {
        // The index moves on before the page starts, because a page with nothing to show finishes
        // at once and calls this method again from within ShowRewards.
        currentRewardWidget = sequence[nextRewardWidgetIndex++];
        currentRewardWidget->Object().SetActive(true);
        light.ShowNextReward();
        return currentRewardWidget->ShowRewards(engine::Bind<&RewardsDialog::ShowNextReward>(this));
    }
    // Set before the callback runs. A new context changes the state back to Intro, which is how
    // the check below notices it.
    SetState(ERewardPresentationStates::Finished);
    light.HideCurrentReward();
    // Cleared before the call, so that a callback which a new context brings along is not
    // overwritten afterwards.
    std::exchange(presentationFinishedCallback, nullptr)();
    // The callback may have set a new context.
    const bool hasNewContext = presentationState != ERewardPresentationStates::Finished;
    // Without automatic closing, the dialog stays open after the last page, and taps then have no
    // effect.
    if (closeAfterPresentation && !hasNewContext) RequestClose();
}

// The current page takes a tap first, then an overdue reward, then a running intro.
void RewardsDialog::Step() {
    if (currentRewardWidget) return currentRewardWidget->Step();
    // The flag is reset at once, so that a second tap during closing doesn't hand on the same
    // reward twice.
    if (std::exchange(isOverdue, false)) return LeaveOverdueReward();
    if (intro && !introFinished) intro->Step();
}

// Closes the dialog. If the reward still arrives, it is shown when the menu is idle. Nobody waits for it any more, so
// the currency bar is updated here.
void RewardsDialog::LeaveOverdueReward() {
    // The closing dialog must not receive the reward any more. From here on, the handler below
    // takes it.
    rewardListener.reset();
    const auto show = [](const std::shared_ptr<player::Reward>& reward) {
        const auto late = std::make_shared<RewardsDialogContext>();
        // The new context has a resolved promise and no intro, so its dialog can go straight to
        // the pages.
        late->rewardPromise.Resolve(reward);
        core::GlobalContext::GetSignal<UpdateCurrienciesSignal>().Dispatch(player::LocalUser());
        core::GlobalContext::GetService<MenuActionService>()->ScheduleAction(
            OpenDialogMenuAction::Create<RewardsDialog>(late));
    };
    if (const auto* const context = GetContext<RewardsDialogContext>()) {
        context->rewardPromise.Done(show, [](const std::exception&) {});  // the player has already seen the error
        // Makes IsRewardOverdue hold back purchases and collections until this promise settles.
        core::GlobalContext::GetService<RewardService>()->AddOverdueReward(context->rewardPromise);
    }
    RequestClose();
}

void RewardsDialog::OnClose() {
    StopAllRoutines();
    rewardListener.reset();
    ClearPresentation();
    // Dropped without a call, so closing early never reports a finished presentation.
    presentationFinishedCallback = nullptr;
    // Called last, when the dialog is already cleared, and taken out first so that it runs once.
    std::exchange(dialogClosedCallback, nullptr)();
}

}
