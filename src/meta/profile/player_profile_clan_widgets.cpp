/*
 * Connects the clan section of a profile to the clan service. The info widget displays what it is
 * given and answers a tap with a signal that carries the stored clan tag. The promotion widget
 * sends a level change for the stored member tag; success refreshes the demote label and notifies
 * the listeners of MemberChangedEvent, while failure goes to the error handling. SetPlayer has to
 * come before a tap, since both requests read the stored tag.
 */
#include "meta/profile/player_profile_clan_widgets.h"

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "meta/widgets/buttons.h"
#include "player/shared/clan_exceptions.h"
#include "social/clans/clan_icon_widget.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "ui/dialogs/popup.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using engine::Bind;

void PlayerProfileClanInfoWidget::Describe(engine::Description<PlayerProfileClanInfoWidget>& d) {
    using D = PlayerProfileClanInfoWidget;
    d.Base<AWidget>().Fields<&D::clanNameTxt, &D::memberLevelTxt, &D::iconWidget, &D::showClanButton>();
}

void PlayerProfileClanInfoWidget::InitializeWidget() {
    showClanButton->SetLabel(ui::LocalizedText("label_clan_playerProfile"));
    showClanButton->AddListener(Bind<&PlayerProfileClanInfoWidget::OnShowClan>(this));
}

void PlayerProfileClanInfoWidget::SetClanInfo(std::string tag, const player::PlayerClanInfo& info) {
    clanTag = std::move(tag);
    clanNameTxt->SetText(ui::PlayerText(info.clanName));
    memberLevelTxt->SetText(social::ClanService::GetMemberLevelName(info.memberLevel));
    iconWidget->SetIcon(info.clanIcon);
}

void PlayerProfileClanInfoWidget::OnShowClan() {
    core::GlobalContext::GetSignal<social::ShowClanDetailsSignal>().Dispatch({clanTag});
}

void PlayerProfileClanPromotionWidget::Describe(engine::Description<PlayerProfileClanPromotionWidget>& d) {
    using D = PlayerProfileClanPromotionWidget;
    d.Base<AWidget>().Fields<&D::promoteButton, &D::demoteButton>();
}

void PlayerProfileClanPromotionWidget::InitializeWidget() {
    promoteButton->SetLabel(ui::LocalizedText("label_promote_playerProfile"));
    promoteButton->AddListener(Bind<&PlayerProfileClanPromotionWidget::OnPromote>(this));
    demoteButton->AddListener(Bind<&PlayerProfileClanPromotionWidget::OnDemote>(this));
}

void PlayerProfileClanPromotionWidget::SetPlayer(std::string tag) {
    memberTag = std::move(tag);
    UpdateUI();
}

void PlayerProfileClanPromotionWidget::UpdateUI() {
    // One button serves two purposes. When the member can't be demoted the label announces a kick,
    // but OnDemote makes the same call either way. The label therefore has to be refreshed after
    // each change of level.
    const bool canDemote = GetService<social::ClanService>()->memberLevelHandler.CanDemoteMember(memberTag);
    demoteButton->SetLabel(ui::LocalizedText(canDemote ? "label_demote_playerProfile" : "label_kick_playerProfile"));
}

void PlayerProfileClanPromotionWidget::OnPromote() {
    Await(GetService<social::ClanService>()->memberLevelHandler.Promote(memberTag, true));
}

void PlayerProfileClanPromotionWidget::OnDemote() {
    Await(GetService<social::ClanService>()->memberLevelHandler.Demote(memberTag, true, true));
}

void PlayerProfileClanPromotionWidget::Await(const engine::Promise<>& change) {
    using D = PlayerProfileClanPromotionWidget;
    change.Done(Bind<&D::OnLevelUpdated>(this), Bind<&D::OnRequestFailed>(this));
}

void PlayerProfileClanPromotionWidget::OnLevelUpdated() {
    // Comes before the event, because the overview widget's listener may hide this widget or call
    // SetPlayer again.
    UpdateUI();
    MemberChangedEvent();
}

void PlayerProfileClanPromotionWidget::OnRequestFailed(const std::exception& failure) {
    // The pointer form of dynamic_cast gives null for another type instead of throwing. Only a
    // missing clan member gets the notice below; other failures go to the general error display
    // with its three listed exception types.
    if (!dynamic_cast<const player::NoClanMemberException*>(&failure)) {
        const auto show = app::ShowErrorUnless<backend::NoInternetException, player::UserCanceledException,
                                               backend::BackendException>(app::ErrorCodes::Exception, true);
        return show(failure);
    }
    ui::ShowNotice("PlayerProfilePromotionWidget-NoClanMember",
                   ui::LocalizedText("label_targetPlayerNoClanMember_popUpHeader"),
                   ui::LocalizedText("label_targetPlayerNoClanMember_popUpMessage"));
}

}
