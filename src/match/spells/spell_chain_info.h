#pragma once

#include <vector>

#include "engine/assets.h"
#include "engine/draw/picture.h"
#include "ui/localization/localized_text.h"

namespace quintara::match {

struct SpellCastVO;
struct SpellChain;

struct SpellChainValueDefinition : engine::Asset {
    static void Describe(engine::Description<SpellChainValueDefinition>& d);

    engine::Sprite icon;
    engine::Color color{1, 1, 1, 1};
};

// The text for one value of a spell, such as its damage: a forecast while the chain is built, the final value for a
// cast.
class SpellChainValueProviderDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellChainValueProviderDefinition>& d) { d.Base<Asset>(); }
    virtual ui::SharedText GetValue(const SpellChain& chain) const = 0;
    virtual ui::SharedText GetValue(const SpellCastVO& cast) const = 0;
};

struct SpellChainInfoValue {
    static void Describe(engine::Description<SpellChainInfoValue>& d);

    bool showWhileSelecting = true;
    bool showDuringCast = true;
    const SpellChainValueDefinition* valueDefinition = nullptr;
    const SpellChainValueProviderDefinition* valueProvider = nullptr;
};

// The values that the match shows beside a spell. The first one is the main value, which is always shown.
class SpellChainInfoDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<SpellChainInfoDefinition>& d);
    std::vector<SpellChainInfoValue> values;
};

}
