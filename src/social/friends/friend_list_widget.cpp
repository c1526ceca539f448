/*
 * Shows the player and his friends in one list sorted by score, and offers to challenge them, open
 * their profiles or remove them. The controller holds the rows: changes to the friends go through
 * UpdateFriendList, which edits `entries`, and then SortFriendList, which assigns the ranks and
 * passes the rows to the widget. Controller and widget share the row objects, and the selection is
 * kept in the rows themselves. The cells draw their row and pass clicks on to a delegate. While
 * the dialog is invisible, the rows are still updated, but sorting waits until it becomes visible.
 */
#include "social/friends/friend_list_widget.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/routine.h"
#include "meta/profile/show_player_profile.h"
#include "player/game_state.h"
#include "pvp/matchmaking/open_search.h"
#include "social/chat/chat_model.h"
#include "social/friends/facebook_signals.h"
#include "social/friends/friend_service.h"
#include "social/rankings/rank_delta_widget.h"
#include "ui/widgets/base_button.h"

namespace quintara::social {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using player::LocalUser;

static core::IBrendixLogger& FriendListLog() { return core::Logger<FriendListWidgetController>(); }

// The status comes from the chat model and is looked up by tag at each call, so it is not stored
// in the rows.
static player::SharedStatus StatusOf(const player::Friend& player) {
    return GetModel<IChatModel>()->GetOnlineStatus(player.Tag()).status;
}

const std::string& FriendListEntryVO::Tag() const { return player->Tag(); }
const std::string& FriendListEntryVO::Name() const { return player->Name(); }
int FriendListEntryVO::Score() const { return player->score.score.Value(); }
// Compares tags and not objects, so any friend object with the player's tag counts as his own.
bool FriendListEntryVO::IsSelf() const { return Tag() == LocalUser().playerTag; }

void FriendListCellRenderer::Describe(engine::Description<FriendListCellRenderer>& d) {
    using D = FriendListCellRenderer;
    // The optional fields may be missing in a layout, so each use of them needs a null check. The
    // others are used without one.
    d.Base<DynamicCellRenderer<FriendListEntryVO>>()
        .Fields<&D::stagePointsTxt, &D::rankDeltaWidget, &D::challengeButton, &D::profileButton>()
        .Fields<&D::acceptChallengeButton, &D::facebookIcon, &D::facebookNameDisplay, &D::config>()
        .OptionalFields<&D::friendNameTxt, &D::friendActionTxt, &D::facebookNameTxt, &D::removeButton>()
        .OptionalFields<&D::friendButton, &D::interactionOverlay, &D::animator>();
}

// The row is looked up when the button is clicked and not when the listener is added, because a
// cell can be given another row in between. Clicks without a row or a delegate are ignored.
void FriendListCellRenderer::AddButton(ui::BaseButton& button, void (IDelegate::*action)(const player::Friend&)) {
    button.AddListener(Bind(this, [this, action] {
        if (Data() && delegate) (*delegate.*action)(*Data()->player);
    }));
}

void FriendListCellRenderer::InitializeWidget() {
    if (interactionOverlay) interactionOverlay->SetActive(true);
    AddButton(*challengeButton, &IDelegate::OnChallenge);
    // Accepting a challenge is the same action as making one: both end up in a search for that
    // friend.
    AddButton(*acceptChallengeButton, &IDelegate::OnChallenge);
    AddButton(*profileButton, &IDelegate::OnShowProfile);
    if (removeButton) AddButton(*removeButton, &IDelegate::OnRemoveFriend);
    if (friendButton) friendButton->OnClick.Add(Bind<&FriendListCellRenderer::OnClicked>(this));
    GetSignal<player::FriendOnlineStatusChangedSignal>().AddListener(
        Bind<&FriendListCellRenderer::OnFriendStatusChanged>(this));
}

// An inactive animator forgets its parameters.
void FriendListCellRenderer::OnEnabled() {
    // UpdateAnimator reads the row without a check, so a cell that has none yet must not get
    // there.
    if (Data()) UpdateAnimator();
}

void FriendListCellRenderer::OnDataApplied(FriendListEntryVO& row) {
    row.player->score.name.Subscribe(Bind<&FriendListCellRenderer::OnNameChanged>(this));
    row.player->score.score.Subscribe(Bind<&FriendListCellRenderer::OnScoreChanged>(this));
}

// Mirrors OnDataApplied with the same bindings. A subscription left behind would keep calling this
// cell for a row that it no longer shows.
void FriendListCellRenderer::OnDataReleased(FriendListEntryVO& row) {
    row.player->score.name.Unsubscribe(Bind<&FriendListCellRenderer::OnNameChanged>(this));
    row.player->score.score.Unsubscribe(Bind<&FriendListCellRenderer::OnScoreChanged>(this));
}

void FriendListCellRenderer::OnFriendStatusChanged(const player::FriendOnlineStatus& status) {
    // The signal reports status changes of other friends, too, so cells with a different tag
    // ignore it.
    if (Data() && Data()->Tag() == status.friendTag) UpdateData();
}

void FriendListCellRenderer::OnDataUpdated() {
    const FriendListEntryVO& row = *Data();
    const player::Friend& player = *row.player;
    const player::SharedStatus status = StatusOf(player);
    const bool isFacebookFriend = !player.facebookName.empty();

    if (friendNameTxt) friendNameTxt->SetKey("label_friendInfo_name", ui::SharedText(ui::PlayerText(player.Name())));
    if (friendActionTxt) {
        // The player's own status text is taken from MenuPlayerStatus and not from the chat model.
        friendActionTxt->SetText(row.IsSelf() ? player::MenuPlayerStatus::Instance()->GetText(player.Tag())
                                              : status->GetText(player.Tag()));
    }
    stagePointsTxt->SetText(ui::LocalizedNumber(row.Score()));
    rankDeltaWidget->SetRankDelta(row.rankDelta, true);

    if (interactionOverlay) interactionOverlay->SetActive(row.isSelected);
    // A selected row hides this button while its overlay is shown. In a layout without an overlay,
    // being selected makes no difference, and the challenge alone decides.
    acceptChallengeButton->SetVisible(!(interactionOverlay && row.isSelected) && IsChallenger());
    challengeButton->SetInteractable(status->IsOnline() && !row.IsSelf());
    // Neither the player himself nor a friend with a Facebook name can be removed here.
    if (removeButton) removeButton->SetVisible(!row.IsSelf() && !isFacebookFriend);

    facebookIcon->SetActive(isFacebookFriend);
    facebookNameDisplay->SetActive(isFacebookFriend);
    if (facebookNameTxt) facebookNameTxt->SetText(ui::PlayerText(player.facebookName));
    UpdateAnimator();
}

bool FriendListCellRenderer::IsChallenger() const {
    const player::SharedStatus status = StatusOf(*Data()->player);
    // Other kinds of status make the cast return null, which means no challenge. A friend who is
    // searching counts only if his search names the local player, so one who challenges somebody
    // else gives false.
    const auto* const search = dynamic_cast<const player::FriendMatchmakingPlayerStatus*>(status.get());
    return search && !Data()->IsSelf() && search->IsChallenged(LocalUser().playerTag);
}

void FriendListCellRenderer::UpdateAnimator() {
    if (!animator) return;
    FriendListEntryVO& row = *Data();
    animator->SetBool("Online", row.IsSelf() || StatusOf(*row.player)->IsOnline());
    animator->SetBool("Challenge", IsChallenger());
    animator->SetBool("Self", row.IsSelf());
    animator->SetBool("Selected", row.isSelected);
    config.ShowRankDelta(*animator, row.rankDelta, row.viewed);
}

// A click toggles the selection. Layouts without an overlay have nothing to show for it, so there
// clicks do not select.
void FriendListCellRenderer::OnClicked() {
    if (!Data() || !delegate || !interactionOverlay) return;
    if (Data()->isSelected) return delegate->OnDeselect(*Data());
    delegate->OnSelect(*Data());
}

void FriendListWidget::Describe(engine::Description<FriendListWidget>& d) {
    using D = FriendListWidget;
    d.Base<DynamicListWidget<std::shared_ptr<FriendListEntryVO>, FriendListCellRenderer>>()
        .Fields<&D::listPanel, &D::noFriendsHint, &D::cellCreationDelay, &D::cellsToDelay, &D::animateOnReopen>();
}

void FriendListWidget::InitializeWidget() {
    DynamicListWidget::InitializeWidget();
    listPanel->OnClick.Add(Bind<&FriendListWidget::HideSelection>(this));
}

void FriendListWidget::SetCallbacks(FriendCallback onChallenge, FriendCallback onShowProfile, FriendCallback onRemove) {
    challengeCallback = std::move(onChallenge);
    showProfileCallback = std::move(onShowProfile);
    removeFriendCallback = std::move(onRemove);
}

void FriendListWidget::SetFriends(Rows newRows, bool isReopen) {
    // The routine reads `rows`, so it has to stop before they are replaced. Otherwise it would go
    // on adding cells from the new rows to the cleared list.
    StopRoutine(listBuilder);
    Clear();
    rows = std::move(newRows);
    // The player's own row is among them, so a single row means that he has no friends yet.
    noFriendsHint->SetActive(rows.size() <= 1);
    // The cells appear one by one the first time, and on reopening if animateOnReopen is set. An
    // update while the list is open is shown at once, so the cells do not build up again with each
    // change.
    const bool isAnimated = cellCreationDelay > 0 && (!wasViewed || (isReopen && animateOnReopen));
    wasViewed = true;
    if (!isAnimated) return FinishList();
    listBuilder = StartRoutine(BuildList());
}

// Pauses after each of the first cellsToDelay cells and then adds the rest together. With 5 to
// delay and 12 rows, rows 0 to 4 come one by one and rows 5 to 11 at once.
engine::Routine FriendListWidget::BuildList() {
    for (int i = 0; i < cellsToDelay && i < std::ssize(rows); ++i) {
        AddCell(rows[i]);
        co_await engine::Seconds(cellCreationDelay);
    }
    for (std::size_t i = Entries().size(); i < rows.size(); ++i) AddCell(rows[i]);
}

// Adds the remaining rows at once. The routine that adds them one by one ends when the list is hidden.
void FriendListWidget::FinishList() {
    StopRoutine(listBuilder);
    // Fewer entries than rows means that the building was cut short. A complete list is left
    // alone.
    if (Entries().size() < rows.size()) SetEntries(rows);
}

void FriendListWidget::SelectFriend(const player::Friend& player) {
    const auto found = std::ranges::find(rows, player.Tag(), [](const auto& row) { return row->Tag(); });
    if (found == rows.end()) return HideSelection();
    // The row's cell may not have been built yet, and Select needs it for updating and scrolling.
    FinishList();
    Select(**found, {});
}

// Clears the old selection first, so that at most one row is selected. The row is recognised by
// its address, which works because the cells share the objects in `rows`.
void FriendListWidget::Select(FriendListEntryVO& row, const ui::ScrollParams& scrolling) {
    HideSelection();
    row.isSelected = true;
    const auto isRow = [&row](const FriendListEntryVO& other) { return &other == &row; };
    UpdateCell(isRow);
    Focus(isRow, scrolling);
}

void FriendListWidget::HideSelection() {
    for (const auto& row : rows) row->isSelected = false;
    UpdateList();
}

// The pointer does not own the friend, so it should not be kept beyond the life of the row. It is
// null if nothing is selected.
const player::Friend* FriendListWidget::GetSelectedFriend() const {
    const auto found = std::ranges::find_if(rows, [](const auto& row) { return row->isSelected; });
    return found == rows.end() ? nullptr : (*found)->player.get();
}

void FriendListWidget::OnSelect(FriendListEntryVO& row) {
    // The player cannot select himself, but clicking his own row still closes another selection.
    if (row.IsSelf()) return HideSelection();
    Select(row, {.duration = 0.2f, .ease = engine::Ease::Linear});
}

void FriendListWidget::OnDeselect(FriendListEntryVO& row) {
    row.isSelected = false;
    UpdateCell([&row](const FriendListEntryVO& other) { return &other == &row; });
}

void FriendListWidgetController::Describe(engine::Description<FriendListWidgetController>& d) {
    d.Base<AWidgetController<FriendListWidget>>();
}

void FriendListWidgetController::RegisterAtWidget(FriendListWidget& widget) {
    player::User& user = LocalUser();
    knownName = user.PlayerName();
    knownScore = user.Score()->score.Value();
    // The list starts with the player's own row. OnUserUpdated relies on this when it expects one
    // row more than there are friends.
    entries = {std::make_shared<FriendListEntryVO>(user.friendObject)};
    UpdateFriendList(user.friends.Value());
    user.friends.SubscribeOnAdd(Bind<&FriendListWidgetController::OnFriendAdded>(this));
    user.friends.SubscribeOnRemove(Bind<&FriendListWidgetController::OnFriendRemoved>(this));
    widget.SetCallbacks([](const player::Friend& challenged) { pvp::SearchFriend(challenged.Tag()); },
                        [](const player::Friend& shown) { meta::ShowPlayerProfile(shown.Tag()); },
                        [](const player::Friend& removed) { GetService<FriendService>()->RemoveFriend(removed); });
    GetSignal<player::UserUpdatedSignal>().AddListener(Bind<&FriendListWidgetController::OnUserUpdated>(this));
    GetSignal<FriendsBatchingSignal>().AddListener(Bind<&FriendListWidgetController::OnBatchFriends>(this));
}

void FriendListWidgetController::OnDialogBecomesVisible() {
    Initialize();
    // Set after Initialize, so that updates made during it just mark the list as dirty and are
    // sorted once below.
    isVisible = true;
    if (isDirty) {
        FriendListLog().LogDebug("Setting friends because Dialog became visible and was dirty.");
        SortFriendList(true);
    }
    Widget().UpdateList();
}

void FriendListWidgetController::OnDialogBecomesInvisible() {
    isVisible = false;
    // Stores the rows as the player leaves them. UpdateFriendList loads this data again, and
    // SortFriendList gets the change of each rank from it.
    rankDelta.Serialize({entries.begin(), entries.end()});
}

// Adds rows for new friends and removes those of former friends, which are in `updated`, too.
void FriendListWidgetController::UpdateFriendList(const Friends& updated) {
    rankDelta.Deserialize();
    int added = 0, kept = 0, removed = 0;
    for (const auto& player : updated) {
        const auto row = std::ranges::find(entries, player->Tag(), [](const auto& entry) { return entry->Tag(); });
        // An unknown tag adds a row. A known one is kept if it belongs to the player or to a
        // current friend, and is erased otherwise, so a removed friend must already be gone from
        // the user's friends. Rows that `updated` does not name stay untouched.
        if (row == entries.end()) {
            entries.push_back(std::make_shared<FriendListEntryVO>(player));
            ++added;
        } else if ((*row)->IsSelf() || LocalUser().GetFriend(player->Tag())) {
            (*row)->viewed = false;
            ++kept;
        } else {
            entries.erase(row);
            ++removed;
        }
    }
    FriendListLog().LogDebug("FriendList Update ... {0} added, {1} kept, {2} removed", added, kept, removed);
    // Stays set while the dialog is invisible, and OnDialogBecomesVisible then does the sorting.
    isDirty = true;
    if (isVisible) SortFriendList(false);
}

void FriendListWidgetController::SortFriendList(bool isReopen) {
    FriendListLog().LogDebug("Sorting friend list and updating rank delta");
    isDirty = false;
    // Sorts from the highest score down. Being stable, it keeps rows with equal scores in their
    // previous order, so they do not swap places between updates.
    std::ranges::stable_sort(entries, std::greater(), [](const auto& entry) { return entry->Score(); });
    const int filterScore = GetModel<LeaderboardModel>()->filterScore;
    for (int rank = 1; const auto& entry : entries) {
        // Ranks count from 1, and ties still get different ones: scores of 50, 30 and 30 become
        // ranks 1, 2 and 3. A score equal to filterScore shows no change of rank.
        entry->rankDelta = entry->Score() == filterScore ? 0 : rankDelta.GetDelta(entry->Tag(), rank);
        entry->rank = rank++;
    }
    Widget().SetFriends(entries, isReopen);
}

void FriendListWidgetController::OnFriendAdded(const std::shared_ptr<player::Friend>& added) {
    // Sorting and rebuilding for each friend of a batch would be wasted, as OnBatchFriends goes
    // over all of them at its end.
    if (isBatchAddingFriends) {
        return FriendListLog().LogDebug("Add-Friend skipped because friends are being batch-added.");
    }
    FriendListLog().LogDebug("Updating friend list because friend added: {0}", added->Tag());
    UpdateFriendList({added});
}

void FriendListWidgetController::OnFriendRemoved(const std::shared_ptr<player::Friend>& removed) {
    FriendListLog().LogDebug("Updating friend list because friend removed: {0}", removed->Tag());
    // The removed friend may be the selected one, so the selection is cleared while his row still
    // exists.
    Widget().HideSelection();
    UpdateFriendList({removed});
}

void FriendListWidgetController::OnUserUpdated(const player::User& user) {
    if (isBatchAddingFriends) {
        return FriendListLog().LogDebug(
            "User updated, but friend list update skipped because friends are being batch-added.");
    }
    Friends updated;
    // The score of a friend can change inside his shared object without any change to the list.
    // Rows that are out of order reveal this, and then the player's own object is enough to make
    // `updated` non-empty and trigger a new sort.
    const bool isInOrder =
        std::ranges::is_sorted(entries, std::greater(), [](const auto& row) { return row->Score(); });
    const bool hasUserChanged =
        knownName != user.PlayerName() || knownScore != user.Score()->score.Value() || !isInOrder;
    if (hasUserChanged) {
        knownName = user.PlayerName();
        knownScore = user.Score()->score.Value();
        updated.push_back(user.friendObject);
    }
    const Friends& friends = user.friends.Value();
    // One row is the player's own, so 10 friends should have 11 rows. With any other number, all
    // current friends are gone through again.
    if (entries.size() != friends.size() + 1) updated.insert(updated.end(), friends.begin(), friends.end());
    if (updated.empty()) {
        Widget().UpdateList();  // a friend may have got a name on the social network
        return FriendListLog().LogDebug(
            "User updated, but friend list update skipped because no relevant changes detected.");
    }
    FriendListLog().LogDebug(
        "Updating friend list because user updated. User Changed = {0}, Friend count changed from {1} => {2}",
        hasUserChanged, entries.size() - 1, friends.size());
    UpdateFriendList(updated);
}

// Called with false when a batch begins and with true when it ends. The final update covers all
// friends and the player himself, which makes up for the calls skipped in between.
void FriendListWidgetController::OnBatchFriends(bool isFinished) {
    isBatchAddingFriends = !isFinished;
    if (!isFinished) return;
    FriendListLog().LogDebug("Finished batch adding friends. Updating friend list!");
    Friends updated = LocalUser().friends.Value();
    updated.push_back(LocalUser().friendObject);
    UpdateFriendList(updated);
}

void SelectedFriendWidget::Describe(engine::Description<SelectedFriendWidget>& d) {
    d.Base<AWidget>().Fields<&SelectedFriendWidget::challengeButton, &SelectedFriendWidget::profileButton>();
}

void SelectedFriendWidget::InitializeWidget() {
    challengeButton->AddListener(Bind(this, [this] {
        if (selected && delegate) delegate->OnChallenge(*selected);
    }));
    profileButton->AddListener(Bind(this, [this] {
        if (selected && delegate) delegate->OnShowProfile(*selected);
    }));
}

// Shares ownership, so the friend stays valid for the buttons even if his row is removed. With
// null, the buttons do nothing when clicked.
void SelectedFriendWidget::SetFriend(std::shared_ptr<player::Friend> value) {
    selected = std::move(value);
    UpdateUI();
}

void SelectedFriendWidget::UpdateUI() {
    // Without a friend, the challenge button keeps the look it had before.
    if (selected) challengeButton->SetInteractable(StatusOf(*selected)->IsOnline());
}

}
