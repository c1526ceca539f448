/*
 * Shows one clan with its members and lets the player join, leave, modify or invite to it.
 * `ShowClanDetailsCommand` gets the clan, from the service if it is the player's own and otherwise
 * by a request, and opens the dialog with it as context; `OnContextChanged` takes it over and
 * `UpdateView` passes it on to the widgets and buttons. The handlers of the clan service do the
 * actual work, and the dialog follows the outcome through their promises and through signals that
 * it hears only while it is open.
 */
#include "social/clans/clan_details_dialog.h"

#include <algorithm>
#include <tuple>

#include "app/services/error_service.h"
#include "backend/exceptions.h"
#include "backend/shared/rules.h"
#include "core/messaging/global_context.h"
#include "meta/profile/online_status_widget.h"
#include "meta/profile/show_player_profile.h"
#include "meta/widgets/buttons.h"
#include "meta/widgets/tooltip_widget.h"
#include "player/game_database.h"
#include "social/clans/clan_icon_widget.h"
#include "social/clans/clan_modify_dialog.h"
#include "social/clans/clan_search_dialog.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "social/clans/clan_update_service.h"
#include "social/links/sharing_service.h"
#include "ui/dialogs/popup.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using meta::OnlineStatusWidget;

static ClanService& Clans() { return *GetService<ClanService>(); }

void ClanDetailsWidget::Describe(engine::Description<ClanDetailsWidget>& d) {
    using D = ClanDetailsWidget;
    d.Base<AWidget>()
        .Fields<&D::leaderNameTxt, &D::tagTxt, &D::nameTxt, &D::descriptionTxt, &D::statusTxt, &D::regionTxt,
                &D::memberCountTxt, &D::scoreTxt, &D::creationTxt, &D::requiredScoreTxt, &D::scoreTooltipButton,
                &D::scoreTooltip>();
}

void ClanDetailsWidget::InitializeWidget() {
    scoreTooltipButton->AddListener(Bind(this, [this] {
        // Read at the press and not at setup, so the tooltip appears where the button is now.
        const auto place = scoreTooltipButton->GetTransform().Position();
        scoreTooltip->Show({place.x, place.y});
    }));
}

void ClanDetailsWidget::SetClan(const player::Clan& clan) {
    const auto& members = clan.memberStorage.GetMembers();
    // The first member with the leader's level counts. If there is none, as in an empty list, the
    // name stays blank.
    const auto leader = std::ranges::find(members, backend::rules::clanLeaderLevel, &player::ClanMember::level);
    leaderNameTxt->SetText(ui::PlayerText(leader == members.end() ? "" : (*leader)->Name()));
    nameTxt->SetText(ui::PlayerText(clan.name));
    // A copy, so the clan itself keeps its line breaks.
    std::string description = clan.description;
    std::ranges::replace(description, '\n', ' ');  // so that the longest description fits, however many lines it has
    descriptionTxt->SetText(ui::PlayerText(description));
    // The '#' is for display only: the tag ABC is shown as #ABC.
    tagTxt->SetText(ui::FixedLocalizedText('#' + clan.tag));
    statusTxt->SetText(ClanService::GetStatusText(clan.status));
    regionTxt->SetText(player::Database().clanRegionDatabase->GetRegionByCode(clan.regionCode).LocalizedName());
    memberCountTxt->SetKey("label_memberCount_clanDetails", clan.memberStorage.memberCount,
                           clan.memberStorage.maxMemberCount);
    scoreTxt->SetText(ui::LocalizedNumber(clan.score));
    creationTxt->SetText(ui::LocalizedDate(clan.creationDate, false));
    requiredScoreTxt->SetText(ui::LocalizedNumber(clan.requiredScore));
}

void ClanMemberCellRenderer::Describe(engine::Description<ClanMemberCellRenderer>& d) {
    using D = ClanMemberCellRenderer;
    d.Base<DynamicCellRenderer<ClanMemberCellData>>()
        .Fields<&D::nameTxt, &D::memberLevelTxt, &D::scoreTxt, &D::rankTxt, &D::button, &D::onlineStatusWidget,
                &D::localPlayerVisuals>()
        .OptionalFields<&D::oddBackground, &D::evenBackground>();
}

