/*
 * Builds the localized sentence for a feed message. GetFeedText visits the event with a Sentence,
 * which looks up the names of heroes, spells and other definitions and passes them to a label as
 * its parts. A missing part makes the whole sentence null, and GetFeedText then replaces it with a
 * general text that needs only the sender's name. Most sentences go through Say, which chooses
 * between the wording for the local player and the one for others.
 */
#include "social/feed/player_feed_texts.h"

#include "match/spells/spell_details.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/progress_definitions.h"
#include "player/shared/player_name_helper.h"

namespace quintara::social {

using engine::Format;
using player::SentName;
using ui::LocalizedNumber;
using ui::LocalizedText;
using ui::SharedText;

namespace {

// Localized names of definitions; null for an unknown id.
SharedText HeroName(int id) {
    const auto* const hero = player::Database().characterDatabase.GetCharacter(id);
    return hero ? SharedText(LocalizedText(hero->details.characterName)) : SharedText();
}
SharedText HeroSubtitle(int id) {
    const auto* const hero = player::Database().characterDatabase.GetCharacter(id);
    return hero ? SharedText(LocalizedText(hero->details.characterSubtitle)) : SharedText();
}
SharedText SkinName(int heroId, int skinId) {
    const auto* const hero = player::Database().characterDatabase.GetCharacter(heroId);
    // The skin is only searched if the hero is known, so an unknown hero and an unknown skin both
    // end in null.
    const auto* const skin = hero ? hero->GetSkin(skinId, false) : nullptr;
    return skin ? SharedText(LocalizedText(skin->skinName)) : SharedText();
}
SharedText SpellName(int id) {
    const auto* const spell = player::Database().spellDatabase.GetSpell(id);
    return spell ? SharedText(LocalizedText(spell->description->name)) : SharedText();
}
SharedText AreaName(int id) {
    const auto* const area = player::Database().GetAreaDefinition(id);
    return area ? SharedText(LocalizedText(area->areaName)) : SharedText();
}
SharedText StatName(player::EPlayerStatTypes type) {
    const auto* const stat = player::Database().achievementDatabase.GetDefinition(type);
    return stat ? SharedText(LocalizedText(stat->statName)) : SharedText();
}
SharedText SeasonName(int month) {
    // The range is checked before the key is built, because the number comes from another game.
    // Month 3 gives label_season_month3, while 0 or 13 gives null instead of a key without a text.
    return month >= 1 && month <= 12 ? SharedText(LocalizedText(Format("label_season_month{0}", month))) : SharedText();
}

// A visitor that returns the sentence for each kind of event, or null if one of its parts is missing.
class Sentence {
public:
    // isLocal is computed from localTag, so localTag must stay declared before it: members are
    // initialized in the order of their declaration, not in the order of this list.
    explicit Sentence(const PlayerFeedMessage& message)
        : message(message),
          localTag(player::LocalUser().playerTag),
          isLocal(message.senderTag == localTag) {}

