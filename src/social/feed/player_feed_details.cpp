/*
 * Picks a dialog or signal by the type of the message's event, with std::visit calling the fitting
 * overload of DetailsOpener. Kinds without an overload of their own lead to the sender's profile.
 * Hero and spell ids are looked up first, and nothing opens if that fails. Matches go through two
 * helpers that copy them, so the dialogs don't depend on the message.
 */
#include "social/feed/player_feed_details.h"

#include "core/messaging/global_context.h"
#include "match/spells/spell_category_definition.h"
#include "meta/profile/show_player_profile.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/spell_deck_signals.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/shared/player_name_helper.h"
#include "replays/play_replay.h"
#include "replays/replay_dialog.h"
#include "social/clans/clan_signals.h"
#include "social/feed/player_feed_texts.h"
#include "social/rankings/ranking_dialog_context.h"

namespace quintara::social {

namespace {

using core::GlobalContext::GetSignal;
using meta::ShowPlayerProfileData;

class DetailsOpener {
public:
    explicit DetailsOpener(const PlayerFeedMessage& message)
        : sender(message.senderTag),
          senderName(message.senderName) {}

    // A closer overload is preferred to this one, so it takes just the remaining kinds. A new kind
    // compiles without further work and ends up here.
    void operator()(const auto&) const { meta::ShowPlayerProfile(sender); }

    void operator()(const AchievementPlayerFeedEvent& event) const {
        GetSignal<meta::ShowPlayerProfileSignal>().Dispatch(
            ShowPlayerProfileData::Tag(sender, meta::EPlayerProfileTabs::Achievements)
                .WithAchievement(event.playerStatType));
    }
    void operator()(const FriendAddedPlayerFeedEvent& event) const {
        // Shows the other person: the sender if he added the local player, otherwise the player
        // who was added.
        meta::ShowPlayerProfile(event.playerTag == player::LocalUser().playerTag ? sender : event.playerTag);
    }
    void operator()(const SkinUnlockPlayerFeedEvent& event) const {
        // The dialog needs the local player's own hero, so nothing opens while that hero is
        // locked.
        player::Hero* const hero = player::LocalUser().heroStorage.GetUnlockedHero(event.heroDefinitionId);
        if (hero) ui::OpenDialog(std::make_shared<meta::SkinDialogContext>(*hero, event.skinDefinitionId));
    }
    void operator()(const SpellLevelPlayerFeedEvent& event) const {
        const auto* const hero = player::Database().characterDatabase.GetCharacter(event.heroDefinitionId);
        const auto* const spell = player::Database().spellDatabase.GetSpell(event.spellDefinitionId);
        if (!hero || !spell) return;
        // The level comes from the message and may be out of range: with a maximum of 20, 0
        // becomes 1 and 35 becomes 20. std::clamp needs a maximum of at least 1.
        const int level = std::clamp(event.level, 1, spell->category->GetMaxSpellLevel());
        ui::OpenDialog(std::make_shared<meta::SpellDetailsDialogContext>(*hero, *spell, level));
    }

    void operator()(const MatchPlayerFeedEvent& event) const { ShowMatch(event.match, true); }
    void operator()(const HighLevelOpponentMatchPlayerFeedEvent& event) const {
        // One match opens directly. An empty list goes to the list dialog, like a longer one.
        if (event.matches.size() == 1) return ShowMatch(event.matches.front(), true);
        ShowMatches(event.matches, true, sender, player::SentName(senderName));
    }
    void operator()(const ReplaySharePlayerFeedEvent& event) const {
        // Unlike the match messages, shared replays don't force the result to be displayed.
        if (event.matches.size() == 1) return ShowMatch(event.matches.front(), false);
        ShowMatches(event.matches, false, sender,
                    ui::LocalizedText("label_sharedReplays_ReplayDialog", player::SentName(senderName)));
    }
    void operator()(const MatchBatchPlayerFeedEvent& event) const {
        // The title needs two names, and the event may lack matches or players.
        if (event.matches.empty() || event.matches.front().players.size() < 2) return;
        const auto& players = event.matches.front().players;
        // Takes the first player instead of the sender as the target, because a run can contain
        // reports from both players.
        ShowMatches(event.matches, true, players[0].playerTag,
                    ui::LocalizedText("label_matchBatchTitle_ReplayDialog", player::SentName(players[0].playerName),
                                      player::SentName(players[1].playerName)));
    }

    // Covers the clan events of all type values. Being more specialised, it wins over the general
    // template above.
    template<EPlayerFeedEvents type> void operator()(const ClanPlayerFeedEvent<type>& event) const {
        GetSignal<ShowClanDetailsSignal>().Dispatch({event.clanTag, ""});
    }
    void operator()(const DeckSharePlayerFeedEvent& event) const {
        GetSignal<meta::ShowSpellDeckSignal>().Dispatch(std::make_shared<meta::SharedSpellDeck>(event.deck));
    }
    void operator()(const SeasonResultBatchPlayerFeedEvent&) const {
        ui::OpenDialog(std::make_shared<RankingDialogContext>(player::ELeaderboardType::HallOfFame));
    }

private:
    void ShowMatch(const player::MatchData& match, bool forceResultDisplay) const {
        const auto details = std::make_shared<replays::ReplayDetailsDialogContext>();
        // The dialog gets its own copy, since the event belongs to the message and may be gone
        // while the dialog is open.
        details->match = std::make_shared<player::MatchData>(match);
        details->targetPlayerTag = sender;
        details->forceResultDisplay = forceResultDisplay;
        ui::OpenDialog(details);
    }
    // Static because the target is passed in: for a run of matches it need not be the sender.
    static void ShowMatches(const std::vector<player::MatchData>& matches, bool forceResultDisplay,
                            const std::string& targetPlayer, ui::SharedText title) {
        const auto list = std::make_shared<replays::ReplayDialogContext>();
        list->contentTitle = std::move(title);
        for (const auto& match : matches) list->matches.push_back(std::make_shared<player::MatchData>(match));
        list->targetPlayer = targetPlayer;
        list->forceResultDisplay = forceResultDisplay;
        ui::OpenDialog(list);
    }

    // References into the message, so an opener must not outlive it. ShowFeedDetails creates and
    // uses one within a single call.
    const std::string &sender, &senderName;
};

}

void ShowFeedDetails(const PlayerFeedMessage& message) { std::visit(DetailsOpener(message), message.event); }

}
