/*
 * Supplies the data behind profiles: live answers about the local user, and the statistics and
 * matches of a profile screen. `UserProfile` stores nothing and asks the user on each call, so
 * after a change of the active hero the next call describes the new one. `PublicProfile` creates
 * its statistics once, in the constructor, and its lookups then search them linearly.
 */
#include "player/player_profile.h"

#include <algorithm>

#include "match/spells/spell_card.h"
#include "player/game_database.h"
#include "player/match_data.h"
#include "player/shared/clan.h"
#include "player/shared/player_stat.h"
#include "player/user.h"

namespace quintara::player {

// Null leaves the name and icon at their defaults, so the result equals a default-constructed
// `ClanInfo`.
ClanInfo::ClanInfo(const Clan* clan) : hasClan(clan) {
    if (!clan) return;
    name = clan->name;
    icon = clan->icon;
}

std::string UserProfile::PlayerTag() const { return user.playerTag; }
std::string UserProfile::PlayerName() const { return user.PlayerName(); }
ClanInfo UserProfile::ClanInfo() const { return player::ClanInfo(user.clan.get()); }
int UserProfile::CharacterDefinitionId() const { return user.ActiveHero().Definition().Id(); }
int UserProfile::SkinId() const { return user.ActiveHero().ActiveSkin().Id(); }
int UserProfile::CharacterLevel() const { return user.ActiveHero().level; }
int UserProfile::Elo() const { return user.ActiveHero().elo; }
int UserProfile::AreaId() const { return user.areaDefinitionId.Value(); }
EmoteDeck UserProfile::EmoteDeck() const { return user.ActiveHero().emoteStorage.Deck(); }

// Copies the cards, so that a match keeps the levels with which it began.
match::SpellCardDeck UserProfile::Deck() const {
    match::SpellCardDeck deck;
    for (const auto& card : user.ActiveHero().ActiveDeck().GetCardDeck())
        deck.Add(card->Level(), card->SpellDefinition());
    return deck;
}

PublicProfile::PublicProfile(bool isLocalPlayer) : isLocalPlayer(isLocalPlayer) {
    // Without a bound game database there are no authored statistics to read. The list then stays
    // empty, `GetStat` returns null and the achievement count is 0.
    if (!core::GlobalContext::Models().HasBinding<GameDatabaseModel>()) return;
    for (const PlayerStatDefinition* stat : Database().achievementDatabase.playerStats) {
        stats.push_back(std::make_unique<PlayerStat>(*stat, isLocalPlayer));
    }
}

// Defined here because the header only forward-declares `PlayerStat`, and destroying the
// `unique_ptr` elements needs the complete type.
PublicProfile::~PublicProfile() = default;

// The profile keeps ownership, so the pointer must not outlive it.
PlayerStat* PublicProfile::GetStat(EPlayerStatTypes type) {
    const auto found = std::ranges::find(stats, type, &PlayerStat::Type);
    return found == stats.end() ? nullptr : found->get();
}

MatchData* PublicProfile::GetMatch(const std::string& matchId) const {
    const auto found = std::ranges::find(matches, matchId, &MatchData::id);
    return found == matches.end() ? nullptr : found->get();
}

std::vector<PlayerStat*> PublicProfile::GetAchievements() {
    std::vector<PlayerStat*> achievements;
    for (const auto& stat : stats) {
        if (stat->HasMilestones()) achievements.push_back(stat.get());
    }
    return achievements;
}

int PublicProfile::GetCollectableAchievementCount() const {
    return static_cast<int>(std::ranges::count_if(stats, &PlayerStat::IsRewardCollectable));
}

}
