/*
 * Shows the player's friends as a list of cells and offers actions for the selected one.
 * FriendListWidgetController holds the rows in the form that FriendListWidget takes through
 * SetFriends. Cells report taps through IDelegate, which the list implements; it hands itself to a
 * cell on creation and withdraws on release. The list deals with selection itself, while
 * challenge, profile and removal pass on to the three callbacks from SetCallbacks.
 * SelectedFriendWidget stands apart and has a delegate of its own.
 */
#pragma once

#include <memory>
#include <vector>

#include "player/shared/player_status.h"
#include "social/rankings/leaderboard_list.h"
#include "ui/dialogs/adialog.h"

namespace quintara::player {
// A declaration is enough, since this header uses Friend only by reference, pointer and shared
// pointer.
class Friend;
}
namespace quintara::ui {
class BaseButton;
}

namespace quintara::social {

// A row of the friend list. The local player has a row, too.
struct FriendListEntryVO : ALeaderboardCellData {
    explicit FriendListEntryVO(std::shared_ptr<player::Friend> player) : player(std::move(player)) {}

    const std::string& Tag() const override;
    const std::string& Name() const override;
    int Score() const override;
    bool IsSelf() const override;

    // Const, so a row stays with one friend for good and can't be assigned to. Sorting therefore
    // has to move the shared pointers in Rows, not the rows themselves.
    const std::shared_ptr<player::Friend> player;
    // Stored in the row rather than in the cell, so the selection isn't lost when the cell is
    // given another row.
    bool isSelected = false;
};

// Shows a friend and his status. A tap selects him and shows the buttons for him. A friend who challenges the player
// has an extra button to accept. Without an overlay for these buttons, nobody can be selected.
class FriendListCellRenderer : public toolbox::DynamicCellRenderer<FriendListEntryVO> {
public:
    class IDelegate {
    public:
        virtual ~IDelegate() = default;
        virtual void OnSelect(FriendListEntryVO& row) = 0;
        virtual void OnDeselect(FriendListEntryVO& row) = 0;
        virtual void OnChallenge(const player::Friend& challenged) = 0;
        virtual void OnShowProfile(const player::Friend& shown) = 0;
        virtual void OnRemoveFriend(const player::Friend& removed) = 0;
    };

    static void Describe(engine::Description<FriendListCellRenderer>& d);
    // The caller keeps ownership of the delegate. FriendListWidget sets itself when the cell is
    // created and passes null on release, so a released cell no longer points to the list.
    void SetDelegate(IDelegate* value) { delegate = value; }

protected:
    void InitializeWidget() override;
    void OnEnabled() override;
    void OnDataApplied(FriendListEntryVO& row) override;
    void OnDataReleased(FriendListEntryVO& row) override;
    void OnDataUpdated() override;

private:
    bool IsChallenger() const;
    void UpdateAnimator();
    void OnClicked();
    // The values passed in are ignored, here and for the score; a change only triggers UpdateData.
    void OnNameChanged(const std::string&, const std::string&) { UpdateData(); }
    void OnScoreChanged(int, int) { UpdateData(); }
    void OnFriendStatusChanged(const player::FriendOnlineStatus& status);
    // Takes a delegate method with a constant friend as its parameter, so one helper fits
    // challenge, profile and removal. OnSelect and OnDeselect don't fit, as they take a row.
    void AddButton(ui::BaseButton& button, void (IDelegate::*action)(const player::Friend&));

