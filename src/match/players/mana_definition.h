#pragma once

#include <string>
#include <vector>

#include "app/assets/asset_reference.h"
#include "app/context/definition.h"
#include "engine/draw/picture.h"

namespace quintara::match {

class SpellCategoryDefinition;

// The colour of the ring around a spell's icon, by the spell's category.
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
    engine::Color spellIconRingColor{1, 1, 1, 1};  // for categories without an entry
    std::vector<SpellRingColorEntry> ringColorEntries;
    std::string matchDefinition;  // the asset path of its `ManaMatchDefinition`
    engine::Sprite shopCardBackground, spellCardBackground;
};

}
