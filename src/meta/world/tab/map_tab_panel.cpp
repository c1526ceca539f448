/*
 * Binds the home screen's widgets to their data. Initialization creates the interaction
 * controller, subscribes to signals and buttons, sets up the HUD and theme, and then initializes
 * the attached panel controller. After that, progress and hero arrive from outside through
 * SetState and SetCharacter, whereas the badges are recomputed from the live user whenever one of
 * the subscribed signals fires. The two sources can therefore differ while an older state is
 * shown.
 */
#include "meta/world/tab/map_tab_panel.h"

#include "app/assets/asset_loading_service.h"
#include "meta/achievements/achievement_button.h"
#include "meta/progression/chest_keys_widget.h"
#include "meta/progression/hero_rank_widget.h"
#include "meta/progression/quests/quest_signals.h"
#include "meta/progression/win_count_reward_widget.h"
#include "meta/rewards/game_event_timer_widget.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/area/widget_access.h"
#include "meta/world/tab/area_boss_widget.h"
#include "meta/world/tab/map_tab_buttons.h"
#include "meta/world/tab/map_tab_panel_controller.h"
#include "meta/world/widgets/map_stage_widget.h"
#include "platform/support/support_service.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/player_profile.h"
#include "player/progress/map_progress_service.h"
#include "player/reward_definitions.h"
#include "social/feed/feed_signals.h"
#include "social/friends/friend_bonus_service.h"
#include "toolbox/scene/hierarchy.h"
#include "ui/dialogs/widget_visualizer.h"
#include "ui/sound/audio_components.h"
#include "ui/tabs/tab_bar.h"
#include "ui/themes/theme_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

// In the first area ad chests don't count.
static int CountCollectableMapRewards(const player::User& user) {
    const bool isInFirstArea = user.areaDefinitionId == player::Database().firstArea->Id();
    // A slot without an active reward holds null and is not counted, nor is a reward that is still
    // running.
    return static_cast<int>(std::ranges::count_if(user.mapSlots, [&](const auto& slot) {
        const player::MapReward* const reward = slot->activeMapReward.get();
        if (!reward || reward->State() != player::MapReward::ERewardStates::Finished) return false;
        return !isInFirstArea || reward->rewardDefinition->conditionType != player::EConditionType::AD_REWARD_CHEST;
    }));
}

// Returns false and changes nothing if the template does not exist.
static bool ReplaceChildren(engine::SceneObject& parent, const std::string& templatePath) {
    // Loading comes before the destruction, so a bad path cannot leave the parent empty.
    const auto* const original = GetService<app::AssetLoadingService>()->LoadAsset<engine::SceneObject>(templatePath);
    if (!original) return false;
    toolbox::DestroyChildren(parent);
    engine::Instantiate(*original, &parent);
    return true;
}

void MapTabPanel::Buttons::Describe(engine::Description<Buttons>& d) {
    using D = Buttons;
    d.Fields<&D::playerProfile, &D::social, &D::replays, &D::achievements, &D::ranking, &D::quests>();
}

void MapTabPanel::EndgameHudReplacement::Describe(engine::Description<EndgameHudReplacement>& d) {
    using D = EndgameHudReplacement;
    d.Fields<&D::eventTimerWidget, &D::heroBackgroundAnchor, &D::buttonContainer, &D::endgameButtonPath>();
}

void MapTabPanel::Describe(engine::Description<MapTabPanel>& d) {
    using D = MapTabPanel;
    d.Base<MainDialogTabPanel>()
        .Fields<&D::buttons, &D::settingsNotificationBadge, &D::heroAnchor, &D::nameTxt, &D::levelTxt, &D::keyWidget,
                &D::rankWidget, &D::characterClickArea, &D::worldWidget, &D::areaBossWidget, &D::winCountWidget>()
        .Fields<&D::startMatchWidget, &D::endgameHud, &D::overlayGroup, &D::fightButtonAudio,
                &D::openFightDialogButtonAudio, &D::fightButtonAudioComponent>()
        .Call<&D::UserActionPlay>("UserActionPlay");
}

// The world widget alone decides this; the other widgets are not asked.
bool MapTabPanel::IsReady() const { return worldWidget->IsReady(); }
AreaWorldWidget& MapTabPanel::WorldWidget() const { return *worldWidget; }
AreaBossWidget& MapTabPanel::GetAreaBossWidget() const { return *areaBossWidget; }
WinCountRewardWidget& MapTabPanel::WinCountWidget() const { return *winCountWidget; }

