/*
 * Registers the states in which the clan, friend and ranking dialogs are shown as samples, such as
 * full, empty or failed. A sample names its dialog and has a function that prepares the data and
 * returns the dialog's context, or nullptr if there is none; some have another function that acts
 * on the dialog itself. The preparing functions write to the global user, models and services, so
 * within them the order counts: the user comes first, then the clan, then what refers to it.
 * Helpers with parameters return lambdas, so the tables can be built without touching any of that
 * data.
 */
#include "ui/dialog_samples.h"

#include "core/messaging/global_context.h"
#include "match/modes/game_mode.h"
#include "meta/menu/main_dialog.h"
#include "meta/profile/sample_profile.h"
#include "meta/widgets/buttons.h"
#include "social/chat/chat_model.h"
#include "social/clans/clan_banner_dialog.h"
#include "social/clans/clan_details_dialog.h"
#include "social/clans/clan_modify_dialog.h"
#include "social/clans/clan_region_selector_widget.h"
#include "social/clans/clan_search_dialog.h"
#include "social/clans/clan_service.h"
#include "social/clans/log/clan_emote_selection_dialog.h"
#include "social/clans/sample_clan.h"
#include "social/feed/social_feed_service.h"
#include "social/friends/friend_bonus_service.h"
#include "social/friends/social_dialog.h"
#include "social/rankings/clan_leaderboard.h"
#include "social/rankings/player_leaderboard.h"
#include "social/rankings/ranking_dialog.h"

