/*
 * Splits an event picture into factory definitions, which hold authored prefabs and settings, and
 * widgets, which sit on the instantiated layers. Build is const and returns nothing: the factory
 * keeps no reference to what it made, and the objects live below the anchor until its children are
 * destroyed. The components for icon and colours work apart from the factories and take their
 * values from the appearance through Configure.
 */
#pragma once

#include "app/assets/asset_reference.h"
#include "engine/ui/image.h"
#include "player/shared/event_appearance.h"
#include "ui/widgets/awidget.h"

namespace quintara::match {
// Names are enough for these classes, as the header uses them just by pointer, reference or
// engine::Ref. The source file includes the full types.
class SpellDefinition;
class SpellCardVisualizer;
}
namespace quintara::player {
class SkinDefinition;
}
namespace quintara::social {
class ClanIconWidget;
}

// The layers that make up the pictures of game events, and the factories that create them below an anchor. Each factory
// instantiates a template and sets up its component.
namespace quintara::meta {

class AsyncHeroAnchorUI;
class AsyncImage;

class PrefabEventVisualFactoryDefinition : public player::AEventVisualFactoryDefinition {
public:
    static void Describe(engine::Description<PrefabEventVisualFactoryDefinition>& d);
    void Build(const player::EventAppearanceDefinition& appearance, engine::SceneObject& anchor) const override;

private:
    app::AssetReference prefab;
};

// Combines several factories into one picture. It is a factory itself, so lists can be nested, but
// a list must not contain itself, even indirectly, or Build would not end.
class MultipleEventVisualFactoryDefinition : public player::AEventVisualFactoryDefinition {
public:
    static void Describe(engine::Description<MultipleEventVisualFactoryDefinition>& d);
    void Build(const player::EventAppearanceDefinition& appearance, engine::SceneObject& anchor) const override;

private:
    // The pointers are not owned. Each entry must be set, because Build calls through it without a
    // check.
    std::vector<const player::AEventVisualFactoryDefinition*> factories;  // from back to front
};

class SpellEventVisualWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<SpellEventVisualWidget>& d);
    void SetSpell(const match::SpellDefinition& spell);

private:
    // Must be linked in the prefab, since SetSpell uses it directly.
    engine::Ref<match::SpellCardVisualizer> visualizer;
};

class SpellEventVisualFactoryDefinition : public player::AEventVisualFactoryDefinition {
public:
    static void Describe(engine::Description<SpellEventVisualFactoryDefinition>& d);
    void Build(const player::EventAppearanceDefinition& appearance, engine::SceneObject& anchor) const override;

private:
    // The prefab must carry a SpellEventVisualWidget, or MakeLayer throws a DataError.
    app::AssetReference layerPrefab;
    // Authored here and not taken from the event. Null is allowed and yields no layer.
    const match::SpellDefinition* spell = nullptr;
};

// A picture that fills the layer. It keeps its aspect ratio, and its sides are cut off.
class AsyncImageLayerWidget : public ui::AWidget, public engine::IRectListener {
public:
    static void Describe(engine::Description<AsyncImageLayerWidget>& d);
    void SetImage(const app::AssetReference& sprite);

private:
    // The scale is computed here and nowhere else; SetImage leaves it as it is.
    void OnRectChanged() override;

    // It is scaled, not resized. Its width and height divide those of the layer, so neither may be
    // 0.
    engine::Ref<AsyncImage> banner;
};

// The banner of the event's area.
class AreaBannerEventVisualFactoryDefinition : public player::AEventVisualFactoryDefinition {
public:
    static void Describe(engine::Description<AreaBannerEventVisualFactoryDefinition>& d);
    void Build(const player::EventAppearanceDefinition& appearance, engine::SceneObject& anchor) const override;

private:
    // The prefab must carry an AsyncImageLayerWidget; its picture is set from the area's
    // bannerAsset.
    app::AssetReference layerPrefab;
};

class HeroLayerWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroLayerWidget>& d);
    void SetHero(const player::SkinDefinition& skin, bool animated);

private:
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
};

class HeroEventVisualFactoryDefinition : public player::AEventVisualFactoryDefinition {
public:
    static void Describe(engine::Description<HeroEventVisualFactoryDefinition>& d);
    void Build(const player::EventAppearanceDefinition& appearance, engine::SceneObject& anchor) const override;

private:
    app::AssetReference layerPrefab;
    const player::SkinDefinition* skin = nullptr;
    // Passed on to the hero anchor together with the skin.
    bool animated = false;
};

// The banner of the player's clan. Empty if he has no clan.
class ClanBannerEventVisualWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<ClanBannerEventVisualWidget>& d);

protected:
    void InitializeWidget() override;

private:
    // Runs once during initialization and again on each ClanUpdatedSignal.
    void ShowClan();

    engine::Ref<social::ClanIconWidget> iconWidget;
};

// Can sit on any object of a picture, as EventVisualWidget collects the IEventVisual components
// from the whole hierarchy below it.
class EventIconVisual : public engine::Component, public player::IEventVisual {
public:
    static void Describe(engine::Description<EventIconVisual>& d);
    void Configure(const player::EventAppearanceDefinition& appearance) override { target->SetSprite(appearance.icon); }

private:
    engine::Ref<engine::Image> target;
};

// The subclasses just choose which colour of the appearance to use; how it is applied is decided
// once, in SetColor.
class AColorEventVisual : public engine::Component, public player::IEventVisual {
public:
    static void Describe(engine::Description<AColorEventVisual>& d);

protected:
    void SetColor(engine::Color color);

private:
    engine::Ref<engine::Graphic> target;
    // If false, the alpha of the event's colour replaces that of the target.
    bool keepAlpha = true;
};

class PrimaryColorEventVisual : public engine::WithoutFields<PrimaryColorEventVisual, AColorEventVisual> {
public:
    void Configure(const player::EventAppearanceDefinition& appearance) override { SetColor(appearance.primaryColor); }
};

class SecondaryColorEventVisual : public engine::WithoutFields<SecondaryColorEventVisual, AColorEventVisual> {
public:
    void Configure(const player::EventAppearanceDefinition& appearance) override {
        SetColor(appearance.secondaryColor);
    }
};

void RegisterEventVisuals();

}
