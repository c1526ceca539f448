/*
 * Builds the links that players share and handles them when one is opened. CreateRequest and
 * Handle of a class belong together: the parameter names written by one must be those read by the
 * other. Handle checks the parameters and leaves the rest to a menu action, which Schedule hands
 * to the MenuActionService. A link that lacks a required value is logged and dropped, except for a
 * spell deck, which goes on as an empty deck.
 */
#include "social/links/query_handlers.h"

#include <algorithm>
#include <memory>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/text.h"
#include "match/spells/spell_database_service.h"
#include "meta/menu/menu_action_service.h"
#include "meta/progression/decks/shared_spell_deck.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "social/friends/friend_signals.h"
#include "ui/dialogs/toast.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using ui::LocalizedText;

namespace {

core::IBrendixLogger& LinkLog() { return core::Logger<"QueryHandler">(); }

// Creates the action and, if it has to wait, tells the player with a toast. In another state than
// Scheduled it isn't waiting, so there is no notice.
template<class Action, class... A> void Schedule(A&&... arguments) {
    const auto actions = GetService<meta::MenuActionService>();
    const auto handle = actions->ScheduleAction(std::make_shared<Action>(std::forward<A>(arguments)...));
    if (actions->GetActionState(handle) != meta::EMenuActionState::Scheduled) return;
    core::GlobalContext::GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(LocalizedText("label_linkWaits_toast")));
}

}

ShareRequest AddFriendQueryHandler::CreateRequest() {
    const player::User& user = player::LocalUser();
    return {ShareKeys::AddFriend,
            LocalizedText("share_friendinvite_subject"),
            LocalizedText("share_friendinvite_text", user.PlayerName()),
            {{"tag", user.playerTag}, {"token", user.friendToken}}};
}

void AddFriendQueryHandler::Handle(const Query& query) {
    const std::string tag = query.GetParameter("tag"), token = query.GetParameter("token");
    // Only the tag is logged, here and below, not the token.
    if (tag.empty() || token.empty()) return LinkLog().LogDebug("Adding friend failed, tag: {0}", tag);
    LinkLog().LogDebug("AddFriend, tag: {0}", tag);
    // The action may run long after the link was read, so the lambda keeps its own copies of both
    // values.
    Schedule<meta::DelegatedMenuAction>(
        engine::Callback<>([tag, token] { core::GlobalContext::GetSignal<AddFriendSignal>().Dispatch(tag, token); }));
}

ShareRequest JoinClanQueryHandler::CreateRequest(const player::Clan& clan) {
    return {ShareKeys::JoinClan,
            LocalizedText("share_clanInvite_subject"),
            LocalizedText("share_clanInvite_text", clan.name),
            {{"tag", clan.tag}, {"token", clan.token}}};
}

void JoinClanQueryHandler::Handle(const Query& query) {
    const std::string tag = query.GetParameter("tag"), token = query.GetParameter("token");
    if (tag.empty() || token.empty()) return LinkLog().LogDebug("Joining clan failed, tag: {0}", tag);
    LinkLog().LogDebug("JoinClan, tag: {0}", tag);
    Schedule<meta::JoinClanMenuAction>(tag, token);
}

ShareRequest PlayerProfileQueryHandler::CreateRequest(const std::string& playerName, const std::string& playerTag) {
    return {ShareKeys::SharePlayerProfile,
            LocalizedText("share_playerProfile_subject"),
            LocalizedText("share_playerProfile_text", playerName),
            {{"tag", playerTag}}};
}

void PlayerProfileQueryHandler::Handle(const Query& query) {
    const std::string tag = query.GetParameter("tag");
    if (tag.empty()) return LinkLog().LogDebug("Showing profile failed: the link has no tag");
    Schedule<meta::ShowPlayerProfileMenuAction>(tag, meta::EPlayerProfileTabs::PlayerStats);
}

// An empty name selects a text that does without one. The version travels along with the match,
// and Handle refuses a link that lacks either.
ShareRequest ShowReplayQueryHandler::CreateRequest(const std::string& matchId, const std::string& version,
                                                   const std::string& playerName) {
    return {ShareKeys::ShareReplay,
            LocalizedText("share_replay_subject"),
            playerName.empty() ? LocalizedText("share_replay_nonLocal_text")
                               : LocalizedText("share_replay_text", playerName),
            {{"version", version}, {"match", matchId}}};
}

void ShowReplayQueryHandler::Handle(const Query& query) {
    const ReplayLink link{query.GetParameter("version"), query.GetParameter("match")};
    if (link.version.empty() || link.matchId.empty()) {
        return LinkLog().LogDebug("Showing replay failed: version: {0}, match: {1}", link.version, link.matchId);
    }
    LinkLog().LogDebug("OnShareReplay, version: {0}, match: {1}", link.version, link.matchId);
    Schedule<meta::ShowReplayMenuAction>(link);
}