void MapTabPanel::InitializeWidget() {
    // Comes first because ListenToButtons binds the buttons to this object, and OnBecomeVisible
    // and UserActionPlay dereference it without a check.
    interactionController.emplace(*worldWidget, *areaBossWidget);
    ui::Hide(*areaBossWidget, true);
    ListenToUser();
    ListenToButtons();
    settingsNotificationBadge->SetAnimated(true);
    settingsNotificationBadge->SetText(ui::FixedLocalizedText("!"));
    UpdateSettingsBadge();
    // Without a current area the HUD and the banderole stay as they were authored.
    if (const auto* const area = GetService<player::MapProgressService>()->GetCurrentArea()) {
        SetupHud(area->isEndgame);
        UpdateAreaNameBanderole(*area);
    }
    SetTheme(GetService<ui::ThemeService>()->GetMenuTheme());
    // Runs last, so the controller finds a panel whose listeners, HUD and theme are in place.
    if (auto* const controller = Object().Get<MapTabPanelController>()) controller->Initialize();
}

void MapTabPanel::ListenToUser() {
    // The signals carry different arguments. The generic lambda accepts and ignores them all, as
    // UpdateBadge reads everything it needs from the user and the services.
    const auto updateBadge = Bind(this, [this](const auto&...) { UpdateBadge(); });
    GetSignal<MapSlotUpdatedSignal>().AddListener(updateBadge);
    GetSignal<WinCountRewardCollectedSignal>().AddListener(updateBadge);
    GetSignal<player::UserUpdatedSignal>().AddListener(updateBadge);
    GetSignal<social::FriendBonusCollectableSignal>().AddListener(updateBadge);
    GetSignal<platform::SupportRequestUpdateSignal>().AddListener(Bind<&MapTabPanel::UpdateSettingsBadge>(this));
    GetSignal<ui::MenuThemeChangedSignal>().AddListener(Bind<&MapTabPanel::SetTheme>(this));
}

void MapTabPanel::ListenToButtons() {
    using Actions = MapTabInteractionController;
    // Points into the optional, so the controller must not be emplaced again once the buttons are
    // bound.
    Actions* const actions = &*interactionController;
    buttons.playerProfile->AddListener(Bind<&Actions::OnProfileClicked>(actions));
    buttons.social->AddListener(Bind<&Actions::OnSocialClicked>(actions));
    buttons.replays->AddListener(Bind<&Actions::OnQuintaraTvClicked>(actions));
    buttons.achievements->AddListener(Bind<&Actions::OnAchievementsClicked>(actions));
    buttons.ranking->AddListener(Bind<&Actions::OnRankingClicked>(actions));
    buttons.quests->AddListener(Bind<&Actions::OnQuestCollectButtonClicked>(actions));
    characterClickArea->OnClick.Add(Bind<&Actions::OnHeroClicked>(actions));
}

void MapTabPanel::SetupTabBarButton(ui::TabBarButton& button) {
    MainDialogTabPanel::SetupTabBarButton(button);
    // Null if the button is of another type. UpdateBadge then still serves the panel's own buttons
    // and skips the tab's badge.
    badgeButton = dynamic_cast<ui::BadgeTabBarButton*>(&button);
    // Earlier updates had no tab button to write to, so the count is filled in now.
    UpdateBadge();
}

void MapTabPanel::OnBecomeVisible() {
    // OnBecomeInvisible undoes these steps in reverse order: base class first, then the listener,
    // then the map.
    worldWidget->SetMapVisible(true);
    interactionController->OnBecomeVisible();
    // Subscribed just while the tab is visible, so feed activity does not trigger the animation on
    // a hidden button.
    GetSignal<social::SocialFeedActivitySignal>().AddListener(Bind<&SocialButton::ShowActivity>(buttons.social.Get()));
    MainDialogTabPanel::OnBecomeVisible();
}

void MapTabPanel::OnBecomeInvisible() {
    MainDialogTabPanel::OnBecomeInvisible();
    // Names the same method and target as the subscription in OnBecomeVisible. Without the
    // removal, each visit to the tab would add another listener.
    GetSignal<social::SocialFeedActivitySignal>().RemoveListener(
        Bind<&SocialButton::ShowActivity>(buttons.social.Get()));
    worldWidget->SetMapVisible(false);
}

void MapTabPanel::SetState(const player::AreaWorldState& worldState) {
    const auto* const area = GetService<player::MapProgressService>()->GetAreaDefinition(worldState.areaId);
    // An unknown area id leaves the whole panel on its previous state.
    if (!area) return;
    SetBanderole(ui::BanderoleContext::OfArea(*area));
    areaBossWidget->SetBoss(area->areaBoss);
    worldWidget->SetState(worldState);
    // Read from the live user, whereas `worldState` may be an older snapshot.
    const bool isBossReady = player::LocalUser().IsReadyForAreaBossFight();
    fightButtonAudioComponent->SetAudioProviderAny(isBossReady ? openFightDialogButtonAudio : fightButtonAudio);
    // Both must agree: if the user has just become ready but the snapshot shown has no boss
    // available yet, the button keeps its normal look.
    startMatchWidget->SetBossAvailable(isBossReady && worldState.bossAvailable);
    if (!isBossReady) GoBack();  // a late victory opens the next area while the boss's panel is open
}

