#pragma once

#include <memory>
#include <vector>

#include "backend/shared/user_records.h"
#include "player/user.h"

// Copies the backend's user record into the player's data. Objects that screens refer to (heroes, spells, friends, map
// slots) are updated in place. Entries with a definition that this version of the game does not know are logged and
// skipped.
namespace quintara::backend::NetworkParser {

using Friends = app::ObservableList<std::shared_ptr<player::Friend>>;

// Always applies the record; BackendResponseHandler decides whether an answer may be applied.
void UpdateUser(player::User& user, const BackendUser& record);

void UpdatePublicProfile(player::PublicProfile& profile, const BackendPublicProfile& record);
void UpdateClan(player::User& user, const BackendClan& record);  // ignored if the record has no tag

// Removes friends that are not in the record, except the player's own entry.
void UpdateFriendList(Friends& friends, const BackendFriendList& record);
std::vector<std::string> FriendTags();  // of the local user; tells whether the list has changed since a request
std::shared_ptr<player::Friend> ParseBackendFriend(const BackendFriend& record, const BackendPlayerScore& score);

// Also applies the decks of heroes that the player already has, except decks whose last change has not reached the
// backend yet.
void UpdateDecks(player::HeroStorage& storage, const std::vector<BackendHero>& heroes);

const BackendHero* GetActiveHero(const std::vector<BackendHero>& heroes);  // or null

// Convert the game's classes to backend records. Decks and assigned heroes are left out.
BackendSpellTree ParseSpellTree(const player::HeroSpellTree& tree);
BackendSpell ParseSpell(const match::SpellVO& spell);
BackendMapSlot ParseMapSlot(const player::MapSlot& slot);
BackendMapReward ParseMapReward(const player::MapReward* reward);

}
