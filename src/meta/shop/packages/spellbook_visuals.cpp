/*
 * Picks the prefabs for a spellbook and its insignia, and loads them in the background.
 * SpellbookVisualsBuilder chooses both references and wraps them in an AsyncSpellbook, which loads
 * nothing until ShopSpellbookWidget takes it over and instantiates it below itself. Once the book
 * is there, it loads its insignia in a second step. SpineSpellbookDatabase is a separate lookup
 * that returns just a prefab reference.
 */
#include "meta/shop/packages/spellbook_visuals.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "engine/ui/world_graphics.h"
#include "match/players/mana_definition.h"
#include "player/character_definition.h"

namespace quintara::meta {

void SpellbookWidget::Describe(engine::Description<SpellbookWidget>& d) {
    // Optional, since a book may have no place for an insignia. SetInsignia then does nothing.
    d.Base<AWidget>().OptionalFields<&SpellbookWidget::insigniaAnchor>();
}

void SpellbookWidget::SetInsignia(const app::AssetReference& insigniaPrefab) {
    if (!insigniaAnchor) return;
    // Drops the previous insignia before the key is checked, so that an empty reference leaves the
    // cover bare.
    insigniaWrapper = nullptr;
    if (!insigniaPrefab.IsValidKey()) return;
    insigniaWrapper =
        std::make_unique<app::AsyncWrapper<engine::Transform>>("SpellbookWidget-Insignia", insigniaPrefab);
    insigniaWrapper->Instantiate({.parent = insigniaAnchor})
        .Execute(engine::Bind(this, [this](const engine::Transform& insignia) {
            // The insignia may arrive long after SetParticleEffectsEnabled was called, which could
            // only reach the effects that existed then. The stored flag is therefore applied again
            // here.
            UpdateParticleEffects(insignia.Object(), particleEffectsEnabled);
        }));
}

void SpellbookWidget::SetParticleEffectsEnabled(bool enabled) {
    particleEffectsEnabled = enabled;
    UpdateParticleEffects(Object(), enabled);
}

void SpellbookWidget::UpdateParticleEffects(const engine::SceneObject& object, bool enabled) {
    for (auto* const effect : object.GetAllBelow<engine::ParticleRenderer>()) effect->SetEnabled(enabled);
}

void AsyncSpellbook::Instantiate(engine::SceneObject& parent) {
    bookWrapper.Instantiate({.parent = &parent});
    if (!insignia.IsValidKey()) return;
    // Captures a copy of the reference, so the callback needs nothing from this object when the
    // book has finally loaded.
    bookWrapper.Execute([insignia = insignia](SpellbookWidget& book) { book.SetInsignia(insignia); });
}

void AsyncSpellbook::SetParticleEffectsEnabled(bool enabled) {
    bookWrapper.Execute([enabled](SpellbookWidget& book) { book.SetParticleEffectsEnabled(enabled); });
}

void SpellbookVisualsBuilder::Entry::Describe(engine::Description<Entry>& d) {
    d.Fields<&Entry::type, &Entry::spellbook, &Entry::defaultInsignia>();
}

void SpellbookVisualsBuilder::Describe(engine::Description<SpellbookVisualsBuilder>& d) {
    d.Base<Asset>().Fields<&SpellbookVisualsBuilder::entries>();
}

const SpellbookVisualsBuilder::Entry* SpellbookVisualsBuilder::GetEntry(ESpellbookType type) const {
    // The first entry of a type wins, so a second one with the same type has no effect.
    const auto found = std::ranges::find(entries, type, &Entry::type);
    return found == entries.end() ? nullptr : &*found;
}

std::unique_ptr<AsyncSpellbook> SpellbookVisualsBuilder::Build(ESpellbookType type,
                                                               const player::CharacterDefinition* hero,
                                                               const match::ManaDefinition* mana) const {
    const Entry* const entry = GetEntry(type);
    if (!entry) return nullptr;
    // Later lines overrule earlier ones: the mana's insignia beats the hero's, which beats the
    // default of the type. With a hero and a mana whose insignia isn't set, the hero's stays.
    app::AssetReference insignia = entry->defaultInsignia;
    if (hero && hero->details.spellbookInsignia.IsSet()) insignia = hero->details.spellbookInsignia;
    if (mana && mana->insignia.IsSet()) insignia = mana->insignia;
    return std::make_unique<AsyncSpellbook>(entry->spellbook, insignia);
}

void ShopSpellbookWidget::SetSpellbook(std::unique_ptr<AsyncSpellbook> value) {
    // Destroys the previous book before the new one is instantiated, so two never share the
    // placeholder. Null just empties it.
    spellbook = std::move(value);
    if (spellbook) spellbook->Instantiate(Object());
}

void AsyncSpellbookSetter::Describe(engine::Description<AsyncSpellbookSetter>& d) {
    using D = AsyncSpellbookSetter;
    d.Base<Component>().Fields<&D::widget, &D::spellbook>().OptionalFields<&D::insignia>();
}

void SpineSpellbookDatabase::Entry::Describe(engine::Description<Entry>& d) {
    d.Fields<&Entry::spellbook, &Entry::hero, &Entry::mana, &Entry::reference>();
}

void SpineSpellbookDatabase::Describe(engine::Description<SpineSpellbookDatabase>& d) {
    d.Base<Asset>().Fields<&SpineSpellbookDatabase::entries>();
}

app::AssetReference SpineSpellbookDatabase::GetSpellbookPrefabPath(const SpellbookDefinition& definition) const {
    const auto& [type, hero, mana] = std::tie(definition.type, definition.hero, definition.mana);
    // Null counts as a value here: a definition without a hero matches only an entry without a
    // hero.
    const auto isExact = [&](const Entry& e) { return e.spellbook == type && e.hero == hero && e.mana == mana; };
    auto found = std::ranges::find_if(entries, isExact);
    // The fallback ignores hero and mana, so the order of the entries matters. If a type lists
    // hero A's book first and a neutral one second, a definition for hero B gets A's book.
    if (found == entries.end()) found = std::ranges::find(entries, type, &Entry::spellbook);
    if (found != entries.end()) return found->reference;
    core::Logger<SpineSpellbookDatabase>().LogWarning("Spellbook not defined for: {0} - {1} - {2}", type,
                                                      hero ? hero->details.characterName : "", mana ? mana->name : "");
    return {};
}

}
