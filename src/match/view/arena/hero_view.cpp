/*
 * Places the figure of a hero so that a chosen point of it rests on its holder. HeroAnchor keeps
 * one figure at a time: it makes the figure its child, has it placed and scaled, and destroys or
 * pools it when it is replaced or removed.
 */
#include "match/view/arena/hero_view.h"

#include "core/pools/template_pool.h"
#include "engine/ui/sprites.h"

namespace quintara::match {

void HeroView::Describe(engine::Description<HeroView>& d) {
    using D = HeroView;
    d.Base<Component>().Fields<&D::headAnchor, &D::centerAnchor, &D::footAnchor, &D::mirroredPicture>();
}

void HeroView::ShowMirrored() {
    if (!mirroredPicture.empty()) SetPicture(engine::LoadPicture(mirroredPicture));
}

engine::Transform* HeroView::GetAnchor(EHeroAnchors anchor) const {
    return anchor == EHeroAnchors::Head ? HeadAnchor() : anchor == EHeroAnchors::Center ? CenterAnchor() : FootAnchor();
}

void HeroView::Place(EHeroAnchors anchor, float scale) {
    const engine::Transform* const point = GetAnchor(anchor);
    // The offset grows with the scale. A head anchor at height 2 with a scale of 1.5 moves the
    // figure down by 3. Without the anchor, the figure's own origin lies on the pivot.
    GetTransform().SetLocalPosition(point ? -point->LocalPosition() * scale : engine::Vector3());
    SetScale(scale);
}

void HeroAnchor::Describe(engine::Description<HeroAnchor>& d) {
    d.Base<Component>().Fields<&HeroAnchor::heroScale, &HeroAnchor::anchor>();
}

void HeroAnchor::SetHero(HeroView* view, EAnchors heldAt, float scale) {
    // Setting the same hero again keeps him and only updates his placement.
    if (heroView != view) DestroyHero(false);
    heroView = view;
    if (!view) return;
    view->Object().SetParent(&Object(), false);
    view->Place(heldAt, scale > 0 ? scale : heroScale);
}

void HeroAnchor::SetVisible(bool isVisible) {
    if (heroView) heroView->SetVisible(isVisible);
}

void HeroAnchor::DestroyHero(bool pool) {
    // The field is emptied first, so the anchor no longer refers to a figure that is being
    // destroyed or pooled.
    const engine::Ref<HeroView> view = std::exchange(heroView, nullptr);
    if (!view) return;
    if (pool)
        core::TemplatePool::Pool(view.Get());
    else
        engine::Destroy(&view->Object());
}

}