ShareRequest SpellDeckQueryHandler::CreateRequest(const meta::SharedSpellDeck& deck) {
    const auto* const hero = player::Database().characterDatabase.GetCharacter(deck.heroDefinitionId);
    // The text below needs the hero's name, so an unknown hero ends the request with an exception.
    if (!hero) throw engine::Error(engine::Format("There is no hero {0}", deck.heroDefinitionId));
    std::string spells;
    for (const auto& card : deck.cards) {
        // Joins ids and levels with dashes, as ParseDeck expects: spell 12 at level 3 and spell 7
        // at level 1 give 12-3-7-1. The dash as separator rules out negative numbers. A deck
        // without cards gives an empty string, which Handle treats as invalid.
        spells += engine::Format(spells.empty() ? "{0}-{1}" : "-{0}-{1}", card->SpellDefinition()->Id(), card->Level());
    }
    return {ShareKeys::ShareSpellDeck,
            LocalizedText("share_spellDeck_subject"),
            LocalizedText("share_spellDeck_text", ui::SharedText(LocalizedText(hero->details.characterName)),
                          deck.playerName),
            {{"player", deck.playerName},
             {"hero", std::to_string(hero->Id())},
             {"level", std::to_string(deck.heroLevel)},
             {"s", std::to_string(deck.skinDefinitionId)},
             {"spells", spells}}};
}

// Returns an empty deck if a part is not a number. Throws if a level is missing or a spell is unknown.
static match::SpellCardDeck ParseDeck(std::string_view text) {
    std::vector<int> numbers;
    while (!text.empty()) {
        const std::string_view part = text.substr(0, text.find('-'));
        // Drops the part and its dash. From 12-3 the first pass takes 12 and leaves 3; the second
        // finds no dash, so min limits the cut to the one remaining character.
        text.remove_prefix(std::min(part.size() + 1, text.size()));
        const auto number = engine::ParseNumber<int>(part);
        if (!number) {
            LinkLog().LogDebug("Invalid spell deck.");
            // One bad part discards the whole deck, including the numbers already read.
            return {};
        }
        numbers.push_back(*number);
    }
    if (numbers.size() % 2 != 0) throw engine::Error("A spell has no level");
    match::SpellCardDeck deck;
    for (std::size_t i = 0; i < numbers.size(); i += 2) {
        const match::SpellDefinition* const spell = GetService<match::SpellDatabaseService>()->GetSpell(numbers[i]);
        if (!spell) throw engine::Error(engine::Format("There is no spell {0}", numbers[i]));
        // Keeps the level from the link within the spell's range: with a maximum of 10, 0 becomes
        // 1 and 99 becomes 10. The maximum must be at least 1, as clamp requires.
        deck.Add(std::clamp(numbers[i + 1], 1, spell->category->GetMaxSpellLevel()), spell);
    }
    return deck;
}

// Values that are missing or not numbers still lead to the action, so it must cope with an empty
// deck and an unknown hero. An exception from ParseDeck leaves this method instead, and nothing is
// scheduled.
void SpellDeckQueryHandler::Handle(const Query& query) {
    const std::string hero = query.GetParameter("hero"), spells = query.GetParameter("spells");
    const auto deck = std::make_shared<meta::SharedSpellDeck>();
    deck->playerName = query.GetParameter("player");
    deck->heroLevel = -1;
    if (hero.empty() || spells.empty()) {
        LinkLog().LogWarning("Share SpellDeck - Invalid parameters: HeroId = {0}, SpellIds = {1}!", hero, spells);
    } else {
        const auto heroId = engine::ParseNumber<int>(hero);
        if (!heroId) LinkLog().LogDebug("Invalid hero id '{0}'.", hero);
        deck->heroDefinitionId = heroId.value_or(-1);
        deck->cards = ParseDeck(spells);
        const auto* const definition = player::Database().characterDatabase.GetCharacter(deck->heroDefinitionId);
        const int maxLevel = definition ? definition->levelDefinition->MaximalCharacterLevel() : 0;
        // Caps the level at the hero's maximum: 80 with a maximum of 60 becomes 60. A level that
        // can't be read gives -1. For an unknown hero the maximum is 0, so level 5 becomes 0.
        deck->heroLevel = std::min(engine::ParseNumber<int>(query.GetParameter("level")).value_or(-1), maxLevel);
        deck->skinDefinitionId = engine::ParseNumber<int>(query.GetParameter("s")).value_or(0);
    }
    Schedule<meta::ShowSpellDeckMenuAction>(deck);
}

}
