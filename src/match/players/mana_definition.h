#pragma once

#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "app/context/definition.h"
#include "engine/draw/picture.h"

namespace quintara::match {

class SpellCategoryDefinition;

// The ring around the icon of a spell tells its category.
struct SpellRingColorEntry {
    static void Describe(engine::Description<SpellRingColorEntry>& d);

    const SpellCategoryDefinition* category = nullptr;
    engine::Color color;
};

// A type of mana. Every card has one, except some tokens.
class ManaDefinition : public app::ADefinition {
public:
    static void Describe(engine::Description<ManaDefinition>& d);

    std::string name;
    int sortOrder = 0;  // in lists
    engine::Sprite desaturatedIcon, coloredIcon;
    app::AssetReference insignia;
    engine::Color manaColor;
    engine::Color spellIconRingColor{1, 1, 1, 1};  // for spells whose category has no entry
    std::vector<SpellRingColorEntry> ringColorEntries;
    std::string matchDefinition;  // leads to its ManaMatchDefinition
    engine::Sprite shopCardBackground, spellCardBackground;
};

}
