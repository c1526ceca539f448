/*
 * Fills the overview page from one profile and keeps a copy for later updates. SetData stores the
 * profile first, because the update methods take no argument and read the stored copy. When the
 * clan changes, OnClanUpdated corrects only the clan data in that copy and redraws only the clan
 * section. LocalPlayerProfile builds the same structure from the local user, so his page and those
 * of others take the same path.
 */
#include "meta/profile/player_profile_overview_widget.h"

#include "meta/profile/player_profile_clan_widgets.h"
#include "meta/profile/player_profile_event_pass_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/buttons.h"
#include "platform/game_services_plugin.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "player/shared/player_stat.h"
#include "social/clans/clan_service.h"
#include "ui/dialogs/popup.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using engine::Bind;

player::PublicPlayerProfile LocalPlayerProfile() {
    const player::User& user = player::LocalUser();
    // This is the aliasing constructor of shared_ptr: the pointer leads to the score, but
    // ownership is shared with friendObject. That object stays alive as long as a copy of the
    // pointer exists.
    return {user.publicProfile, std::shared_ptr<player::PlayerScore>(user.friendObject, user.Score()),
            GetService<social::ClanService>()->GetPlayerClanInfo()};
}

void PlayerProfileOverviewWidget::Describe(engine::Description<PlayerProfileOverviewWidget>& d) {
    using D = PlayerProfileOverviewWidget;
    d.Base<AWidget>()
        .Fields<&D::playerNameTxt, &D::playerTagTxt, &D::joinedTxt, &D::scoreTxt, &D::heroAnchor>()
        .Fields<&D::areaTxt, &D::stageTxt, &D::matchesPlayedTxt, &D::matchesWonTxt, &D::matchesLostTxt>()
        .Fields<&D::heroesUnlockedTxt, &D::clanInfoWidget, &D::promotionWidget, &D::eventPassWidget>()
        .Fields<&D::achievementsContainer, &D::achievementsHeadlineTxt, &D::showAchievementsButton>()
        .Call<&D::ShowNativeAchievementsOniOS>("ShowNativeAchievementsOniOS");
}

void PlayerProfileOverviewWidget::InitializeWidget() {
    achievementsHeadlineTxt->SetKey("label_gameService_android");
    showAchievementsButton->AddListener(Bind<&PlayerProfileOverviewWidget::OnShowNativeAchievementUI>(this));
    // The event and the signal below share one handler. It reads the member's level anew from the
    // clan service, so running twice for one change gives the same result.
    promotionWidget->MemberChangedEvent.Add(Bind<&PlayerProfileOverviewWidget::OnClanUpdated>(this));
    core::GlobalContext::GetSignal<player::ClanUpdatedSignal>().AddListener(
        Bind<&PlayerProfileOverviewWidget::OnClanUpdated>(this));
}

void PlayerProfileOverviewWidget::SetData(const player::PublicPlayerProfile& value) {
    profile = value;
    UpdatePlayerInfo();
    UpdateStats();
    UpdateClanUI();
    eventPassWidget->Set(*profile.publicProfile);
    // The native dialog is opened without any data of the shown player, so its section is hidden
    // on other players' profiles.
    achievementsContainer->SetActive(profile.publicProfile->isLocalPlayer);
}

void PlayerProfileOverviewWidget::Clear() {
    // The stored profile stays, so OnClanUpdated continues to work on the last player.
    eventPassWidget->Clear();
    heroAnchor->Clear();
}

static const player::SkinDefinition* SkinOf(const player::PublicPlayerProfile& profile) {
    // The player's own score still has the hero and skin of the last answer.
    if (profile.publicProfile->isLocalPlayer) return player::LocalUser().ActiveHero().ActiveSkin().Definition();
    // An id that the database doesn't have gives null, which UpdatePlayerInfo passes on to the
    // anchor as no skin.
    const auto* const hero = player::Database().characterDatabase.GetCharacter(profile.score->heroDefinitionId);
    return hero ? hero->GetSkin(profile.score->skinDefinitionId, true) : nullptr;
}

