#pragma once

#include <memory>
#include <vector>

#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "match/spells/spell_card.h"

namespace quintara::meta {

// The cards in the order in which screens show them: the most common first. Spells that this version doesn't know are
// left out.
std::vector<std::shared_ptr<match::ISpellCard>> SortedCards(const match::SpellCardDeck& deck);

using SpellCardCallback = engine::Callback<std::shared_ptr<match::ISpellCard>>;

class SpellDeckPreviewSlot : public engine::Component {
public:
    static void Describe(engine::Description<SpellDeckPreviewSlot>& d);

    void SetSpell(std::shared_ptr<match::ISpellCard> card);  // null: hides the slot
    void SetClickCallback(SpellCardCallback callback) { clickCallback = std::move(callback); }

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::Button> clickArea;
    engine::Ref<engine::Image> icon;
    std::shared_ptr<match::ISpellCard> spellCard;
    SpellCardCallback clickCallback;
};

// Shows the spells of a deck as icons (template widgets/deck_preview).
class SpellDeckPreviewWidget : public engine::Component {
public:
    static void Describe(engine::Description<SpellDeckPreviewWidget>& d);

    void SetDeck(const match::SpellCardDeck& deck);
    void SetClickCallback(const SpellCardCallback& callback);

private:
    std::vector<engine::Ref<SpellDeckPreviewSlot>> spellSlots;
};

}
