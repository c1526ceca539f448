/*
 * Runs the clan tab, which shows one of three views: the feature is locked, the player has no
 * clan, or he has one. `InitializeWidget` subscribes to the buttons, the signals and the clan log.
 * Changes to the clan lead to `UpdateUI`, `UpdateOnlineCount` or `UpdateBadge`, which read the
 * current state from the services each time and can therefore be called again at any moment.
 * Battle requests in the log take a path of their own: they appear as notifications, which are
 * withdrawn when the request is removed or the log is cleared.
 */
#include "social/clans/clan_tab_panel.h"

#include "app/services/input_service.h"
#include "core/messaging/global_context.h"
#include "meta/progression/spell_sharing_service.h"
#include "meta/progression/spell_sharing_signals.h"
#include "meta/widgets/async_images.h"
#include "player/emotes.h"
#include "player/shared/clan.h"
#include "social/chat/chat_service.h"
#include "social/clans/clan_icon_widget.h"
#include "social/clans/clan_modify_dialog.h"
#include "social/clans/clan_search_dialog.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "social/clans/log/clan_chat_service.h"
#include "social/clans/log/clan_emote_selection_dialog.h"
#include "social/clans/log/clan_log_widget.h"
#include "ui/dialogs/notification_signals.h"
#include "ui/localization/localization_service.h"
#include "ui/localization/localized_text_component.h"
#include "ui/tabs/tab_bar.h"
#include "ui/widgets/base_button.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using ui::LocalizedText;

namespace {

void OpenSearch() { ui::OpenDialog<ClanSearchDialog>(); }

bool IsForeignBattleRequest(const ClanLogMessage& message) {
    // `Get` yields null for other kinds of message, and a request may lack its member; neither
    // counts. The player's own request doesn't either, so he is not called to fight himself.
    const auto* const request = message.Get<BattleRequestClanLogMessage>();
    return request && request->clanMember && !request->clanMember->IsLocalPlayer();
}

// Showing and withdrawing both go through this text, because the id of the notification to cancel
// is made from it.
ui::SharedText ChallengeMessage() { return LocalizedText("label_notification_challenge_message_clan"); }

void WithdrawChallenge() {
    GetSignal<ui::CancelIngameNotificationSignal>().Dispatch(ui::NotificationId(ChallengeMessage()));
}

}

void ClanTabPanel::Views::Describe(engine::Description<Views>& d) {
    d.Fields<&Views::locked, &Views::noClan, &Views::clan>();
}

void ClanTabPanel::Describe(engine::Description<ClanTabPanel>& d) {
    using D = ClanTabPanel;
    d.Base<MainDialogTabPanel>()
        .Fields<&D::views, &D::searchButton, &D::createButton, &D::iconAnimator, &D::clanIllustration>()
        .Fields<&D::clanSearchButton, &D::clanDetailsButton, &D::sendMessageButton, &D::sendEmoteButton,
                &D::clanTrainingButton>()
        .Fields<&D::clanBannerWidget, &D::clanLogWidget, &D::clanNameTxt, &D::onlineCountTxt, &D::clanScoreTxt>();
}

