#pragma once

#include <memory>
#include <optional>

#include "ui/dialogs/dialog_signals.h"

namespace quintara::player {
class CharacterDefinition;
class Hero;
struct MapReward;
}
namespace quintara::match {
class SpellDefinition;
class SpellVO;
class TokenDefinition;
}

namespace quintara::meta {

class EmoteDialog;
class QuestDetailsDialog;
class SkinDialog;
class SpellDetailsDialog;
class SpellTreeDialog;
class TokenDetailsDialog;

// Flags for what the player can do with the spell.
enum class ESpellDetailsInteraction { None = 0, Select = 1, Upgrade = 2, Request = 4, Unlock = 8, All = 15 };

// Shows a spell of a hero at a level. Without `interactions` it is read-only.
struct SpellDetailsDialogContext : ui::DialogContext<SpellDetailsDialog> {
    SpellDetailsDialogContext(const player::CharacterDefinition& hero, const match::SpellDefinition& spell, int level,
                              std::optional<float> underlayOpacity = {})
        : hero(&hero),
          spell(&spell),
          spellLevel(level),
          underlayOpacity(underlayOpacity) {}

    static std::shared_ptr<SpellDetailsDialogContext> CreateFromSpellVo(const match::SpellVO& spell,
                                                                        ESpellDetailsInteraction interactions);

    const player::CharacterDefinition* hero;
    const match::SpellDefinition* spell;
    int spellLevel;
    std::optional<float> underlayOpacity;
    bool useSpellInstance = false;  // show the local player's own spell, at its level
    ESpellDetailsInteraction interactions = ESpellDetailsInteraction::None;
    std::optional<bool> showCurrencyBar;
};

struct TokenDetailsDialogContext : ui::DialogContext<TokenDetailsDialog> {
    TokenDetailsDialogContext(const match::TokenDefinition& token, int level, std::optional<float> underlayOpacity = {})
        : tokenDefinition(&token),
          tokenLevel(level),
          underlayOpacity(underlayOpacity) {}

    const match::TokenDefinition* tokenDefinition;
    int tokenLevel;
    std::optional<float> underlayOpacity;
};

struct SpellTreeDialogContext : ui::DialogContext<SpellTreeDialog> {
    enum class EModes { Assigning, Focus };

    explicit SpellTreeDialogContext(player::Hero& hero) : hero(&hero) {}

    player::Hero* hero;
    std::optional<int> deckIndex;  // if set, becomes the active deck
    EModes mode = EModes::Assigning;
    std::shared_ptr<match::SpellVO> targetSpell;  // Assigning: the spell for the deck; Focus: scrolls to it
};

// The dialog selects the skin with this id, if it exists.
struct SkinDialogContext : ui::DialogContext<SkinDialog> {
    explicit SkinDialogContext(player::Hero& hero, int skinId = -1) : hero(&hero), skinId(skinId) {}

    player::Hero* hero;
    int skinId;
};

struct EmoteDialogContext : ui::DialogContext<EmoteDialog> {
    explicit EmoteDialogContext(player::Hero& hero) : hero(&hero) {}

    player::Hero* hero;
};

struct QuestDetailsDialogContext : ui::DialogContext<QuestDetailsDialog> {
    explicit QuestDetailsDialogContext(std::shared_ptr<player::MapReward> quest) : quest(std::move(quest)) {}

    std::shared_ptr<player::MapReward> quest;
};

}
