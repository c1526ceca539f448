/*
 * Describes the requests of the game as typed constants: path, HTTP method, queue, and the types
 * of body and answer. A Route is a RouteInfo plus two type names, so its data fits in a plain
 * vector while callers still get compile-time checks. When the Routes object is constructed, its
 * members are initialized in the order of their declaration and append themselves to the list,
 * which thus has the same order. Code that knows its request can use the member; code that walks
 * over the requests can use the list, where the types are lost.
 */
#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "backend/shared/account_records.h"
#include "backend/shared/http.h"

namespace quintara::backend {

// Ordered requests are sent one after another. Parallel ones are sent at once, and must be safe to repeat.
enum class EQueue { Ordered, Parallel };

struct RouteInfo {
    // Has no leading slash, unlike HttpRequest::path. The text is not copied, so it must live as
    // long as the route, as the literals below do.
    std::string_view path;  // the first segment is the name of the service
    EHttpMethodType method;
    EQueue queue;
};

// The body of a GET request, or an answer without a record.
struct Nothing {};

// An answer whose type depends on the request, so the caller has to parse it.
struct AnyRecord {
    std::string json;
};

// A route defines the types of its request and answer, so that neither side can use a wrong one.
template<class B, class A> struct Route : RouteInfo {
    using Body = B;
    using Answer = A;

    // The method follows from the body type: Route<Nothing, BackendUser> is a GET,
    // Route<BackendString, Nothing> a POST. So GET only says that there is no body; whether a
    // request may be repeated is told by its queue.
    Route(std::vector<RouteInfo>& all, std::string_view path, EQueue queue)
        : RouteInfo{path, std::is_same_v<B, Nothing> ? EHttpMethodType::GET : EHttpMethodType::POST, queue} {
        // Copies the RouteInfo part alone, which is complete by now because the base is
        // constructed before this body runs. The list holds copies, so it does not depend on the
        // route's address.
        all.push_back(*this);
    }
};

// Every request of the game.
class Routes {
    // The first parameter is the answer here but the body in Post: Get<BackendUser> receives a
    // user, Post<BackendUser> would send one.
    template<class Answer = Nothing> using Get = Route<Nothing, Answer>;
    template<class Body, class Answer = Nothing> using Post = Route<Body, Answer>;
    template<class T> using Value = BackendGenericValue<T>;
    template<class T> using List = Value<std::vector<T>>;
    template<class A, class B> using Pair = BackendGenericPair<A, B>;
    template<class A, class B, class C> using Triple = BackendGenericTriple<A, B, C>;
    using Text = std::string;
    using Ids = std::vector<int>;
    using UserAndClan = Pair<BackendUser, BackendClan>;
    using ClanAndReward = Pair<BackendClan, BackendRewardResult>;
    using enum EQueue;

public:
    // Has to stay the first data member: the routes below append to it in their constructors, and
    // a vector declared after them would not exist yet at that time.
    std::vector<RouteInfo> all;

    // Accounts
    Get<> version{all, "version", Ordered};  // the game's version is appended as another segment
    Post<BackendLoginRequestData, BackendLoginResponse> login{all, "user/login", Ordered};
    Get<BackendUser> getUser{all, "user/get", Ordered};
    Get<BackendUser> updateAds{all, "user/updateads", Ordered};
    // Three texts of one type, so the compiler does not notice if a caller swaps two of them.
    Post<Triple<Text, Text, Text>, BackendCloudData> getByAccount{all, "user/getbyaccount", Ordered};
    Post<BackendStringPair> updateAccount{all, "user/updateaccount", Ordered};
    Post<BackendUserDeviceInfo> updateDeviceInfo{all, "user/updatedeviceinfo", Ordered};
    // Parallel, so it may overtake the ordered requests around it and must not depend on their
    // order.
    Post<BackendString> updateCorvalAttributes{all, "user/updatecorvalattributes", Parallel};
    Post<Pair<Text, bool>, Pair<BackendUser, Text>> setName{all, "user/setname", Ordered};
    Post<IntPair> updateTutorialProgress{all, "user/updateTutorialProgress", Ordered};
    // The answer's type depends on the request, so the caller receives the JSON itself and picks
    // the type to parse.
    Post<BackendCheatData, AnyRecord> cheat{all, "admin/cheat", Ordered};

    // Heroes and spells
    Post<BackendString> setHero{all, "user/sethero", Ordered};
    Post<Triple<int, int, int>> setEmote{all, "user/setemote", Ordered};
    Post<StringIntPair> setSkin{all, "hero/setskin", Ordered};
    Post<BackendBuySkinFragmentRequest, BackendRewardResult> buySkinFragment{all, "hero/buyskinfragment", Ordered};
    Post<StringIntPair, BackendUser> upgradeSpell{all, "spelltree/upgradespell", Ordered};
    Post<StringIntPair, BackendRewardResult> unlockSpellWithTokens{all, "spelltree/unlockspellwithtokens", Ordered};
    // Takes a list, so conversions for several heroes fit in one request; each entry has its own
    // heroId.
    Post<List<BackendSpellConversionData>, BackendRewardResult> convertSpellPoints{all, "spelltree/convertspellpoints",
                                                                                   Ordered};
    Post<Triple<Text, int, Ids>> setSelectedSpells{all, "spelltree/setselectedspells", Ordered};

