/*
 * Keeps what a match needs to know about a human player before it starts, and turns it into a
 * `QuintaraPlayer` when `Create` is called. `Create` hands the new player a `shared_from_this()`,
 * so a `shared_ptr` must already own the participant by then.
 */
#pragma once

#include "match/players/quintara_player.h"

namespace quintara::match {

class PlayerStartHealthDefinition;

// A human player, on this device or a remote one.
class PlayerMatchParticipant : public IMatchParticipant {
public:
    // Without `startHealth`, he starts with the hit points of his hero.
    PlayerMatchParticipant(int matchPlayerId, int seed, bool isLocalPlayer,
                           std::shared_ptr<const player::IPlayerProfile> profile,
                           const PlayerStartHealthDefinition* startHealth)
        : profile(std::move(profile)),
          matchPlayerId(matchPlayerId),
          resultMatchPlayerId(matchPlayerId),
          isLocalPlayer(isLocalPlayer),
          seed(seed),
          startHealth(startHealth) {}

    int MatchPlayerId() const override { return matchPlayerId; }
    int ResultMatchPlayerId() const override { return resultMatchPlayerId; }
    const player::IPlayerProfile& PlayerProfile() const override { return *profile; }
    QuintaraPlayer* Create(MatchStore& store) override;
    void UpdateResultMatchPlayerId(int newMatchPlayerId) override { resultMatchPlayerId = newMatchPlayerId; }

private:
    const std::shared_ptr<const player::IPlayerProfile> profile;
    const int matchPlayerId;
    // Starts equal to `matchPlayerId` and can be changed later, while the id that the running
    // match uses stays fixed.
    int resultMatchPlayerId;
    const bool isLocalPlayer;
    const int seed;
    const PlayerStartHealthDefinition* const startHealth;
};

}
