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

// What the player may do with the spell; these are flags.
enum class ESpellDetailsInteraction { None = 0, Select = 1, Upgrade = 2, Request = 4, Unlock = 8, All = 15 };

// A spell of a hero at a level, only to be read unless there are interactions.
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
    std::optional<int> deckIndex;  // this deck becomes the active one
    EModes mode = EModes::Assigning;
    std::shared_ptr<match::SpellVO> targetSpell;  // to put into the deck, or to scroll to
};

// The dialog focuses the skin, if there is one.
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
