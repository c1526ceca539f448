/*
 * Fills the social feed with sample events and fakes matches with a friend. A table pairs each
 * event's label with a function that makes it; PostMadeUpEvent calls that function with a random
 * unlocked hero, and PostToFeed adds the time and the sender and hands the message to the feed
 * service. The sender is one shared FeedSender, which the first few cheats change and later posts
 * read. The friend cheats bypass it and act on the player's first friend.
 */
#include <optional>

#include "app/context/definition.h"
#include "cheats/catalogue.h"
#include "cheats/cheat_kinds.h"
#include "cheats/random_between.h"
#include "core/collections/list_tools.h"
#include "core/messaging/global_context.h"
#include "match/modes/game_mode.h"
#include "match/spells/spell_definition.h"
#include "match/spells/spell_tree.h"
#include "player/game_state.h"
#include "player/shared/player_stat.h"
#include "social/chat/chat_model.h"
#include "social/feed/social_feed_service.h"

namespace quintara::cheats {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

namespace {

// Empty if the player lacks something that the event needs.
using MadeFeedEvent = std::optional<social::PlayerFeedEvent>;

// The draw takes its upper bound from the size of this array, so names can be added or removed
// freely as long as one remains.
constexpr const char* foreignNames[] = {"Aldous",  "Brunhild",   "Corvin", "Dorothea", "Emmerich", "Fenella",
                                        "Gundula", "Hieronymus", "Isolde", "Jorinde",  "Kasimir",  "Ludmilla"};

// The sender of sample events: the player, a friend, or an invented player if there are no friends.
struct FeedSender {
    // Draws a name at once, so there is a usable sender before "Randomize foreign" is first run.
    FeedSender() { RandomizeForeign(); }
    // Replaces name and tag together, so that a new name comes with a new tag such as
    // "dummy-4821".
    void RandomizeForeign() {
        foreignName = foreignNames[RandomBetween(0, std::size(foreignNames) - 1)];
        foreignTag = "dummy-" + std::to_string(RandomBetween(0, 9999));
    }

