/*
 * Puts together a character from random parts that a seed selects, and shows it once it is
 * complete. GenerateCharacter chooses the parts and starts loading them into their slots, and
 * OnPartLoaded waits for the last one before it scales the character up. The factory at the end
 * creates the widget for an event and passes on the seed of its appearance.
 */
#include "meta/events/view/character_generator.h"

#include <algorithm>

#include "core/common/subtractive_random.h"

namespace quintara::meta {

using engine::Description;

void CharacterGeneratorDatabase::PairDefinition::Describe(Description<PairDefinition>& d) {
    d.Fields<&PairDefinition::left, &PairDefinition::right>();
}

void CharacterGeneratorDatabase::Describe(Description<CharacterGeneratorDatabase>& d) {
    using D = CharacterGeneratorDatabase;
    d.Base<Asset>().Fields<&D::masks, &D::heads, &D::scarfs, &D::hands, &D::torsos, &D::shirts, &D::belts, &D::hips>();
}

void CharacterGeneratorWidget::Describe(Description<CharacterGeneratorWidget>& d) {
    using D = CharacterGeneratorWidget;
    d.Base<AWidget>()
        .Fields<&D::database, &D::maskSlot, &D::headSlot, &D::leftScarfSlot, &D::rightScarfSlot, &D::beltSlot>()
        .Fields<&D::shirtSlot, &D::torsoSlot, &D::leftHandSlot, &D::rightHandSlot, &D::hipsSlot>()
        .Fields<&D::scaleNode, &D::tweenDuration, &D::tweenEase>();
}

void CharacterGeneratorWidget::GenerateCharacter(int seed) {
    parts.clear();
    // A tween still running from an earlier call would make the new character visible before its
    // parts are there.
    tweener.Kill();
    // Scaled to zero, the character stays hidden while its parts arrive one by one.
    scaleNode->SetLocalScale({0, 0, 0});

    core::SubtractiveRandom random(seed);
    // Returns a reference into the database without copying. Each list needs at least one entry,
    // as there is no element to return from an empty one.
    const auto choose = [&random](const auto& list) -> const auto& {
        return list[static_cast<std::size_t>(random.Next(static_cast<int>(list.size())))];
    };
    // The order of these random choices must not change, or a seed would give another character.
    const app::AssetReference& torso = choose(database->torsos);
    // Left and right come from one choice, so both sides belong together. The hands work the same
    // way.
    const auto& scarfs = choose(database->scarfs);
    const auto& hands = choose(database->hands);
    const app::AssetReference& head = choose(database->heads);
    const app::AssetReference& mask = choose(database->masks);
    const app::AssetReference& shirt = choose(database->shirts);
    const app::AssetReference& belt = choose(database->belts);
    const app::AssetReference& hips = choose(database->hips);

    const std::pair<app::AssetReference, engine::SceneObject*> places[] = {
        {mask, &*maskSlot},
        {head, &*headSlot},
        {scarfs.left, &*leftScarfSlot},
        {scarfs.right, &*rightScarfSlot},
        {hands.left, &*leftHandSlot},
        {hands.right, &*rightHandSlot},
        {torso, &*torsoSlot},
        {shirt, &*shirtSlot},
        {belt, &*beltSlot},
        {hips, &*hipsSlot},
    };
    for (const auto& [part, slot] : places) {
        // A part without a valid key leaves its slot empty, and the character does not wait for
        // it.
        if (!part.IsValidKey()) continue;
        parts.push_back(std::make_unique<app::AsyncWrapper<engine::Transform>>("Char-" + slot->name, part));
        parts.back()->Instantiate({.parent = slot});
    }
    // Loading starts only after the list is complete. If it began in the loop above, a part that
    // is ready at once could find all parts so far loaded and start the tween too early.
    for (const auto& part : parts) part->Execute(engine::Bind<&CharacterGeneratorWidget::OnPartLoaded>(this));
}

void CharacterGeneratorWidget::OnPartLoaded(engine::Transform&) {
    // Runs for every loaded part, but gets past this line only when none is missing. With ten
    // parts, the first nine calls return here.
    if (!std::ranges::all_of(parts, [](const auto& part) { return part->HasInstance(); })) return;
    tweener.Start(engine::Vector3(0, 0, 0), engine::Vector3(1, 1, 1), tweenDuration,
                  engine::Bind<&engine::Transform::SetLocalScale>(&*scaleNode), {.ease = tweenEase});
}

void CelestialEventVisualFactoryDefinition::Describe(Description<CelestialEventVisualFactoryDefinition>& d) {
    d.Base<player::AEventVisualFactoryDefinition>().Fields<&CelestialEventVisualFactoryDefinition::layerPrefab>();
}

void CelestialEventVisualFactoryDefinition::Build(const player::EventAppearanceDefinition& appearance,
                                                  engine::SceneObject& anchor) const {
    const auto& original = engine::The<engine::Assets>().LoadTemplate(layerPrefab.RuntimeKey());
    auto& widget = *engine::Instantiate(original, &anchor).Get<CharacterGeneratorWidget>();
    widget.Initialize();
    // The seed comes from the event's appearance, so the same event shows the same character each
    // time, as long as the database lists are unchanged.
    widget.GenerateCharacter(appearance.seed);
}

}