    // Rewards and quests
    Post<BackendString, BackendRewardResult> collectMapReward{all, "reward/collectmapreward", Ordered};
    Post<BackendString, BackendRewardResult> collectAchievementReward{all, "reward/collectachievementreward", Ordered};
    Get<BackendRewardResult> collectFriendBonus{all, "reward/collectfriendbonus", Ordered};
    Get<BackendRewardResult> collectIdleReward{all, "reward/collectidlereward", Ordered};
    Get<BackendRewardResult> collectWinCountReward{all, "reward/collectwincountreward", Ordered};
    Post<BackendString, BackendUser> generateEndgameReward{all, "reward/generateendgamereward", Ordered};
    Post<Pair<Text, Ids>> startQuest{all, "quest/start", Ordered};
    Post<StringIntPair, BackendRewardResult> speedUpQuest{all, "quest/speedup", Ordered};
    Post<BackendString, BackendUser> questAdBonus{all, "quest/adbonus", Ordered};

    // Matches
    Post<BackendMatchRewardRequestData, BackendMatchReward> matchReward{all, "reward/match", Ordered};
    // Unlike matchReward, which can do with a match id alone, this has to bring the opponent and
    // the result along.
    Post<BackendOfflineMatchResult, BackendMatchReward> offlineMatchReward{all, "reward/offlinematch", Ordered};
    Get<BackendUser> matchLeft{all, "match/left", Ordered};
    Get<> abortMatch{all, "match/abort", Ordered};
    Post<Value<float>> updateBossDamage{all, "match/updatebossdamage", Ordered};
    // Being parallel, it has to be harmless when the same replay is sent twice.
    Post<BackendStringPair> uploadReplay{all, "match/replay", Parallel};
    Post<BackendStringPair, BackendMatch> getMatch{all, "match/get", Parallel};
    Get<BackendMatchList> getPopularMatches{all, "match/getpopular", Parallel};
    Get<BackendMatchList> getRecentMatches{all, "match/getrecent", Parallel};
    Post<BackendString> matchWatched{all, "match/watched", Parallel};

    // The shop
    Post<BackendPackagePurchase, BackendRewardResult> buyPackage{all, "shop/buypackage", Ordered};
    Post<BackendIAPData, BackendIAPResponse> buyIap{all, "shop/buyiap", Ordered};
    Get<BackendRewardResult> collectHeroKeys{all, "shop/collectherokeys", Ordered};
    Post<IntPair, BackendRewardResult> collectAdReward{all, "shop/collectadreward", Ordered};

    // Live events
    Post<BackendStringList, BackendEventList> getActiveEvents{all, "event/getactive", Ordered};
    Post<BackendStringPair, BackendEvent> getEvent{all, "event/get", Ordered};
    Get<BackendEventList> getPromotions{all, "event/getpromotions", Parallel};
    Post<BackendOfferPurchase, BackendRewardResult> buyPromotion{all, "event/buypromotion", Ordered};
    Post<StringIntPair, Pair<BackendUser, BackendEvent>> buyGameEventLevel{all, "event/buygameeventlevel", Ordered};
    Post<Triple<Text, int, int>, Pair<BackendEvent, BackendRewardResult>> collectGameEventReward{
        all, "event/collectgameeventreward", Ordered};
    Post<BackendGameActionList, BackendEventList> captureGameAction{all, "event/capturegameaction", Ordered};

    // Clans
    Post<Pair<Text, BackendClanModifyData>, UserAndClan> createClan{all, "clan/create", Ordered};
    Post<BackendStringPair, UserAndClan> joinClan{all, "clan/join", Ordered};
    Get<> leaveClan{all, "clan/leave", Ordered};
    Post<BackendClanModifyData> modifyClan{all, "clan/modify", Ordered};
    Post<StringIntPair, BackendClan> getClan{all, "clan/get", Parallel};
    Post<BackendClanFilter, BackendClanList> findClans{all, "clan/find", Parallel};
    Post<Value<int>, BackendClanList> getTopClans{all, "clan/gettopclans", Parallel};
    // The number comes first here, the reverse of the StringIntPair in getClan.
    Post<Pair<int, Text>> setMemberLevel{all, "clan/setmemberlevel", Ordered};
    Post<StringIntPair, UserAndClan> requestSpellPoints{all, "clan/requestspellpoints", Ordered};
    Post<Triple<Text, int, int>, ClanAndReward> shareSpellPoints{all, "clan/sharespellpoints", Ordered};
    Get<ClanAndReward> collectSpellPoints{all, "clan/collectspellpoints", Ordered};

    // Friends, rankings and messages
    Post<BackendFriendRequest, Pair<BackendFriend, BackendPlayerScore>> addFriend{all, "social/addfriend", Ordered};
    Post<BackendString, BackendUser> removeFriend{all, "social/removefriend", Ordered};
    Get<BackendFriendList> getFriendList{all, "social/getfriendlist", Parallel};
    Post<BackendStringList, BackendFriendList> addFacebookFriends{all, "social/addfacebookfriends", Ordered};
    Post<BackendFriend> updateFriend{all, "social/updatefriend", Ordered};
    Post<BackendString, BackendPublicProfileResponse> getPublicProfile{all, "social/getpublicprofile", Parallel};
    Post<BackendStringList, BackendPlayerScoreList> getTopPlayerList{all, "social/gettopplayerlist", Parallel};
    // Ordered, unlike getTopPlayerList, so it is sent after the ordered requests before it, for
    // example a match report that is still waiting.
    Post<BackendLeaderboardSettings, BackendPlayerScoreList> getPlayerListByScore{all, "social/getplayerlistbyscore",
                                                                                  Ordered};
    Post<BackendString, BackendRewardResult> readMessage{all, "social/readmessage", Ordered};
};

// Constructed during static initialization in one source file. Initializers of globals in other
// source files must not read it, because the order between source files is not fixed.
extern const Routes routes;

}
