/*
 * Provides profiles that answer from public fields, so that code written against `IPlayerProfile`
 * can use values from a record or a generated opponent. The getters return copies of the fields as
 * they are at the time of the call. Derived types add what their source needs, and whoever creates
 * a profile fills in the fields.
 */
#pragma once

#include "match/spells/spell_card.h"
#include "player/player_profile.h"

namespace quintara::match {
class BotDefinition;
}

namespace quintara::player {

// A profile with stored values.
struct PlayerProfileRecord : IPlayerProfile {
    std::string PlayerTag() const override { return playerTag; }
    std::string PlayerName() const override { return playerName; }
    // The return type needs its namespace, because inside the class the plain name means this
    // method.
    player::ClanInfo ClanInfo() const override { return clanInfo; }
    match::EPlayerTypes PlayerType() const override { return playerType; }
    int CharacterDefinitionId() const override { return characterDefinitionId; }
    int SkinId() const override { return skinId; }
    int CharacterLevel() const override { return characterLevel; }
    int Elo() const override { return elo; }
    int AreaId() const override { return areaId; }
    match::SpellCardDeck Deck() const override { return deck; }
    player::EmoteDeck EmoteDeck() const override { return emoteDeck; }

    std::string playerName, playerTag;
    match::EPlayerTypes playerType = match::EPlayerTypes::Human;
    player::ClanInfo clanInfo;
    int characterDefinitionId = 0;
    int skinId = 0;
    int characterLevel = 0;
    int elo = 0;
    int areaId = 0;
    match::SpellCardDeck deck;
    player::EmoteDeck emoteDeck;
};

// Bots start with the same tag, so the tag alone doesn't tell two of them apart.
struct BotPlayerProfile : PlayerProfileRecord {
    BotPlayerProfile() {
        playerTag = "Bot";
        playerType = match::EPlayerTypes::Bot;
    }

    match::PlayerId playerId;  // only for bots of the tutorial
    const match::BotDefinition* botDefinition = nullptr;
    int seed = 0;
    float handicapAdjustment = 0;
    float chattinessMultiplier = 0;
};

// The binary record of a player in a match room.
struct PhotonPlayerProfile : PlayerProfileRecord {
    // The argument order is the record's layout, so reader and writer must agree on it.
    // `playerType` is not part of it: a profile that is read keeps the value it had, by default
    // `Human`.
    static void Transfer(auto& bytes, auto& profile) {
        bytes(profile.playerId, profile.playerName, profile.playerTag, profile.elo, profile.heroId,
              profile.characterDefinitionId, profile.skinId, profile.characterLevel, profile.areaId, profile.deck,
              profile.clanInfo, profile.emoteDeck);
    }

    match::PlayerId playerId;
    std::string heroId;
};

}
