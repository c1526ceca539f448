/*
 * Creates, changes, finds and ranks clans, and moves players in and out of them. A clan's own data
 * is a JSON document in its database row, while membership, level and spell requests are kept in
 * the members' accounts. The database derives member count and score from the saved accounts, so
 * changes in memory must be saved before a query can see them. Players come in through Enter and
 * go out through Leave. Changes to the members of a clan that lives on end in CountMemberChange,
 * which raises its version and replaces a banned leader.
 */
#include "server/clans.h"

#include <algorithm>

#include "app/context/find_by_id.h"
#include "backend/shared/rules.h"
#include "engine/secrets.h"
#include "engine/text.h"
#include "engine/unicode.h"
#include "player/shared/clan_icon_database.h"
#include "server/economy.h"
#include "server/game_events.h"
#include "server/settings.h"
#include "server/timers.h"
#include "server/users.h"

namespace quintara::server {

using namespace backend;
using enum EBackendErrorCode;

namespace {

// The order counts: Apply accepts the range from Public to Closed, and the query in FindClans
// writes Public as 0.
enum EStatus { Public, Private, Closed };  // as in player::EClanStatus

// In UTF-16 units, so a character outside the basic plane counts twice.
constexpr std::size_t maxDescriptionLength = 400;
constexpr int maxFoundClans = 50, maxRankedClans = 100;
constexpr int goodbyeSeconds = 45;  // a game waits almost as long for the answer to its request

// A clan with the columns that the database calculates from its members' accounts.
struct ClanRow {
    // Needs the columns document, member_count and score in exactly this order, so each query
    // whose rows end up here must select them that way. The score is limited to the range of int.
    explicit ClanRow(const Store::Row& row)
        : memberCount(static_cast<int>(row.Number(1))),
          score(rules::Saturated(row.Number(2))) {
        engine::FromJson(clan, row.Text(0));
    }

    // Leaves out the token, the earned banner parts and the member list, which ReadClan adds for a
    // single clan. Times are stored in seconds and sent in milliseconds, so 1700000000 becomes
    // 1700000000000.
    BackendClan ToBackend() const {
        return {.tag = clan.tag,
                .clanDisplayName = clan.name,
                .description = clan.description,
                .createdAtTimestamp = clan.createdAt * 1000,
                .clanStatus = clan.status,
                .clanRegion = clan.region,
                .requiredScore = clan.requiredScore,
                .icon = clan.icon,
                .score = score,
                .memberCount = memberCount,
                .maxMemberCount = rules::maxClanMembers,
                .memberVersion = clan.memberVersion};
    }

