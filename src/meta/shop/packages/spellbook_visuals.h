#pragma once

#include <memory>
#include <vector>

#include "app/assets/async_wrapper.h"
#include "meta/progression/spellbook_definition.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A closed book. The insignia on its cover shows its hero or mana type.
class SpellbookWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellbookWidget>& d);

    void SetInsignia(const app::AssetReference& insigniaPrefab);  // an empty reference removes it
    void SetParticleEffectsEnabled(bool enabled);  // applies to the insignia, too, even if it is still loading

private:
    static void UpdateParticleEffects(const engine::SceneObject& object, bool enabled);

    engine::Ref<engine::SceneObject> insigniaAnchor;
    std::unique_ptr<app::AsyncWrapper<engine::Transform>> insigniaWrapper;
    bool particleEffectsEnabled = true;
};

// A book that is loaded asynchronously. It is destroyed with this object.
class AsyncSpellbook {
public:
    AsyncSpellbook(const app::AssetReference& spellbook, app::AssetReference insignia)
        : bookWrapper("AsyncSpellbookWidget-Book", spellbook),
          insignia(std::move(insignia)) {}

    void Instantiate(engine::SceneObject& parent);
    void SetParticleEffectsEnabled(bool enabled);

private:
    app::AsyncWrapper<SpellbookWidget> bookWrapper;
    app::AssetReference insignia;
};

// Creates the shop's books. The type of a book determines its look. The insignia comes from its mana, its hero or its
// type.
class SpellbookVisualsBuilder : public engine::Asset {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        ESpellbookType type = ESpellbookType::Free;
        app::AssetReference spellbook, defaultInsignia;
    };

    static void Describe(engine::Description<SpellbookVisualsBuilder>& d);

    const Entry* GetEntry(ESpellbookType type) const;  // or null
    std::unique_ptr<AsyncSpellbook> Build(ESpellbookType type, const player::CharacterDefinition* hero,
                                          const match::ManaDefinition* mana) const;  // null without an entry
    std::unique_ptr<AsyncSpellbook> Build(const SpellbookDefinition& definition) const {
        return Build(definition.type, definition.hero, definition.mana);
    }

private:
    std::vector<Entry> entries;
};

// A placeholder for a book.
class ShopSpellbookWidget : public engine::Component {
public:
    static void Describe(engine::Description<ShopSpellbookWidget>& d) { d.Base<Component>(); }
    void SetSpellbook(std::unique_ptr<AsyncSpellbook> value);

protected:
    void OnDestroyed() override { spellbook = nullptr; }

private:
    std::unique_ptr<AsyncSpellbook> spellbook;
};

// Shows an authored book in the placeholder.
class AsyncSpellbookSetter : public engine::Component {
public:
    static void Describe(engine::Description<AsyncSpellbookSetter>& d);

protected:
    void OnStarted() override { widget->SetSpellbook(std::make_unique<AsyncSpellbook>(spellbook, insignia)); }

private:
    engine::Ref<ShopSpellbookWidget> widget;
    app::AssetReference spellbook, insignia;
};

// The animated books that the rewards dialog opens.
class SpineSpellbookDatabase : public engine::Asset {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        ESpellbookType spellbook = ESpellbookType::Free;
        const player::CharacterDefinition* hero = nullptr;
        const match::ManaDefinition* mana = nullptr;
        app::AssetReference reference;
    };

    static void Describe(engine::Description<SpineSpellbookDatabase>& d);

    // The book with the same type, hero and mana, or else the first one of the type. An empty reference if there is
    // none.
    app::AssetReference GetSpellbookPrefabPath(const SpellbookDefinition& definition) const;

private:
    std::vector<Entry> entries;
};

}
