/*
 * Sends clan updates and clan signals through the real services and checks what they leave in the
 * clan, in its log and among the popups. ExecuteClanUpdate is given a sender and an update but no
 * clan: it works on the clan that MakeSampleClan has put into the local player, so that call has
 * to come first. Where the log matters, a UserLoadedSignal must follow, since it enters the open
 * requests. Tests that talk to the server replace its answer with an intercept and then wait for
 * it to arrive.
 */
#include "social/clans/clan_updates.h"
#include "backend/exceptions.h"
#include "backend/shared/envelope.h"
#include "match/spells/owned_spell.h"
#include "meta/menu/menu_test.h"
#include "meta/notifications/notification_service.h"
#include "meta/progression/spell_sharing_service.h"
#include "player/shared/clan.h"
#include "social/clans/clan_search_dialog.h"
#include "social/clans/clan_service.h"
#include "social/clans/clan_signals.h"
#include "social/clans/clan_update_service.h"
#include "social/clans/sample_clan.h"

namespace quintara::social {
namespace {

using ClanUpdates = meta::MenuTest;

// The members are a leader (the local player), MATE1 of level 2, MATE2 of level 1 and MATE3, a plain member.
TEST_F(ClanUpdates, CountOnlyFromThoseWhoMaySendThem) {
    const auto clan = MakeSampleClan(4);
    const std::string own = player::LocalUser().playerTag;
    // Puts the description and the JSON of all members into one text, so a refused update that
    // changes something unexpected is noticed as well.
    const auto state = [&] {
        std::string text = clan->description;
        for (const auto& member : clan->memberStorage.GetMembers()) text += '\n' + engine::ToJson(member->ToBackend());
        return text;
    };
    // Asks for level 3, the level of the leader, but must end up with level 0.
    const backend::BackendClanMember joined{.tag = "NEW", .level = 3};
    const backend::BackendClanModifyData settings{.description = "Changed"};
    // Taken before any update runs: 26 of 40 points are received. The 40 is needed again at the
    // end.
    const backend::BackendSpellPointRequest request =
        clan->memberStorage.GetMembers()[1]->spellPointRequest->ToBackend();
    // All cases run on the same clan, so their order matters. The refused ones come first and must
    // leave it as it was; MATE2 shares points before leaving, and the request of MATE1 must still
    // exist by then. MATE3 may not take a name of 31 characters, even for itself, while the sample
    // name of 30 characters is in use.
    const struct {
        std::string sender;
        ClanUpdate update;
        bool counts;
    } cases[] = {
        {"MATE3", MemberJoinedClanUpdate{{joined}}, false},
        {"MATE3", MemberLeftClanUpdate{own}, false},
        {"MATE2", MemberLevelClanUpdate{"MATE2", 3}, false},
        {"STRANGER", MemberLevelClanUpdate{"MATE3", 3}, false},
        {"MATE3", RequestStartedClanUpdate{"MATE2", {request}}, false},
        {"STRANGER", SpellSharedClanUpdate{"MATE1", 1}, false},
        {"MATE3", RequestCollectedClanUpdate{"MATE1"}, false},
        {"MATE2", ModifiedClanUpdate{{settings}}, false},
        {"MATE3", MemberNameChangedClanUpdate{"MATE1", "Fool"}, false},
        {"MATE3", MemberNameChangedClanUpdate{"MATE3", std::string(31, 'W')}, false},
        {"NEW", MemberJoinedClanUpdate{{joined}}, true},
        {"MATE1", MemberLevelClanUpdate{"MATE3", 99}, true},
        {"MATE2", SpellSharedClanUpdate{"MATE1", 1'000'000}, true},
        {"MATE1", ModifiedClanUpdate{{settings}}, true},
        {"MATE2", MemberLeftClanUpdate{"MATE2"}, true},
    };
    for (const auto& c : cases) {
        const std::string before = state();
        core::GlobalContext::GetService<ClanUpdateService>()->ExecuteClanUpdate(c.sender, c.update);
        EXPECT_EQ(state() != before, c.counts) << c.sender << ", kind " << c.update.index();
    }
    // Values out of range are cut down, not refused: level 99 becomes 3, and a million points on
    // top of 26 fill the request up to 40.
    const player::ClanMemberStorage& members = clan->memberStorage;
    EXPECT_EQ(members.GetClanMember("NEW")->level, 0) << "nobody joins as a leader";
    EXPECT_EQ(members.GetClanMember("MATE3")->level, 3);
    EXPECT_EQ(members.GetClanMember("MATE1")->spellPointRequest->receivedPoints, request.requestedSpellPoints);
}

// An entry of the log shows the card that its request had at first.
TEST_F(ClanUpdates, OfARequestForAnotherSpellReplaceItsEntryInTheLog) {
    const auto clan = MakeSampleClan(2);
    const auto mate = clan->memberStorage.GetClanMember("MATE1");
    const ClanLog& log = core::GlobalContext::GetService<ClanChatService>()->clanLog;
    // Enters the open requests into the log. Without it, shown would find no entry of the mate and
    // dereference the end of the list.
    core::GlobalContext::GetSignal<player::UserLoadedSignal>().Dispatch(player::LocalUser());
    const auto shown = [&] {
        const auto isOfMate = [&](const auto& entry) { return entry->sender.tag == mate->tag; };
        return *std::ranges::find_if(log.Messages(), isOfMate);
    };
    // Holds the entry itself, so the later comparison tells whether another object took its place,
    // not whether its content changed.
    const SharedClanLogMessage before = shown();
    backend::BackendSpellPointRequest request = mate->spellPointRequest->ToBackend();
    // The sample request is for the first spell of the hero, so the second one makes it a
    // different request.
    request.spellSlotId = mate->spellPointRequest->spell->owner->SpellList()[1]->SpellSlotDefinitionId();
    core::GlobalContext::GetService<ClanUpdateService>()->ExecuteClanUpdate(
        mate->tag, RequestStartedClanUpdate{mate->tag, {request}});
    EXPECT_NE(shown(), before);
    EXPECT_EQ(shown()->Get<SpellSharingClanLogMessage>()->request->spell->SpellSlotDefinitionId(), request.spellSlotId);
}

// The local player starts at level 3 and falls to 1. Both requests must then fail with a
// BackendException and show the notice. Nothing waits between a request and its checks, so the
// refusal has to come at once.
TEST_F(ClanUpdates, OfADemotionStopThePlayerWithANotice) {
    MakeSampleClan(4);
    const auto clans = core::GlobalContext::GetService<ClanService>();
    core::GlobalContext::GetService<ClanUpdateService>()->ExecuteClanUpdate(
        "MATE1", MemberLevelClanUpdate{player::LocalUser().playerTag, 1});
    const std::function<engine::Promise<>()> requests[] = {
        [&] { return clans->memberLevelHandler.Promote("MATE3", false); },
        [&] { return clans->modifyHandler.Modify({}, false); },
    };
    for (const auto& request : requests) {
        // Otherwise the notice of the first request would still be listed when the second one is
        // checked.
        devices.Current().popups.clear();
        bool isRefused = false;
        request().Done([] {},
                       [&](const std::exception& failure) {
                           isRefused = dynamic_cast<const backend::BackendException*>(
                               &failure);  // its callers show no other error
                       });
        EXPECT_TRUE(isRefused);
        EXPECT_THAT(devices.Current().popups, testing::ElementsAre("ClanHandler-Demoted"));
    }
}

// A new popup replaces the one that is open, and a reload closes it, so nobody ever answers it.
TEST_F(ClanUpdates, APopupThatNobodyAnswersBlocksNothing) {
    const auto clan = MakeSampleClan(4);
    const auto request = clan->memberStorage.GetClanMember(player::LocalUser().playerTag)->spellPointRequest;
    // Answers whatever is sent with status 200 and an empty JSON object, sealed with the envelope
    // key as the client expects it.
    devices.Current().network->intercept = [&](const backend::HttpRequest&, backend::TransferResult& result) {
        result.answer = {200, backend::Base64Serializer(devices.server->Keys().envelope).Seal("{}")};
    };
    // The second pass is the real check: by then both popups of the first pass were left without
    // an answer, and the same two must appear again.
    for (int i = 0; i < 2; ++i) {
        devices.Current().popups.clear();
        // Puts the finished request back, so that the second pass has something to collect, too.
        clan->memberStorage.GetClanMember(player::LocalUser().playerTag)->spellPointRequest = request;
        core::GlobalContext::GetService<meta::SpellSharingService>()->Collect();
        Wait(1);
        core::GlobalContext::GetService<ClanService>()->memberLevelHandler.Kick("MATE3", false);
        EXPECT_THAT(devices.Current().popups,
                    testing::ElementsAre("CollectSpellPointsHandler-NoRewards", "ClanMemberLevelHandler-Permission"));
    }
}

// Giving one point away leaves 1000 in the first pass, where the mark stays, and 1 in the second,
// where it must go.
TEST_F(ClanUpdates, ASpellWhosePointsWereGivenAwayIsNoLongerMarkedAsReady) {
    using enum meta::ENotificationEvents;
    const auto notifications = core::GlobalContext::GetService<meta::NotificationService>();
    const auto spell = MakeSampleClan(2)->memberStorage.GetClanMember("MATE1")->spellPointRequest->spell;
    const int id = spell->SpellSlotDefinitionId();
    for (const int pointsLeft : {1000, 1}) {
        // Sets the points while the request is under way, so the mark has to be judged by what is
        // left after the answer. The lambda refers to pointsLeft of this pass, which is why the
        // wait belongs inside the loop.
        devices.Current().network->intercept = [&](const backend::HttpRequest&, backend::TransferResult& result) {
            spell->spellPoints = pointsLeft;
            result.answer = {200, backend::Base64Serializer(devices.server->Keys().envelope).Seal("{}")};
        };
        spell->spellPoints = pointsLeft + 1;
        notifications->AddNotification(SpellUpgrade, id);
        core::GlobalContext::GetService<meta::SpellSharingService>()->ShareSpellPoints("MATE1", 1, false);
        Wait(1);
        EXPECT_EQ(notifications->HasNotification(SpellUpgrade, id), pointsLeft > 1);
    }
}

// The notice of a removal is held back while the search dialog is open and appears once it closes,
// unless the player has joined a clan in between.
TEST_F(ClanUpdates, ARemovalIsNotToldToWhoeverHasJoinedAnotherClan) {
    for (const bool hasJoined : {false, true}) {
        core::GlobalContext::GetService<ClanChatService>()->ExpectToStay();
        ui::OpenDialog<ClanSearchDialog>();
        Wait(1);
        core::GlobalContext::GetSignal<KickedFromClanSignal>().Dispatch();
        if (hasJoined) core::GlobalContext::GetSignal<ClanJoinedSignal>().Dispatch(MakeSampleClan(2));
        // From here on, just the popups that follow the closing of the dialog count.
        devices.Current().popups.clear();
        ui::CloseDialog<ClanSearchDialog>();
        devices.Frames(5);
        EXPECT_EQ(devices.Current().popups.empty(), hasJoined);
        // Closes the notice of the first pass, so that it is not open during the second.
        ui::CloseDialog<ui::PopupDialog>();
    }
}

TEST_F(ClanUpdates, EndRequestsOfFormerMembersAndTheClanItself) {
    const auto clan = MakeSampleClan(3);
    // A copy of the pointer, since the member is used after it has left the clan.
    const auto mate = clan->memberStorage.GetMembers()[1];
    const ClanLog& log = core::GlobalContext::GetService<ClanChatService>()->clanLog;
    const auto count = [&](EClanLogTypes type) {
        return std::ranges::count(log.Messages(), type, [](const auto& entry) { return entry->Type(); });
    };
    core::GlobalContext::GetSignal<player::UserLoadedSignal>().Dispatch(player::LocalUser());
    EXPECT_EQ(count(EClanLogTypes::SpellSharingRequest), 2) << "they are open since before the login";
    // Goes through the service because log is a const reference. The entry stands for a battle
    // request that is open when its sender leaves.
    core::GlobalContext::GetService<ClanChatService>()->clanLog.AddMessage(
        SharedClanLogMessage(new ClanLogMessage{{{}, mate->tag, mate->Name()}, BattleRequestClanLogMessage{mate}}));
    EXPECT_EQ(count(EClanLogTypes::BattleRequest), 1);

    const auto service = core::GlobalContext::GetService<ClanUpdateService>();
    service->ExecuteClanUpdate(mate->tag, MemberLeftClanUpdate{mate->tag});
    EXPECT_EQ(count(EClanLogTypes::BattleRequest), 0);
    // The request that remains is that of the local player, who is still a member.
    EXPECT_EQ(count(EClanLogTypes::SpellSharingRequest), 1);
    devices.RunUntil([] { return !player::LocalUser().clan; });  // since the server has no such clan
}

}
}