void ClanMemberCellRenderer::InitializeWidget() {
    button->OnClick.Add(Bind(this, [this] {
        // The listener is added once while the cell's data changes, so the member is looked up at
        // the press. A cell without data ignores it.
        if (Data()) clickCallback(*Data()->clanMember);
    }));
    // The signal can be about any member, so each cell picks out its own by tag and redraws only
    // the online status.
    GetSignal<player::ClanMemberStatusUpdatedSignal>().AddListener(Bind(this, [this](const player::ClanMember& member) {
        if (Data() && member.tag == Data()->clanMember->tag) UpdateOnlineStatus();
    }));
}

void ClanMemberCellRenderer::OnDataUpdated() {
    const player::ClanMember& member = *Data()->clanMember;
    // Goes by rank and not by the place in the list, so the stripes carry on from the top cells:
    // with three of those, the list begins with rank 4 and an even background.
    const bool isEven = Data()->memberRank % 2 == 0;
    if (evenBackground) evenBackground->SetActive(isEven);
    if (oddBackground) oddBackground->SetActive(!isEven);
    rankTxt->SetText(ui::LocalizedNumber(Data()->memberRank));
    nameTxt->SetText(ui::PlayerText(member.Name()));
    memberLevelTxt->SetText(ClanService::GetMemberLevelName(member.level));
    scoreTxt->SetText(ui::LocalizedNumber(member.score.score.Value()));
    localPlayerVisuals->SetActive(member.IsLocalPlayer());
    UpdateOnlineStatus();
}

// Takes the first case that fits: the local player is online, someone who is not in the player's
// clan has no state, and for the rest `OFFLINE` means offline and every other status online. The
// cell must have data when this is called.
void ClanMemberCellRenderer::UpdateOnlineStatus() {
    using enum OnlineStatusWidget::States;
    const player::ClanMember& member = *Data()->clanMember;
    if (member.IsLocalPlayer()) return onlineStatusWidget->SetState(Online);
    if (!Clans().GetMemberOfPlayerClan(member.tag)) return onlineStatusWidget->SetState(None);
    onlineStatusWidget->SetState(member.status.status->Type() == player::EPlayerStatus::OFFLINE ? Offline : Online);
}

void ClanMemberListWidget::Describe(engine::Description<ClanMemberListWidget>& d) {
    d.Base<DynamicListWidget<std::shared_ptr<ClanMemberCellData>, ClanMemberCellRenderer>>()
        .Fields<&ClanMemberListWidget::topRanks, &ClanMemberListWidget::emptyVisuals>();
}

// The top cells exist already and get the callback here, while the cells of the list get it in
// `OnRendererCreated`. List cells that were created earlier are not reached, so call this before
// the first `SetMembers`.
void ClanMemberListWidget::SetSelectCallback(engine::Callback<const player::ClanMember&> callback) {
    selectCallback = std::move(callback);
    for (const auto& cell : topRanks) cell->SetClickCallback(selectCallback);
}

// Ranks the members, fills the top cells with the first of them and gives the rest to the list.
// With 5 members and 3 top cells, ranks 1 to 3 go on top and 4 and 5 into the list. With 2 members
// the third top cell is hidden, and the empty list shows `emptyVisuals`.
void ClanMemberListWidget::SetMembers(const std::vector<std::shared_ptr<player::ClanMember>>& members) {
    auto ranked = members;
    // Score and level are negated to sort downwards while the name sorts upwards: 900 points come
    // before 700, and at equal points level 3 comes before level 2. Members that match in all
    // three keep the clan's order.
    std::ranges::stable_sort(ranked, {}, [](const auto& member) {
        return std::tuple(-member->score.score.Value(), -member->level, std::string_view(member->Name()));
    });
    std::vector<std::shared_ptr<ClanMemberCellData>> cells;
    for (const auto& member : ranked) {
        // Counted by position, so two members with the same score still get different ranks, such
        // as 1 and 2.
        const int rank = static_cast<int>(cells.size()) + 1;
        cells.push_back(std::make_shared<ClanMemberCellData>(rank, member));
    }
    const auto topCount = std::min(cells.size(), topRanks.size());
    // Goes through all the top cells and not just the filled ones, so that cells left over from a
    // larger clan are hidden and let go of their members.
    for (std::size_t i = 0; i < topRanks.size(); ++i) {
        topRanks[i]->Object().SetActive(i < topCount);
        if (i < topCount)
            topRanks[i]->SetData(cells[i]);
        else
            topRanks[i]->ReleaseData();
    }
    // The ranks were given before this cut, so the list goes on counting where the top cells end.
    cells.erase(cells.begin(), cells.begin() + static_cast<std::ptrdiff_t>(topCount));
    emptyVisuals->SetActive(cells.empty());
    SetEntries(std::move(cells));
}

