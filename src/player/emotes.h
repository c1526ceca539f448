#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "app/context/definition.h"
#include "core/messaging/binding.h"
#include "engine/bytes.h"
#include "engine/enum_names.h"

namespace quintara::player {

struct User;

enum class EEmoteCategory {
    Default = 0,
    Sorcerer = 100,
    FireWitch = 200,
    Monk = 300,
    Huntress = 400,
    Mage = 500,
    Golem = 600,
    Amphibian = 700,
    WitchHunter = 800,
    Paladin = 900,
    Shaman = 1000,
    Legacy = 3000
};

class EmoteDefinition : public app::ADefinition {
public:
    enum class EmoteContext { HELLO, POSITIVE, NEGATIVE };

    static void Describe(engine::Description<EmoteDefinition>& d);

    bool HasContext(EmoteContext emoteContext) const;
    int GetSortCode() const { return static_cast<int>(category) + sortOrder; }

    app::AssetReference prefab;
    std::vector<EmoteContext> context;
    bool usedByBots = false;
    bool hiddenInCollection = false;  // while it is locked
    EEmoteCategory category = EEmoteCategory::Default;
    int sortOrder = 0;
    bool excludeFromRewardPool = false;
};

struct EmoteDatabase {
    static void Describe(engine::Description<EmoteDatabase>& d);

    const EmoteDefinition* GetEmote(std::int64_t id) const;  // or null

    int maximalEmotesPerPlayer = 20;
    std::vector<const EmoteDefinition*> emotes;
};

// A row of slots, each with an emote or none: null. As bytes: the number of slots, then the id of each emote.
class EmoteDeck {
public:
    explicit EmoteDeck(int slotCount = 0) : emotes(slotCount > 0 ? slotCount : 0) {}

    int SlotCount() const { return static_cast<int>(emotes.size()); }
    const std::vector<const EmoteDefinition*>& Emotes() const { return emotes; }
    bool IsValidIndex(int index) const { return index >= 0 && index < SlotCount(); }
    const EmoteDefinition* Get(int index) const { return IsValidIndex(index) ? emotes[index] : nullptr; }
    int GetSlot(const EmoteDefinition* emote) const;  // or -1
    bool Contains(const EmoteDefinition* emote) const { return GetSlot(emote) != -1; }
    bool Set(int index, const EmoteDefinition* emote);  // changes places with an emote that is in the deck already
    void SetEmotes(const std::vector<const EmoteDefinition*>& newEmotes);
    std::vector<int> GetIds() const;  // -1 for an empty slot

    friend bool operator==(const EmoteDeck&, const EmoteDeck&) = default;
    static void Transfer(engine::ByteWriter& bytes, const EmoteDeck& deck);
    static void Transfer(engine::ByteReader& bytes, EmoteDeck& deck);

private:
    std::vector<const EmoteDefinition*> emotes;
};

struct Emote {
    const EmoteDefinition* definition;
    bool isUnlocked = false;
};

// The emotes of one hero.
class EmoteStorage {
public:
    EmoteStorage(const std::vector<const EmoteDefinition*>& definitions,
                 const std::vector<const EmoteDefinition*>& defaultDeck, int deckSize);

    const EmoteDeck& Deck() const { return deck; }
    const std::vector<Emote>& GetEmotes() const { return emotes; }
    const Emote* GetEmote(int id) const;      // or null
    bool SelectEmote(int emoteId, int slot);  // the player's choice; false when it is locked or unknown

    // What the backend says. Emotes that it does not list stay in the deck until they are displaced.
    void UpdateUnlocks(const std::vector<int>& unlockedEmoteIds);
    void UpdateDeck(const std::vector<int>& selectedEmoteIds);

private:
    std::vector<Emote> emotes;
    EmoteDeck deck;
};

class EmoteService : public core::IService {
public:
    EmoteService();

    void MarkEmoteAsUnlocked(int id) { unlockedEmotes.insert(id); }
    bool IsEmoteUnlocked(int id) const { return unlockedEmotes.contains(id); }
    static bool IsSharedEmote(const EmoteDefinition& emote) {  // by all heroes
        return emote.category == EEmoteCategory::Default || emote.category == EEmoteCategory::Legacy;
    }
    const EmoteDeck& GetDefaultBotEmoteDeck();

private:
    void OnUserLoaded(const User& user);

    std::set<int> unlockedEmotes;
    std::unique_ptr<EmoteDeck> defaultBotEmoteDeck;
};

}

template<> struct quintara::engine::EnumRange<quintara::player::EEmoteCategory> {
    static constexpr int first = 0;
    static constexpr int last = 3000;
};