    engine::Ref<ui::LocalizedTextComponent> friendNameTxt, friendActionTxt, stagePointsTxt, facebookNameTxt;
    engine::Ref<RankDeltaWidget> rankDeltaWidget;
    engine::Ref<ui::BaseButton> challengeButton, profileButton, acceptChallengeButton, removeButton;
    engine::Ref<engine::Button> friendButton;
    engine::Ref<engine::SceneObject> interactionOverlay, facebookIcon, facebookNameDisplay;
    engine::Ref<engine::Animator> animator;
    RankedCellRendererConfig config;
    engine::Ref<IDelegate> delegate;
};

class FriendListWidget : public ui::DynamicListWidget<std::shared_ptr<FriendListEntryVO>, FriendListCellRenderer>,
                         public FriendListCellRenderer::IDelegate {
public:
    using Rows = std::vector<std::shared_ptr<FriendListEntryVO>>;
    using FriendCallback = engine::Callback<const player::Friend&>;

    static void Describe(engine::Description<FriendListWidget>& d);

    // A tap on a cell's button arrives as a call such as OnChallenge, which runs the callback set
    // here with the same friend. He is passed by reference, so a callback that works later must
    // copy what it needs.
    void SetCallbacks(FriendCallback onChallenge, FriendCallback onShowProfile, FriendCallback onRemove);
    // Taken by value, so a caller can keep its own vector. Both vectors then share the same row
    // objects, and a change of isSelected shows in both.
    void SetFriends(Rows newRows, bool isReopen);

    const player::Friend* GetSelectedFriend() const;  // or null
    void SelectFriend(const player::Friend& player);  // and scrolls there without an animation
    void HideSelection();

    void OnSelect(FriendListEntryVO& row) override;
    void OnDeselect(FriendListEntryVO& row) override;
    void OnChallenge(const player::Friend& challenged) override { challengeCallback(challenged); }
    void OnShowProfile(const player::Friend& shown) override { showProfileCallback(shown); }
    void OnRemoveFriend(const player::Friend& removed) override { removeFriendCallback(removed); }

protected:
    void InitializeWidget() override;
    void OnEnabled() override { FinishList(); }
    void OnRendererCreated(FriendListCellRenderer& cell) override { cell.SetDelegate(this); }
    void OnRendererReleased(FriendListCellRenderer& cell) override { cell.SetDelegate(nullptr); }

private:
    void Select(FriendListEntryVO& row, const ui::ScrollParams& scrolling);
    engine::Routine BuildList();
    void FinishList();

    engine::Ref<engine::Button> listPanel;           // the background
    engine::Ref<engine::SceneObject> noFriendsHint;  // shown when the player has no friends
    float cellCreationDelay = 0.05f;                 // in seconds; 0 shows all cells at once
    int cellsToDelay = 10;
    bool animateOnReopen = true;

    FriendCallback challengeCallback, showProfileCallback, removeFriendCallback;
    Rows rows;
    engine::RoutineHandle listBuilder;
    bool wasViewed = false;
};

// Sorts the player and his friends by score, and stores their ranks to show the changes when the list is next opened.
class FriendListWidgetController : public ui::AWidgetController<FriendListWidget>,
                                   public ui::IDialogVisibilityListener {
public:
    static void Describe(engine::Description<FriendListWidgetController>& d);

    void OnDialogBecomesVisible() override;
    void OnDialogBecomesInvisible() override;

protected:
    void RegisterAtWidget(FriendListWidget& widget) override;

private:
    using Friends = std::vector<std::shared_ptr<player::Friend>>;

    void UpdateFriendList(const Friends& updated);
    void SortFriendList(bool isReopen);
    void OnFriendAdded(const std::shared_ptr<player::Friend>& added);
    void OnFriendRemoved(const std::shared_ptr<player::Friend>& removed);
    void OnUserUpdated(const player::User& user);
    void OnBatchFriends(bool isFinished);

    FriendListWidget::Rows entries;
    RankDeltaScoring rankDelta{player::ELeaderboardType::Friends};
    std::string knownName;  // the local player's, as the list shows it
    int knownScore = 0;
    bool isBatchAddingFriends = false, isVisible = false, isDirty = true;
};

// The buttons for a single friend outside of the friend list.
class SelectedFriendWidget : public ui::AWidget {
public:
    // Smaller than the delegate of the list's cells: nobody is selected or removed through this
    // one.
    class IDelegate {
    public:
        virtual ~IDelegate() = default;
        virtual void OnChallenge(const player::Friend& challenged) = 0;
        virtual void OnShowProfile(const player::Friend& shown) = 0;
    };

    static void Describe(engine::Description<SelectedFriendWidget>& d);
    void SetDelegate(IDelegate* value) { delegate = value; }
    void SetFriend(std::shared_ptr<player::Friend> value);
    void UpdateUI();

protected:
    void InitializeWidget() override;

private:
    engine::Ref<ui::BaseButton> challengeButton, profileButton;
    engine::Ref<IDelegate> delegate;
    // Shared ownership keeps the friend alive here, even if he leaves the friend list in the
    // meantime.
    std::shared_ptr<player::Friend> selected;
};

}
