/*
 * Implements a set of small components that work independently of each other and share no state.
 * Some turn input into events, such as a press on a panel or a touch outside an object. Others act
 * on what lies below or beside them: they collect sprites, particles or animators into lists and
 * later switch them together, or set up a mesh or their own position once at the start.
 */
#include "ui/widgets/small_widgets.h"

#include "engine/log.h"
#include "engine/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input/input.h"
#include "engine/world.h"
#include "ui/widgets/panels.h"

namespace quintara::ui {

using engine::Animator;
using engine::Bind;
using engine::ParticleSystem;
using engine::Pointer;
using engine::SpriteRenderer;
using engine::The;

void ClickablePanel::Describe(engine::Description<ClickablePanel>& d) { d.Base<Component>(); }

void ClickablePanel::OnPointerDown(const Pointer&) {
    // The flag changes before the event is raised, so a listener that reads it sees the new state.
    isPointerDown = true;
    OnPointerDownEvent();
}

void ClickablePanel::OnPointerUp(const Pointer&) {
    isPointerDown = false;
    OnPointerUpEvent();
}

void UIKeyValuePair::Describe(engine::Description<UIKeyValuePair>& d) {
    d.Base<Component>().Fields<&UIKeyValuePair::keyText, &UIKeyValuePair::valueText>();
}

void UIKeyValuePair::SetText(const SharedText& key, const SharedText& value) {
    SetKeyText(key);
    SetValueText(value);
}

void UIKeyValuePair::SetKeyText(const SharedText& text) {
    // A label that is not assigned is skipped, so a pair can show just one of its halves.
    if (keyText) SetLocalizedText(*keyText, text);
}

void UIKeyValuePair::SetValueText(const SharedText& text) {
    if (valueText) SetLocalizedText(*valueText, text);
}

void QuickTouchOutside::Describe(engine::Description<QuickTouchOutside>& d) {
    d.Base<Component>()
        .Field<&QuickTouchOutside::OnTapOutside>("onTapOutside")
        .Field<&QuickTouchOutside::OnTouchStartOutside>("onTouchStartOutside");
}

void QuickTouchOutside::OnEnabled() {
    // Listens only while enabled. OnDisabled has to remove the same pairs of method and object, or
    // the input would go on calling a disabled component.
    The<engine::Input>().OnPressed.Add(Bind<&QuickTouchOutside::OnPressed>(this));
    The<engine::Input>().OnReleased.Add(Bind<&QuickTouchOutside::OnReleased>(this));
}

void QuickTouchOutside::OnDisabled() {
    The<engine::Input>().OnPressed.Remove(Bind<&QuickTouchOutside::OnPressed>(this));
    The<engine::Input>().OnReleased.Remove(Bind<&QuickTouchOutside::OnReleased>(this));
}

bool QuickTouchOutside::IsOverMe(const Pointer& pointer) const {
    // Both presses and releases are judged by the pressed object, not by a position. If nothing
    // was pressed, the touch counts as outside.
    return pointer.pressed && pointer.pressed->IsBelow(Object());
}

void QuickTouchOutside::OnPressed(const Pointer& pointer) {
    if (!IsOverMe(pointer)) OnTouchStartOutside();
}

void QuickTouchOutside::OnReleased(const Pointer& pointer) {
    if (!IsOverMe(pointer)) OnTapOutside();
}

void MultiComponentToggleWidget::Describe(engine::Description<MultiComponentToggleWidget>& d) {
    using D = MultiComponentToggleWidget;
    d.Base<AWidget>().Fields<&D::spriteRenderers, &D::particleSystems, &D::fillArraysOnInit>();
}

void MultiComponentToggleWidget::InitializeWidget() {
    // Without the flag, the lists keep the entries that were set through the description.
    if (fillArraysOnInit) FetchComponents();
}

void MultiComponentToggleWidget::FetchComponents() {
    // Replaces both lists, so that repeated calls add no duplicates. Particle objects that
    // ToggleComponents(false) has deactivated are not found, so call this while they are shown.
    const auto sprites = Object().GetAllBelow<SpriteRenderer>(false);
    const auto particles = Object().GetAllBelow<ParticleSystem>(false);
    spriteRenderers.assign(sprites.begin(), sprites.end());
    particleSystems.assign(particles.begin(), particles.end());
}

void MultiComponentToggleWidget::ToggleComponents(bool state) {
    for (const auto& sprite : spriteRenderers) {
        // Only the component is switched here, so the sprite's object stays active. Particle
        // systems below are switched with their whole object.
        if (sprite) sprite->SetEnabled(state);
    }
    for (const auto& particles : particleSystems) {
        if (particles) particles->Object().SetActive(state);
    }
}

void ChangeSortingLayer::Describe(engine::Description<ChangeSortingLayer>& d) {
    d.Base<Component>()
        .Field<&ChangeSortingLayer::sortingLayerName>("SortingLayerName")
        .Field<&ChangeSortingLayer::sortingOrder>("SortingOrder");
}

void ChangeSortingLayer::OnCreated() {
    // Without a mesh on this object, nothing happens.
    auto* const mesh = Object().Get<engine::MeshRenderer>();
    if (mesh) mesh->SetSorting({engine::SortingLayerFromName(sortingLayerName), sortingOrder});
}

void AbstractTemplate::Describe(engine::Description<AbstractTemplate>& d) {
    d.Base<Component>().Call<&AbstractTemplate::Trigger>("Trigger");
}

void AbstractTemplate::OnCreated() {
    const auto found = Object().GetAllBelow<Animator>(false);
    animationControllers.assign(found.begin(), found.end());
}

void AbstractTemplate::Trigger(const std::string& id) {
    for (const auto& animator : animationControllers) animator->SetTrigger(id);
}

void AbstractTemplate::SetState(const std::string& id, bool isTrue) {
    for (const auto& animator : animationControllers) animator->SetBool(id, isTrue);
}

void RectTransformLink::Describe(engine::Description<RectTransformLink>& d) {
    d.Base<Component>().Field<&RectTransformLink::linkTag>("LinkTag");
}

void RectTransformLink::OnStarted() {
    const auto all = The<engine::SceneSystem>().FindAllActive<engine::Transform>();
    // If several active objects have the tag, the first one in the search result counts. If none
    // has it, this object stays where it is.
    const auto found = std::ranges::find(all, linkTag, [](const auto* each) { return each->Object().tag; });
    if (found == all.end()) return engine::Log::Warning("No object has the tag '{0}'", linkTag);
    // This world position is used unchanged if the scene has no active canvas.
    engine::Vector3 place = (*found)->Position();
    if (auto* const canvas = The<engine::SceneSystem>().FindActive<engine::Canvas>()) {
        // Only x and y come from the anchored position, converted by the view of the canvas. The
        // depth stays that of the found object.
        const auto onScreen = canvas->Root().GetView().ToWorld((*found)->AnchoredPosition());
        place = {onScreen.x, onScreen.y, place.z};
        engine::Log::Message("'{0}' is linked to ({1}, {2})", Object().name, place.x, place.y);
    }
    GetTransform().SetPosition(place);
}

}
