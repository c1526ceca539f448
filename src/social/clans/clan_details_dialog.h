/*
 * Declares the dialog for one clan and the widgets it is built from. The dialog gives its clan to
 * a details widget for the texts and to a member list, which pairs each member with a rank and
 * lets cell renderers draw the pairs. Clicks travel the other way: a cell calls the callback that
 * the list has passed to it, and the dialog decides what happens.
 */
#pragma once

#include "engine/ui/input/button.h"
#include "player/shared/clan.h"
#include "toolbox/layout/cell_renderer.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/dialog_signals.h"
#include "ui/lists/dynamic_list.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {
class LabelButton;
class OnlineStatusWidget;
class TooltipWidget;
}
namespace quintara::ui {
class BaseButton;
}

namespace quintara::social {

class ClanDetailsDialog;
class ClanIconWidget;

struct ClanDetailsDialogContext : ui::DialogContext<ClanDetailsDialog> {
    // Must be set, since the dialog uses it without asking.
    std::shared_ptr<player::Clan> clan;
    std::string joinToken;  // of an invitation, or empty
};

class ClanDetailsWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ClanDetailsWidget>& d);
    void SetClan(const player::Clan& clan);

protected:
    void InitializeWidget() override;

private:
    engine::Ref<ui::LocalizedTextComponent> leaderNameTxt, tagTxt, nameTxt, descriptionTxt, statusTxt, regionTxt,
        memberCountTxt, scoreTxt, creationTxt, requiredScoreTxt;
    engine::Ref<ui::BaseButton> scoreTooltipButton;
    engine::Ref<meta::TooltipWidget> scoreTooltip;
};

struct ClanMemberCellData {
    // Starts at 1, for the member with the highest score.
    int memberRank;
    // Shared with the clan and not copied, so a cell reads the member's current status when it is
    // told of a change.
    std::shared_ptr<player::ClanMember> clanMember;
};

class ClanMemberCellRenderer : public toolbox::DynamicCellRenderer<ClanMemberCellData> {
public:
    static void Describe(engine::Description<ClanMemberCellRenderer>& d);
    void SetClickCallback(engine::Callback<const player::ClanMember&> callback) { clickCallback = std::move(callback); }

protected:
    void InitializeWidget() override;
    void OnDataUpdated() override;

private:
    void UpdateOnlineStatus();

    engine::Ref<ui::LocalizedTextComponent> nameTxt, memberLevelTxt, scoreTxt, rankTxt;
    // The two backgrounds are optional, so a layout without stripes can leave them out.
    engine::Ref<engine::SceneObject> oddBackground, evenBackground, localPlayerVisuals;
    engine::Ref<engine::Button> button;
    engine::Ref<meta::OnlineStatusWidget> onlineStatusWidget;
    engine::Callback<const player::ClanMember&> clickCallback;
};

// The members, sorted by score. The first ones are shown in cells of their own above the list.
class ClanMemberListWidget : public ui::DynamicListWidget<std::shared_ptr<ClanMemberCellData>, ClanMemberCellRenderer> {
public:
    static void Describe(engine::Description<ClanMemberListWidget>& d);
    void SetMembers(const std::vector<std::shared_ptr<player::ClanMember>>& members);
    void SetSelectCallback(engine::Callback<const player::ClanMember&> callback);

protected:
    // Cells of the list come and go, so each gets the callback when it is created and loses it
    // when it is released.
    void OnRendererCreated(ClanMemberCellRenderer& renderer) override { renderer.SetClickCallback(selectCallback); }
    void OnRendererReleased(ClanMemberCellRenderer& renderer) override { renderer.SetClickCallback(nullptr); }

private:
    // `SetMembers` fills as many of these as it has members for, so their number decides at which
    // rank the list begins.
    std::vector<engine::Ref<ClanMemberCellRenderer>> topRanks;
    engine::Ref<engine::SceneObject> emptyVisuals;  // shown while the list below the first ones is empty
    engine::Callback<const player::ClanMember&> selectCallback;
};

// Shows any clan, and what the player can do about it.
class ClanDetailsDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<ClanDetailsDialog>& d);
    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    // Redraws everything from `clan`, so it has to follow each change of that pointer.
    void UpdateView();
    void UpdateButtons();
    void OnClanUpdated();
    void OnClanLeft(const std::shared_ptr<const player::Clan>& left);
    void OnJoinClan();
    void OnLeaveClan();
    void OnInvite();
    void OnModifyClan();

    engine::Ref<ClanIconWidget> iconWidget;
    engine::Ref<ClanDetailsWidget> detailsWidget;
    engine::Ref<ClanMemberListWidget> memberListWidget;
    engine::Ref<meta::LabelButton> joinButton, leaveButton, inviteButton;
    engine::Ref<ui::BaseButton> modifyButton;

    // Starts as the context's clan. A join or an update puts another object in its place.
    std::shared_ptr<player::Clan> clan;
    std::string joinToken;
    // Set with the context and after a join. `OnClanLeft` needs it, because the player has no clan
    // any more when that signal arrives.
    bool isPlayerClan = false;
};

}
