#pragma once

#include <string>

#include "app/context/definition.h"

namespace quintara::match {
class ManaDefinition;
}
namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::meta {

enum class ESpellbookType { Free, Small, Magical, Giant, Special, Event_Small, Event_Magical, Event_Giant };
enum class ESpellbookTheme { Default, Astronomical, Event };

// The looks of a spellbook.
struct SpellbookDefinition : app::ADefinition {
    static void Describe(engine::Description<SpellbookDefinition>& d);

    ESpellbookType type = ESpellbookType::Free;
    ESpellbookTheme theme = ESpellbookTheme::Default;
    const player::CharacterDefinition* hero = nullptr;  // the hero whose spells it contains, or null
    const match::ManaDefinition* mana = nullptr;        // or null
    std::string description;                            // a text key
};

}