void ClanTabPanel::InitializeWidget() {
    SetBanderole({});
    currencyBar = {.isVisible = false};
    clanBannerWidget->SetPatternVisible(true);
    iconAnimator->SetEnabled(false);

    searchButton->AddListener(&OpenSearch);
    clanSearchButton->AddListener(&OpenSearch);
    createButton->AddListener([] { ui::OpenDialog<ClanModifyDialog>(); });
    clanDetailsButton->AddListener(Bind<&ClanTabPanel::OnShowClanDetails>(this));
    sendMessageButton->AddListener(Bind<&ClanTabPanel::OnSendMessage>(this));
    sendEmoteButton->AddListener(Bind<&ClanTabPanel::OnSendEmote>(this));
    clanTrainingButton->AddListener([] { GetService<ClanService>()->StartClanTraining(); });

    // Accepts whatever arguments an event carries, so that one listener fits all three events
    // below.
    const auto updateBadge = Bind(this, [this](const auto&...) { UpdateBadge(); });
    clanLogWidget->OnNotificationCountChanged.Add(updateBadge);
    GetSignal<meta::SpellPointRequestCollectedSignal>().AddListener(updateBadge);
    GetSignal<player::SpellPointRequestFinishedSignal>().AddListener(updateBadge);
    GetSignal<player::ClanUpdatedSignal>().AddListener(Bind<&ClanTabPanel::UpdateUI>(this));
    GetSignal<ClanJoinedSignal>().AddListener(Bind(this, [this](const auto&) { OnClanJoined(); }));
    GetSignal<ClanLeftSignal>().AddListener(Bind(this, [this](const auto&) { OnClanLeft(); }));
    GetSignal<player::ClanMemberStatusUpdatedSignal>().AddListener(
        Bind(this, [this](const auto&) { UpdateOnlineCount(); }));
    ClanLog& log = GetService<ClanChatService>()->clanLog;
    log.MessageAddedEvent.Add(Bind<&ClanTabPanel::OnMessageAdded>(this));
    log.MessageRemovedEvent.Add(Bind<&ClanTabPanel::OnMessageRemoved>(this));
    log.ClearedEvent.Add(Bind(this, [] { WithdrawChallenge(); }));
    // The listeners above hear only of later changes, so the messages that are already in the log
    // go through the same handler once. It ignores the index.
    for (const auto& message : log.Messages()) OnMessageAdded(message, 0);  // announces who has called during a match
    clanLogWidget->SetLog(log);
    UpdateUI();
}

void ClanTabPanel::SetupTabBarButton(ui::TabBarButton& button) {
    MainDialogTabPanel::SetupTabBarButton(button);
    // The badge is drawn on the tab bar button, so it is brought up to date as soon as that button
    // has been set up.
    UpdateBadge();
}

void ClanTabPanel::OnBecomeVisible() {
    MainDialogTabPanel::OnBecomeVisible();
    // Follows the call of the base class because `UpdateUI` asks `IsVisible()` before it loads the
    // illustration.
    UpdateUI();
    iconAnimator->SetEnabled(true);
    clanLogWidget->SetVisible(true);
}

void ClanTabPanel::OnBecomeInvisible() {
    MainDialogTabPanel::OnBecomeInvisible();
    iconAnimator->SetEnabled(false);
    clanLogWidget->SetVisible(false);
    clanLogWidget->SaveLastReadDate();
    // Not needed while the tab is hidden; `UpdateUI` loads it again when the tab becomes visible
    // and the player has no clan.
    clanIllustration->Clear();
    // The news badge depends on whether the tab is visible, so it has to be worked out again here.
    UpdateBadge();
}

void ClanTabPanel::UpdateUI() {
    const auto clan = GetService<ClanService>()->GetPlayerClan();
    const bool isUnlocked = GetService<ClanService>()->IsClanFeatureUnlocked();
    // Exactly one of the three views is active. The lock takes precedence, even over an existing
    // clan.
    views.locked->SetActive(!isUnlocked);
    views.noClan->SetActive(isUnlocked && !clan);
    views.clan->SetActive(isUnlocked && clan);
    // Depends on the clan alone, so the illustration is also active in the locked view of a player
    // without one.
    clanIllustration->Object().SetActive(!clan);
    if (clan) {
        clanBannerWidget->SetIcon(clan->icon);
        clanNameTxt->SetText(ui::PlayerText(clan->name));
        clanScoreTxt->SetText(ui::LocalizedNumber(clan->score));
        clanIllustration->Clear();
    } else if (IsVisible()) {
        // Signals call this method too, at times when the tab may be hidden and the illustration
        // would be loaded for nothing.
        clanIllustration->Load();
    }
    UpdateOnlineCount();
    UpdateBadge();
}

void ClanTabPanel::UpdateOnlineCount() {
    const auto clan = GetService<ClanService>()->GetPlayerClan();
    // One is added to the count of the chat service, so 4 appears as 5. Without a clan the total
    // is 0.
    onlineCountTxt->SetKey(
        "label_onlineCount_clanTabPanel",
        ui::SharedText(ui::LocalizedNumber(GetService<ClanChatService>()->GetOnlineMemberCount() + 1)),
        ui::SharedText(ui::LocalizedNumber(clan ? clan->memberStorage.memberCount : 0)));
}

