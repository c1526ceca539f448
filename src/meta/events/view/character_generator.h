#pragma once

#include <memory>
#include <vector>

#include "app/assets/async_wrapper.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "player/shared/event_appearance.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// The parts for random characters. There is at least one of each kind.
struct CharacterGeneratorDatabase : engine::Asset {
    struct PairDefinition {
        static void Describe(engine::Description<PairDefinition>& d);
        app::AssetReference left, right;
    };

    static void Describe(engine::Description<CharacterGeneratorDatabase>& d);

    std::vector<app::AssetReference> masks, heads;
    std::vector<PairDefinition> scarfs, hands;
    std::vector<app::AssetReference> torsos, shirts, belts, hips;
};

// Shows a character made of random parts, once all of them are loaded. The same seed always gives the same character.
class CharacterGeneratorWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<CharacterGeneratorWidget>& d);
    void GenerateCharacter(int seed);

protected:
    void DestroyWidget() override { parts.clear(); }

private:
    void OnPartLoaded(engine::Transform&);

    const CharacterGeneratorDatabase* database = nullptr;
    engine::Ref<engine::SceneObject> maskSlot, headSlot, leftScarfSlot, rightScarfSlot, beltSlot, shirtSlot, torsoSlot,
        leftHandSlot, rightHandSlot, hipsSlot;
    engine::Ref<engine::Transform> scaleNode;
    float tweenDuration = 0;
    engine::Ease tweenEase = engine::Ease::Linear;

    std::vector<std::unique_ptr<app::AsyncWrapper<engine::Transform>>> parts;
    engine::Tween tweener;
};

// Shows the event's own random character, with the seed of its appearance.
class CelestialEventVisualFactoryDefinition : public player::AEventVisualFactoryDefinition {
public:
    static void Describe(engine::Description<CelestialEventVisualFactoryDefinition>& d);
    void Build(const player::EventAppearanceDefinition& appearance, engine::SceneObject& anchor) const override;

private:
    app::AssetReference layerPrefab;
};

}