void PlayerProfileOverviewWidget::UpdatePlayerInfo() {
    const player::PlayerScore& score = *profile.score;
    playerNameTxt->SetText(ui::PlayerText(score.name.Value()));
    playerTagTxt->SetText(ui::PlayerText("#" + score.tag));
    joinedTxt->SetKey("label_playerProfile_joined",
                      ui::LocalizedDate::FromMilliseconds(profile.publicProfile->createdAtTimestamp, false));
    scoreTxt->SetText(ui::LocalizedNumber(score.score.Value()));
    heroAnchor->SetSkinUI("PlayerProfile", SkinOf(profile));
}

void PlayerProfileOverviewWidget::UpdateStats() {
    // One entry per statistic lets the loop below treat them alike; a new row needs only another
    // entry.
    const struct {
        ui::UIKeyValuePair& row;
        const char* key;
        player::EPlayerStatTypes type;
    } rows[] = {
        {*areaTxt, "label_playerProfile_area", player::EPlayerStatTypes::AreaUnlocked},
        {*stageTxt, "label_playerProfile_stage", player::EPlayerStatTypes::StageUnlocked},
        {*matchesPlayedTxt, "label_playerProfile_matches_played", player::EPlayerStatTypes::MatchPlayed},
        {*matchesWonTxt, "label_playerProfile_matches_won", player::EPlayerStatTypes::MatchWon},
        {*matchesLostTxt, "label_playerProfile_matches_lost", player::EPlayerStatTypes::MatchLost},
        {*heroesUnlockedTxt, "label_playerProfile_heroes", player::EPlayerStatTypes::HeroUnlocked},
    };
    for (const auto& [row, key, type] : rows) {
        const player::PlayerStat* const stat = profile.publicProfile->GetStat(type);
        // A statistic missing from the profile shows as 0.
        row.SetText(ui::LocalizedText(key), ui::LocalizedNumber(stat ? stat->Score() : 0));
    }
}

void PlayerProfileOverviewWidget::UpdateClanUI() {
    const std::string& tag = profile.score->tag;
    // The clan service is asked only if the profile has a clan; without one, both clan widgets are
    // hidden.
    const bool mayChangeLevel =
        profile.clan && GetService<social::ClanService>()->memberLevelHandler.CanChangeMemberLevel(tag);
    promotionWidget->Object().SetActive(mayChangeLevel);
    if (mayChangeLevel) promotionWidget->SetPlayer(tag);
    clanInfoWidget->Object().SetActive(profile.clan.has_value());
    if (profile.clan) clanInfoWidget->SetClanInfo(profile.score->clanTag, *profile.clan);
}

void PlayerProfileOverviewWidget::OnClanUpdated() {
    // The member lookup below covers only the local player's clan, so a profile from another clan
    // stays as it is.
    if (!profile.clan || !GetService<social::ClanService>()->IsPlayerClan(profile.score->clanTag)) return;
    const auto member = GetService<social::ClanService>()->GetMemberOfPlayerClan(profile.score->tag);
    // A member who was kicked or has left is no longer found. Resetting the clan makes
    // UpdateClanUI hide both widgets, and it also keeps the next line from reading the missing
    // member.
    if (!member) profile.clan.reset();
    if (profile.clan) profile.clan->memberLevel = member->level;
    UpdateClanUI();
}

void PlayerProfileOverviewWidget::OnShowNativeAchievementUI() {
    GetService<platform::IGameServices>()->ShowNativeAchievementDialog(nullptr, true);
}

void PlayerProfileOverviewWidget::ShowNativeAchievementsOniOS() {
    // Unlike the button's listener, this way to the dialog requires a login and otherwise shows a
    // notice.
    if (GetService<platform::IGameServices>()->IsLoggedIn()) return OnShowNativeAchievementUI();
    ui::ShowNotice("PlayerProfileOverviewWidget-Achievements", ui::LocalizedText("label_gc_achievements_header"),
                   ui::LocalizedText("label_gc_achievements_desc"));
}

}
