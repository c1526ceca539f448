/*
 * Moves a coloured frame onto a target, fits it to the target's size and plays its clip until it
 * is hidden.
 */
#include "meta/shop/rect_transform_highlighter.h"

namespace quintara::meta {

void RectTransformHighlighter::Describe(engine::Description<RectTransformHighlighter>& d) {
    using D = RectTransformHighlighter;
    d.Base<Component>().Fields<&D::animator, &D::image, &D::mainColor, &D::altColor>();
}

// Position and size are copied once, so a target that moves later needs another call. The image
// keeps its own alpha, and that of the two colours is ignored.
void RectTransformHighlighter::Highlight(const engine::Transform& target, bool useAltColor) {
    const engine::Color color = useAltColor ? altColor : mainColor;
    image->SetColor({color.r, color.g, color.b, image->GetColor().a});
    GetTransform().SetPosition(target.Position());
    GetTransform().SetSize(target.Size());
    Object().SetActive(true);
    animator->Play();
}

void RectTransformHighlighter::Hide() {
    animator->Stop();
    Object().SetActive(false);
}

}
