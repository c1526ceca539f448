#pragma once

#include <cstdint>
#include <ranges>
#include <string>
#include <vector>

#include "core/common/anchored_bool.h"
#include "match/grid/entry_interaction_events.h"
#include "match/grid/entry_modifiers.h"
#include "match/grid/game_grid.h"
#include "match/grid/grid_entry.h"

namespace quintara::match {

class ISpellPowerModifier;
class ITokenEffect;
class SpellDefinition;
class TokenDefinition;
enum class EEffectMetaInformation;

enum class EAttachmentTypes : std::uint8_t { Spell, Mana, Token };

// What a card is: a spell, mana or a token. Create it in the match store, and pass it to `SpawnGridEntrySignal`.
class AGridEntryAttachment : public virtual engine::Living {
public:
    EAttachmentTypes Type() const { return type; }
    template<class T> T* As() { return type == T::type ? static_cast<T*>(this) : nullptr; }
    template<class T> const T* As() const { return const_cast<AGridEntryAttachment*>(this)->As<T>(); }

    GridEntry* Entry() const { return entry; }                   // null while it is not on a grid
    const ManaDefinition* ManaType() const { return manaType; }  // null for a token without one
    int Level() const { return level; }
    int SpawnLevel() const { return spawnLevel; }
    // If false, the level is shown only after it has changed.
    bool ForceLevelDisplay() const { return forceLevelDisplay; }
    void SetLevel(int newLevel);  // the caller must dispatch `GridEntryLevelChangedSignal`

    virtual int DefinitionId() const = 0;
    virtual int BasePower() const { return 0; }
    virtual bool HasMetaInformation(EEffectMetaInformation) const { return false; }
    virtual std::string ToString() const = 0;

    virtual void AttachTo(GridEntry* newEntry) { entry = newEntry; }
    virtual void DetachFrom(GridEntry* oldEntry);

    EntryModifierMap ModifierMap{*this};
    std::vector<ISpellPowerModifier*> SpellPowerModifiers;  // applied in this order
    GridEntryInteractionEventDispatcher InteractionEventDispatcher;

protected:
    AGridEntryAttachment(EAttachmentTypes type, const ManaDefinition* manaType, int level, bool forceLevelDisplay)
        : type(type),
          manaType(manaType),
          level(level),
          spawnLevel(level),
          forceLevelDisplay(forceLevelDisplay) {}

private:
    const EAttachmentTypes type;
    GridEntry* entry = nullptr;
    const ManaDefinition* const manaType;
    int level;
    const int spawnLevel;
    const bool forceLevelDisplay;
};

class SpellEntryAttachment final : public AGridEntryAttachment {
public:
    static constexpr auto type = EAttachmentTypes::Spell;

    SpellEntryAttachment(const SpellDefinition* spell, int level, bool forceLevelDisplay);

    const SpellDefinition* Spell() const { return spell; }
    int DefinitionId() const override;
    int BasePower() const override;
    bool HasMetaInformation(EEffectMetaInformation tag) const override;
    std::string ToString() const override;

private:
    const SpellDefinition* const spell;
};

class ManaEntryAttachment final : public AGridEntryAttachment {
public:
    static constexpr auto type = EAttachmentTypes::Mana;

    ManaEntryAttachment(const ManaDefinition* manaType, int level, bool forceLevelDisplay);

    int DefinitionId() const override;
    std::string ToString() const override;
};

// A token, which a spell puts on a grid. Its effect begins when its entry is spawned and ends with the entry.
class TokenEntryAttachment final : public AGridEntryAttachment {
public:
    static constexpr auto type = EAttachmentTypes::Token;

    TokenEntryAttachment(QuintaraPlayer* creator, const TokenDefinition* definition, int level, bool forceLevelDisplay);

    const TokenDefinition* Definition() const { return definition; }
    QuintaraPlayer* Creator() const { return creator; }
    QuintaraPlayer* Owner() const { return owner; }  // the player on whose grid it lies
    ITokenEffect* TokenEffect() const { return tokenEffect; }
    bool IsConsumable() const;

    bool HasLifeTime() const;                               // true if its lifetime is counting down
    bool UpdateLifeTime() const { return updateLifeTime; }  // false while an anchor pauses the countdown
    void DisableUpdate(const engine::Living& anchor) { updateLifeTime.AddAnchor(anchor); }
    void EnableUpdate(const engine::Living& anchor) { updateLifeTime.RemoveAnchor(anchor); }
    void ResetTimer();
    int TotalLifeTimeTicks() const { return totalLifeTimeTicks; }
    int RemainingLifeTimeTicks = 0;  // counted down by the update of tokens
    CardSignal<> OnTimerResetSignal;

    int DefinitionId() const override;
    bool HasMetaInformation(EEffectMetaInformation tag) const override;
    std::string ToString() const override;
    void AttachTo(GridEntry* newEntry) override;
    void DetachFrom(GridEntry* oldEntry) override;

private:
    void OnEntryEvent(const GridEntryEvent& event);

    const TokenDefinition* const definition;
    QuintaraPlayer* const creator;
    QuintaraPlayer* owner = nullptr;
    ITokenEffect* tokenEffect = nullptr;
    int totalLifeTimeTicks = 0;
    core::AnchoredBool updateLifeTime{true};
};

// The attachments of one type on a grid. Don't change the grid while iterating.
//
//     for (auto* token : GetSpecificAttachments<TokenEntryAttachment>(grid)) ...
template<class T> auto GetSpecificAttachments(const GameGrid& grid) {
    return grid.GetEntries() | std::views::transform([](GridEntry* entry) { return entry->Attachment()->As<T>(); }) |
           std::views::filter([](T* attachment) { return attachment != nullptr; });
}

}
