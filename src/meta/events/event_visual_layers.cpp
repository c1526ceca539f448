/*
 * Builds the pictures of game events from prefabs. A factory gets the event's appearance and an
 * anchor; those with a layer prefab use MakeLayer to put an instance below the anchor and then
 * hand its widget the spell, banner or skin to show. The icon and colour components are not set up
 * by a factory: EventVisualWidget finds them in the finished picture and calls Configure. The
 * Describe functions list the fields that authored data fills in.
 */
#include "meta/events/event_visual_layers.h"

#include "match/spells/spell_definition.h"
#include "match/view/grid/spell_card_visualizer.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/async_images.h"
#include "player/area_definitions.h"
#include "player/game_state.h"
#include "player/hero_skins.h"
#include "player/shared/clan.h"
#include "social/clans/clan_icon_widget.h"
#include "ui/widgets/widget_instantiator.h"

namespace quintara::meta {

using engine::Description;
using engine::SceneObject;

// Looks for the component T on the template before anything is instantiated, so a prefab of the
// wrong kind throws an error with its key and the expected type and leaves the anchor unchanged.
// The result refers to the new instance, not to the template, so callers can set it up freely.
template<class T> static T& MakeLayer(const app::AssetReference& prefab, SceneObject& anchor) {
    const T* const original = engine::The<engine::Assets>().LoadTemplate(prefab.RuntimeKey()).Get<T>();
    if (!original) throw engine::DataError(prefab.RuntimeKey() + " is no " + std::string(engine::SimpleName<T>()));
    return ui::WidgetInstantiator::Instantiate(*original, &anchor);
}

void PrefabEventVisualFactoryDefinition::Describe(Description<PrefabEventVisualFactoryDefinition>& d) {
    d.Base<player::AEventVisualFactoryDefinition>().Fields<&PrefabEventVisualFactoryDefinition::prefab>();
}
void PrefabEventVisualFactoryDefinition::Build(const player::EventAppearanceDefinition&, SceneObject& anchor) const {
    // No component is looked up, so any prefab will do. The appearance is unused here; the event's
    // icon and colours reach the instance later, through the IEventVisual components in it.
    engine::Instantiate(engine::The<engine::Assets>().LoadTemplate(prefab.RuntimeKey()), &anchor);
}

void MultipleEventVisualFactoryDefinition::Describe(Description<MultipleEventVisualFactoryDefinition>& d) {
    d.Base<player::AEventVisualFactoryDefinition>().Fields<&MultipleEventVisualFactoryDefinition::factories>();
}
void MultipleEventVisualFactoryDefinition::Build(const player::EventAppearanceDefinition& appearance,
                                                 SceneObject& anchor) const {
    // All factories build below the same anchor, so the order of the list becomes the order of the
    // children. Sorting it differently would change which layer covers which.
    for (const auto* factory : factories) factory->Build(appearance, anchor);
}

void SpellEventVisualWidget::Describe(Description<SpellEventVisualWidget>& d) {
    d.Base<AWidget>().Fields<&SpellEventVisualWidget::visualizer>();
}
void SpellEventVisualWidget::SetSpell(const match::SpellDefinition& spell) { visualizer->SetSpell(spell); }

void SpellEventVisualFactoryDefinition::Describe(Description<SpellEventVisualFactoryDefinition>& d) {
    using D = SpellEventVisualFactoryDefinition;
    d.Base<player::AEventVisualFactoryDefinition>().Fields<&D::layerPrefab, &D::spell>();
}
void SpellEventVisualFactoryDefinition::Build(const player::EventAppearanceDefinition&, SceneObject& anchor) const {
    // Without a spell no layer is made at all, rather than an empty one.
    if (spell) MakeLayer<SpellEventVisualWidget>(layerPrefab, anchor).SetSpell(*spell);
}

void AsyncImageLayerWidget::Describe(Description<AsyncImageLayerWidget>& d) {
    d.Base<AWidget>().Fields<&AsyncImageLayerWidget::banner>();
}
void AsyncImageLayerWidget::SetImage(const app::AssetReference& sprite) { banner->SetMainAsset(sprite); }
void AsyncImageLayerWidget::OnRectChanged() {
    engine::Transform& picture = banner->GetTransform();
    const engine::Vector2 area = GetTransform().Size(), size = picture.Size();
    // The larger ratio makes the picture cover the area on both axes. For an area of 200 x 100 and
    // a picture of 100 x 100 the ratios are 2 and 1; scaling by 2 gives 200 x 200, and half of the
    // height sticks out. The smaller ratio would leave gaps at the sides.
    const float scale = std::max(area.x / size.x, area.y / size.y);
    picture.SetLocalScale({scale, scale, 1});
}

void AreaBannerEventVisualFactoryDefinition::Describe(Description<AreaBannerEventVisualFactoryDefinition>& d) {
    d.Base<player::AEventVisualFactoryDefinition>().Fields<&AreaBannerEventVisualFactoryDefinition::layerPrefab>();
}
void AreaBannerEventVisualFactoryDefinition::Build(const player::EventAppearanceDefinition& appearance,
                                                   SceneObject& anchor) const {
    // The banner comes from the event's appearance, not from the factory, so one factory serves
    // events of different areas. An event without an area gets no layer.
    if (appearance.area) MakeLayer<AsyncImageLayerWidget>(layerPrefab, anchor).SetImage(appearance.area->bannerAsset);
}

void HeroLayerWidget::Describe(Description<HeroLayerWidget>& d) {
    d.Base<AWidget>().Fields<&HeroLayerWidget::heroAnchor>();
}
void HeroLayerWidget::SetHero(const player::SkinDefinition& skin, bool animated) {
    heroAnchor->SetSkinUI("HeroLayer-" + Object().name, &skin);
    heroAnchor->SetAnimated(animated);
}

void HeroEventVisualFactoryDefinition::Describe(Description<HeroEventVisualFactoryDefinition>& d) {
    using D = HeroEventVisualFactoryDefinition;
    d.Base<player::AEventVisualFactoryDefinition>().Fields<&D::layerPrefab, &D::skin, &D::animated>();
}
void HeroEventVisualFactoryDefinition::Build(const player::EventAppearanceDefinition&, SceneObject& anchor) const {
    // Skin and animation are authored on the factory, so each event that uses it shows the same
    // hero. Without a skin no layer is made.
    if (skin) MakeLayer<HeroLayerWidget>(layerPrefab, anchor).SetHero(*skin, animated);
}

void ClanBannerEventVisualWidget::Describe(Description<ClanBannerEventVisualWidget>& d) {
    d.Base<AWidget>().Fields<&ClanBannerEventVisualWidget::iconWidget>();
}
void ClanBannerEventVisualWidget::InitializeWidget() {
    core::GlobalContext::GetSignal<player::ClanUpdatedSignal>().AddListener(
        engine::Bind<&ClanBannerEventVisualWidget::ShowClan>(this));
    // Draws the present clan at once instead of waiting for the next signal.
    ShowClan();
}
// Reads the clan afresh from the local user, so the same method serves the first drawing and the
// signal. The icon is cleared when there is no clan, as otherwise that of a clan just left would
// stay.
void ClanBannerEventVisualWidget::ShowClan() {
    const auto& clan = player::LocalUser().clan;
    clan ? iconWidget->SetIcon(clan->icon) : iconWidget->ClearIcon();
}

void EventIconVisual::Describe(Description<EventIconVisual>& d) {
    d.Base<Component>().Fields<&EventIconVisual::target>();
}

void AColorEventVisual::Describe(Description<AColorEventVisual>& d) {
    d.Base<Component>().Fields<&AColorEventVisual::target, &AColorEventVisual::keepAlpha>();
}
void AColorEventVisual::SetColor(engine::Color color) {
    // Takes over the red, green and blue of the event but the transparency of the prefab: a target
    // with alpha 0.5 stays at 0.5 even if the event's colour has alpha 1. The colour is a copy, so
    // the authored appearance is not altered.
    if (keepAlpha) color.a = target->GetColor().a;
    target->SetColor(color);
}

void RegisterEventVisuals() {
    engine::Classes::Register<PrefabEventVisualFactoryDefinition, MultipleEventVisualFactoryDefinition,
                              SpellEventVisualFactoryDefinition, AreaBannerEventVisualFactoryDefinition,
                              HeroEventVisualFactoryDefinition>();
    // These are the components that sit on prefabs, while the list above holds the authored
    // factories. AColorEventVisual is left out, as it is just the base of the two colour
    // components.
    engine::Classes::Register<SpellEventVisualWidget, AsyncImageLayerWidget, HeroLayerWidget,
                              ClanBannerEventVisualWidget, EventIconVisual, PrimaryColorEventVisual,
                              SecondaryColorEventVisual>();
}

}