void MapTabPanel::SetCharacter(const player::Hero* hero, bool updateVisuals) {
    if (!hero) return;
    // Passes the key back in to replace the argument alone, which keeps the authored wording.
    levelTxt->SetKey(levelTxt->Key(), hero->level);
    keyWidget->SetAmount(hero->keys);
    rankWidget->SetRankingValue(hero->Rank());
    // Level, keys and rank are cheap and are refreshed with each call; the figure, the name and
    // the hero on the map follow on request.
    if (!updateVisuals) return;
    heroAnchor->SetSkinUI("MapTab", hero->ActiveSkin().Definition(), hero->Definition().defaultSkin);
    heroAnchor->SetAnimated(false);
    nameTxt->SetKey(hero->Definition().details.characterName);
    const WidgetAccess stage(worldWidget->WorldLookUp().GetStage(player::LocalUser().stageDefinitionId.Value()));
    // The lookup may yield no widget for the user's stage, in which case the map's hero is left
    // alone.
    if (stage) stage->UpdateHero(*hero);
}

void MapTabPanel::SetCollectableQuestCount(int count, int finishedCount) {
    // A count of 0 hides the button and leaves its old text, which is replaced before a positive
    // count is shown.
    buttons.quests->SetVisible(count > 0);
    if (count > 0) buttons.quests->SetQuestCount(count, finishedCount);
}

void MapTabPanel::UpdateAreaNameBanderole(const player::AreaDefinition& area) {
    SetBanderole(ui::BanderoleContext::OfArea(area));
    // An unfocused tab updates its own banderole but does not announce it.
    if (IsFocused()) GetSignal<ui::ShowBanderoleSignal>().Dispatch(Banderole());
}

void MapTabPanel::UpdateBadge() {
    const player::User& user = player::LocalUser();
    // The public profile can be null, which counts as no achievements.
    const int achievements = user.publicProfile ? user.publicProfile->GetCollectableAchievementCount() : 0;
    buttons.achievements->SetNotification(achievements);
    const auto friendBonus = GetService<social::FriendBonusService>()->GetCurrent();
    // The friend bonus is either collectable or not, so the badge shows 1 or is hidden. It marks
    // the social button and is not part of the tab's sum below.
    buttons.social->SetNotification(friendBonus.state == social::EFriendBonusStates::Collectable ? 1 : 0);
    // The tab bar's button may be set up after the first signal arrives. The panel's own buttons
    // are already updated at this point.
    if (!badgeButton) return;
    const bool hasDailyChest = WinCountRewardHelper::GetState(user) == EWinCountRewardStates::Collectable;
    // The flag adds 1 or 0: a ready daily chest, 2 finished map rewards and 3 achievements make 6.
    const int count = hasDailyChest + CountCollectableMapRewards(user) + achievements;
    ui::NotificationBadge& badge = badgeButton->BadgeController().CollectBadge();
    badge.SetText(ui::LocalizedNumber(count));
    badge.SetVisible(count > 0);
}

void MapTabPanel::UpdateSettingsBadge() {
    settingsNotificationBadge->SetVisible(GetService<platform::SupportService>()->GetUpdateCount() > 0);
}

void MapTabPanel::SetupHud(bool isEndgame) {
    // Both references are checked before anything is changed, so an incomplete setup leaves the
    // HUD as it was.
    if (!endgameHud.eventTimerWidget || !endgameHud.buttonContainer) {
        return engine::Log::Error("EngameHud is not properly set up in MapTabPanel! Map HUD items may be missing.");
    }
    endgameHud.eventTimerWidget->Object().SetActive(isEndgame);
    // Outside the endgame the container is emptied, which also removes a decoration from an
    // earlier call.
    if (!isEndgame) return toolbox::DestroyChildren(*endgameHud.buttonContainer);
    if (!ReplaceChildren(*endgameHud.buttonContainer, endgameHud.endgameButtonPath)) {
        engine::Log::Error("EndgameHud failed to instantiate button deco from asset at path: " +
                           endgameHud.endgameButtonPath);
    }
}

void MapTabPanel::SetTheme(const ui::IMenuTheme& theme) {
    // The result is ignored: if the theme's footer cannot be loaded, the previous one remains.
    ReplaceChildren(*endgameHud.heroBackgroundAnchor, theme.GetReference("mapTabFooter"));
}

void MapTabPanel::SetInteractable(bool isInteractable) {
    // Acts on the entire panel and adds the group on first use. SetOverlayInteractable switches a
    // separate, authored group.
    Object().GetOrAdd<engine::CanvasGroup>().SetInteractable(isInteractable);
}

void MapTabPanel::SetScrollable(bool isScrollable) { worldWidget->Scroller().SetScrollable(isScrollable); }

bool MapTabPanel::GoBack() {
    // False tells the caller that there was nothing to close. SetState can therefore call this
    // without checking whether the boss's panel is open.
    if (!ui::GetWidgetVisualier(*areaBossWidget).IsVisible()) return false;
    areaBossWidget->Close();
    return true;
}

}