    // Samples are sent as the player until "Send as foreign" is run, and the choice then holds for
    // later posts.
    bool isLocal = true;
    std::string foreignName, foreignTag;
};

// Stamps the event with the current time and a sender, then posts it. The message starts with the
// invented name and tag, which stay in place if no friend object is found below.
void PostToFeed(social::PlayerFeedEvent event) {
    const player::User& user = player::LocalUser();
    const auto& sender = engine::The<FeedSender>();
    social::PlayerFeedMessage message{engine::The<engine::Clock>().UtcNow(), sender.foreignName, sender.foreignTag,
                                      std::move(event)};
    // The player has a friend object too, so both kinds of sender can be handled through the same
    // pointer. It may be null, for instance when there is no friend to choose from.
    const auto other = sender.isLocal ? user.friendObject : core::SelectRandomEntry(user.friends.Value());
    if (other) message.senderName = other->Name();
    // The name comes from the friend object in both cases, but the player's own tag is read from
    // the user.
    if (other) message.senderTag = sender.isLocal ? user.playerTag : other->Tag();
    GetService<social::SocialFeedService>()->Post(std::move(message));
}

// Both players get the local player's hero and decks.
player::MatchData MakeUpMatch(match::EMatchTypes type, match::EMatchResults result, std::string opponentTag,
                              std::string opponentName) {
    using enum match::EMatchResults;
    // Mirrors the result for the other side: a draw stays a draw, a victory becomes a defeat, and
    // what remains becomes a victory.
    const auto opponentResult = result == Draw ? Draw : result == Victory ? Defeat : Victory;
    const player::UserProfile own(player::LocalUser());
    player::MatchData match;
    // The number is random and not checked against earlier ones, so two sample matches can get the
    // same id.
    match.id = "dummy-" + std::to_string(RandomBetween(0, 9999));
    match.version = app::GameVersion::ReplayVersion();
    match.matchType = type;
    match.startTimeUTC = engine::The<engine::Clock>().UtcNow();
    // The local player comes first and the opponent second. Both entries must exist before the
    // next lines replace the tag and name of the second, which still has the player's own.
    match.players = {{own, 42, result}, {own, 42, opponentResult}};
    match.players[1].playerTag = std::move(opponentTag);
    match.players[1].playerName = std::move(opponentName);
    return match;
}

// The cast relies on the match results having the values 0 to 2. The opponent's tag is the
// player's with a suffix, so "AB12" gives "AB12dummy1" and the two sides never share a tag.
player::MatchData MakeUpPvPMatch() {
    return MakeUpMatch(match::EMatchTypes::PvPMatch, static_cast<match::EMatchResults>(RandomBetween(0, 2)),
                       player::LocalUser().playerTag + "dummy1", "Dummy Opponent");
}

MadeFeedEvent AchievementEvent(const player::Hero&) {
    const auto& stats = player::LocalUser().publicProfile->stats;
    // Without this check the upper bound of the draw below would be -1. The empty result makes
    // PostMadeUpEvent post nothing.
    if (stats.empty()) return std::nullopt;
    const auto& stat = stats[RandomBetween(0, static_cast<int>(stats.size()) - 1)];
    return social::AchievementPlayerFeedEvent{stat->Type(), RandomBetween(1, 5)};
}

// Uses a random friend if there is one and otherwise an invented name such as "Dummy 57", so
// unlike the achievement event it doesn't depend on the player's data.
MadeFeedEvent FriendAddedEvent(const player::Hero&) {
    const auto other = core::SelectRandomEntry(player::LocalUser().friends.Value());
    if (other) return social::FriendAddedPlayerFeedEvent{other->Tag(), other->Name()};
    return social::FriendAddedPlayerFeedEvent{"dummyTag", "Dummy " + std::to_string(RandomBetween(0, 99))};
}

// Returns -1 if the chosen entry has no spell, so the callers put a number into their event in any
// case.
int RandomSpellId(const player::Hero& hero) {
    const auto* const spell = core::SelectRandomEntry(hero.Definition().spellTree->spells).spell;
    return spell ? spell->Id() : -1;
}

// The count is a template argument so that each variant is a plain function that fits the table.
// Each spell is drawn separately, so a batch can contain the same one twice.
template<int count> MadeFeedEvent SpellUnlockEvent(const player::Hero& hero) {
    social::SpellUnlockPlayerFeedEvent event{hero.Definition().Id(), {}};
    for (int i = 0; i < count; ++i) event.spells.push_back(RandomSpellId(hero));
    return event;
}

// Draws from all skins in the hero's definition, whether the player owns them or not. A hero
// without skins gives no event.
MadeFeedEvent SkinUnlockEvent(const player::Hero& hero) {
    const auto* const skin = core::SelectRandomEntry(hero.Definition().skins);
    if (!skin) return std::nullopt;
    return social::SkinUnlockPlayerFeedEvent{hero.Definition().Id(), skin->Id()};
}

// The hero only serves to find an emote. The event itself carries the emote's id and not the
// hero's.
MadeFeedEvent EmoteUnlockEvent(const player::Hero& hero) {
    const auto* const emote = core::SelectRandomEntry(hero.Definition().emotes);
    if (!emote) return std::nullopt;
    return social::EmoteUnlockPlayerFeedEvent{{emote->Id()}};
}

// The clan events are built from the same two strings, so one template covers them and the table
// names the type.
template<class Event> MadeFeedEvent ClanEvent(const player::Hero&) { return Event{"dummy", "Dummy Clan"}; }

// A new row is enough to get a new cheat, because RegisterFeedCheats loops over this table. The
// functions are plain pointers, so a lambda here can't capture anything.
constexpr struct {
    const char* name;
    MadeFeedEvent (*make)(const player::Hero& hero);  // called with a random hero of the player
} feedEvents[] = {
    {"Namechange",
     [](const player::Hero&) -> MadeFeedEvent {
         return social::NameChangePlayerFeedEvent{"Ottilie", "Odalric"};
     }},
    {"Add Friend", FriendAddedEvent},
    {"Added as friend",
     [](const player::Hero&) -> MadeFeedEvent {
         // The new friend in this event is the local player, so it fits a foreign sender: someone
         // else reports having added you.
         const player::User& user = player::LocalUser();
         return social::FriendAddedPlayerFeedEvent{user.playerTag, user.PlayerName()};
     }},
    {"Achievement", AchievementEvent},
    {"HeroLevelUp",
     [](const player::Hero& hero) -> MadeFeedEvent {
         return social::HeroLevelUpPlayerFeedEvent{hero.Definition().Id(), RandomBetween(2, 15)};
     }},
    {"HighLevelOpponent",
     [](const player::Hero&) -> MadeFeedEvent {
         return social::HighLevelOpponentMatchPlayerFeedEvent{{MakeUpPvPMatch()}};
     }},
    {"HeroUnlock",
     [](const player::Hero& hero) -> MadeFeedEvent {
         return social::HeroUnlockPlayerFeedEvent{hero.Definition().Id()};
     }},
    {"Hero Rank",
     [](const player::Hero& hero) -> MadeFeedEvent {
         return social::HeroRankPlayerFeedEvent{hero.Definition().Id(), RandomBetween(1, 9), RandomBetween(10, 50)};
     }},
    {"SkinUnlock", SkinUnlockEvent},
    {"Emote Unlock", EmoteUnlockEvent},
    {"SpellUnlock", SpellUnlockEvent<1>},
    {"SpellUnlockBatch", SpellUnlockEvent<2>},
    {"Max Spell Level",
     [](const player::Hero& hero) -> MadeFeedEvent {
         return social::SpellLevelPlayerFeedEvent{hero.Definition().Id(), RandomSpellId(hero), 15};
     }},
    {"AreaUnlock", [](const player::Hero&) -> MadeFeedEvent { return social::AreaUnlockPlayerFeedEvent{1773}; }},
    {"ClanCreate", ClanEvent<social::ClanCreatedPlayerFeedEvent>},
    {"ClanJoin", ClanEvent<social::ClanJoinedPlayerFeedEvent>},
    {"ClanLeave", ClanEvent<social::ClanLeftPlayerFeedEvent>},
    {"Match", [](const player::Hero&) -> MadeFeedEvent { return social::MatchPlayerFeedEvent{MakeUpPvPMatch()}; }},
    {"Season Result",
     [](const player::Hero&) -> MadeFeedEvent {
         return social::SeasonResultPlayerFeedEvent{"dummySeason", RandomBetween(1, 12), RandomBetween(1, 999)};
     }},
};

// Does nothing if the player has no unlocked hero or if the function returns an empty event. The
// list of heroes is a copy, so dropping the locked ones leaves the player's storage as it is.
void PostMadeUpEvent(MadeFeedEvent (*make)(const player::Hero& hero)) {
    auto heroes = player::LocalUser().heroStorage.GetHeroes();
    std::erase_if(heroes, [](const auto& hero) { return hero->IsLocked(); });
    if (heroes.empty()) return;
    if (auto event = make(*core::SelectRandomEntry(heroes))) PostToFeed(std::move(*event));
}

// Calls the action with the player's first friend.
Cheat FriendCheat(std::string name, void (*action)(const player::Friend& other)) {
    return DelegatedCheat(std::move(name), [action] {
        // Friends are looked up when the cheat runs, because the list can change after
        // registration. The check for an empty list must come before front().
        const auto& friends = player::LocalUser().friends.Value();
        if (friends.empty()) return ShowCheatToast("You have no friend!");
        action(*friends.front());
    });
}

// The player's own status goes out as a signal, while the friend's is written straight into the
// chat model. SetFriendStatus is called on the concrete class, and the cast to a reference throws
// std::bad_cast if another implementation is registered.
void SetStatuses(const player::Friend& other, player::SharedStatus own, player::SharedStatus ofFriend) {
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(std::move(own));
    dynamic_cast<social::ChatModel&>(*GetModel<social::IChatModel>()).SetFriendStatus(other.Tag(), std::move(ofFriend));
}

// Hands the bare event to Dispatch instead of building a message for Post, so the choice between
// local and foreign sender has no effect here.
void AddFriendMatch(const player::Friend& other) {
    GetService<social::SocialFeedService>()->Dispatch(social::MatchPlayerFeedEvent{
        MakeUpMatch(match::EMatchTypes::FriendMatch, match::EMatchResults::Victory, other.Tag(), other.Name())});
}

// Each side's status names the other one: the player is shown fighting the friend, and the friend
// fighting the player.
void StartFight(const player::Friend& other) {
    const player::User& user = player::LocalUser();
    const auto against = [](const std::string& tag, const std::string& name) {
        return std::make_shared<player::MatchPlayerStatus>(match::EMatchTypes::FriendMatch, tag, name);
    };
    SetStatuses(other, against(other.Tag(), other.Name()), against(user.playerTag, user.PlayerName()));
}

// Puts both sides back to the menu status, whatever they had before, so it can also be run without
// a started fight.
void StopFight(const player::Friend& other) {
    SetStatuses(other, player::MenuPlayerStatus::Instance(), player::MenuPlayerStatus::Instance());
}

}

void RegisterFeedCheats(GameCheater& cheater) {
    // Looks up the service on each call. The lambda captures nothing, so the cheats can keep
    // copies of it after this function has returned.
    const auto feed = [] { return GetService<social::SocialFeedService>(); };
    std::vector cheats{
        DelegatedCheat("Send as local", [] { engine::The<FeedSender>().isLocal = true; }),
        DelegatedCheat("Send as foreign", [] { engine::The<FeedSender>().isLocal = false; }),
        DelegatedCheat("Randomize foreign", [] { engine::The<FeedSender>().RandomizeForeign(); }),
        DelegatedCheat("Reset read timestamp",
                       [feed] {
                           // Moves the timestamp back by a day, so messages of the last 24 hours
                           // are newer than it again.
                           feed()->SetReadTimestamp(engine::The<engine::Clock>().UtcNow() -
                                                    engine::TimeSpan::FromDays(1));
                       }),
        DelegatedCheat("Clear feed", [feed] { feed()->Feed().Clear(); }),
    };
    // The function pointer is copied into each cheat, so the lambda doesn't depend on the loop
    // variable.
    for (const auto& [name, make] : feedEvents) {
        cheats.push_back(DelegatedCheat(name, [make] { PostMadeUpEvent(make); }));
    }
    cheats.push_back(FriendCheat("DEBUG Add Match", &AddFriendMatch));
    cheats.push_back(FriendCheat("DEBUG Start Fight", &StartFight));
    cheats.push_back(FriendCheat("DEBUG Stop fight", &StopFight));
    cheater.RegisterCheats(CheatCategories::SocialFeed, player::EAccountLevels::DEVELOPER, std::move(cheats));
}

}
