/*
 * Calls the clan services and requests directly with values from editable fields, and shows the
 * outcome in the log or in a clan dialog. Operations on the player's own clan get it from
 * `PlayerClan`, which reports a missing clan, so they can simply stop on null. Asynchronous calls
 * share the callbacks made by `LogClanFailure` and `ShowReceivedClan`. The operations that post to
 * the clan's log differ only in the entry they build, and hand it to `PostToClan`.
 */
#include "cheats/debug/clan_debugger.h"

#include "backend/requests/clan_requests.h"
#include "core/collections/list_tools.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/profile/show_player_profile.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress/map_progress_service.h"
#include "social/clans/clan_details_dialog.h"
#include "social/clans/clan_modify_dialog.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_update_service.h"
#include "social/clans/log/clan_chat_service.h"
#include "social/links/sharing_service.h"

namespace quintara::cheats {

using core::GlobalContext::GetService;

namespace {

core::IBrendixLogger& ClanLog() { return core::Logger<ClanDebugger>(); }

// `Dialog` is the type of a dialog's context, not of the dialog itself, and must have a member
// `clan`.
template<class Dialog> void OpenClanDialog(const std::shared_ptr<player::Clan>& clan) {
    const auto context = std::make_shared<Dialog>();
    context->clan = clan;
    ui::OpenDialog(context);
}

// Returns null and logs it if the player is in no clan.
std::shared_ptr<player::Clan> PlayerClan() {
    const auto clan = GetService<social::ClanService>()->GetPlayerClan();
    if (!clan) ClanLog().LogInfo("User has no clan!");
    return clan;
}

// The callback keeps only the pointer to the format, and runs after the caller has returned. Pass
// string literals, which live long enough.
auto LogClanFailure(const char* format) {
    return [format](const std::exception& failure) { ClanLog().LogWarning(format, failure.what()); };
}

// Returns a callback that logs the clan's name and opens its dialog.
auto ShowReceivedClan(const char* format) {
    return [format](const std::shared_ptr<player::Clan>& clan) {
        ClanLog().LogInfo(format, clan->name);
        OpenClanDialog<social::ClanDetailsDialogContext>(clan);
    };
}

// Each name is preceded by a line break, so two clans A and B give three lines, with the heading
// on the first. An empty result still logs the heading.
void LogClans(const std::vector<std::shared_ptr<player::Clan>>& clans) {
    std::string names;
    for (const auto& clan : clans) names += '\n' + clan->name;
    ClanLog().LogInfo("Clans: {0}", names);
}

// Takes the entry by value and moves it on, so callers can pass either a temporary or an event
// that they have finished filling.
void PostToClan(social::ClanLogContent entry) { GetService<social::ClanChatService>()->SendMessage(std::move(entry)); }

// Creates an event of the local player.
social::EventClanLogMessage OwnClanEvent(social::EClanLogEvents type) {
    // The parameters start empty. Callers add those that belong to the type of event with `SetInt`
    // before posting.
    return {type, player::LocalUser().playerTag, player::LocalUser().PlayerName(), {}};
}

}

// `DebugPanel` makes an input for a described field and a button for a described operation. A
// member that is left out here can't be reached from the panel.
void ClanDebugger::Describe(engine::Description<ClanDebugger>& d) {
    using D = ClanDebugger;
    d.Base<Component>()
        .Fields<&D::ClanTag, &D::ClanName, &D::Description, &D::Region, &D::Status, &D::RequiredScore>()
        .Fields<&D::FilterName, &D::FilterRegion, &D::MinScore, &D::MinMemberCount, &D::MaxMemberCount>()
        .Fields<&D::IsJoinable, &D::ChatMessage, &D::TargetUser, &D::EventType>()
        .Call<&D::UpdateClan>("UpdateClan")
        .Call<&D::ShowPlayerClan>("ShowPlayerClan")
        .Call<&D::ShowPlayerProfile>("ShowPlayerProfile")
        .Call<&D::CreateClan>("CreateClan")
        .Call<&D::ModifyClan>("ModifyClan")
        .Call<&D::JoinClan>("JoinClan")
        .Call<&D::LeaveClan>("LeaveClan")
        .Call<&D::ShareInvite>("ShareInvite")
        .Call<&D::GetClan>("GetClan")
        .Call<&D::IsUnlocked>("IsUnlocked")
        .Call<&D::FindClan>("FindClan")
        .Call<&D::GetTopClans>("GetTopClans")
        .Call<&D::FakeNameUpdate>("FakeNameUpdate")
        .Call<&D::FakeNewRequest>("FakeNewRequest")
        .Call<&D::SendTextMessage>("SendTextMessage")
        .Call<&D::SendEvent>("SendEvent")
        .Call<&D::SendAreaUnlockEvent>("SendAreaUnlockEvent")
        .Call<&D::SendSkillRankEvent>("SendSkillRankEvent")
        .Call<&D::SendDeckOfActiveHero>("SendDeckOfActiveHero")
        .Call<&D::SendReplay>("SendReplay")
        .Call<&D::SendEmote>("SendEmote");
}

void ClanDebugger::UpdateClan() { GetService<social::ClanUpdateService>()->UpdatePlayerClan(true); }

void ClanDebugger::ShowPlayerClan() {
    // Null needs no message here, as `PlayerClan` has already logged it.
    if (const auto clan = PlayerClan()) OpenClanDialog<social::ClanDetailsDialogContext>(clan);
}

void ClanDebugger::ShowPlayerProfile() { meta::ShowPlayerProfile(TargetUser); }

// The icon is picked at random from the default ones, since there is no field for it. The other
// values are given by position, so their order must match that of the clan settings.
void ClanDebugger::CreateClan() {
    const auto icon = player::Database().clanIconDatabase->defaultIconStorage.GetRandomIcon();
    GetService<social::ClanService>()
        ->createHandler.CreateClan(ClanName, {Status, Description, icon, Region, RequiredScore}, true)
        .Done([] {}, LogClanFailure("Could not create clan: {0}"));
}

void ClanDebugger::ModifyClan() {
    if (const auto clan = PlayerClan()) OpenClanDialog<social::ClanModifyDialogContext>(clan);
}

// Uses `ClanTag`, and opens the details of the clan that the answer contains.
void ClanDebugger::JoinClan() {
    GetService<social::ClanService>()
        ->joinHandler.JoinClan(ClanTag, "", true)
        .Done(ShowReceivedClan("Joined: {0}"), LogClanFailure("Could not join clan: {0}"));
}

// The call can complete without the player having left, which is why the flag in the answer is
// logged as well.
void ClanDebugger::LeaveClan() {
    GetService<social::ClanService>()->leaveHandler.LeaveClan(true).Done(
        [](bool hasLeft) { ClanLog().LogInfo("Clan left: {0}", hasLeft); },
        LogClanFailure("Could not leave clan: {0}"));
}

void ClanDebugger::ShareInvite() { GetService<social::SharingService>()->ShareClanInvite(); }

// Looks the clan up by `ClanTag`, independently of the player's own clan.
void ClanDebugger::GetClan() {
    GetService<social::ClanService>()
        ->getHandler.GetClan(ClanTag, -1, true, true, true)
        .Done(ShowReceivedClan("Clan: {0}"), LogClanFailure("Could not get clan: {0}"));
}

void ClanDebugger::IsUnlocked() {
    ClanLog().LogInfo("{0}", GetService<social::ClanService>()->IsClanFeatureUnlocked());
}

// The filter is filled by position, so the order of the fields must match `ClanFilter`. Clans that
// are found are only listed by name, and a failed search adds no line here.
void ClanDebugger::FindClan() {
    const player::ClanFilter filter{FilterName, FilterRegion, MinScore, MinMemberCount, MaxMemberCount, IsJoinable};
    backend::FindClansRequest::SendRequest(filter, true).Done(&LogClans, [](const std::exception&) {});
}

void ClanDebugger::GetTopClans() {
    backend::GetTopClansRequest::SendRequest(10, true).Done(&LogClans, [](const std::exception&) {});
}

// Feeds an invented update into the service that also processes real ones. Only the first member
// other than the local player is renamed, as the loop returns after it. The message at the end is
// reached only if there is no such member.
void ClanDebugger::FakeNameUpdate() {
    const auto clan = PlayerClan();
    if (!clan) return;
    for (const auto& member : clan->memberStorage.GetMembers()) {
        // The local player is skipped, because the update has to look like another member's
        // change.
        if (member->IsLocalPlayer()) continue;
        return GetService<social::ClanUpdateService>()->ExecuteClanUpdate(
            member->tag, social::MemberNameChangedClanUpdate{member->tag, "Renamed"});
    }
    ClanLog().LogInfo("The clan has no other member!");
}

void ClanDebugger::FakeNewRequest() { PostToClan(social::SpellRequestAnchorClanLogMessage{}); }

// A player without a clan member entry is given level 0, so the entry can still be built.
void ClanDebugger::SendTextMessage() {
    const auto member = GetService<social::ClanService>()->GetPlayerClanMember();
    PostToClan(social::TextClanLogMessage{member ? member->level : 0, ChatMessage, {}});
}

// `TargetUser` fills both the tag and the name, so the log shows the tag where a name is expected.
void ClanDebugger::SendEvent() { PostToClan(social::EventClanLogMessage{EventType, TargetUser, TargetUser, {}}); }

// Picks any area on the map, whether or not the player has unlocked it, and posts nothing if there
// is none to pick.
void ClanDebugger::SendAreaUnlockEvent() {
    const auto* const area = core::SelectRandomEntry(GetService<player::MapProgressService>()->GetAreas());
    if (!area) return;
    auto event = OwnClanEvent(social::EClanLogEvents::AreaUnlocked);
    event.SetInt(social::EventClanLogParams::AreaId, area->Id());
    PostToClan(std::move(event));
}

// The event carries ids and the rank as numbers, not the hero itself. All three belong to the hero
// that is active at the time of the call.
void ClanDebugger::SendSkillRankEvent() {
    const player::Hero& hero = player::LocalUser().ActiveHero();
    auto event = OwnClanEvent(social::EClanLogEvents::SkillRankReached);
    event.SetInt(social::EventClanLogParams::HeroRank, hero.Rank());
    event.SetInt(social::EventClanLogParams::HeroId, hero.Definition().Id());
    event.SetInt(social::EventClanLogParams::SkinId, hero.ActiveSkin().Id());
    PostToClan(std::move(event));
}

void ClanDebugger::SendDeckOfActiveHero() {
    PostToClan(social::SpellDeckClanLogMessage{meta::SharedSpellDeck::FromHero(player::LocalUser().ActiveHero())});
}

// Picks from the matches of the player's public profile. Nothing is posted while that list has no
// match to offer.
void ClanDebugger::SendReplay() {
    const auto match = core::SelectRandomEntry(player::LocalUser().publicProfile->matches);
    if (match) PostToClan(social::ReplayClanLogMessage{*match});
}

// Only the emote's id goes into the entry, so whoever displays it has to look the emote up.
void ClanDebugger::SendEmote() {
    const auto* const emote = core::SelectRandomEntry(player::Database().emoteDatabase.emotes);
    if (emote) PostToClan(social::EmoteClanLogMessage{emote->Id()});
}

}
