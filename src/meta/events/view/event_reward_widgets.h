/*
 * Declares the widgets that show what a reward contains, one class for each type of definition.
 * Callers hold the untyped base and pass any asset to SetDefinition; the template between the base
 * and the concrete classes tests the asset's type and forwards a match to the typed Show. A new
 * kind of reward therefore needs only a subclass with its own Show and fields.
 */
#pragma once

#include "engine/ui/image.h"

namespace quintara::match {
class SpellDefinition;
class EmoteAnchor;
class SpellCardVisualizer;
}
namespace quintara::player {
class CharacterDefinition;
class EmoteDefinition;
class RarityDefinition;
class SkinDefinition;
}

namespace quintara::meta {

class AsyncHeroAnchorUI;
class ShopSpellbookWidget;
class SpellbookVisualsBuilder;
struct SpellbookDefinition;

// The part of a reward's picture that shows which hero, skin, emote, spell or book the player gets.
class BaseEventRewardWidget : public engine::Component {
public:
    static void Describe(engine::Description<BaseEventRewardWidget>& d) { d.Base<Component>(); }
    virtual void SetDefinition(const engine::Asset& data) = 0;  // ignores other types of assets
};

template<class T> class EventRewardWidgetOf : public BaseEventRewardWidget {
public:
    // The word template is needed because the type of d depends on T; without it the angle bracket
    // would be read as a comparison.
    static void Describe(engine::Description<EventRewardWidgetOf>& d) { d.template Base<BaseEventRewardWidget>(); }
    // Final, so that the type test stays in one place and subclasses can change only what they
    // show.
    void SetDefinition(const engine::Asset& data) final {
        // The cast also accepts classes derived from T. On a mismatch Show is not called and the
        // widget keeps its previous picture. T must be a complete type where this is instantiated,
        // so the forward declarations above are not enough there.
        if (const T* const definition = dynamic_cast<const T*>(&data)) Show(*definition);
    }

protected:
    // Runs only after the cast has succeeded, so the definition has the right type and is never
    // null.
    virtual void Show(const T& definition) = 0;
};

class DefinedSkinEventRewardWidget : public EventRewardWidgetOf<player::SkinDefinition> {
public:
    static void Describe(engine::Description<DefinedSkinEventRewardWidget>& d);

protected:
    void Show(const player::SkinDefinition& skin) override;

private:
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    // Both are set together from the skin's rarity, or both left alone if the skin has none.
    engine::Ref<engine::Image> socket, gem;
};

// For a reward that fixes a rarity but no particular skin, which is why it has images for the
// rarity and no hero.
class SkinRarityEventRewardWidget : public EventRewardWidgetOf<player::RarityDefinition> {
public:
    static void Describe(engine::Description<SkinRarityEventRewardWidget>& d);

protected:
    void Show(const player::RarityDefinition& rarity) override;

private:
    engine::Ref<engine::Image> socket, gem;
};

class EmoteEventRewardWidget : public EventRewardWidgetOf<player::EmoteDefinition> {
public:
    static void Describe(engine::Description<EmoteEventRewardWidget>& d);

protected:
    void Show(const player::EmoteDefinition& emote) override;

private:
    engine::Ref<match::EmoteAnchor> emoteAnchor;
};

class HeroKeyEventRewardWidget : public EventRewardWidgetOf<player::CharacterDefinition> {
public:
    static void Describe(engine::Description<HeroKeyEventRewardWidget>& d);

protected:
    void Show(const player::CharacterDefinition& hero) override;

private:
    // Shows the hero in the default skin.
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
};

class SpellEventRewardWidget : public EventRewardWidgetOf<match::SpellDefinition> {
public:
    static void Describe(engine::Description<SpellEventRewardWidget>& d);

protected:
    void Show(const match::SpellDefinition& spell) override;

private:
    engine::Ref<match::SpellCardVisualizer> spellCard;
};

class SpellbookEventRewardWidget : public EventRewardWidgetOf<SpellbookDefinition> {
public:
    static void Describe(engine::Description<SpellbookEventRewardWidget>& d);

protected:
    void Show(const SpellbookDefinition& book) override;

private:
    // Not owned. It is one of the described fields, and Show dereferences it directly, so it must
    // be set before the first definition.
    const SpellbookVisualsBuilder* spellbookBuilder = nullptr;
    engine::Ref<ShopSpellbookWidget> spellbook;
};

void RegisterEventRewardWidgets();

}