void ClanDetailsDialog::Describe(engine::Description<ClanDetailsDialog>& d) {
    using D = ClanDetailsDialog;
    d.Base<ADialog>()
        .Fields<&D::iconWidget, &D::detailsWidget, &D::memberListWidget, &D::joinButton, &D::leaveButton,
                &D::inviteButton, &D::modifyButton>();
}

void ClanDetailsDialog::InitializeView() {
    iconWidget->SetPatternVisible(true);
    joinButton->SetLabel(ui::LocalizedText("button_joinClan"));
    leaveButton->SetLabel(ui::LocalizedText("button_leaveClan"));
    inviteButton->SetLabel(ui::LocalizedText("button_inviteToClan"));
    joinButton->AddListener(Bind<&ClanDetailsDialog::OnJoinClan>(this));
    leaveButton->AddListener(Bind<&ClanDetailsDialog::OnLeaveClan>(this));
    inviteButton->AddListener(Bind<&ClanDetailsDialog::OnInvite>(this));
    modifyButton->AddListener(Bind<&ClanDetailsDialog::OnModifyClan>(this));
    memberListWidget->SetSelectCallback([](const player::ClanMember& member) { meta::ShowPlayerProfile(member.tag); });
}

// What is added here must be removed in `OnClose`, or a closed dialog would go on reacting to
// changes of the clan.
void ClanDetailsDialog::OnOpen() {
    GetSignal<player::ClanUpdatedSignal>().AddListener(Bind<&ClanDetailsDialog::OnClanUpdated>(this));
    GetSignal<ClanLeftSignal>().AddListener(Bind<&ClanDetailsDialog::OnClanLeft>(this));
}

void ClanDetailsDialog::OnClose() {
    GetSignal<player::ClanUpdatedSignal>().RemoveListener(Bind<&ClanDetailsDialog::OnClanUpdated>(this));
    GetSignal<ClanLeftSignal>().RemoveListener(Bind<&ClanDetailsDialog::OnClanLeft>(this));
}

void ClanDetailsDialog::OnContextChanged() {
    const auto* const shown = GetContext<ClanDetailsDialogContext>();
    if (!shown) return;
    clan = shown->clan;
    joinToken = shown->joinToken;
    isPlayerClan = clan->IsPlayerClan();
    UpdateView();
    // Done here and not in `UpdateView`, which also runs when the shown clan is updated and should
    // not throw the player back to the top.
    memberListWidget->Scroller().ScrollToIndex(0, {});
}

// The state is a context like the one that opens the dialog, but with the clan as shown now, which
// a join or an update may have replaced.
std::any ClanDetailsDialog::SerializeState() {
    const auto state = std::make_shared<ClanDetailsDialogContext>();
    state->clan = clan;
    state->joinToken = joinToken;
    return state;
}

// `std::any_cast` throws for any type but the exact one that `SerializeState` stores, so the two
// must change together.
void ClanDetailsDialog::RecoverState(const std::any& state) {
    SetContext(std::any_cast<std::shared_ptr<ClanDetailsDialogContext>>(state));
}

void ClanDetailsDialog::UpdateView() {
    detailsWidget->SetClan(*clan);
    iconWidget->SetIcon(clan->icon);
    memberListWidget->SetMembers(clan->memberStorage.GetMembers());
    UpdateButtons();
}

