#pragma once

#include <memory>
#include <set>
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
    bool hiddenInCollection = false;  // applies while it is locked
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

// A row of emote slots; an empty slot is null. The binary record has the number of slots and the id of each emote.
class EmoteDeck {
public:
    explicit EmoteDeck(int slotCount = 0) : emotes(slotCount > 0 ? slotCount : 0) {}

    int SlotCount() const { return static_cast<int>(emotes.size()); }
    const std::vector<const EmoteDefinition*>& Emotes() const { return emotes; }
    bool IsValidIndex(int index) const { return index >= 0 && index < SlotCount(); }
    const EmoteDefinition* Get(int index) const { return IsValidIndex(index) ? emotes[index] : nullptr; }
    int GetSlot(const EmoteDefinition* emote) const;  // or -1
    bool Contains(const EmoteDefinition* emote) const { return GetSlot(emote) != -1; }
    bool Set(int index, const EmoteDefinition* emote);  // an emote that is already in the deck swaps its slot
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
    bool SelectEmote(int emoteId, int slot);  // the player's choice; false if the emote is locked or unknown

    // Values from the backend. Emotes that are not listed stay in the deck until another one takes their slot.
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
    static bool IsSharedEmote(const EmoteDefinition& emote) {  // available to all heroes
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
