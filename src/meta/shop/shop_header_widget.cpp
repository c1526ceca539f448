/*
 * Animates the top of the shop: a trigger shakes the header picture, and layers shift as the shop
 * scrolls. The controller turns the content's position into a drag height on each scroll event and
 * passes it to the layers with a factor for their depth.
 */
#include "meta/shop/shop_header_widget.h"

#include <algorithm>

namespace quintara::meta {

void ShopHeaderWidget::Describe(engine::Description<ShopHeaderWidget>& d) {
    d.Base<AWidget>().Fields<&ShopHeaderWidget::animators>();
}

void ShopHeaderWidget::PlayShowAnimation() {
    for (const auto& animator : animators) animator->SetTrigger("Shake");
}

void ParallaxLayer::Describe(engine::Description<ParallaxLayer>& d) {
    using D = ParallaxLayer;
    d.Base<Component>().Fields<&D::maxHeight, &D::minHeight, &D::stayAtTop>();
}

void ParallaxLayer::UpdatePosition(float dragHeight, float depthFactor) {
    // Never below `minHeight`, since `std::clamp` requires ordered limits.
    const float highest = std::max(stayAtTop ? 0 : maxHeight, minHeight);
    const bool isPulled = stayAtTop && dragHeight > 0;
    // With `stayAtTop`, a factor of 0.5 and a `minHeight` of -50, a drag of -80 gives -40 and one
    // of -200 stops at -50. Pulled down by 30, the layer follows by the full 30.
    GetTransform().SetAnchoredPosition(
        {GetTransform().AnchoredPosition().x,
         isPulled ? dragHeight : std::clamp(dragHeight * depthFactor, minHeight, highest)});
}

void ParallaxController::Describe(engine::Description<ParallaxController>& d) {
    using D = ParallaxController;
    d.Base<Component>().Fields<&D::scrollRect, &D::focalDepth, &D::factor>().OptionalFields<&D::layers>();
}

void ParallaxController::OnCreated() {
    // Layers set in advance are kept, and the search below this object is skipped.
    if (!layers.empty()) return;
    for (ParallaxLayer* const layer : Object().GetAllBelow<ParallaxLayer>()) layers.push_back(layer);
}

void ParallaxController::OnEnabled() {
    if (!scrollRect) return;
    scrollRect->OnValueChanged.Add(engine::Bind<&ParallaxController::OnScrolled>(this));
    // Catches up with scrolling that went unheard while the component was disabled.
    UpdatePositions();
}

void ParallaxController::OnDisabled() {
    if (scrollRect) scrollRect->OnValueChanged.Remove(engine::Bind<&ParallaxController::OnScrolled>(this));
}

void ParallaxController::UpdatePositions() {
    const float drag = -scrollRect->Content().AnchoredPosition().y;
    // A depth of 50 with the default settings gives 0.5, half the content's movement. `focalDepth`
    // must not be 0.
    for (const auto& layer : layers) layer->UpdatePosition(drag, layer->Depth() / focalDepth * factor);
}

}