    Clan clan;
    int memberCount, score;
};

void SaveClan(Call& call, const Clan& clan) {
    // The fields that queries filter by are stored a second time as columns, and both copies are
    // written together so that they cannot differ. Updating in place, rather than deleting and
    // inserting, keeps the rowid, by which the lists of clans order equal scores.
    call.store.Run(
        "INSERT INTO clans (tag, name, region, status, required_score, document) VALUES (?, ?, ?, ?, ?, ?)"
        " ON CONFLICT DO UPDATE SET name = excluded.name, region = excluded.region, status = excluded.status,"
        " required_score = excluded.required_score, document = excluded.document",
        {clan.tag, clan.name, clan.region, clan.status, clan.requiredScore, engine::ToJson(clan)});
}

BackendClanMember ToBackendMember(const Call& call, const Account& account) {
    BackendClanMember member{
        .tag = account.tag, .scoreObject = ToBackendScore(call, account), .level = account.clan.level};
    if (const auto& request = account.clan.request) {
        // The end is sent as the time left, but the creation as a point in time in milliseconds.
        member.spellPointRequest = {request->heroId,
                                    request->spellSlotId,
                                    request->requested,
                                    request->received,
                                    TimeLeft(call, request->endsAt),
                                    request->createdAt * 1000};
    }
    return member;
}

// Beyond the parts that all clans may use for their banners.
BackendClanIconStorage EarnedParts(const Call& call, const std::string& clanTag) {
    const auto rows = call.store.Run("SELECT best_score FROM clans WHERE tag = ?", {clanTag});
    // Prizes are compared with the score per place, counting empty places too. If a clan had 50
    // places, a best_score of 100000 would give 2000 and earn the prizes up to that score. A clan
    // that is still being created has no row yet and counts as 0.
    const std::int64_t score = rows.empty() ? 0 : rows[0].Number(0) / rules::maxClanMembers;
    // A prize lists parts of all kinds together, so each call keeps just the ids that exist among
    // the parts of its own kind.
    const auto earned = [&](const auto& parts) {
        std::vector<int> ids;
        for (const auto& prize : Economy().bannerPrizes) {
            if (score < prize.score) continue;
            for (const int id : prize.parts) {
                if (app::FindById(parts, id)) ids.push_back(id);
            }
        }
        return ids;
    };
    const player::ClanIconStorage& parts = call.database.clanIconDatabase->earnedIconStorage;
    return {earned(parts.gradients), earned(parts.emblems), earned(parts.icons), earned(parts.gems)};
}

// With all members. Only they get the token.
BackendClan ReadClan(Call& call, const std::string& tag, bool isMember) {
    call.Save();  // the database calculates the member count from saved accounts
    const auto rows = call.store.Run("SELECT document, member_count, score FROM clans WHERE tag = ?", {tag});
    Require(!rows.empty(), NotExisting);
    const ClanRow row(rows[0]);
    BackendClan record = row.ToBackend();
    record.iconStorage = EarnedParts(call, tag);
    if (isMember) record.token = row.clan.token;
    // Without the second condition, SQLite could not use the index of clans, which has no rows for players without one.
    for (const auto& member :
         call.store.Run("SELECT document FROM accounts WHERE clan = ? AND clan != '' ORDER BY rowid", {tag})) {
        record.memberList.push_back(ToBackendMember(call, call.Peek(member.Text(0))));
    }
    return record;
}

// Changes only the object in memory, so the caller has to save it. All conditions come before the
// first assignment, which means that refused settings leave the clan untouched.
void Apply(const Call& call, Clan& clan, const BackendClanModifyData& settings) {
    Require(settings.status >= Public && settings.status <= Closed && settings.requiredScore >= 0);
    Require(engine::Utf16Length(settings.description) <= maxDescriptionLength);
    const auto& regions = *call.database.clanRegionDatabase;
    // Comparing the codes refuses an unknown region even if the lookup answers with some other
    // one.
    Require(regions.GetRegionByCode(settings.region).regionCode == settings.region);
    // A banner may stay as it is, even if its parts now need a higher score.
    if (settings.icon && engine::ToJson(*settings.icon) != engine::ToJson(clan.icon)) {
        const auto& [emblem, gem, icon, gradient] = *settings.icon;
        const auto allowed = call.database.clanIconDatabase->Collect(EarnedParts(call, clan.tag));
        Require(allowed.IsValidIcon({emblem, gem, icon, gradient}));
        clan.icon = *settings.icon;
    }
    clan.status = settings.status;
    clan.description = settings.description;
    clan.region = settings.region;
    clan.requiredScore = settings.requiredScore;
}

void Enter(Call& call, Account& account, const Clan& clan, int level) {
    ChangeEventTeams(call, account, meta::ETeamType::CLAN, clan.tag);
    account.clan.tag = clan.tag;
    account.clan.level = level;
    account.clan.request.reset();
    // Loads the clan from the database, raises its version and saves it. The clan passed in here
    // keeps the old version, so saving it afterwards would undo the count.
    CountMemberChange(call, clan.tag);
}

void Leave(Call& call, Account& account) {
    // The points are paid out before the membership ends, but no answer mentions them.
    BackendRewardResult untold;
    PayRequestedPoints(call, account, untold);
    ChangeEventTeams(call, account, meta::ETeamType::CLAN, account.id);
    const std::string tag = std::exchange(account.clan.tag, "");
    account.clan.level = 0;
    // Together with the time of leaving, this lets MayWriteToClan accept a goodbye for a short
    // while.
    account.clan.lastTag = tag;
    account.clan.leftAt = call.now;
    // The member count comes from saved accounts, so without this the leaving player would still
    // be counted and an empty clan would stay.
    call.Save();
    // The statement returns a row only if it deleted the clan. No row means that others remain and
    // need the new version, otherwise the clan's chat is deleted too.
    if (call.store.Run("DELETE FROM clans WHERE tag = ? AND member_count = 0 RETURNING tag", {tag}).empty())
        return CountMemberChange(call, tag);
    call.store.Run("DELETE FROM chat WHERE channel = ?", {"Clan_" + tag});
}

std::string NewToken() { return engine::RandomHex(12); }

std::string NewClanTag(Call& call) {
    // Draws again until no existing clan has the tag.
    for (;;) {
        const std::string tag = engine::RandomHex(10);
        if (!FindClan(call, tag)) return tag;
    }
}

decltype(routes.createClan)::Answer CreateClan(Call& call, const decltype(routes.createClan)::Body& body) {
    Account& account = call.Caller();
    Require(account.clan.tag.empty() && HasFeature(call, account, app::EFeatures::CLANS));
    Clan clan{.tag = NewClanTag(call), .token = NewToken(), .name = CheckName(body.valueOne)};
    clan.createdAt = call.now;
    Apply(call, clan, body.valueTwo);
    // A cost set for this account goes before the general one. Name and settings have been
    // accepted by now, so a bad one costs nothing.
    const int cost = account.clan.creationCost.value_or(RemoteConfig().clanConfig.creationCost);
    Spend(account, player::ERewardType::SOFT_CURRENCY, cost);
    // Must come before Enter, because CountMemberChange looks the clan up in the database and does
    // nothing if it is not there.
    SaveClan(call, clan);
    Enter(call, account, clan, rules::clanLeaderLevel);
    return {ToBackendUser(call, account), ToBackendClan(call, account)};
}

// The body has the clan's tag, and the token if the clan is private.
decltype(routes.joinClan)::Answer JoinClan(Call& call, const BackendStringPair& body) {
    Account& account = call.Caller();
    Require(account.clan.tag.empty() && HasFeature(call, account, app::EFeatures::CLANS));
    const auto rows = call.store.Run("SELECT document, member_count, score FROM clans WHERE tag = ?", {body.valueOne});
    Require(!rows.empty(), NotExisting);
    const ClanRow row(rows[0]);
    Require(row.clan.status != Closed, ClanClosed);
    // Closed clans are already refused, so the token matters for private ones only.
    Require(row.clan.status == Public || engine::IsSameSecret(body.valueTwo, row.clan.token), InvalidToken);
    Require(row.memberCount < rules::maxClanMembers, ClanFull);
    Require(Score(call, account) >= row.clan.requiredScore, ScoreTooLow);
    Enter(call, account, row.clan, 0);
    return {ToBackendUser(call, account), ToBackendClan(call, account)};
}

// A leader must hand over the leadership first, unless he is the last member.
void LeaveClan(Call& call) {
    Account& account = call.Caller();
    Require(!account.clan.tag.empty(), NoClanMember);
    const auto members = call.store.Run("SELECT member_count FROM clans WHERE tag = ?", {account.clan.tag});
    // The member count is looked at only for a leader, since anyone below that level may go at any
    // time.
    Require(account.clan.level < rules::clanLeaderLevel || members.at(0).Number(0) == 1);
    Leave(call, account);
}

void ModifyClan(Call& call, const BackendClanModifyData& body) {
    auto clan = ClanOf(call, call.Caller());
    Require(clan.has_value(), NoClanMember);
    Require(call.Caller().clan.level >= rules::clanOfficerLevel);
    Apply(call, *clan, body);
    SaveClan(call, *clan);
}

// Changes the clan's token, because the member knows the old one and could return with it.
void Remove(Call& call, Account& member) {
    Clan clan = ClanOf(call, member).value();
    clan.token = NewToken();
    // The new token must be saved before Leave, which may load the clan again to raise its
    // version. Saving this copy later would bring back the old version, or even a clan that Leave
    // has deleted.
    SaveClan(call, clan);
    Leave(call, member);
    member.clan.lastTag.clear();  // he has no farewell to send
}

// The body has the new level and the member's tag. Level -1 removes the member. `NoClanMember` is about the member, so
// a caller who has left the clan himself gets `NotExisting`.
void SetMemberLevel(Call& call, const decltype(routes.setMemberLevel)::Body& body) {
    const auto& [level, tag] = body;
    Account& account = call.Caller();
    Require(!account.clan.tag.empty(), NotExisting);
    Account* const member = call.FindByTag(tag);
    Require(member && member->clan.tag == account.clan.tag, NoClanMember);
    Require(rules::IsClanLevelChangeAllowed(account.clan.level, member->clan.level, level));
    // CountMemberChange would take the leadership away from a banned member again if another could
    // lead.
    Require(level < rules::clanLeaderLevel || !member->identity.isBanned);
    if (level == rules::kickedClanLevel) return Remove(call, *member);
    member->clan.level = level;
    // The caller steps down in the same call, so that handing over the leadership does not leave
    // two leaders.
    if (level == rules::clanLeaderLevel) account.clan.level = rules::clanOfficerLevel;
    CountMemberChange(call, account.clan.tag);
}

// The body also has the version of the member list that the game knows, but the game needs the whole list in any case.
BackendClan GetClan(Call& call, const StringIntPair& body) {
    return ReadClan(call, body.valueOne, body.valueOne == call.Caller().clan.tag);
}

// An empty text means that the filter is not set, so the given default applies. Text that is no
// number refuses the call instead of being ignored.
int ReadNumber(const std::string& text, int otherwise) {
    if (text.empty()) return otherwise;
    const auto number = engine::ParseNumber<int>(text);
    Require(number.has_value());
    return *number;
}

BackendClanList ToList(const std::vector<Store::Row>& rows) {
    BackendClanList clans;
    for (const Store::Row& row : rows) clans.value.push_back(ClanRow(row).ToBackend());
    return clans;
}

BackendClanList FindClans(Call& call, const BackendClanFilter& filter) {
    // An empty region matches all regions, and the bounds that are not set default to 0 and to a
    // full clan. With joinable set, only public clans remain that have a free place and whose
    // required score the caller reaches, so private ones are left out even if he knows their
    // token.
    return ToList(
        call.store.Run("SELECT document, member_count, score FROM clans"
                       " WHERE (?2 = '' OR region = ?2) AND score >= ?3 AND member_count BETWEEN ?4 AND ?5"
                       " AND (?6 = 0 OR (status = 0 AND member_count < ?7 AND required_score <= ?8))"
                       " AND instr(lower(name), ?1) > 0"
                       " ORDER BY score DESC, rowid LIMIT ?9",
                       {engine::ToLower(engine::TidyName(filter.name)), filter.region, ReadNumber(filter.minScore, 0),
                        ReadNumber(filter.minMember, 0), ReadNumber(filter.maxMember, rules::maxClanMembers),
                        filter.joinable, rules::maxClanMembers, Score(call, call.Caller()), maxFoundClans}));
}

BackendClanList GetTopClans(Call& call, const decltype(routes.getTopClans)::Body& body) {
    // SQLite takes a negative LIMIT as no limit at all. Larger numbers are cut, so 500 gives 100
    // clans.
    Require(body.value > 0);
    return ToList(call.store.Run("SELECT document, member_count, score FROM clans ORDER BY score DESC, rowid LIMIT ?",
                                 {std::min(body.value, maxRankedClans)}));
}

}

void Clan::Describe(engine::Description<Clan>& d) {
    // These names are the members of the stored documents, so renaming one would lose that value
    // for clans saved before.
    d.Field<&Clan::tag>("tag")
        .Field<&Clan::token>("token")
        .Field<&Clan::name>("name")
        .Field<&Clan::description>("description")
        .Field<&Clan::region>("region")
        .Field<&Clan::createdAt>("createdAt")
        .Field<&Clan::status>("status")
        .Field<&Clan::requiredScore>("requiredScore")
        .Field<&Clan::icon>("icon")
        .Field<&Clan::memberVersion>("memberVersion");
}

// Returns a copy of what is saved. Changes to it count only after SaveClan, and changes not yet
// saved are not seen here.
std::optional<Clan> FindClan(const Call& call, std::string_view tag) {
    const std::string document = call.store.Text("SELECT document FROM clans WHERE tag = ?", {tag});
    if (document.empty()) return std::nullopt;
    Clan clan;
    engine::FromJson(clan, document);
    return clan;
}

std::optional<Clan> ClanOf(const Call& call, const Account& account) {
    return account.clan.tag.empty() ? std::nullopt : FindClan(call, account.clan.tag);
}

BackendClan ToBackendClan(Call& call, const Account& account) {
    // The account is a member of this clan, so the answer includes the token. Without a clan it is
    // an empty record.
    return account.clan.tag.empty() ? BackendClan() : ReadClan(call, account.clan.tag, true);
}

BackendClanList JoinableClans(Call& call) { return FindClans(call, {.joinable = true}); }

// A banned leader can neither lead the clan nor hand it over, so he becomes a co-leader, and the member with the
// highest level and score leads. Nothing changes while all members are banned.
static void ReplaceBannedLeader(Call& call, const std::string& clanTag) {
    call.Save();  // the queries read saved accounts
    const auto best = call.store.Run(
        "SELECT tag, document ->> '$.clan.level' AS level FROM accounts WHERE clan = ? AND clan != ''"
        " AND NOT is_banned ORDER BY level DESC, score DESC, rowid LIMIT 1",
        {clanTag});
    // The highest level comes first, so if any member who is not banned leads already, he is this
    // row and nothing needs to change.
    if (best.empty() || best[0].Number(1) == rules::clanLeaderLevel) return;
    // The old leader steps down before the new one rises. With a banned leader and two officers,
    // he becomes an officer and the officer with the higher score leads.
    for (const Store::Row& leader :
         call.store.Run("SELECT tag FROM accounts WHERE clan = ? AND clan != '' AND document ->> '$.clan.level' = ?",
                        {clanTag, rules::clanLeaderLevel}))
        call.FindByTag(leader.Text(0))->clan.level = rules::clanOfficerLevel;
    call.FindByTag(best[0].Text(0))->clan.level = rules::clanLeaderLevel;
}

// Call this after changing a member, since it also saves the accounts. The clan is loaded before
// the leader is replaced, which is harmless because that changes accounts only. A tag without a
// clan is ignored.
void CountMemberChange(Call& call, const std::string& clanTag) {
    auto clan = FindClan(call, clanTag);
    if (!clan) return;
    ReplaceBannedLeader(call, clanTag);
    ++clan->memberVersion;
    SaveClan(call, *clan);
}

bool IsInClan(Store& store, std::string_view tag, std::string_view clanTag) {
    // An empty tag must be ruled out first, or it would match a player who is in no clan.
    return !clanTag.empty() && !store.Run("SELECT 1 FROM accounts WHERE tag = ? AND clan = ?", {tag, clanTag}).empty();
}

bool MayWriteToClan(Store& store, Moment now, std::string_view tag, std::string_view clanTag) {
    // Besides members, whoever left this clan at most 45 seconds ago may write: after leaving at
    // 1000 he may until 1045, but not at 1046. Removed members have no lastTag and are refused at
    // once.
    return IsInClan(store, tag, clanTag) ||
           !store
                .Run(
                    "SELECT 1 FROM accounts WHERE tag = ? AND document ->> '$.clan.lastTag' = ?"
                    " AND document ->> '$.clan.leftAt' >= ?",
                    {tag, clanTag, now - goodbyeSeconds})
                .empty();
}

void BindClans(Handlers& handlers) {
    handlers.Bind(routes.createClan, CreateClan);
    handlers.Bind(routes.joinClan, JoinClan);
    handlers.Bind(routes.leaveClan, LeaveClan);
    handlers.Bind(routes.modifyClan, ModifyClan);
    handlers.Bind(routes.setMemberLevel, SetMemberLevel);
    handlers.Bind(routes.getClan, GetClan);
    handlers.Bind(routes.findClans, FindClans);
    handlers.Bind(routes.getTopClans, GetTopClans);
}

}
