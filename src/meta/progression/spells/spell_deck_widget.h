#pragma once

#include <memory>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/callback_list.h"
#include "engine/ui/input/button.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
class SpellCategoryDefinition;
class SpellVO;
}
namespace quintara::player {
class HeroSpellDeck;
}

namespace quintara::meta {

class AsyncImage;
class ShopOfferNotificationWidget;
class SpellDeckSlotCardWidget;

using SpellCallback = engine::Callback<std::shared_ptr<match::SpellVO>>;

// A slot of the deck. While the player is assigning a spell, it shows whether the spell fits here.
class SpellDeckSlotWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellDeckSlotWidget>& d);

    const std::shared_ptr<match::SpellVO>& Spell() const { return spell; }
    const match::SpellCategoryDefinition* Category() const;  // null without a spell
    void SetSpell(std::shared_ptr<match::SpellVO> value, bool forceUpdate);
    void UpdateUI();
    void Highlight(const match::SpellCategoryDefinition& category);
    void ClearHighlight();
    void SetClickCallback(engine::Callback<SpellDeckSlotWidget&> callback) { clickCallback = std::move(callback); }

protected:
    void InitializeWidget() override;

private:
    engine::Ref<engine::SceneObject> assignableVisuals, notAssignableVisuals;
    engine::Ref<ShopOfferNotificationWidget> shopWidget;
    engine::Ref<SpellDeckSlotCardWidget> card;
    engine::Ref<engine::Button> clickArea;
    engine::Callback<SpellDeckSlotWidget&> clickCallback;
    std::shared_ptr<match::SpellVO> spell;
};

// Shows the cards of a deck. The animator has the bool "SlotsVisible", the trigger "ShowSlots", the integer "ShowType",
// and the state "Idle", in which the animation of ShowSlots ends.
class SpellDeckWidget : public ui::AWidget {
public:
    enum class EShowTypes { FromBottom = -1, Centered, FromTop };

    static void Describe(engine::Description<SpellDeckWidget>& d);

    player::HeroSpellDeck* Deck() const { return deck; }
    void SetDeck(player::HeroSpellDeck& newDeck);
    void ShowSlots(EShowTypes type);
    void HideSlots();
    void UpdateUI();
    void UpdateSlot(const match::SpellVO& spell);  // ignores a spell outside of the deck

    SpellDeckSlotWidget* GetSlot(int index) const;  // this and the next may return null
    SpellDeckSlotWidget* GetSlotWidget(const match::SpellVO& spell) const;

    void HighlightSlots(const match::SpellCategoryDefinition& category);
    void ClearHighlight();
    void SetSpellSelectedCallback(SpellCallback callback) { spellSelectedCallback = std::move(callback); }

    engine::CallbackList<> OnSlotsShown;

protected:
    void InitializeWidget() override;

private:
    engine::Ref<engine::Animator> animator;
    std::vector<engine::Ref<SpellDeckSlotWidget>> spellSlots;
    engine::Ref<AsyncImage> heroEmblem;
    SpellCallback spellSelectedCallback;
    player::HeroSpellDeck* deck = nullptr;
};

}