    SharedText operator()(const NameChangePlayerFeedEvent& event) const {
        if (isLocal) return LocalizedText("label_msg_local_nameChangeFeedCell", SentName(event.newName));
        return LocalizedText("label_msg_nameChangeFeedCell", SentName(event.previousName), SentName(event.newName));
    }
    SharedText operator()(const AchievementPlayerFeedEvent& event) const {
        return Say("achievement", event.milestone, StatName(event.playerStatType));
    }
    SharedText operator()(const FriendAddedPlayerFeedEvent& event) const {
        // Three views of one event: if A adds B, A's game uses the local text with B's name, B's
        // game uses this text with A's name, and the game of a third player names both.
        if (!isLocal && event.playerTag == localTag) {
            return LocalizedText("label_msg_you_friendAddedFeedCell", SentName(message.senderName));
        }
        return Say("friendAdded", SentName(event.playerName));
    }
    SharedText operator()(const HeroUnlockPlayerFeedEvent& event) const {
        return Say("heroUnlock", HeroName(event.heroDefinitionId), HeroSubtitle(event.heroDefinitionId));
    }
    SharedText operator()(const SkinUnlockPlayerFeedEvent& event) const {
        return Say("skinUnlock", SkinName(event.heroDefinitionId, event.skinDefinitionId),
                   HeroName(event.heroDefinitionId));
    }
    SharedText operator()(const SpellUnlockPlayerFeedEvent& event) const {
        // Without the spell's name the singular text still holds, so an unknown spell id does no
        // harm here. Only the hero has to be known.
        if (event.spells.size() == 1) return Say("spellUnlock", HeroName(event.heroDefinitionId));
        return Say("spellUnlockBatch", Number(event.spells.size()), HeroName(event.heroDefinitionId));
    }
    SharedText operator()(const AreaUnlockPlayerFeedEvent& event) const {
        return Say("areaUnlock", AreaName(event.areaDefinitionId));
    }
    SharedText operator()(const HeroLevelUpPlayerFeedEvent& event) const {
        return Say("heroLevelUp", Number(event.newLevel), HeroName(event.heroDefinitionId));
    }
    SharedText operator()(const SpellLevelPlayerFeedEvent& event) const {
        return Say("spellLevel", SpellName(event.spellDefinitionId), HeroName(event.heroDefinitionId), event.level);
    }
    SharedText operator()(const HeroRankPlayerFeedEvent& event) const {
        return Say("heroRank", event.previousRank, event.rank, HeroName(event.heroDefinitionId));
    }
    SharedText operator()(const EmoteUnlockPlayerFeedEvent& event) const {
        return event.emoteIds.size() == 1 ? Say("emoteUnlock") : Say("emoteUnlockBatch", Number(event.emoteIds.size()));
    }
    // Tells the result from the sender's side. A player with the sender's tag becomes the sender
    // and any other player the opponent, so with more than two players the last of the others is
    // named. If either side is missing, the sentence is null.
    SharedText operator()(const MatchPlayerFeedEvent& event) const {
        const player::MatchPlayerData *sender = nullptr, *opponent = nullptr;
        for (const auto& player : event.match.players) {
            (player.playerTag == message.senderTag ? sender : opponent) = &player;
        }
        if (!sender || !opponent) return {};
        switch (sender->result) {
            case match::EMatchResults::Victory:
                return Say("victory_match", SentName(opponent->playerName));
            case match::EMatchResults::Draw:
                return Say("draw_match", SentName(opponent->playerName));
            case match::EMatchResults::Defeat:
                return Say("defeat_match", SentName(opponent->playerName));
        }
        // Reached if the result is none of the cases above, which is possible because the value
        // may come from another game's message.
        return {};
    }
    SharedText operator()(const HighLevelOpponentMatchPlayerFeedEvent& event) const {
        if (event.matches.size() < 2) return Say("highLevelOpponent");
        return Say("multi_highLevelOpponent", static_cast<int>(event.matches.size()));
    }
    SharedText operator()(const ClanJoinedPlayerFeedEvent& event) const {
        return Say("clanJoined", SentName(event.clanName));
    }
    SharedText operator()(const ClanLeftPlayerFeedEvent& event) const {
        return Say("clanLeft", SentName(event.clanName));
    }
    SharedText operator()(const ClanCreatedPlayerFeedEvent& event) const {
        return Say("clanCreated", SentName(event.clanName));
    }
    SharedText operator()(const ReplaySharePlayerFeedEvent& event) const {
        const auto count = static_cast<int>(event.matches.size());
        // The texts for several replays are chosen by hand because their keys have another word
        // order: Say would put "local" before "multi", but here "multi" comes first.
        if (count < 2) return Say("replayShare");
        if (isLocal) return LocalizedText("label_msg_multi_local_replayShareFeedCell", count);
        return LocalizedText("label_msg_multi_replayShareFeedCell", SentName(message.senderName), count);
    }
    SharedText operator()(const DeckSharePlayerFeedEvent& event) const {
        return Say("deckShare", HeroName(event.deck.heroDefinitionId));
    }
    SharedText operator()(const SeasonResultPlayerFeedEvent& event) const {
        return Say("seasonResult", event.rank, SeasonName(event.month));
    }
    SharedText operator()(const SeasonResultBatchPlayerFeedEvent& event) const {
        // The text is about a season with the results of several players, so it names no sender
        // and has no local variant. Say would demand both.
        const SharedText season = SeasonName(event.month);
        return season ? LocalizedText("label_msg_seasonResultBatchFeedCell", season) : SharedText();
    }
    SharedText operator()(const MatchBatchPlayerFeedEvent&) const { return {}; }  // its cell shows names and a score

private:
    // Converts sizes to int and formats them as a text part, whereas plain int parts are handed to
    // the label as they are.
    static SharedText Number(auto value) { return LocalizedNumber(static_cast<int>(value)); }
    static bool IsMissing(const SharedText& part) { return !part; }
    // A number counts as present whatever its value, so 0 does not suppress a sentence.
    static bool IsMissing(int) { return false; }

    // Returns null if a part is missing, so that no sentence appears with a gap. Otherwise the
    // name in the key depends on the reader: "areaUnlock" gives label_msg_local_areaUnlockFeedCell
    // for the local player and label_msg_areaUnlockFeedCell for others. The second form gets the
    // sender's name as an additional first part, so the area is part one in the local text and
    // part two in the other. Both labels must exist for each word that is passed. Without parts
    // the check is false and the label is used directly.
    template<class... P> SharedText Say(std::string_view what, const P&... parts) const {
        if ((IsMissing(parts) || ...)) return {};
        if (isLocal) return LocalizedText(Format("label_msg_local_{0}FeedCell", what), parts...);
        return LocalizedText(Format("label_msg_{0}FeedCell", what), SentName(message.senderName), parts...);
    }

    // Only references are kept, so a Sentence must not outlive the message. GetFeedText uses it as
    // a temporary within one visit.
    const PlayerFeedMessage& message;
    const std::string& localTag;
    const bool isLocal;
};

}

ui::SharedText GetFeedText(const PlayerFeedMessage& message) {
    const SharedText text = std::visit(Sentence(message), message.event);
    // Also the result for a match batch, whose sentence is null by design.
    return text ? text : LocalizedText("label_msg_unknownFeedCell", SentName(message.senderName));
}

}