namespace quintara::social {
namespace {

// The local player is the fifth of so many, who have all kinds of heroes and the longest names.
auto Players(int count) {
    // Runs when the sample is prepared, not when the table is built; until then just the count is
    // kept.
    return [count] {
        meta::MakeSampleUser();
        const auto& characters = player::Database().characterDatabase.characters;
        const char* const names[] = {"Willowmere the Unpronounceable", "Ann", "Ottokar",
                                     "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"};
        LeaderboardRows rows;
        for (int i = 0; i < count; ++i) {
            const auto score = std::make_shared<player::PlayerScore>("Sample");
            score->tag = i == 4 ? player::LocalUser().playerTag : "TAG" + std::to_string(i);
            score->name.SetValue(i == 4 ? "Morgana" : names[i % 4]);
            // The scores fall by 115 per row. The local player's 12480 fits between the 12655 of
            // the fourth row and the 12425 of the sixth, so the list stays sorted.
            score->score.SetValue(i == 4 ? 12480 : 13000 - i * 115);
            // Starts over with the first character when there are more rows than characters.
            score->heroDefinitionId = characters.at(i % characters.size())->Id();
            rows.push_back(std::make_shared<PlayerLeaderboardCellData>(score, false));
        }
        Scoring& scoring =
            core::GlobalContext::GetModel<LeaderboardModel>()->GetOrAddScoring(player::ELeaderboardType::Local);
        scoring.rows = rows;
        // Gives the old ranks 0, 2, 4, 3, 5, 7 and so on, without duplicates, so the rows are off
        // their index by 0, 1 or 2. They must be set before rankDelta gets the rows. The model's
        // list shares these row objects, so it sees the ranks, too.
        for (int i = 0; i < count; ++i) rows[i]->rank = i + i % 3;  // where they were the last time
        scoring.rankDelta.Serialize(rows);
        scoring.rankDelta.Deserialize();
        return nullptr;
    };
}

// Friends with all kinds of names, scores and news. The newest news are those of the last kinds.
std::vector<PlayerFeedEvent> SampleNews() {
    const auto& hero = *player::Database().characterDatabase.characters.front();
    const int id = hero.Id(), skin = hero.skins.front()->Id();
    std::vector<int> spells, emotes;
    // Nine spells and three emotes, for news that list several at once. The database must have
    // that many, or at() throws.
    for (int i = 0; i < 9; ++i) spells.push_back(player::Database().spellDatabase.spells.at(i)->Id());
    for (int i = 0; i < 3; ++i) emotes.push_back(player::Database().emoteDatabase.emotes.at(i)->Id());
    player::MatchData match = *meta::SampleMatch("duel");
    match.startTimeUTC = engine::The<engine::Clock>().UtcNow();
    // The match is between the friend who sends the news and the local player, so the tags must be
    // the same as in FriendsWithNews.
    match.players[0].playerTag = "FRIEND0";
    match.players[1].playerTag = player::LocalUser().playerTag;
    const std::string clan = "Order of the Ember";
    // The position in this list decides both the age of the news and who sends it, see
    // FriendsWithNews. A new entry in the middle changes the sender of some that follow.
    return {NameChangePlayerFeedEvent{"Ottokar", "Willowmere the Unpronounceable"},
            AchievementPlayerFeedEvent{player::EPlayerStatTypes::FriendBonusCollected, 3},
            FriendAddedPlayerFeedEvent{player::LocalUser().playerTag, "Morgana"},
            SkinUnlockPlayerFeedEvent{id, skin},
            AreaUnlockPlayerFeedEvent{player::Database().firstArea->Id()},
            HeroLevelUpPlayerFeedEvent{id, 12},
            HeroRankPlayerFeedEvent{id, 3, 7},
            HighLevelOpponentMatchPlayerFeedEvent{{match}},
            ClanJoinedPlayerFeedEvent{"CLAN", clan},
            ClanLeftPlayerFeedEvent{"CLAN", clan},
            ClanCreatedPlayerFeedEvent{"CLAN", clan},
            DeckSharePlayerFeedEvent{{.heroDefinitionId = id}},
            ReplaySharePlayerFeedEvent{{match}},
            SeasonResultPlayerFeedEvent{"5", 5, 12},
            SpellLevelPlayerFeedEvent{id, spells.front(), 9},
            HeroUnlockPlayerFeedEvent{id},
            EmoteUnlockPlayerFeedEvent{emotes},
            SpellUnlockPlayerFeedEvent{id, spells},
            MatchPlayerFeedEvent{match},
            MatchBatchPlayerFeedEvent{{match}}};
}

// Prepares nine friends, of whom the first is waiting for a match and the second is in one, and a
// feed with all the sample news.
std::nullptr_t FriendsWithNews() {
    meta::MakeSampleUser();
    player::User& user = player::LocalUser();
    const char* const names[] = {"Willowmere the Unpronounceable", "Ann", "Ottokar"};
    for (int i = 0; i < 9; ++i) {
        const auto added = std::make_shared<player::Friend>("FRIEND" + std::to_string(i));
        // The score has a tag of its own, which must be that of the friend.
        added->score.tag = "FRIEND" + std::to_string(i);
        added->score.name.SetValue(names[i % 3]);
        added->score.score.SetValue(14000 - i * 700);
        user.friends.Add(added);
    }
    // The status is set on the concrete model, not through its interface. The cast throws if
    // another model is registered.
    auto& chat = dynamic_cast<ChatModel&>(*core::GlobalContext::GetModel<IChatModel>());
    chat.SetFriendStatus("FRIEND0", std::make_shared<player::FriendMatchmakingPlayerStatus>(user.playerTag));
    chat.SetFriendStatus("FRIEND1",
                         std::make_shared<player::MatchPlayerStatus>(match::EMatchTypes::PvPMatch, "", names[0]));
    user.areaDefinitionId.SetValue(player::Database().firstArea->Id());
    user.friendObject->friendBonusScore.SetValue(12);
    // Leaves 13 hours, 53 minutes and 20 seconds on the countdown.
    core::GlobalContext::GetService<FriendBonusService>()->friendBonusCooldown.SetSecondsLeft(50000);
    Feed& feed = core::GlobalContext::GetService<SocialFeedService>()->Feed();
    // The news are two hours apart, so the twenty of them are between 478 and 440 hours old and
    // are added from the oldest to the newest.
    engine::DateTime time = engine::The<engine::Clock>().UtcNow() - engine::TimeSpan::FromDays(20);
    int count = 0;
    for (PlayerFeedEvent& event : SampleNews()) {
        time = time + engine::TimeSpan::FromHours(2);
        // Every fourth entry is the player's own: those with index 3, 7, 11, 15 and 19, from the
        // unlocked skin to the batch of matches. The others come from FRIEND0.
        const bool isOwn = count++ % 4 == 3;
        // The event may be moved, because the list is a temporary that lives until the loop ends
        // and is not used again.
        feed.AddMessage(std::make_shared<PlayerFeedMessage>(PlayerFeedMessage{
            time, isOwn ? "Morgana" : names[0], isOwn ? user.playerTag : "FRIEND0", std::move(event)}));
    }
    return nullptr;
}

std::shared_ptr<meta::MainDialogContext> ClanTab() {
    return std::make_shared<meta::MainDialogContext>(meta::EMainDialogTabs::Clan);
}

// The part is a template argument, so that each instance is a function without parameters, as a
// sample needs it. The clan has to exist before its log is filled.
template<int part> std::shared_ptr<meta::MainDialogContext> ClanTabWithLog() {
    MakeSampleClan();
    FillSampleClanLog(part);
    return ClanTab();
}

std::shared_ptr<meta::MainDialogContext> ClanTabWithoutClan() {
    MakeSampleClan();
    // Making a clan and dropping it again leaves the user, the heroes and the unlocked clan
    // feature in place, so the tab appears as for a player who has yet to join one.
    player::LocalUser().clan = nullptr;
    return ClanTab();
}

std::nullptr_t HeroesWithAllEmotes() {
    for (const auto& hero : meta::MakeSampleHeroes()) {
        // The ids are collected before the update, so the storage does not change while its emotes
        // are being read.
        std::vector<int> ids;
        for (const player::Emote& emote : hero->emoteStorage.GetEmotes()) ids.push_back(emote.definition->Id());
        hero->emoteStorage.UpdateUnlocks(ids);
    }
    return nullptr;
}

// The log takes three samples, because its entries do not fit on one screen.
const ui::DialogSamples clanSamples = {
    ui::Sample<meta::MainDialog>("ClanLogEvents", ClanTabWithLog<0>),
    ui::Sample<meta::MainDialog>("ClanLogRequests", ClanTabWithLog<1>),
    ui::Sample<meta::MainDialog>("ClanLogTexts", ClanTabWithLog<2>),
    ui::Sample<meta::MainDialog>("NoClan", ClanTabWithoutClan),
    ui::Sample<ClanLogEmoteSelectionDialog>("", HeroesWithAllEmotes),
};

// Clans of all sizes, none of which is the player's. Names are unique in the game, but not here.
std::vector<std::shared_ptr<player::Clan>> SampleClans(int count) {
    const char* const names[] = {"Order of the Everlasting Ember", "Owls", "Die Moorwächter",
                                 "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWW"};
    std::vector<std::shared_ptr<player::Clan>> clans;
    for (int i = 0; i < count; ++i) {
        const auto clan = std::make_shared<player::Clan>();
        clan->tag = "OTHER" + std::to_string(i);
        clan->name = names[i % 4];
        // Falls by 310 per clan, so the list is sorted by score from the start.
        clan->score = 13000 - i * 310;
        // The product is taken modulo 30 before the subtraction, which gives 30, 23, 16, 9, 2, 25
        // and so on. The remainder is at most 29, so no clan is empty. Just the number is set;
        // there are no members behind it.
        clan->memberStorage.memberCount = 30 - i * 7 % 30;
        clan->memberStorage.maxMemberCount = player::ClanConstants::DefaultMaxMemberCount;
        clan->icon = player::Database().clanIconDatabase->defaultIconStorage.GetRandomIcon();
        clans.push_back(clan);
    }
    return clans;
}

// One's own clan as its leader, or somebody else's clan that the player may join.
auto ClanDetails(int memberCount, bool isOwn) {
    return [=] {
        const auto context = std::make_shared<ClanDetailsDialogContext>();
        context->clan = MakeSampleClan(memberCount);
        // The full clan also gets the longest description allowed. Whole sentences are appended
        // until the limit is reached or passed, and the resize then cuts the text to exactly that
        // length.
        if (memberCount == player::ClanConstants::DefaultMaxMemberCount) {
            std::string& text = context->clan->description;
            while (text.size() < player::ClanConstants::ClanDescriptionCharLimit) text += "\nWe like long texts, too.";
            text.resize(player::ClanConstants::ClanDescriptionCharLimit);
        }
        // The context still holds the clan after the local player has let go of it. The player
        // must also leave the list of members, so of eight there are seven to be seen, with MATE1
        // of level 2 as the highest.
        if (!isOwn) {
            player::LocalUser().clan = nullptr;
            context->clan->memberStorage.RemoveMember(player::LocalUser().playerTag);
        }
        return context;
    };
}

auto ClanSearch(int count) {
    return [=] {
        MakeSampleClan();
        // The result is stored before the dialog opens. A count of 0 stores an empty list, which
        // is the sample without any hits.
        core::GlobalContext::GetService<ClanService>()->SetCachedSearchResult(SampleClans(count));
        return nullptr;
    };
}

// The player's own clan is the fifth.
auto RankedClans(int count) {
    return [=] {
        // Calls the lambda that Players returns. It has to run before MakeSampleClan, because it
        // makes the sample user anew, and the clan must belong to the user that is there in the
        // end.
        Players(10)();  // the dialog opens with them
        MakeSampleClan();
        auto& rows =
            core::GlobalContext::GetModel<LeaderboardModel>()->GetOrAddScoring(player::ELeaderboardType::Clan).rows;
        for (const auto& clan : SampleClans(count)) {
            // The size is read before the row is added, so 4 means the fifth clan. This needs a
            // list that is empty at the start. The clan takes over the tag alone and keeps its
            // score of 11760; its name is that of the sample clan anyway, as the names repeat
            // after four. With two clans, none is the player's.
            if (rows.size() == 4) clan->tag = player::LocalUser().clan->tag;
            rows.push_back(std::make_shared<ClanLeaderboardCellData>(clan));
        }
        return nullptr;
    };
}
// Used once the dialog is there, since it opens with the players.
void SelectClans(RankingDialog& dialog) { dialog.SelectLeaderboard(player::ELeaderboardType::Clan); }

const ui::DialogSamples clanDialogSamples = {
    ui::Sample<ClanBannerDialog>("",
                                 [] {
                                     const auto context = std::make_shared<ClanBannerDialogContext>();
                                     context->iconStorage = player::Database().clanIconDatabase->defaultIconStorage;
                                     // Chosen from the storage that the dialog is given, so the
                                     // selected icon is among those on offer.
                                     context->icon = context->iconStorage.GetRandomIcon();
                                     return context;
                                 }),
    ui::Sample<ClanDetailsDialog>("Own", ClanDetails(30, true)),
    ui::Sample<ClanDetailsDialog>("Alone", ClanDetails(1, true)),
    ui::Sample<ClanDetailsDialog>("Stranger", ClanDetails(8, false)),
    ui::Sample<ClanModifyDialog>("New",
                                 [] {
                                     // Without a context there is no clan to edit, which makes
                                     // this the dialog for a new one. The sample below passes a
                                     // clan instead.
                                     meta::MakeSampleUser();
                                     return nullptr;
                                 }),
    ui::Sample<ClanModifyDialog>("Edit",
                                 [] {
                                     const auto context = std::make_shared<ClanModifyDialogContext>();
                                     context->clan = MakeSampleClan();
                                     return context;
                                 }),
    ui::Sample<ClanModifyDialog>(
        "Regions",
        [] {
            meta::MakeSampleUser();
            return nullptr;
        },
        [](ClanModifyDialog& dialog) { dialog.Object().GetBelow<ClanRegionSelectorWidget>(false)->ShowList(true); }),
    ui::Sample<ClanSearchDialog>("Full", ClanSearch(20)),
    ui::Sample<ClanSearchDialog>("Empty", ClanSearch(0)),
    ui::Sample<ClanSearchDialog>(
        "Advanced", ClanSearch(20),
        [](ClanSearchDialog& dialog) { dialog.Object().GetBelow<meta::ExpandButton>(false)->SetState(true, true); }),
};

// The empty and the failed ranking start from 60 players like the full one and then change the
// widget itself, so they also show that rows which were already there disappear.
const ui::DialogSamples socialSamples = {
    ui::Sample<SocialDialog>("Full", FriendsWithNews),
    ui::Sample<SocialDialog>("Empty",
                             [] {
                                 meta::MakeSampleUser();
                                 return nullptr;
                             }),
    ui::Sample<RankingDialog>("Full", Players(60)),
    ui::Sample<RankingDialog>("Clans", RankedClans(20), SelectClans),
    ui::Sample<RankingDialog>("FewClans", RankedClans(2), SelectClans),
    ui::Sample<RankingDialog>("Empty", Players(60),
                              [](RankingDialog& dialog) {
                                  // A new Scoring has no rows, so the widget is given an empty
                                  // list while the model keeps its players.
                                  Scoring nobody(player::ELeaderboardType::Global);
                                  dialog.Object().GetBelow<PlayerLeaderboardWidget>(false)->SetScores(nobody);
                              }),
    ui::Sample<RankingDialog>(
        "Failed", Players(60),
        [](RankingDialog& dialog) { dialog.Object().GetBelow<PlayerLeaderboardWidget>(false)->ShowFailure(); }),
};

}
}
