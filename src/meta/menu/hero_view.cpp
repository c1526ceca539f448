/*
 * Puts a hero's figure under an anchor so that his head, middle or feet lie on the anchor's own
 * position.
 */
#include "meta/menu/hero_view.h"

namespace quintara::meta {

void HeroView::Describe(engine::Description<HeroView>& d) {
    using D = HeroView;
    d.Base<Component>().Fields<&D::headAnchor, &D::centerAnchor, &D::footAnchor>();
}

void HeroAnchor::Describe(engine::Description<HeroAnchor>& d) {
    d.Base<Component>().Fields<&HeroAnchor::heroScale, &HeroAnchor::anchor>();
}

void HeroAnchor::SetHero(HeroView* newView, float scale) {
    // The old figure is destroyed first, so the one already held must not be passed in again. Null
    // just empties the anchor.
    if (view) engine::Destroy(&view->Object());
    view = newView;
    if (!view) return;
    if (scale <= 0) scale = heroScale;
    const engine::Transform* const held = anchor == EAnchors::Head     ? view->HeadAnchor()
                                          : anchor == EAnchors::Center ? view->CenterAnchor()
                                                                       : view->FootAnchor();
    view->Object().SetParent(&Object(), false);
    // A head at height 2 with scale 1.5 puts the figure at -3, which brings the head to 0.
    view->GetTransform().SetLocalPosition(held ? -held->LocalPosition() * scale : engine::Vector3());
    view->SetScale(scale);
}

void HeroAnchor::SetVisible(bool isVisible) {
    if (view) view->SetVisible(isVisible);
}

}