void ClanTabPanel::UpdateBadge() {
    const bool isCollectable = GetService<meta::SpellSharingService>()->CanCollectRequest();
    // Done before the cast, so that the log widget gets the number even if the tab bar button has
    // no badges.
    clanLogWidget->SetCollectableRequests(isCollectable ? 1 : 0);
    auto* const button = dynamic_cast<ui::BadgeTabBarButton*>(&GetTabBarButton());
    if (!button) return;
    button->BadgeController().CollectBadge().SetText(ui::LocalizedNumber(1));
    button->BadgeController().CollectBadge().SetVisible(isCollectable);
    // New messages are pointed out only while the tab is hidden; once it is open, the log itself
    // is on screen.
    button->BadgeController().NewsBadget().SetVisible(!IsVisible() && clanLogWidget->NewMessageCounter() > 0);
}

// The log of a clan that the player has just joined begins without unread messages.
void ClanTabPanel::OnClanJoined() {
    clanLogWidget->JumpToNewest();
    clanLogWidget->SkipHistory();
    UpdateUI();
}

void ClanTabPanel::OnClanLeft() {
    clanLogWidget->JumpToNewest();
    UpdateUI();
}

void ClanTabPanel::OnSendMessage() {
    if (!GetService<ClanService>()->IsClanMember() || !GetService<ChatService>()->IsReachable()) return;
    // The kept draft is taken out and `unsentText` is emptied, so a text that gets sent does not
    // turn up again in the next input.
    GetService<app::InputService>()->GetKeyboardInput(
        Bind<&ClanTabPanel::SendText>(this),
        {.text = std::exchange(unsentText, ""), .characterLimit = player::ClanConstants::ChatMessageCharLimit});
}

// The player may have lost his clan or the connection while he was writing.
void ClanTabPanel::SendText(bool isConfirmed, const std::string& input) {
    // Filtered before the check for emptiness, so an input of nothing but unsupported characters
    // is not sent.
    const std::string text = ui::LocalizationService::RemoveUnsupportedChars(input);
    const auto self = GetService<ClanService>()->GetPlayerClanMember();
    if (!isConfirmed || text.empty() || !self) return;
    // Kept for the next `OnSendMessage`, which offers it as the initial text.
    if (!GetService<ChatService>()->IsReachable()) return void(unsentText = text);
    GetService<ClanChatService>()->SendMessage(TextClanLogMessage{self->level, text});
}

void ClanTabPanel::OnSendEmote() {
    const auto context = std::make_shared<ClanLogEmoteSelectionDialogContext>();
    // The connection is checked at the choice and not when the dialog opens, since it can be lost
    // in between.
    context->selectionCallback = [](const player::EmoteDefinition& emote) {
        if (GetService<ChatService>()->IsReachable())
            GetService<ClanChatService>()->SendMessage(EmoteClanLogMessage{emote.Id()});
    };
    ui::OpenDialog(context);
}

void ClanTabPanel::OnShowClanDetails() {
    if (const auto clan = GetService<ClanService>()->GetPlayerClan())
        GetSignal<ShowClanDetailsSignal>().Dispatch({clan->tag});
}

void ClanTabPanel::OnMessageAdded(const std::shared_ptr<ClanLogMessage>& message, int) {
    if (!IsForeignBattleRequest(*message)) return;
    GetSignal<ui::ShowIngameNotificationSignal>().Dispatch(
        {.messageText = ChallengeMessage(),
         .titleText = LocalizedText("label_notification_challenge_clan"),
         .buttonText = LocalizedText("label_normal_fight"),
         .notificationType = ui::ENotificationType::Challenge,
         .callback = [](meta::IngameNotification&) { GetService<ClanService>()->StartClanTraining(); },
         .vibrationPreset = ui::VibrationPresets::ChallengePopup});
}

void ClanTabPanel::OnMessageRemoved(const std::shared_ptr<ClanLogMessage>& message) {
    // The same test as on arrival, so removing an ordinary message or the player's own request
    // leaves the notification alone.
    if (IsForeignBattleRequest(*message)) WithdrawChallenge();
}

}