void ClanDetailsDialog::UpdateButtons() {
    const bool isOwn = clan->IsPlayerClan();
    joinButton->SetVisible(!isOwn);
    // For another clan the button stays visible even when joining is not possible, and is then
    // merely disabled. The last argument tells whether there is an invitation token.
    joinButton->SetInteractable(Clans().CanJoinClan(*clan, true, !joinToken.empty()));
    leaveButton->SetVisible(isOwn);
    inviteButton->SetVisible(isOwn);
    modifyButton->SetVisible(isOwn && Clans().CanModifyClan());
}

// Concerns the dialog only while it shows the player's own clan. The pointer is fetched again,
// since the service may hold a different object by now.
void ClanDetailsDialog::OnClanUpdated() {
    if (!clan->IsPlayerClan()) return;
    clan = Clans().GetPlayerClan();
    UpdateView();
}

void ClanDetailsDialog::OnClanLeft(const std::shared_ptr<const player::Clan>&) {
    // Clearing the flag makes a second signal harmless, and a dialog that shows another clan stays
    // open.
    if (std::exchange(isPlayerClan, false)) RequestClose();
}

static void ShowClanFull() {
    ui::ShowNotice("ClanDetailsDialog-ClanFull", ui::LocalizedText("label_clanIsFull_popUpHeader"),
                   ui::LocalizedText("label_clanIsFull_popUpMessage"));
}

void ClanDetailsDialog::OnJoinClan() {
    // Answers from the data at hand, without a request. If the clan has filled up since it was
    // fetched, the request fails and the join handler shows the notice.
    if (clan->memberStorage.IsFull()) return ShowClanFull();
    Clans()
        .joinHandler.JoinClan(clan->tag, joinToken, true)
        .Done(Bind(this,
                   [this](const std::shared_ptr<player::Clan>& joined) {
                       // The answer replaces the clan that was fetched earlier, so that the list
                       // contains the player when `Focus` looks for him below.
                       clan = joined;
                       // From now on, leaving the clan closes this dialog.
                       isPlayerClan = true;
                       UpdateView();
                       memberListWidget->Focus(
                           [](const ClanMemberCellData& cell) { return cell.clanMember->IsLocalPlayer(); }, {1});
                       GetSignal<ui::CloseDialogSignal>().Dispatch<ClanSearchDialog>();
                   }),
              app::ShowErrorUnless<backend::NoInternetException, backend::BackendException>(app::ErrorCodes::Default));
}

// `ClanLeftSignal` closes the dialog.
void ClanDetailsDialog::OnLeaveClan() {
    // The result needs no handling: false means that the player stays, and then nothing changes
    // here.
    Clans().leaveHandler.LeaveClan(true).Done(
        [](bool) {},
        app::ShowErrorUnless<backend::NoInternetException, backend::BackendException>(app::ErrorCodes::Exception));
}

void ClanDetailsDialog::OnInvite() {
    if (clan->memberStorage.IsFull()) return ShowClanFull();
    GetService<SharingService>()->ShareClanInvite();
}

void ClanDetailsDialog::OnModifyClan() {
    const auto context = std::make_shared<ClanModifyDialogContext>();
    context->clan = clan;
    ui::OpenDialog(context);
}

// Opens the dialog for a tag. The player's own clan is at hand and shown at once; any other is
// fetched first, and the dialog opens only if that succeeds. `onAnswered` is called in each case,
// also after a failure, so the sender need not wait for good.
void ShowClanDetailsCommand(const ShowClanData& data) {
    // The token is copied into the lambda, because `data` is only a reference and the answer may
    // come after its end.
    const auto open = [joinToken = data.joinToken](const std::shared_ptr<player::Clan>& clan) {
        const auto context = std::make_shared<ClanDetailsDialogContext>();
        context->clan = clan;
        context->joinToken = joinToken;
        ui::OpenDialog(context);
    };
    if (Clans().IsPlayerClan(data.tag)) {
        GetService<ClanUpdateService>()->UpdatePlayerClan(false);  // in case the chat has missed a change
        open(Clans().GetPlayerClan());
        return data.onAnswered();
    }
    const auto fetched = Clans().getHandler.GetClan(data.tag, -1, true, true, true);
    // The failure is ignored here because `GetClan` is asked to show errors itself.
    fetched.Done(open, [](const std::exception&) {});
    fetched.Done(data.onAnswered, [answered = data.onAnswered](const std::exception&) { answered(); });
}

}
