#pragma once

#include <memory>
#include <vector>

#include "backend/shared/user_records.h"
#include "player/user.h"

// Merges the backend's user record into the player's model. Objects that screens hold on to (heroes, spells, friends,
// map slots) keep their identity and get new values. An entry that names a definition which this game does not have is
// logged and skipped.
namespace quintara::backend::NetworkParser {

using Friends = app::ObservableList<std::shared_ptr<social::Friend>>;

// Applies the record unconditionally; BackendResponseHandler decides whether an answer is applied at all.
void UpdateUser(player::User& user, const BackendUser& record);

void UpdatePublicProfile(player::PublicProfile& profile, const BackendPublicProfile& record);
void UpdateClan(player::User& user, const BackendClan& record);  // a record without a tag changes nothing

// Removes the friends that the record lacks, except the player's own entry.
void UpdateFriendList(Friends& friends, const BackendFriendList& record);
std::shared_ptr<social::Friend> ParseBackendFriend(const BackendFriend& record, const BackendPlayerScore& score);

// Applies the decks of heroes that the player has already, too, except those that the backend still has to learn.
void UpdateDecks(player::HeroStorage& storage, const std::vector<BackendHero>& heroes);

const BackendHero* GetActiveHero(const std::vector<BackendHero>& heroes);  // or null

// From the model back to the wire. Decks and assigned heroes are left out.
BackendSpellTree ParseSpellTree(const player::HeroSpellTree& tree);
BackendSpell ParseSpell(const match::SpellVO& spell);
BackendMapSlot ParseMapSlot(const player::MapSlot& slot);
BackendMapReward ParseMapReward(const player::MapReward* reward);

}
