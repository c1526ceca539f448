/*
 * Manages which emotes a hero has, which are unlocked and which sit in the slots of the deck.
 * EmoteStorage keeps one entry per definition and changes its deck through EmoteDeck::Set, both
 * for the player's choice and for values from the backend. Decks hold pointers to definitions and
 * are written as ids, so reading one back needs the game database to be bound. EmoteService keeps
 * the unlocked ids across heroes and builds the deck for bots on demand.
 */
#include "player/emotes.h"

#include <algorithm>

#include "app/context/find_by_id.h"
#include "backend/shared/rules.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::player {

void EmoteDefinition::Describe(engine::Description<EmoteDefinition>& d) {
    using D = EmoteDefinition;
    d.Base<ADefinition>()
        .Fields<&D::prefab, &D::context, &D::usedByBots, &D::hiddenInCollection, &D::category, &D::sortOrder,
                &D::excludeFromRewardPool>();
}

bool EmoteDefinition::HasContext(EmoteContext emoteContext) const {
    return std::ranges::find(context, emoteContext) != context.end();
}

void EmoteDatabase::Describe(engine::Description<EmoteDatabase>& d) {
    d.Fields<&EmoteDatabase::maximalEmotesPerPlayer, &EmoteDatabase::emotes>();
}

const EmoteDefinition* EmoteDatabase::GetEmote(std::int64_t id) const { return app::FindById(emotes, id); }

// Compares addresses, not ids. Null finds the first empty slot, so Contains(nullptr) tells whether
// there is one.
int EmoteDeck::GetSlot(const EmoteDefinition* emote) const {
    const auto found = std::ranges::find(emotes, emote);
    return found == emotes.end() ? -1 : static_cast<int>(found - emotes.begin());
}

bool EmoteDeck::Set(int index, const EmoteDefinition* emote) {
    if (!IsValidIndex(index)) return false;
    backend::rules::PlaceEmote(emotes, index, emote);
    return true;
}

void EmoteDeck::SetEmotes(const std::vector<const EmoteDefinition*>& newEmotes) {
    const std::size_t slotCount = emotes.size();
    emotes = newEmotes;
    // Keeps the number of slots: a deck of 3 takes the first 3 of 5 emotes, and given 2 it ends
    // with an empty slot.
    emotes.resize(slotCount);
}

std::vector<int> EmoteDeck::GetIds() const {
    std::vector<int> ids;
    for (const EmoteDefinition* emote : emotes) ids.push_back(emote ? emote->Id() : -1);
    return ids;
}

void EmoteDeck::Transfer(engine::ByteWriter& bytes, const EmoteDeck& deck) { bytes(deck.GetIds()); }

void EmoteDeck::Transfer(engine::ByteReader& bytes, EmoteDeck& deck) {
    const auto ids = bytes.Read<std::vector<int>>();
    const EmoteDatabase& database = Database().emoteDatabase;
    // The record decides the number of slots, whatever size the deck had before. Ids that the
    // database doesn't know leave their slot empty.
    deck.emotes.assign(ids.size(), nullptr);
    std::set<int> placed;  // if an emote is listed twice, its last slot counts
    // Runs from the last slot to the first: the ids 7, 4, 7 put 7 in slot 2 and 4 in slot 1, and
    // slot 0 stays empty.
    for (std::size_t slot = ids.size(); slot-- > 0;) {
        const EmoteDefinition* const emote = database.GetEmote(ids[slot]);
        if (emote && placed.insert(ids[slot]).second) deck.emotes[slot] = emote;
    }
}

EmoteStorage::EmoteStorage(const std::vector<const EmoteDefinition*>& definitions,
                           const std::vector<const EmoteDefinition*>& defaultDeck, int deckSize)
    : deck(deckSize) {
    // The lookups and updates below dereference each definition, so the list must not contain
    // null.
    for (const EmoteDefinition* definition : definitions) emotes.push_back({definition});
    // Set doesn't look at locks, so default emotes enter the deck while still locked. It refuses
    // indices past the last slot, which cuts off a default deck that is too long.
    for (int i = 0; i < static_cast<int>(defaultDeck.size()); ++i) deck.Set(i, defaultDeck[i]);
}

const Emote* EmoteStorage::GetEmote(int id) const {
    const auto found = std::ranges::find(emotes, id, [](const Emote& emote) { return emote.definition->Id(); });
    return found == emotes.end() ? nullptr : &*found;
}

bool EmoteStorage::SelectEmote(int emoteId, int slot) {
    const Emote* const emote = GetEmote(emoteId);
    if (!emote) return false;
    if (!emote->isUnlocked) {
        core::Logger<EmoteStorage>().LogWarning("Emote {0} is not unlocked!", emoteId);
        return false;
    }
    // Only logs; Set refuses the slot and returns false.
    if (!deck.IsValidIndex(slot)) core::Logger<EmoteStorage>().LogWarning("Invalid slot index {0}!", slot);
    return deck.Set(slot, emote->definition);
}

void EmoteStorage::UpdateUnlocks(const std::vector<int>& unlockedEmoteIds) {
    for (Emote& emote : emotes) {
        // Overwrites the flag in both directions: an emote missing from the list is locked again,
        // though it keeps its slot in the deck.
        emote.isUnlocked = std::ranges::find(unlockedEmoteIds, emote.definition->Id()) != unlockedEmoteIds.end();
    }
}

void EmoteStorage::UpdateDeck(const std::vector<int>& selectedEmoteIds) {
    for (const Emote& emote : emotes) {
        // The position in the list is the slot. An id that this hero doesn't have is passed over,
        // and of an id listed twice the first position counts.
        const auto found = std::ranges::find(selectedEmoteIds, emote.definition->Id());
        if (found != selectedEmoteIds.end()) {
            deck.Set(static_cast<int>(found - selectedEmoteIds.begin()), emote.definition);
        }
    }
}

EmoteService::EmoteService() {
    core::GlobalContext::GetSignal<UserLoadedSignal>().AddListener(engine::Bind<&EmoteService::OnUserLoaded>(this));
}

// Adds to the set, so ids marked as unlocked before the login are kept.
void EmoteService::OnUserLoaded(const User& user) { unlockedEmotes.insert(user.emoteIds.begin(), user.emoteIds.end()); }

const EmoteDeck& EmoteService::GetDefaultBotEmoteDeck() {
    if (!defaultBotEmoteDeck) {
        // This must be a copy, since erasing from the database's own list would remove those
        // emotes for players too.
        auto emotes = Database().emoteDatabase.emotes;
        std::erase_if(emotes, [](const EmoteDefinition* emote) { return !emote->usedByBots; });
        defaultBotEmoteDeck = std::make_unique<EmoteDeck>(static_cast<int>(emotes.size()));
        defaultBotEmoteDeck->SetEmotes(emotes);
    }
    return *defaultBotEmoteDeck;
}

}
